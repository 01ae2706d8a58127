/*
 * Draws the talk as one of two views, and currentTask_ says which: null for the list, otherwise
 * that task. A task appears in two steps, first with the words and awards of the local table, then
 * with the server's detail, which the controller passes in and without which nothing can be handed
 * in. Each new view begins with clearView, so that no button of the last one stays. Taps run the
 * handlers set in init first and then go on to the controller, which closes the talk when the
 * server confirms a step.
 */
#include "Classes/tasks/npc/npc_interact_ui.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/npc/mission_config.h"
#include "Classes/tasks/task_errand.h"
#include "Classes/tasks/task_lists.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/actors/npc.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"

namespace {

const PanelLayout kDialogueLayout{"pelk_renwu/ui_renwunpc_1.gui.xml",
                                  {"diceng", "npcname", "duihua", "gongneng", "111", "jieshou", "fangqi", "tijiao"}};

constexpr TextId kEscortOffered{5, 207};
constexpr TextId kEscortUsedUp{5, 208};
constexpr TextId kEscortGoesOn{5, 209};
constexpr TextId kEscortArrived{5, 210};
constexpr TextId kEscortMultiplier{5, 211};
constexpr float kDialogueLineWidth = 350;

/// A task may have taught the automatic fight.
void updateAutoFightSwitch() {
    constexpr int kTeachingTask = 7;
    constexpr int kLevelAnyway = 10;
    // One of the three is enough: a hero of level 12 sees the switch even without having finished
    // task 7.
    Widget(hudPortrait::getCurrentSurfaceNode())["guaji"].show(MainUI::loadSoftGuideData("AutoFight") != 0 ||
                                                               GameWorld::isTaskFinish(kTeachingTask) ||
                                                               store().level >= kLevelAnyway);
}

}  // namespace

NpcInteractUI* NpcInteractUI::getNpcMenuUI(const Npc& npc, UIEditTouchListener& controller, Requests& talk) {
    NpcInteractUI* const dialogue = initPanel(new NpcInteractUI(npc, controller, talk));
    // Only now is the layout open, and showNpc needs its widgets.
    if (dialogue) dialogue->showNpc(npc);
    return dialogue;
}

// The controller and its requests are kept by reference, so both must outlive the dialogue; as its
// parent the controller does.
NpcInteractUI::NpcInteractUI(const Npc& npc, UIEditTouchListener& controller, Requests& talk)
    : npcId_(npc.templateId), forwardListener_(controller), talk_(talk) {}

NpcInteractUI::~NpcInteractUI() = default;

bool NpcInteractUI::init() {
    if (!open(kDialogueLayout)) return false;
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    // The first three act on the shown task. The escort's completion goes through the shared
    // requests, and its reply is heard by the controller, which then closes the talk.
    onTap({{"jieshou", &NpcInteractUI::take},
           {"fangqi", &NpcInteractUI::abandon},
           {"tijiao", &NpcInteractUI::handIn},
           {"xuanbiao", [] { openPanel("KXEscortUI"); }},
           {"jiaobiao", [this] { talk_.requestQuietly(kEscortDoneReply, KXSenderHandler::completeEscort); }},
           {"shangdian", [] { openPanel("BigWorldBlackMarket"); }}});
    for (const char* const holder : {"dangzhu", "daoju6", "kuang1"}) ui[holder].enableChildren();
    ui["kuang1"].disable();
    for (const char* const widget : {"diceng", "jieshou", "tijiao"}) ui[widget].ignoreBounds();
    // This is the pattern from which listTasks makes its rows, and isn't a row itself.
    ui["111"].hide();
    functionList_ = makeTaskList(ui["gongneng"], ui["gongneng"].parent());
    // Has to follow the making of the list, which it hides.
    clearView();
    hudTracker::showTipAnimation(false);
    GameWorld& world = *running::world();
    world.excuteFunction("openUIPara", std::to_string(npcId_));
    if (engine::Node* const base = ui["diceng"].node()) base->runAction(world.getTaskMoveAction(base));
    // Without it update wouldn't run, and the finger wouldn't come back after its pause.
    scheduleUpdate();
    return true;
}

void NpcInteractUI::showNpc(const Npc& npc) {
    ui["npcname"].setText(npc.getNpcName());
    engine::Node* const canvas = ui["renwu"].node();
    const std::string file = kxStringFormat("pelkui/res/picture/npc_banshen/{0%d}.png", npc.getModelId());
    engine::Sprite* const portrait = canvas ? UIResourcesManage::spriteWithFile(file) : nullptr;
    // Without the canvas or the picture the talk goes on, just with no portrait.
    if (!portrait) return;
    portrait->setAnchorPoint(canvas->getAnchorPoint());
    // The negative scale below turns the picture over about its anchor, and the shift by its
    // height makes up for that. With the anchor at the bottom and a height of 300, the flipped
    // picture would reach from -300 to 0; moved, it fills 0 to 300.
    portrait->setPosition({0, portrait->getContentSize().height});
    portrait->setScaleY(-1);
    canvas->addChild(portrait, 10);
}

void NpcInteractUI::update(float) {
    if (GameScene::getInstance()->tastTipOverTime()) fingerEffect_.showAgain();
}

void NpcInteractUI::clearView() {
    ui.hideAll({"renpelkangli", "daoju6", "wenzi1", "wenzi2", "jianglibeishu", "jieshou", "fangqi", "tijiao", "jixu",
                "xuanbiao", "jiaobiao"});
    hideTaskAwards(ui);
    functionList_.hide();
    // Blocks handIn until the detail of the next task has come, so that a reward chosen for the
    // old task can't be sent with the new one.
    hasDetail_ = false;
}

void NpcInteractUI::say(const Text& words) const { ui["duihua"].setRichText(words); }

void NpcInteractUI::offer(const char* button) { fingerEffect_.pointAt(ui[button].show()); }

// ---- The list ----

void NpcInteractUI::setTalk(std::string line, std::vector<u32> taskIds) {
    // Stored even while a task is shown, because refresh may go back to the list later and needs
    // both.
    dialogueText_ = std::move(line);
    missionList_ = std::move(taskIds);
    if (!currentTask_) showTaskList();
}

void NpcInteractUI::refresh() {
    // The escort's task comes from its own record, so a change in the hero's list says nothing
    // about it.
    if (currentTask_ && currentTask_->missionType == kEscortTask) return;
    // Looked up anew by id, since the changed list may hold another object for the task or none at
    // all. If it is gone, the list takes its place.
    currentTask_ = currentTask_ ? listedTask(currentTask_->missionId) : nullptr;
    if (currentTask_)
        askTaskDetail(*currentTask_);
    else
        showTaskList();
}

// The list is only seen when there is something to choose or nothing to show. A task that is ready
// opens at once, and so does a single one; two or more with none ready are listed, and with no
// task his line stands alone.
void NpcInteractUI::showTaskList() {
    std::vector<TaskListNotifyMission*> tasks;
    for (const u32 id : missionList_)
        if (TaskListNotifyMission* const task = listedTask(id)) tasks.push_back(task);
    // Sorted before the search, so that of several ready tasks the first in this order is opened.
    TaskListNotifify::sortOtherMission(tasks);
    const auto ready = std::ranges::find_if(tasks, [](const auto* task) { return isReadyToHandIn(*task); });
    if (ready != tasks.end()) return showTask(*ready);
    if (tasks.size() == 1) return showTask(tasks.front());
    clearView();
    say(markup(dialogueText_));
    listTasks(tasks);
}

void NpcInteractUI::listTasks(const std::vector<TaskListNotifyMission*>& tasks) {
    const auto fill = [this](Widget row, TaskListNotifyMission* task) {
        // The dialogue is given as the listener, so a tap on the line arrives in clickEvent and
        // opens its task.
        ShowMissionNode* const line = ShowMissionNode::node(task, row.tag(), this, row.as<UIBaseComponent>(),
                                                            kDialogueLineWidth, ShowMissionNode::kNpcDialogue);
        row.node()->addChild(line, 1, static_cast<int>(task->missionId));
        line->addPic();
        line->getText()->setPositionX(12);
    };
    fillRows(functionList_.show(), ui["111"], tasks, fill, {.origin = ui["111"].position()});
    // With nothing to go on to, or a download task at the head, there is no button to continue.
    if (tasks.empty() || isDownloadTask(*tasks.front())) return;
    offer("jixu");
    // Keeps the id and not the pointer, as the task may be gone by the time of the tap. showTask
    // passes over a null.
    ui["jixu"].onTap([this, id = tasks.front()->missionId] {
        showTask(listedTask(id));
        fingerEffect_.hide();
    });
}

engine::Node* NpcInteractUI::getNpcMenuItem(const std::string& name) const { return ui["gongneng"][name].node(); }

// ---- One task ----

void NpcInteractUI::showTask(TaskListNotifyMission* task) {
    if (!task) return;
    // Set before the rest, because showEscort and showSimple read the task from here.
    currentTask_ = task;
    clearView();
    // The escort has its own texts and buttons, and no detail is asked for it.
    if (task->missionType == kEscortTask) return showEscort();
    showSimple();
    askTaskDetail(*task);
}

void NpcInteractUI::showSimple() {
    const MissionItem* const item =
        MissionConfig::getInstance()->getMissionItem(static_cast<int>(currentTask_->missionId));
    // A task that the table lacks stays blank until the server's detail comes.
    if (!item) return;
    const bool offered = currentTask_->state == kTaskOffered;
    // Goes on only for an offered task, or a taken one whose progress isn't beyond kTaskRunning.
    if (!offered && (currentTask_->state != kTaskTaken || currentTask_->progress > kTaskRunning)) return;
    const bool ready = isReadyToHandIn(*currentTask_);
    if (offered || ready) offer(offered ? "jieshou" : "tijiao");
    // An offered task speaks descBefore, a ready one descComplete and a running one descRunning,
    // the last without a button.
    const std::string& words = offered ? item->descBefore : ready ? item->descComplete : item->descRunning;
    if (!words.empty()) say(markup(words));
    MissionDetailCom awards;
    awards.expAward = static_cast<u32>(item->awardExp);
    awards.moneyAward = static_cast<u32>(item->awardMoney);
    // The table knows only experience and money; items come with the detail.
    showTaskAwards(ui, awards, /*besideItems=*/false, AwardsOf::Dialogue);
}

void NpcInteractUI::showTaskDetail(const TaskDetail& detail) {
    // A reply for a task that the player has left meanwhile would otherwise overwrite the new one.
    if (!currentTask_ || detail.missionId != currentTask_->missionId) return;
    hasDetail_ = true;
    say(markup(detail.description));
    ui["renpelkangli"].show();
    rewards_.show(ui, detail, /*open=*/detail.isReady(), ui["wenzi1"], ui["wenzi2"]);
    // Follows rewards_.show, since hasItems asks about the rewards that were given there.
    showTaskAwards(ui, detail, rewards_.hasItems(), AwardsOf::Dialogue);
    // These calls hide as well as show, so they correct what showSimple offered from the table. A
    // task that is taken but not ready ends up with neither button.
    ui["jieshou"].show(!detail.taken);
    ui["tijiao"].show(detail.isReady());
    ui["fangqi"].show(detail.offersAbandon());
    fingerEffect_.offer();
    fingerEffect_.pointAt(ui[detail.taken ? "tijiao" : "jieshou"]);
}

void NpcInteractUI::showEscort() {
    // Indexed by the task's state: 0 and 3 give the offer, 1 that the escort goes on, 2 that it is
    // used up. From 4 on nothing is said.
    constexpr TextId kByState[] = {kEscortOffered, kEscortGoesOn, kEscortUsedUp, kEscortOffered};
    // Asked first, so an NPC who both gives and receives the escort speaks as the giver.
    if (currentTask_->acceptNpc == npcId_) {
        if (currentTask_->state >= std::size(kByState)) return;
        say(kByState[currentTask_->state]);
        if (kByState[currentTask_->state].id == kEscortOffered.id) offer("xuanbiao");
    } else if (currentTask_->handInNpc == npcId_ && currentTask_->state == kTaskTaken) {
        say(kEscortArrived);
        // The figures aren't known yet; they reach updateUI through the controller.
        KXSenderHandler::getCompleteEscortInfo();
        offer("jiaobiao");
    }
}

void NpcInteractUI::updateUI(u32 multiplier, u32 money, u32 experience) {
    // Divided as a float to keep the fraction: 150 is shown as 1.5, where whole numbers would give
    // 1.
    ui["jianglibeishu"].show().setText(kEscortMultiplier(static_cast<float>(multiplier) / 100));
    ui.showAll({"c2", "m1", "m2"});
    ui["w1"].show().setText(experience);
    ui["w2"].show().setText(money);
}

// ---- Taps ----

void NpcInteractUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    // A handler may close the talk and so release this dialogue, yet the controller still has to
    // be called after it.
    const engine::HeldFamily held(this);
    PanelPart::onTouchInUE(name, widget);
    forwardListener_.onTouchInUE(name, widget);
}

void NpcInteractUI::take() {
    // Held by its own reference, so the task stays valid through the calls below even if the
    // current one changes. While a request to take is unanswered, a second tap does nothing.
    const engine::Ref<TaskListNotifyMission> task = currentTask_;
    if (!task || talk_.isWaiting(kTakeReply)) return;
    worldTools::takeFromScript(*running::world());
    if (task->missionType == kMainTask) noteTask(*task);
    KXUtilExt::getInstance()->parseStringAndShowRecharge(static_cast<int>(task->missionId));
    takeTask(talk_, task->missionId);
    fingerEffect_.remove();
}

void NpcInteractUI::abandon() {
    if (currentTask_) abandonTask(talk_, currentTask_->missionId);
}

void NpcInteractUI::handIn() {
    // Nothing is sent before the detail has come or while the choice of reward is incomplete. The
    // detail also vouches for currentTask_, since it is only set for a shown task and cleared with
    // the view.
    const auto chosen = hasDetail_ ? rewards_.completeChoice() : std::nullopt;
    if (!chosen) return;
    handInTask(talk_, currentTask_->missionId, *chosen);
    fingerEffect_.remove();
    updateAutoFightSwitch();
}
