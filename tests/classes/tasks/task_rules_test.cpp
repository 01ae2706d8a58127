/*
 * Checks the rules that decide what a player sees of a task: how the task file is read, which
 * rewards can be picked, which buttons appear, how a download's size reads and which task an NPC
 * brings up. The tests before NpcTalk work on values they make in place. Those of NpcTalk run on
 * the PlayerStore fixture, and the last one fills the store's task list step by step, so its
 * expectations build on one another.
 */
#include <gtest/gtest.h>

#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/npc/mission_config.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/tasks/panel/task_buttons.h"
#include "Classes/tasks/panel/task_download.h"
#include "Classes/tasks/reward_choice.h"
#include "Classes/tasks/task_steps.h"
#include "kxtek/files/xml_node.h"
#include "tests/classes/running_game.h"
#include "tests/classes/world/player_store.h"

namespace {

std::vector<MissionRewardProp> rewardsWithIds(std::initializer_list<u64> ids) {
    std::vector<MissionRewardProp> items;
    // emplace_back() returns the new element, so only uid is set and the other fields keep their
    // defaults.
    for (const u64 id : ids) items.emplace_back().uid = id;
    return items;
}

TEST(MissionConfig, NarrowsNumbersAndKeepsTheLaterOfTwoTasks) {
    // The entry without an id is filed under 0. The second entry with id 4 replaces the first as a
    // whole, so its missing name reads as empty and not as "old".
    const MissionConfig config(XMLNode::parseFromText("<r><t><id>4</id><name>old</name></t><t><name>none</name></t>"
                                                      "<t><id>4</id><mission_level>70000</mission_level>"
                                                      "<desc_running>x</desc_running></t></r>")
                                   .get());
    EXPECT_EQ(config.getMissionItem(0)->name, "none");
    EXPECT_EQ(config.getMissionItem(4)->name, "");
    // The level is kept in 16 bits: 70000 - 65536 = 4464.
    EXPECT_EQ(config.getMissionItem(4)->missionLevel, 4464);
    EXPECT_EQ(config.getMissionItem(4)->descRunning, "");
    EXPECT_EQ(config.getMissionItem(5), nullptr);
}

TEST(RewardChoice, FixedRewardsMakeRoomWhileTheChoiceIsOpen) {
    const auto fixed = rewardsWithIds({1, 2, 3, 4}), optional = rewardsWithIds({5, 6, 7});
    RewardChoice choice;
    choice.offer(9, fixed, optional, 2, /*open=*/false);
    EXPECT_EQ(choice.slots()[3].item.uid, 4u);

    choice.offer(9, fixed, optional, 2, /*open=*/true);
    // The three options take slots 2 to 4 and the fixed rewards keep those before them. Slot 4 (id
    // 7) and slot 2 (id 5) use up the two picks, so slot 3 (id 6) comes too late. The ids come
    // back in slot order, not in the order of selection.
    for (const std::size_t slot : {0u, 4u, 2u, 3u, 5u})
        choice.selectItem(slot);  // a fixed one, two, one too many, none
    EXPECT_EQ(choice.chosenIds(), (std::vector<u64>{5, 7}));
    // Offering task 9 again keeps its picks, so none remain to be made; a different task id starts
    // over with two.
    choice.offer(9, fixed, optional, 2, /*open=*/true);
    EXPECT_EQ(choice.remaining(), 0);
    choice.offer(10, fixed, optional, 2, /*open=*/true);
    EXPECT_EQ(choice.remaining(), 2);
    choice.offer(11, fixed, {}, 2, /*open=*/true);
    EXPECT_EQ(choice.remaining(), 0);  // nothing to choose
}

TEST(TaskButtons, FollowTheTask) {
    const struct {
        u8 kind;
        u32 function;
        bool target, taken, ready, locked;
        TaskButtons wanted;
    } kCases[] = {
        {kMainTask, 0, true, false, false, false, {.accept = true}},
        {kMainTask, 200, true, false, false, false, {.download = true}},
        {kMainTask, 200, true, true, false, false, {.abandon = true}},
        {kMainTask, 0, true, true, true, false, {.submit = true}},
        {kMainTask, 8, false, true, true, false, {.findPath = true, .submit = true}},
        {kDailyTask, 0, true, true, false, false, {.abandon = true, .findPath = true, .finishForMoney = true}},
        {kDailyTask, 0, true, true, true, false, {.submit = true}},
        {kDailyTask, 0, true, false, false, true, {.finishForMoney = true}},
    };
    for (const auto& c : kCases) {
        TaskListNotifyMission task;
        task.missionType = c.kind;
        task.functionId = c.function;
        task.pathTarget.hasTarget = c.target;
        // Abandoning is allowed throughout, so a row without that button lacks it because the task
        // isn't taken yet or is already ready.
        const TaskDetail detail{{}, c.taken, c.ready ? kTaskReady : kTaskRunning, /*canAbandon=*/true};
        // c refers to the array element itself, so the pointer difference is the row's index.
        EXPECT_EQ(TaskButtons::of(task, detail, c.locked), c.wanted) << "case " << &c - kCases;
    }
}

TEST(TaskDownload, CountsInMegabytesAboveOne) {
    // At exactly 1048576 bytes both numbers still read in K. One byte more turns both to M,
    // rounded down, so 2048 bytes become 0M.
    EXPECT_EQ(TaskDownload::sizeText(2048, 1 << 20), "2K/1024K");
    EXPECT_EQ(TaskDownload::sizeText(2048, (1 << 20) + 1), "0M/1M");
}

using NpcTalk = PlayerStore;

TEST_F(NpcTalk, KindGoesByTheFirstBitThatCounts) {
    // Two neighbouring bits are set in this mask and in the next, so the answer hangs on which of
    // them is looked at first. Bit 25 alone gives 0.
    EXPECT_EQ(NpcInterController::isTaskMenu(3u << 29), 4);
    EXPECT_EQ(NpcInterController::isTaskMenu(3u << 16), 5);
    EXPECT_EQ(NpcInterController::isTaskMenu(1u << 25), 0);
}

TEST_F(NpcTalk, AHandInGoesBeforeOffersAndTheLastOfferBeforeTheRest) {
    const RunningGame game;
    constexpr u32 kNpc = 7;
    store().level = 5;
    // Adds a task to those already in the list and returns the id the NPC now presents, or 0 for
    // none. Tasks pile up over the calls, so the order of the lines below matters.
    const auto presentedAfter = [](u32 id, u8 state, u8 progress, u16 level) {
        const auto task = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);
        std::tie(task->missionId, task->state, task->progress, task->level) = std::tie(id, state, progress, level);
        task->acceptNpc = task->handInNpc = kNpc;
        store().getTaskList(true)->missions.push_back(task);
        const TaskListNotifyMission* const presented = NpcInterController::getNowMissionData(kNpc);
        return presented ? presented->missionId : 0;
    };
    // Level 6 is above the player's 5, so this offer doesn't count.
    EXPECT_EQ(presentedAfter(1, kTaskOffered, 0, 6), 0u);
    EXPECT_EQ(presentedAfter(2, kTaskTaken, kTaskRunning, 5), 2u);
    // An offer beats the running task 2. Of several offers the last one wins, as task 5 shows,
    // until task 6 is ready to be handed in.
    EXPECT_EQ(presentedAfter(3, kTaskOffered, 0, 5), 3u);
    EXPECT_EQ(presentedAfter(4, kTaskTaken, kTaskRunning, 5), 3u);
    EXPECT_EQ(presentedAfter(5, kTaskOffered, 0, 5), 5u);
    EXPECT_EQ(presentedAfter(6, kTaskTaken, kTaskReady, 5), 6u);
    EXPECT_EQ(presentedAfter(7, kTaskOffered, 0, 5), 6u);
    store().talkTask = 3;
    EXPECT_EQ(presentedAfter(8, kTaskOffered, 0, 5), 3u) << "what he was sent for";
    // Task 2 is running, so being sent for it carries no weight and the finished task 6 leads
    // again.
    store().talkTask = 2;
    EXPECT_EQ(presentedAfter(9, kTaskOffered, 0, 5), 6u) << "that is still under way";
}

}  // namespace
