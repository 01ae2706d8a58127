/*
 * Shows one panel with a text and two buttons, either for the player's next task or for an
 * activity that has opened. node() decides whether there is anything to show, init() builds the
 * text, and accept() closes the panel and leads on to the task or to that activity's own panel.
 * The task is kept by its id alone and is looked up again on accepting, since the task list may
 * have changed while the panel stood open.
 */
#include "Classes/dungeons/entries/activity_notice_ui.h"

#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/tasks/task_list_notify_mission.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/world_hooks.h"

namespace {

const PanelLayout kReminderLayout{"pelk_tongyong/ui_tongyong_tixing.gui.xml", {"neirong", "yes", "no"}};

constexpr TextId kBeforeTask{6, 1200};
constexpr TextId kAfterTask{6, 1201};
constexpr TextId kActivityIsOpen{6, 1202};

// nextTask() passes over the mission with this id, whatever its state or level.
constexpr u32 kNeverReminded = 1001;

// Takes the first mission in list order whose state is 0 or 1 and whose level the player has
// reached: at level 30 a mission for level 31 is skipped. Asking for the list doesn't create it,
// so before it exists there is no next task.
const TaskListNotifyMission* nextTask() {
    const TaskListNotifify* const list = store().getTaskList(/*create=*/false);
    if (!list) return nullptr;
    for (const auto& task : list->missions)
        if (task->missionId != kNeverReminded && task->state <= 1 && task->level <= store().level) return task.get();
    return nullptr;
}

// Empty when the progress has no entry in the text table; describe() then gives the name alone,
// without a trailing space.
Text remindedState(const TaskListNotifyMission& task) {
    if (task.state == kTaskOffered) return coloured(kTaskCanBeTaken, kLeafGreen);
    if (task.progress >= std::size(kTaskProgressTexts)) return {};
    return coloured(kTaskProgressTexts[task.progress], task.progress == kTaskRunning ? kGoldYellow : kLeafGreen);
}

const PanelOpener kReminderOpener{"ActivityNoticeUI",
                                  [](const OpenerArgs& args) { return ActivityNoticeUI::node(args[0], args.text(1)); }};
const HookFilling kReminderHook{worldHooks::isActivityNoticeOpen,
                                [] { return ActivityNoticeUI::getInstance() != nullptr; }};

}  // namespace

// While a panel is open, the new arguments are dropped and its text stays.
ActivityNoticeUI* ActivityNoticeUI::node(int activityId, const std::string& text) {
    if (getInstance()) return getInstance();
    return activityId == kNextTask && !nextTask() ? nullptr : initPanel(new ActivityNoticeUI(activityId, text));
}

Text ActivityNoticeUI::describe(const TaskListNotifyMission& task) {
    const Text name = coloured(taskTitle(task), task.missionType == kMainTask ? kLeafGreen : kSkyBlue);
    const Text state = remindedState(task);
    return state.empty() ? name : name + " " + state;
}

bool ActivityNoticeUI::init() {
    if (!open(kReminderLayout)) return false;
    onTap({{"yes", &ActivityNoticeUI::accept}, {"no", &SteadyPanel::close}, {"totalcontainers ", &SteadyPanel::close}});
    // Null for an activity, so that taskId_ stays 0 and the given notice is used as the text.
    const TaskListNotifyMission* const task = activityId_ == kNextTask ? nextTask() : nullptr;
    if (task) taskId_ = task->missionId;
    const Text text =
        task ? Text(kBeforeTask) + " " + describe(*task) + kAfterTask : kActivityIsOpen(markup(noticeText_));
    ui["neirong"].setRichText(text, {.size = 23, .anchor = TEXT_ANCHOR_CENTER, .middle = true});
    return true;
}

// The activity and task ids are read after close(), so the panel has to stay alive until this
// method returns.
void ActivityNoticeUI::accept() {
    close();
    switch (activityId_) {
        case kNextTask:
            return runToTask();
        case kEscort:
            return void(openPanel("KXEscortEnter", {}, /*closeCurrent=*/true));
        case kMeditation:
            return void(openPanel("EnterHaveSit"));
        case kTowers:
            return void(openPanel("KXClimbTower"));
        case kLegionBattle:
            return void(openPanel("KXLegionBattle"));
        case kStages:
            return void(openPanel("KXCengJinUI", {0, 0}));
        case kBigWorld:
            return void(openPanel("KXBigWorld"));
        default:
            return;
    }
}

// A task that has left the list since the text was written can't be clicked; the tracker's first
// mission is run instead.
void ActivityNoticeUI::runToTask() const {
    const TaskListNotifify* const list = store().getTaskList(/*create=*/false);
    TaskListNotifyMission* const task = list ? list->getMissionFromId(taskId_) : nullptr;
    if (task)
        hudTracker::clickEvent(task);
    else
        hudTracker::runFirstMisstion();
}
