/*
 * Feeds packets built from text to a task list and checks the order of its missions and the tasks
 * it tells its listener to run to. A test lists Task values, wireOf() turns each into words for a
 * WireText, and receive() or change() packs the bytes and hands them to the list. The fixture is
 * itself the listener, so runs gather in runs_ over several packets until a test clears them. The
 * player, the auto-run switch and the wanted task are global state, set up and taken down with the
 * fixture.
 */
#include "Classes/net/records/tasks/task_list_notifify.h"

#include <gtest/gtest.h>

#include "Classes/app/main_controller.h"
#include "Classes/net/records/tasks/mission_change_notify.h"
#include "Classes/net/records/tasks/task_list_update_listener.h"
#include "Classes/store/tracker_state.h"
#include "Classes/store/user_data.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

// The defaults make a task that the list can run to: state 1, type 1, a level under the player's
// 10 and no functionId. Designated initialisers have to keep this order of the fields.
struct Task {
    int id;
    int state = 1;
    int type = 1;
    int order = 0;
    int progress = 1;
    int weight = 0;
    int level = 1;
    int functionId = 0;
};

/// The words of a WireText.
std::string wireOf(const Task& t) {
    // Each word ends in a space, so fields, tasks and counts can simply be joined: field(4, 17)
    // gives `4=17 `.
    const auto field = [](int width, int value) { return std::to_string(width) + '=' + std::to_string(value) + ' '; };
    // The order is that of the wire, not of the struct: functionId and weight go before level.
    // Words without a value get a made-up one, which no test here looks at.
    return field(4, t.id) + field(1, t.state) + field(1, t.type) + field(1, t.order) + field(1, t.progress) +
           "s 1=0 1=0 1 1=0 " + field(4, t.functionId) + field(4, t.weight) + field(2, t.level) + "1 4 4 4 s 4 2 2=0 ";
}

/// The hero's list as the world drives it: packets in, and a tracker that hears which task to run to.
class TaskList : public testing::Test, public TaskListUpdateListener {
  protected:
    // Level 10 is the bar for the cases with levels 10 and 11. listRead starts as true because the
    // first list after the start causes no run.
    TaskList() {
        MainController::userData = &store_;
        store_.level = 10;
        list_.listRead = true;
        TrackerState::s_iAutoMissionOpen = true;
        list_.listener = this;
    }
    // The statics outlive the fixture: left alone, userData would point to a destroyed store_ and
    // the next test would inherit a wanted task.
    ~TaskList() override {
        MainController::userData = nullptr;
        TrackerState::s_iAutoMissionOpen = false;
        TrackerState::s_iAutoMissionID = 0;
    }
    void listUpdate(TaskListNotifyMission*, int) override {}
    void setAutoRunMission(TaskListNotifyMission* mission) override { runs_.push_back(mission->missionId); }

    // Sends a whole list, a 2-byte count and then the tasks. Sorting is a call of its own after
    // read(), and the order and runs are compared after both.
    void receive(const std::vector<Task>& tasks) {
        std::string wire = "2=" + std::to_string(tasks.size()) + ' ';
        for (const Task& task : tasks) wire += wireOf(task);
        const auto package = receivedPackage(0x271B, 0, WireText(wire).bytes);
        list_.read(package.get());
        list_.sortMissions();
    }

    /// The words of a change notice, as `added(task) + removed(3)`.
    static std::string added(const Task& task) { return "1=0 " + wireOf(task); }
    static std::string updated(const Task& task) { return "1=1 " + wireOf(task); }
    // The first byte tells the kinds of entry apart: 0 added, 1 updated, 2 removed. A removal
    // carries an id and one more byte instead of a whole task.
    static std::string removed(int id) { return "1=2 4=" + std::to_string(id) + " 1=0 "; }
    // cutOff drops bytes from the end of the finished body, while the count still promises all
    // entries. It must not exceed the body's size, or the unsigned subtraction wraps.
    void change(int count, const std::string& wire, std::size_t cutOff = 0) {
        std::string body = WireText("2=" + std::to_string(count) + ' ' + wire).bytes;
        body.resize(body.size() - cutOff);
        const auto package = receivedPackage(0x271C, 0, body);
        MissionChangeNotify notice;
        notice.read(package.get());
        list_.updateTaskListFromChange(notice);
    }

    std::vector<u32> ids() const {
        std::vector<u32> ids;
        for (const auto& mission : list_.missions) ids.push_back(mission->missionId);
        return ids;
    }

    using Ids = std::vector<u32>;
    UserData store_;
    TaskListNotifify list_;
    Ids runs_;
};

// Type decides first, 1 before 2 before 3, and among type 2 state 0 leads. In the third case id 2
// has less progress and more weight, yet stays behind id 1: branches in other states count as
// equal and keep the order they came in.
TEST_F(TaskList, SortsForTheTracker) {
    const struct {
        const char* what;
        std::vector<Task> tasks;
        Ids order;
    } kCases[] = {
        {"main line before branches", {{.id = 1, .type = 3}, {.id = 2, .type = 2}, {.id = 3, .type = 1}}, {3, 2, 1}},
        {"branches that can be taken go first",
         {{.id = 1, .state = 1, .type = 2}, {.id = 2, .state = 0, .type = 2}},
         {2, 1}},
        {"other states of branches compare by nothing else",
         {{.id = 1, .state = 3, .type = 2, .order = 9, .progress = 3}, {.id = 2, .state = 1, .type = 2, .weight = 9}},
         {1, 2}},
        {"progress, falling weight, order",
         {{.id = 1, .order = 2},
          {.id = 2, .order = 1},
          {.id = 3, .weight = 200},
          {.id = 4, .weight = 70000},
          {.id = 5, .progress = 0}},
         {5, 4, 3, 2, 1}},
    };
    for (const auto& c : kCases) {
        receive(c.tasks);
        EXPECT_EQ(ids(), c.order) << c.what;
    }
}

// The nulls stand between the missions so that sorting has to move them. State 0 goes before 1,
// and here weight 4 goes before 5, the reverse of the tracker's falling weight.
TEST_F(TaskList, SortsForTheNpcWithNothingLast) {
    receive({{.id = 1, .state = 1}, {.id = 2, .state = 0, .weight = 5}, {.id = 3, .state = 0, .weight = 4}});
    std::vector<TaskListNotifyMission*> list = {nullptr, list_.getMissionFromId(1), nullptr, list_.getMissionFromId(2),
                                                list_.getMissionFromId(3)};
    TaskListNotifify::sortOtherMission(list);
    EXPECT_EQ(list, (std::vector<TaskListNotifyMission*>{list_.getMissionFromId(3), list_.getMissionFromId(2),
                                                         list_.getMissionFromId(1), nullptr, nullptr}));
}

// A list brings one run at most, so id 3 of the first case gets none. In the second case each task
// has one thing against it: state 0, level 11 over the player's 10, functionId 200, or the id
// 1001.
TEST_F(TaskList, RunsToTheFirstTaskThatFits) {
    const struct {
        const char* what;
        std::vector<Task> tasks;
        int wanted;
        Ids runs;
    } kCases[] = {
        {"the first of the main line", {{.id = 1, .type = 2}, {.id = 2}, {.id = 3}}, 0, {2}},
        {"not taken, too high, behind a panel, or never",
         {{.id = 1, .state = 0}, {.id = 2, .level = 11}, {.id = 3, .functionId = 200}, {.id = 1001}},
         0,
         {}},
        {"a level that just fits", {{.id = 2, .level = 10}}, 0, {2}},
    };
    for (const auto& c : kCases) {
        runs_.clear();
        receive(c.tasks);
        EXPECT_EQ(runs_, c.runs) << c.what;
    }
}

// The first receive() also sets listRead, which is why the same list causes a run the second time.
TEST_F(TaskList, NeverRunsOnTheFirstListAfterTheStart) {
    list_.listRead = false;
    receive({{.id = 2}});
    EXPECT_EQ(runs_, Ids{});
    receive({{.id = 2}});
    EXPECT_EQ(runs_, Ids{2});
    TrackerState::s_iAutoMissionOpen = false;
    receive({{.id = 2}});
    EXPECT_EQ(runs_, Ids{2});
}

TEST_F(TaskList, FollowsItsChangeNotices) {
    receive({{.id = 10, .progress = 0}, {.id = 12}});
    runs_.clear();

    // Task 10 leads the list, so a run to 12 shows that the wanted id decides and not the order.
    TrackerState::s_iAutoMissionID = 12;
    change(1, added({.id = 11, .type = 2}));
    EXPECT_EQ(ids(), (Ids{10, 12, 11}));
    EXPECT_EQ(runs_, Ids{12}) << "only the wanted task";

    change(1, updated({.id = 12, .progress = 0}));
    EXPECT_EQ(list_.getMissionFromId(12)->progress, 0);
    EXPECT_EQ(runs_, (Ids{12, 12}));

    change(2, added({.id = 13}) + updated({.id = 12, .progress = 0}));
    EXPECT_EQ(runs_, (Ids{12, 12})) << "the last entry changed nothing, so nobody runs";

    // With the wanted task gone its id goes back to 0, and the run goes to the first of the list,
    // 10.
    change(1, removed(12));
    EXPECT_EQ(TrackerState::s_iAutoMissionID, 0);
    EXPECT_EQ(ids(), (Ids{10, 13, 11}));
    EXPECT_EQ(runs_, (Ids{12, 12, 10}));

    change(2, removed(99) + updated({.id = 98}));
    EXPECT_EQ(ids(), (Ids{10, 13, 11})) << "tasks that aren't listed";
    change(1, added({.id = 13}));
    EXPECT_EQ(ids(), (Ids{10, 13, 11})) << "one that the list has told of already";
}

TEST_F(TaskList, StaysAsItWasWhenAPacketIsCut) {
    receive({{.id = 10}, {.id = 11}});
    runs_.clear();
    // The count promises two tasks and one follows. The list has to keep 10 and 11 rather than
    // take over task 5.
    const auto cut = receivedPackage(0x271B, 0, WireText("2=2 " + wireOf({.id = 5})).bytes);
    list_.read(cut.get());
    // removed(10) is complete, but a notice counts as a whole: with the last byte of removed(11)
    // missing, neither is applied.
    change(2, removed(10) + removed(11), 1);
    EXPECT_EQ(ids(), (Ids{10, 11}));

    const auto finished = receivedPackage(0x2712, 0, WireText("4=2 4=7 4=8").bytes);
    list_.readFinishTask(finished.get());
    // The count claims 4000000000 ids and one follows, so 9 isn't taken in and 8 from the packet
    // before stays.
    const auto cutFinished = receivedPackage(0x2712, 0, WireText("4=4000000000 4=9").bytes);
    list_.readFinishTask(cutFinished.get());
    EXPECT_TRUE(list_.finishedListRead);
    EXPECT_TRUE(list_.isTaskFinished(8));
    EXPECT_FALSE(list_.isTaskFinished(9));
}

TEST_F(TaskList, FindsTheNextTask) {
    receive({{.id = 1, .state = 0, .type = 4}, {.id = 2, .state = 0, .type = 3}, {.id = 3, .progress = 0}});
    EXPECT_EQ(list_.getNextCanTakeMission()->missionId, 2u);
    EXPECT_EQ(list_.getNextFinishMission()->missionId, 3u);
    EXPECT_TRUE(list_.isTypeExist(1));
    EXPECT_FALSE(list_.isTypeExist(2));
    list_.clearMissions();
    EXPECT_EQ(list_.getNextFinishMission(), nullptr);
}

}  // namespace
