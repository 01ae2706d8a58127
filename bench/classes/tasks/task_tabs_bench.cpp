// A tab of thirty tasks built anew, as each change of a task does, beside the bare copies of its rows.

#include "Classes/tasks/panel/task_tabs.h"

#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/tasks/panel/task_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

Figures measureTaskTab() {
    constexpr int kTasks = 30;
    TaskUI* const panel = TaskUI::node(nullptr);
    showPanel(panel);
    for (u32 id = 1; id <= kTasks; ++id) {
        const auto task = engine::Ref<TaskListNotifyMission>::adopt(new TaskListNotifyMission);
        task->missionId = id;
        task->missionType = kBranchTask;
        task->name = "Errand " + std::to_string(id);
        store().getTaskList(true)->missions.push_back(task);
    }
    TaskTabs tabs(panel->widgets(), *panel);
    const auto copyRows = [&] {
        KXUIEditDecode::getInstance()->copyWithSurfaceMulti(panel->getSurface(), "taskPos", kTasks);
    };
    Figures figures;
    compareWork(
        100, 1, [&] { tabs.showTaskList(kBranchTask); }, copyRows)
        .addTo(figures, "rebuild");
    return figures;
}

const MeasuredGame kTaskTabGame("taskTab", measureTaskTab);

}  // namespace
