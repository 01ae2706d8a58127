/*
 * Checks how the escort notice turns its list of routes into a mission for the hero. The fixture
 * hangs a player store on MainController, since the hero's level takes part in the choice. read()
 * sets that level and feeds the notice, after which getTaskMission() gives the mission or null.
 */
#include "Classes/net/records/escort/escort_config_list_notify.h"

#include <gtest/gtest.h>

#include "Classes/app/main_controller.h"
#include "Classes/store/user_data.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

class EscortTask : public testing::Test {
  protected:
    EscortTask() { MainController::userData = &store_; }
    ~EscortTask() override { MainController::userData = nullptr; }

    /// Two routes: cart 2 for levels 10 to 20 from NPC 31 to 32, cart 3 for 20 to 30 from 41 to 42.
    void read(int kind, int state, int level) {
        store_.level = static_cast<u16>(level);
        const std::string wire = "1=" + std::to_string(kind) + " 1=" + std::to_string(state) +
                                 " 1 1 1 1 2 1 2=2"
                                 " 1=2 2=10 2=20 4=31 4=1 1=5 1=6 4=32 4=2 1=7 1=8"
                                 " 1=3 2=20 2=30 4=41 4=3 1=1 1=2 4=42 4=4 1=3 1=4";
        const auto package = receivedPackage(0x6A00, 0, WireText(wire).bytes);
        // The same notice is read once per case, so the routes of the previous case are cleared
        // first.
        notice_.clearInfo();
        notice_.read(package.get());
    }

    UserData store_;
    EscortConfigListNotify notice_;
};

TEST_F(EscortTask, LeadsAlongTheRouteThatFits) {
    // Level 20 fits both 10 to 20 and 20 to 30, and the first wins. States 0 and 3 lead to the
    // start NPC, state 1 to the end NPC, and state 2 keeps acceptNpc but has no target.
    const struct {
        int kind, state, level;
        u32 acceptNpc, targetId, mapId;
        int tileX;
        bool hasTarget;
    } kCases[] = {
        {0, 0, 20, 31, 31, 1, 5, true},  // by level, both ends count; the first that fits
        {0, 3, 21, 41, 41, 3, 1, true},  //
        {3, 0, 12, 41, 41, 3, 1, true},  // by the cart that the hero has, whatever his level
        {2, 1, 12, 31, 32, 2, 7, true},  // under way: to the end
        {2, 2, 12, 31, 0, 0, 0, false},  // not offered
    };
    for (const auto& c : kCases) {
        read(c.kind, c.state, c.level);
        const TaskListNotifyMission* task = notice_.getTaskMission();
        // Asking twice must give the same object, not a second mission.
        EXPECT_EQ(task, notice_.getTaskMission());
        const std::string which =
            std::to_string(c.kind) + ' ' + std::to_string(c.state) + ' ' + std::to_string(c.level);
        EXPECT_EQ(task->acceptNpc, c.acceptNpc) << which;
        EXPECT_EQ(task->pathTarget.targetId, c.targetId) << which;
        EXPECT_EQ(task->pathTarget.mapId, c.mapId) << which;
        EXPECT_EQ(task->pathTarget.tileX, c.tileX) << which;
        EXPECT_EQ(task->pathTarget.hasTarget != 0, c.hasTarget) << which;
        EXPECT_EQ(task->firstConditions.size(), 1u) << which;
    }
}

// Cart 5 is on no route, and level 12 isn't used as a way out although it fits the first. With
// kind 0 the level decides, and 999 lies outside both ranges.
TEST_F(EscortTask, IsNoneWhenNoRouteFits) {
    read(/*kind=*/5, /*state=*/0, /*level=*/12);
    EXPECT_EQ(notice_.getTaskMission(), nullptr);
    read(/*kind=*/0, /*state=*/0, /*level=*/999);
    EXPECT_EQ(notice_.getTaskMission(), nullptr);
}

}  // namespace
