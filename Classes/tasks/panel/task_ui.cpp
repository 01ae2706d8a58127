/*
 * Runs the task panel in both its faces, told apart by whether tabs_ has been made. Selecting a
 * task stores its id, asks the server for the detail and waits; onDetail() then fills the page and
 * decides the buttons. Handlers look the task up again by that id, because the list can change
 * between a request, its reply and a tap. Notices about tasks rebuild the open tab or renew the
 * pop-up. Taking, handing in and paying go out as requests, but a task with a target place sends
 * the hero there instead.
 */
#include "Classes/tasks/panel/task_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/net/records/tasks/task_requests.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/npc/npc_inter_controller.h"
#include "Classes/tasks/npc/npc_interact_ui.h"
#include "Classes/tasks/panel/daily_task_page.h"
#include "Classes/tasks/task_errand.h"
#include "Classes/tasks/task_hooks.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/hero/errands.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kTaskPanelLayout{"pelk_renwu/ui_renwu_1.gui.xml",
                                   {"1ceng", "xialakuang", "taskxuanzhong"},
                                   /*needed=*/{"zhuxian", "zhixian", "richang", "taskPos"}};
const PanelLayout kTaskPopUpLayout{"pelk_renwu/ui_renwutanchu_1.gui.xml",
                                   {"diceng", "kuang1", "daoju6", "jieshou", "tijiao", "xiazai"}};

constexpr u16 kPaidFinishReply = 0x271E;

constexpr TextId kStatusOffered{5, 89};
// The progress is added to this: progress 2 shows text 92.
constexpr int kFirstProgressText = 90;  // of table 5
constexpr TextId kReallyFinishForMoney{5, 202};
constexpr int kStatusRed = 0xD66161;
constexpr int kStatusGreen = 0xA1F08A;
constexpr int kStatusYellow = 0xD4D954;

/// What the same thing is called on the pages of the panel.
struct TaskPageNames {
    const char *accept, *abandon, *findPath, *submit;
};
constexpr TaskPageNames kCommonPageNames{"jieshou", "fangqi", "xunlu", "wancheng"};
constexpr TaskPageNames kDailyPageNames{"hjs", "hfangqi", "xunlu1", "wancheng1"};
constexpr TaskPageNames kPopUpNames{"jieshou", "fangqi", "xunlu", "tijiao"};

bool isDownloading(const TaskListNotifyMission& task) { return isDownloadTask(task) && task.progress == kTaskRunning; }

// Takes the first in list order that is not past the taken state; null if the kind has none.
const TaskListNotifyMission* firstTaskOf(TaskKind kind) {
    for (const auto& task : store().getTaskList(/*create=*/true)->missions)
        if (task->missionType == kind && task->state <= kTaskTaken) return task.get();
    return nullptr;
}

// A taken task that is not ready shows its first condition, if it has one, otherwise the target
// from the detail. The result refers into one of the arguments and must not outlive it.
const std::string& targetOf(const TaskListNotifyMission& task, const TaskDetail& detail) {
    const bool counts = task.state == kTaskTaken && task.progress != kTaskReady && !task.firstConditions.empty();
    return counts ? task.firstConditions.front().text : detail.target;
}

const PanelOpener kTaskPanelOpener{
    "TaskUI",
    [](const OpenerArgs& args) { return TaskUI::node(args.size() ? listedTask(static_cast<u32>(args[0])) : nullptr); }};

// Applies the same change wherever a finger may stand: in this panel and in the open dialogue with
// an NPC.
void withTaskFingers(void (TaskFinger::*change)() const) {
    if (const TaskUI* const panel = TaskUI::getInstance()) (panel->finger().*change)();
    const NpcInterController* const talk = NpcInterController::getNpcMenu();
    if (talk && talk->getDialogue()) (talk->getDialogue()->finger().*change)();
}

const HookFilling kHideTaskFinger{hideTaskPanelFinger, [] { withTaskFingers(&TaskFinger::hide); }};
const HookFilling kShowTaskFinger{showTaskPanelFinger, [] { withTaskFingers(&TaskFinger::showAgain); }};

}  // namespace

TaskUI* TaskUI::node(const TaskListNotifyMission* task) {
    // While a panel is open the task passed in is ignored; the open one keeps its selection.
    return getInstance() ? getInstance() : initPanel(new TaskUI(task ? task->missionId : 0));
}

bool TaskUI::init() {
    hearTapsAndReplies();
    // Must come before the full panel is built, which reads this flag to decide on its finger.
    if (running::world()->isTaskTipFinish()) g_isTaskUIFirstClick = false;
    const TaskListNotifyMission* const task = listedTask(taskId_);
    // A download that is merely offered still gets the pop-up; only one taken and running needs
    // the full panel, where its counters are.
    const bool full = !task || task->missionType == kDailyTask || (task->state == kTaskTaken && isDownloading(*task));
    return full ? initFullPanel(task) : initFastTask(*task);
}

void TaskUI::hearTapsAndReplies() {
    // The pages name the same buttons differently, so each set is bound to the same handlers.
    for (const TaskPageNames& names : {kCommonPageNames, kDailyPageNames, kPopUpNames})
        onTap({{names.accept, [this] { accept(/*download=*/false); }},
               {names.abandon, &TaskUI::abandon},
               {names.findPath, &TaskUI::findPath},
               {names.submit, &TaskUI::submit}});
    onTap({{"guanbianniu", &Panel::setClosedEvent},
           {"xiazai", [this] { accept(/*download=*/true); }},
           {"zhuxian", [this] { openTab(kMainTask); }},
           {"zhixian", [this] { openTab(kBranchTask); }},
           {"richang", [this] { openTab(kDailyTask); }},
           {"h_ljwc", &TaskUI::askToFinishForMoney},
           {"hlingqu", [this] { claimExtraAward(requests); }}});
    const auto onTaken = [this](NetDataPackage* reply) {
        // A refused take leaves the panel open.
        if (reply->getResult() == 0 && requests.answered()) setClosedEvent();
    };
    // The world has kept what these bring, and told of refusals.
    onReply({{kTakeReply, onTaken},
             {kOfferedDetailReply, &TaskUI::onDetail},
             {kTakenDetailReply, &TaskUI::onDetail, &Panel::setClosedEvent},
             {kTaskListNotice, &TaskUI::onTasksChanged},
             {kTaskChangeNotice, &TaskUI::onTasksChanged},
             {kPaidFinishReply},
             {kExtraAwardNotice, &TaskUI::onExtraAward},
             {kExtraAwardReply, &TaskUI::onExtraAwardClaimed},
             {kDailyViewNotice, &TaskUI::onDailyView}});
}

bool TaskUI::initFastTask(const TaskListNotifyMission& task) {
    if (!open(kTaskPopUpLayout)) return false;
    for (const char* const holder : {"kuang1", "daoju6"}) ui[holder].enableChildren();
    for (const char* const button : {"jieshou", "tijiao", "xiazai"}) ui[button].ignoreBounds();
    // No button is offered before the detail has come, since it decides which ones apply.
    showButtons({});
    hideTaskAwards(ui);
    fingerEffect_.offer();
    // Remembered so that renewPopUp() can tell a real change from a notice about something else.
    shownStage_ = {task.state, task.progress};
    askTaskDetail(task);
    if (engine::Node* const base = ui["diceng"].node()) base->runAction(running::world()->getTaskScaleAction(base));
    return true;
}

bool TaskUI::initFullPanel(const TaskListNotifyMission* task) {
    if (!openFullScreen(kTaskPanelLayout)) return false;
    setGrowing();
    ui["1ceng"].show();
    ui["di1"].hide();
    hideDailyTask(ui);
    // From here on quickMode() is false. The calls below rely on that to pick the names of the
    // full panel rather than those of the pop-up.
    tabs_.emplace(ui, *this);
    if (g_isTaskUIFirstClick) fingerEffect_.offer();
    hideTaskAwards(ui);
    showButtons({});
    updateDailyTaskExtraPanel(ui);
    for (const TaskKind kind : {kMainTask, kBranchTask, kDailyTask}) {
        // A given task opens the tab of its kind. Without one, the first kind that has a task
        // wins: with no main task but a branch task, the branch tab opens.
        if (task ? task->missionType != kind : !firstTaskOf(kind)) continue;
        showTaskList(kind);
        return true;
    }
    // Reached with no tab open; showPage() then falls back on the hint for the main tasks.
    select(nullptr);
    return true;
}

void TaskUI::onEnter() {
    Panel::onEnter();
    store().pauseHook();
}

void TaskUI::onExit() {
    Panel::onExit();
    worldTools::resumeHuntUnlessEventRuns();
}

// ---- The tabs ----

void TaskUI::openTab(TaskKind kind) {
    // Only a tap starts the download afresh. A rebuild after a notice calls showTaskList()
    // directly, so the player is not asked about Wi-Fi again each time.
    download_.beginAnew();
    showTaskList(kind);
}

void TaskUI::showTaskList(TaskKind kind) {
    tabs_->showTaskList(kind);
    const TaskListNotifyMission* const selected = listedTask(taskId_);
    // The selection survives a rebuild as long as its task is still listed, is of this kind and is
    // not past the taken state. Otherwise the first task of the tab takes over.
    select(selected && selected->missionType == kind && selected->state <= kTaskTaken ? selected : firstTaskOf(kind));
}

void TaskUI::clickEvent(TaskListNotifyMission* task, ShowMissionNode*) {
    if (task->state > kTaskTaken) return;
    download_.beginAnew();
    select(task);
}

void TaskUI::select(const TaskListNotifyMission* task) {
    const u32 id = task ? task->missionId : 0;
    // A new selection drops the old detail and its buttons at once, so that no tap acts on the new
    // task with the old one's data. The same task keeps them until its fresh detail arrives.
    if (id != taskId_) {
        taskId_ = id;
        hasDetail_ = false;
        showButtons({});
    }
    // Follows the change of taskId_, on which the choice of page depends.
    showPage();
    download_.show(ui, task && isDownloading(*task));
    if (!task) return;
    tabs_->select(id);
    askTaskDetail(*task);
}

// For the full panel only, as it reads tabs_. A selected task shows the page of its tab, and no
// selection shows a hint; on the daily tab a finished day replaces both.
void TaskUI::showPage() const {
    const bool daily = isOnDailyTab();
    const bool dayIsDone = store().dailyTaskFlag;
    const TaskKind kind = tabs_->openKind().value_or(kMainTask);
    ui["teshuceng"].show(!daily && taskId_ != 0);
    ui["hrichang"].show(daily && !dayIsDone);
    ui["richang_1"].show(daily && dayIsDone);
    ui["h_zhuxian"].show(taskId_ == 0 && kind == kMainTask);
    ui["h_zhixian"].show(taskId_ == 0 && kind == kBranchTask);
    ui["h_richang"].show(taskId_ == 0 && daily && !dayIsDone).disable();  // it may lie over the extra award
    if (taskId_ == 0) hideDailyTask(ui);
}

/// Notices come in bursts, and are answered once.
void TaskUI::onTasksChanged() {
    if (quickMode()) return renewPopUp();
    if (!tabs_->openKind() || rebuild_.isRunning()) return;
    // The rebuild waits for the timer, and notices arriving meanwhile return above: five in a
    // burst make one rebuild. The tab is read when the timer fires, so one opened in between is
    // respected.
    rebuild_.after(0, [this] { showTaskList(*tabs_->openKind()); });
}

void TaskUI::renewPopUp() {
    const TaskListNotifyMission* const task = listedTask(taskId_);
    // The task has left the list, so there is nothing more for the pop-up to show.
    if (!task) return setClosedEvent();
    const Stage stage{task->state, task->progress};
    // The new stage is stored even while closing, but the detail is asked for only if state or
    // progress differs: going from running to ready asks, a repeated notice does not.
    if (std::exchange(shownStage_, stage) != stage && !isClosing()) askTaskDetail(*task);
}

// ---- The detail ----

void TaskUI::onDetail(NetDataPackage* reply) {
    const std::optional<TaskDetail> detail = TaskDetail::read(reply);
    const TaskListNotifyMission* const task = listedTask(taskId_);
    // Drops late replies. If the player picks task 7 and then task 8, the detail of 7 still
    // arrives, but no longer matches taskId_.
    if (!detail || !task || detail->missionId != taskId_) return;
    hasDetail_ = true;
    if (quickMode())
        showFastTask(*detail);
    else
        showTaskInfo(*task, *detail);
    // In the pop-up a task already taken is not held back by the level; in the full panel the
    // level counts even then.
    const bool locked = store().level < task->level && !(quickMode() && detail->taken);
    const TaskButtons buttons = TaskButtons::of(*task, *detail, locked);
    // This also aims the finger, so the exception below has to come after it.
    showButtons(buttons);
    // The finger shows the way to a place, but not to a function.
    if (buttons.findPath && !buttons.submit && !task->pathTarget.hasTarget) fingerEffect_.pointAt({});
}

void TaskUI::showFastTask(const TaskDetail& detail) {
    ui["renwuname"].setText(detail.name);
    ui["duihua"].setRichText(markup(detail.description));
    // Has to run before the awards are shown, as hasItems() is asked for there.
    rewards_.show(ui, detail, /*open=*/detail.isReady(), ui["wenzi1"], ui["wenzi2"]);
    showTaskAwards(ui, detail, rewards_.hasItems(), AwardsOf::Dialogue);
}

void TaskUI::showTaskInfo(const TaskListNotifyMission& task, const TaskDetail& detail) {
    showStatus(task, detail);
    ui["xiaohao_number"].setText(task.finishCost);
    // The daily page has widgets of its own, so the common ones below are left alone.
    if (isOnDailyTab()) {
        rewards_.showDaily(ui, detail);
        return showDailyTask(ui, detail, targetOf(task, detail));
    }
    ui["mubiao"].clearAll().setRichText(markup(targetOf(task, detail)), {.size = 24});
    ui["miaoshu"].setRichText(markup(detail.description), {.size = 24});
    // Items can be chosen here only if the task can also be handed in here: with a target place,
    // submit() walks there and never asks for a choice.
    rewards_.show(ui, detail, /*open=*/detail.isReady() && !task.pathTarget.hasTarget, ui["miaoshu1"], ui["miaoshu2"]);
    showTaskAwards(ui, detail, rewards_.hasItems(), AwardsOf::TaskPanel);
}

void TaskUI::showStatus(const TaskListNotifyMission& task, const TaskDetail& detail) const {
    const Widget status = ui[isOnDailyTab() ? "zhuangtai_1" : "zhuangtai"].show();
    // The level comes first: a task beyond the hero's level shows the level it needs, even if it
    // has been taken.
    if (store().level < task.level)
        status.setText(neededLevelText(task)).setColor(kStatusRed);
    else if (!detail.taken)
        status.setText(kStatusOffered).setColor(kStatusRed);
    else
        status.setText(TextId{5, kFirstProgressText + detail.progress})
            .setColor(detail.isReady() ? kStatusGreen : kStatusYellow);
}

void TaskUI::showButtons(const TaskButtons& buttons) {
    // The names depend on the open tab, so the tab has to be set before buttons are shown or
    // hidden.
    const TaskPageNames& names = quickMode() ? kPopUpNames : isOnDailyTab() ? kDailyPageNames : kCommonPageNames;
    ui[names.accept].show(buttons.accept);
    ui[names.abandon].show(buttons.abandon);
    ui[names.findPath].show(buttons.findPath);
    ui[names.submit].show(buttons.submit);
    ui["xiazai"].show(buttons.download);
    ui.showAll({"h_ljwc", "xiaohao"}, buttons.finishForMoney);
    // Only one button gets the finger, in the order download, accept, submit. The way to the place
    // is the fallback, and paying is never pointed at.
    fingerEffect_.pointAt(ui[buttons.download ? "xiazai"
                             : buttons.accept ? names.accept
                             : buttons.submit ? names.submit
                                              : names.findPath]);
}

// ---- The buttons ----

engine::Ref<TaskListNotifyMission> TaskUI::actOnTask() {
    // The full panel's finger counts as used up only when it is removed there; a tap in the pop-up
    // leaves the flag as it is.
    if (fingerEffect_.remove() && !quickMode()) g_isTaskUIFirstClick = false;
    return listedTask(taskId_);
}

void TaskUI::walkTo(TaskListNotifyMission& task) {
    errands::send(*running::world(), errandFor(task));
    hudTracker::setAutoRunMission(&task);
    setClosedEvent();
}

void TaskUI::accept(bool download) {
    const engine::Ref<TaskListNotifyMission> task = actOnTask();
    // A second tap while the first request is unanswered must not take the task twice.
    if (!task || requests.isWaiting(kTakeReply)) return;
    // Such a task is not taken from here: the hero is sent to its place and the panel closes.
    if (task->pathTarget.hasTarget) {
        worldTools::takeFromScript(*running::world());
        return walkTo(*task);
    }
    // While a world event is flagged nothing is sent, though the pop-up still closes below. The
    // full panel stays until onTaken sees a success.
    if (running::world()->getEventFlag() == 0) {
        noteTask(*task);
        takeTask(requests, taskId_);
        if (quickMode()) KXUtilExt::getInstance()->parseStringAndShowRecharge(static_cast<int>(taskId_));
        if (download) TaskDownload::doDownLoad();
    }
    if (quickMode()) setClosedEvent();
}

void TaskUI::abandon() {
    if (listedTask(taskId_)) abandonTask(requests, taskId_);
    if (quickMode()) setClosedEvent();
}

void TaskUI::findPath() {
    const engine::Ref<TaskListNotifyMission> task = actOnTask();
    if (!task) return;
    // A function goes before a place when the task has both.
    if (task->functionId != 0) return GameWorld::openFunc(static_cast<int>(task->functionId));
    if (task->pathTarget.hasTarget) walkTo(*task);
}

void TaskUI::submit() {
    const engine::Ref<TaskListNotifyMission> task = actOnTask();
    // The choice of rewards is filled from the detail, so without it rewards_ could still hold
    // those of another task.
    if (!task || !hasDetail_) return;
    if (task->pathTarget.hasTarget) return walkTo(*task);
    const auto chosen = rewards_.completeChoice();
    // Without a complete choice nothing is sent and the panel stays open.
    if (!chosen) return;
    handInTask(requests, taskId_, *chosen);
    if (quickMode()) setClosedEvent();
}

// ---- Daily tasks ----

void TaskUI::askToFinishForMoney() {
    const TaskListNotifyMission* const task = listedTask(taskId_);
    if (!task || !hasDetail_) return;
    // Task and price are fixed as the player saw them, for finishForMoney() to compare when he
    // agrees.
    const auto pay = [this, id = taskId_, cost = task->finishCost] { finishForMoney(id, cost); };
    YQPopComponent* const dialog = ask({.text = kReallyFinishForMoney, .yes = pay});
    if (!dialog) return;
    dialog->setTouchUnable();
    Widget(dialog->getSurfaceNode())["xiaohao"].show()["num"].setText(task->finishCost);
}

void TaskUI::finishForMoney(u32 taskId, u32 cost) {
    const TaskListNotifyMission* const task = listedTask(taskId);
    // Much can change while the question is open: the task may be gone, another selected, or this
    // one ready, when there is nothing left to pay for.
    if (!task || taskId != taskId_ || isReadyToHandIn(*task)) return;
    // He agreed to another price, so he is asked anew: a yes to 20 does not pay 25.
    if (task->finishCost != cost) return askToFinishForMoney();
    const auto chosen = rewards_.completeChoice();
    if (!chosen) return;
    CostMoneyCommitMissionRequest finish(taskId, *chosen);
    request(kPaidFinishReply, [&] { KXSenderHandler::sendMessage(&finish); });
}

void TaskUI::onExtraAward() {
    if (!quickMode()) updateDailyTaskExtraPanel(ui);
}

void TaskUI::onExtraAwardClaimed(NetDataPackage* reply) {
    EffectCartoon::announce(Cartoon::RewardClaimed, EffectCartoon::kUpper);
    warnOf(reply);
    // updateDailyTaskExtraPanel() returns early without an award and leaves di1 standing, so it is
    // hidden here.
    ui["di1"].show(store().dailyTaskAward.extraAwardNumber != 0);
}

void TaskUI::onDailyView() {
    if (!quickMode()) showPage();
}
