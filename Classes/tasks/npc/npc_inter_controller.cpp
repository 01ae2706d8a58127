/*
 * Runs a talk with an NPC from its opening to its close. The setup registers the replies and then
 * chooses a way by the NPC's function word: his line alone, the escort multiplier's panel, one
 * task shown at once, or a request for his task ids. Where no task is shown at once, the dialogue
 * is made only when both the line and the ids are in, and showWhatHasCome is where the two meet.
 * Later replies are handed to the dialogue, which passes its taps back here. A step that succeeds
 * closes the talk.
 */
#include "Classes/tasks/npc/npc_inter_controller.h"

#include <algorithm>

#include "Classes/battlefield/escort/escort.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/escort/escort_config_list_notify.h"
#include "Classes/net/records/items/npc_pack_request.h"
#include "Classes/net/records/tasks/npc_mission_list.h"
#include "Classes/net/records/tasks/task_list_notifify.h"
#include "Classes/settings/npc_voice_config.h"
#include "Classes/store/user_data.h"
#include "Classes/tasks/npc/npc_interact_ui.h"
#include "Classes/tasks/task_steps.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum TalkReply : u16 {
    kNpcTasksReply = 0x2701,
    kNpcLineReply = 0x3607,
    kEscortRewardReply = 0x6A17,
};
// The results of isTaskMenu that resetMenu treats apart; with any other kind it looks for a task.
enum TalkKind { kLineAlone = 0, kEscortMultiplierTalk = 6 };
constexpr int kDialogueTag = 8210;
constexpr float kTalkPatienceSeconds = 10;

// Widgets that are named as these texts.
constexpr TextId kGoodsEntries[] = {{2, 4}, {2, 9}, {2, 22}, {2, 26}};
constexpr TextId kCommonGoodsEntry{2, 48};
constexpr TextId kGiftCodeEntry{2, 17};
constexpr TextId kLeaveEntry{2, 19};
// Sent where the id of a unit would stand, so these goods don't depend on the NPC who is spoken
// to.
constexpr u64 kCommonGoods = 4;

constexpr TextId kLeaveEndlessTrial{6, 93};
constexpr TextId kLeaveQuiz{6, 328};

void askForGoods(u64 seller) {
    NpcPackRequest request;
    request.unitId = seller;
    KXSenderHandler::sendMessage(&request);
}

// The escort has a record of its own, apart from the task list. The NPC who gives it gets the task
// in every state but 2, the one who receives it only while it is taken. With acceptNpc 100 and
// handInNpc 200, an offered escort is found at 100 and gives null at 200.
TaskListNotifyMission* escortTaskAt(u32 npcId) {
    constexpr u8 kNotOffered = 2;
    EscortConfigListNotify* const escort = store().getEscortConfigList();
    TaskListNotifyMission* const task = escort->escortState != kNotOffered ? escort->getTaskMission() : nullptr;
    if (!task) return nullptr;
    return task->acceptNpc == npcId || (task->handInNpc == npcId && task->state == kTaskTaken) ? task : nullptr;
}

/// What the hero was sent here for, if he can take it or hand it in.
TaskListNotifyMission* chosenTaskAt(u32 npcId) {
    TaskListNotifyMission* const task = listedTask(store().talkTask);
    if (!task || task->level > store().level) return nullptr;
    // An offered task is due where it is taken, one in another state only where it is handed in
    // and once it is ready. A task that is still running is therefore not due anywhere.
    const bool due =
        task->state == kTaskOffered ? task->acceptNpc == npcId : isReadyToHandIn(*task) && task->handInNpc == npcId;
    return due ? task : nullptr;
}

/// That panel asks for the multiplier, and shows with the reply.
void showRefreshEscortUI() { openPanel("KXRefreshEscort"); }

KXBlinkSkill* escortFlash(const char* file, const char* animation) {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath(file, animation);
    return flash;
}

// Lets other code open the talk by name with a unit's id. A unit that isn't an Npc is cast to
// null, and then node opens nothing.
const PanelOpener kNpcTalkOpener{"NpcInterController", [](const OpenerArgs& args) {
                                     Unit* const unit = running::world()->getSpFromId(static_cast<u64>(args.wide(0)));
                                     return NpcInterController::node(dynamic_cast<Npc*>(unit));
                                 }};

}  // namespace

NpcInterController* NpcInterController::node(Npc* npc) {
    return npc ? initPanel(new NpcInterController(npc)) : nullptr;
}

NpcInterController::NpcInterController(Npc* npc) : npc_(npc) {}
NpcInterController::~NpcInterController() = default;

bool NpcInterController::init() {
    hearReplies();
    resetMenu();
    return true;
}

void NpcInterController::hearReplies() {
    using Talk = NpcInterController;
    // Both fallbacks store an empty value instead of leaving none. showWhatHasCome waits for both
    // values, so without this a missing answer would keep the dialogue from opening.
    const auto noTasks = [this] {
        missionList_.emplace();
        showWhatHasCome();
    };
    const auto noLine = [this] {
        dialogueText_ = "";
        showWhatHasCome();
    };
    // The talk about the multiplier never asks for task ids. It either closes when the multiplier
    // is offered, or gets its empty list from noTasks and goes on with his line alone.
    onReply({{kNpcTasksReply, &Talk::onTaskIds, noTasks},
             {kNpcLineReply, &Talk::onLine, noLine},
             {kTakeReply, [this](NetDataPackage* reply) { onStep(reply, "takeInTask"); }},
             {kAbandonReply, [this](NetDataPackage* reply) { onStep(reply, nullptr); }},
             {kHandInReply, [this](NetDataPackage* reply) { onStep(reply, "finishTask"); }},
             {kOfferedDetailReply, &Talk::onDetail},
             {kTakenDetailReply, &Talk::onDetail},
             {kTaskListNotice, &Talk::onTasksChanged},
             {kTaskChangeNotice, &Talk::onTasksChanged},
             {kCartsOffered, &Talk::setClosedEvent, &Talk::setClosedEvent},
             {kMultiplierOffered, [this] { setClosed(true); }, noTasks},
             {kEscortDoneReply, &Talk::onEscortDone},
             {kEscortRewardReply, &Talk::onEscortReward, &Talk::setClosedEvent}});
}

void NpcInterController::onEnter() {
    Panel::onEnter();
    // Asked for in every kind of talk. The unit id means this one NPC, while the voice below is
    // looked up by his template.
    KXSenderHandler::getNpcDialog(npc_->getUnitId());
    if (store().isAutoFighting()) store().getAutoFightkAI()->stop(AutoFight::kDialogue);
    store().pauseHook();
    const std::string voice = NpcVoiceConfig::getInstance()->getVoiceByNpcID(static_cast<int>(npc_->templateId));
    if (!voice.empty()) GameSoundSystem::getInstance()->playVoice(voice);
}

void NpcInterController::onExit() {
    Panel::onExit();
    // The same reason as in onEnter, so that this start answers that stop. The state is asked
    // anew, and a fight that was switched off during the talk isn't started again.
    if (store().isAutoFighting()) store().getAutoFightkAI()->start(AutoFight::kDialogue);
    worldTools::resumeHuntUnlessEventRuns();
}

// ---- What the talk is about ----

int NpcInterController::isTaskMenu(u32 use) {
    // The order is the priority, not that of the bits: the first row whose bit is set decides. A
    // word with bits 29 and 31 gives 4, one with bit 14 alone gives 8, and one with none of these
    // bits gives 0.
    constexpr struct {
        int bit, kind;
    } kKinds[] = {{29, 4}, {31, 2}, {28, 3}, {30, 1}, {17, 5}, {16, kEscortMultiplierTalk}, {14, 8}};
    for (const auto [bit, kind] : kKinds)
        if (use >> bit & 1) return kind;
    return kLineAlone;
}

TaskListNotifyMission* NpcInterController::getNowMissionData(u32 npcId) {
    // The escort goes before the task that the hero was sent for, and that one before whatever
    // else the list holds.
    if (TaskListNotifyMission* const escort = escortTaskAt(npcId)) return escort;
    if (TaskListNotifyMission* const chosen = chosenTaskAt(npcId)) return chosen;
    TaskListNotifyMission* found = nullptr;
    for (const auto& task : store().getTaskList(/*create=*/true)->missions) {
        if (task->level > store().level) continue;
        // A task that can be handed in here ends the search, even if an offered one was found
        // before it.
        if (task->handInNpc == npcId && isReadyToHandIn(*task)) return task.get();
        // An offered task replaces whatever was found, a task in another state only one that isn't
        // offered either. With a taken A, an offered B and a taken C, in this order, B stays. Of
        // two offered ones the later wins.
        if (task->acceptNpc == npcId && (task->state == kTaskOffered || !found || found->state != kTaskOffered))
            found = task.get();
    }
    return found;
}

void NpcInterController::resetMenu() {
    // Unseen, the talk can't be closed by the player.
    patience_.after(kTalkPatienceSeconds, [this] {
        // This also ends a talk whose replies never come.
        if (!dialoguePanel_) setClosed(true);
    });
    const int kind = isTaskMenu(npc_->getUse());
    // There are no tasks to ask for, so the list counts as come, and onLine will open the
    // dialogue.
    if (kind == kLineAlone) return void(missionList_.emplace());
    if (kind == kEscortMultiplierTalk) return showRefreshEscortUI();
    TaskListNotifyMission* const task = getNowMissionData(npc_->templateId);
    // Cleared only after getNowMissionData has read it, so that the choice counts for this talk
    // and doesn't steer the next one.
    store().talkTask = 0;
    if (!task) return KXSenderHandler::requestNPCMissionList(npc_->getUnitId());
    // A known task needs no waiting: the dialogue opens before his line is in, and setTalk stores
    // the line when it comes.
    if (createMenuList()) dialoguePanel_->showTask(task);
}

// On failure the talk is closed and false returned, so that callers don't go on with a null
// dialogue.
bool NpcInterController::createMenuList() {
    dialoguePanel_ = NpcInteractUI::getNpcMenuUI(*npc_, *this, requests);
    if (!dialoguePanel_) {
        setClosed(true);
        return false;
    }
    addChild(dialoguePanel_, 0, kDialogueTag);
    setInterceptTouch(true, engine::Director::get().getWinSize());
    return true;
}

void NpcInterController::showWhatHasCome() {
    if (!dialoguePanel_) {
        // The first of the two replies returns here, the second opens the dialogue. A reply that
        // comes after the talk was closed must not open it again.
        if (!dialogueText_ || !missionList_ || getClosed() || !createMenuList()) return;
        setUIAppearEffect();
    }
    // In a dialogue that resetMenu opened for a task, no ids were asked for, so an empty list goes
    // along with the line.
    dialoguePanel_->setTalk(dialogueText_.value_or(""), missionList_.value_or(std::vector<u32>()));
}

void NpcInterController::setUIAppearEffect() {
    if (dialoguePanel_ && !appear) growFromMiddle();
}

// ---- Replies ----

void NpcInterController::onTaskIds(NetDataPackage* reply) {
    NpcMissionList list;
    list.read(reply);
    // Starts an empty list, so a second reply replaces the ids instead of adding to them, and a
    // reply without tasks still counts as come.
    missionList_.emplace();
    for (const NpcMissionList::Mission& task : list.missions) missionList_->push_back(task.missionId);
    showWhatHasCome();
}

void NpcInterController::onLine(NetDataPackage* reply) {
    dialogueText_ = ServerText(reply->popString());
    showWhatHasCome();
}

// Both taking and handing in name a script function, which gets the number that follows in the
// reply. Abandoning passes null and just ends the talk.
void NpcInterController::onStep(NetDataPackage* reply, const char* scriptEvent) {
    if (reply->getResult() != 0 || !requests.answered()) return;  // the world tells why not
    setClosed(true);
    if (scriptEvent) running::world()->excuteFunction(scriptEvent, static_cast<float>(reply->popU32()));
}

void NpcInterController::onDetail(NetDataPackage* reply) {
    if (const std::optional<TaskDetail> detail = TaskDetail::read(reply); detail && dialoguePanel_)
        dialoguePanel_->showTaskDetail(*detail);
}

void NpcInterController::onTasksChanged() {
    // A step that closed the talk may change the tasks too; a refresh then would ask for a detail
    // that nobody sees.
    if (dialoguePanel_ && !getClosed()) dialoguePanel_->refresh();
}

void NpcInterController::onEscortDone() {
    KXBlinkSkill* const words = escortFlash("uieffect/yunbiaowancheng/output/yunbiaowancheng.xml", "yunbiaowancheng");
    words->addChild(escortFlash("uieffect/tongyong_guang/output/tongyong_guang.xml", "tongyong_guang"), -10);
    words->setPosition(KXUIEditDecode::getRealUsedScreenSize().width / 2, 110);
    // The words hang on the top layer and not on this panel, since the talk closes right after and
    // would take them along. The light is their child and so shares their place.
    KXTopMessage::getInstance()->addChild(words, 10);
    setClosedEvent();
}

void NpcInterController::onEscortReward(NetDataPackage* reply) {
    // Each pop moves on in the reply, so the order has to stay: multiplier, money, experience.
    const u32 multiplier = reply->popU32();
    const u32 money = reply->popU32();
    const u32 experience = reply->popU32();
    if (dialoguePanel_ && !reply->failed()) dialoguePanel_->updateUI(multiplier, money, experience);
}

// ---- Taps that the dialogue passes on ----

void NpcInterController::onTouchInUE(const std::string& name, UIBaseComponent*) {
    // The dialogue forwards its own buttons as well, so a name that fits nothing here is normal
    // and is passed over.
    if (name == "close" || name == "guanbianniu" || name == "diceng") return setClosedEvent();
    if (name == kLeaveEntry.str()) return askToLeave();
    if (name == kGiftCodeEntry.str()) return void(openPanel("CDKeyExchange"));
    if (name == kCommonGoodsEntry.str()) return askForGoods(kCommonGoods);
    // The entries are compared by their text; a count above zero means that the name is one of
    // them.
    if (std::ranges::count(kGoodsEntries, name, &TextId::str)) askForGoods(npc_->getUnitId());
}

/// No answer leads anywhere: the server has no such request.
void NpcInterController::askToLeave() {
    const UserData& player = store();
    // The first flag that is set chooses the question, and without one nothing is asked.
    const TextId* const question = player.getWorldBossFlag()      ? &kLeaveWorldBoss
                                   : player.getEndLessTrialFlag() ? &kLeaveEndlessTrial
                                   : player.getAnswerFlag()       ? &kLeaveQuiz
                                                                  : nullptr;
    if (question) ask({.text = *question});
}

void NpcInterController::setClosedEvent() {
    // A question from askToLeave may still be open, and it must not outlast the talk.
    closeQuestion();
    setClosed();
}

// ---- What lies over the dialogue ----

engine::Node* NpcInterController::getNpcMenuItem(const std::string& name) const {
    return dialoguePanel_ ? dialoguePanel_->getNpcMenuItem(name) : nullptr;
}

void NpcInterController::goBack(int kind, engine::Node* child) {
    if (kind == 1)
        setClosed();
    else
        CloseChild::closeChild(child, nullptr, this, /*remove=*/true);
}

void NpcInterController::closed(void*) { Widget(dialoguePanel_).show(); }

void NpcInterController::checkAndRepairNpcMenu() {
    // A single child is taken to be the dialogue itself, with nothing left over it.
    if (const NpcInterController* const talk = getNpcMenu(); talk && talk->getChildren().size() == 1)
        Widget(talk->dialoguePanel_).show();
}
