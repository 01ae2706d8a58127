// A tab of thirty tasks built anew, as each change of a task does, beside the bare copies of its rows.

#include "Classes/tasks/panel/task_tabs.h"

#include <ctime>

#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/tasks/panel/task_ui.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "bench/classes/measured_game.h"

namespace {

template <class Work>
double taskTabMilliseconds(Work work) {
    constexpr int kTimes = 40;
    std::clock_t spent = 0;
    for (int i = 0; i < kTimes; ++i) {
        const std::clock_t start = std::clock();
        work();
        spent += std::clock() - start;
        gameFrame();
    }
    return static_cast<double>(spent) * 1e3 / CLOCKS_PER_SEC / kTimes;
}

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
    return {{"rebuild_ms", taskTabMilliseconds([&] { tabs.showTaskList(kBranchTask); })},
            {"bare_copies_ms", taskTabMilliseconds(copyRows)}};
}

const MeasuredGame<measureTaskTab> kTaskTabGame("task_tab");

void BM_TaskTab(benchmark::State& state) { kTaskTabGame.report(state); }
BENCHMARK(BM_TaskTab)->Iterations(1);

}  // namespace
