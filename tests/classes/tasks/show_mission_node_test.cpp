/*
 * Fills one mission record from a table, row by row, and compares the text that ShowMissionNode
 * shows for it in the tracker, the task panel and the NPC dialogue.
 */
#include "Classes/tasks/show_mission_node.h"

#include "Classes/net/records/tasks/task_list_notify_mission.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/ui/game_ui_test.h"

namespace {

using TaskLineTest = GameUITest;

TEST_F(TaskLineTest, SaysNameStateAndWhatIsToBeDone) {
    // The same mission in state 1 shows a star, its state and its step in the tracker, but just
    // its name in the task panel. Level 9 is above the player's 1, so that row ends in "(9+)" and
    // has no step.
    const struct {
        u8 line, state, progress;
        u16 level;
        ShowMissionNode::Mode mode;
        const char* shown;
    } kCases[] = {
        {1, 1, 0, 1, ShowMissionNode::kTracker, "★ Tea & cake (done)\nFirst"},
        {2, 1, 2, 1, ShowMissionNode::kTracker, "☆ Tea & cake (go on)\nSecond"},
        {3, 0, 0, 1, ShowMissionNode::kTracker, "Daily: Tea & cake (new)\nAsk"},
        {6, 2, 0, 9, ShowMissionNode::kTracker, "Escort: Guard the cart (9+)"},
        {4, 1, 9, 1, ShowMissionNode::kTracker, "Tea & cake\nFirst"},
        {1, 1, 0, 1, ShowMissionNode::kTaskPanel, "Tea & cake"},
        {4, 3, 0, 1, ShowMissionNode::kNpcDialogue, "Tea & cake (over)"},
    };
    player.level = 1;
    const auto task = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);
    // The ampersand has to come out exactly as written.
    task->name = "Tea & cake";
    task->text = "Ask";
    task->firstConditions = {{"First"}};
    task->secondConditions = {{"Second"}};
    for (const auto& c : kCases) {
        std::tie(task->missionType, task->state, task->progress, task->level) =
            std::tie(c.line, c.state, c.progress, c.level);
        EXPECT_EQ(shownTexts(ShowMissionNode::node(task.get(), 0, nullptr, nullptr, 350, c.mode)),
                  std::vector<std::string>{c.shown});
    }
}

}  // namespace
