// What the buttons do that name the world as their listener.
#include "Classes/world/popup_actions.h"

#include <algorithm>
#include <string_view>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/combat/skill_press.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/resource_data.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/asked_about.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/requests.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/pop_info.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_hooks.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

constexpr TextId kVoteIsOver{0, 226};
constexpr TextId kVoteIsCast{6, 205};
constexpr TextId kLeavingIn{6, 104};
constexpr TextId kDungeonIsOver{6, 175};
constexpr int kGuidePointerTag = 998;
constexpr float kSecondsBetweenHints = 3;
constexpr int kSkipSound = 100;

/// Which hint of the first dungeon comes next.
struct DungeonGuide {
    // followGuide sets it to 1 or 2 and ShowNext hands it to the HUD; 0 means that no hint has
    // been followed yet.
    int step = 0;
};

/// A press of a button.
struct Press {
    // Some actions carry a number in the pointer itself, which must then never be dereferenced.
    // Null reads as 0, and of a 64-bit pointer the lower 32 bits are kept.
    [[nodiscard]] u32 number() const { return static_cast<u32>(reinterpret_cast<std::uintptr_t>(data)); }

    GameWorld& world;
    GameScene& scene;
    UIComponent* button;  // or the dialog that it belongs to; may be null
    // What it holds depends on the action: useQuickSlot takes it for a Fast, the votes read
    // number(), others ignore it.
    void* data;
};

/// For dialogs that ask about a record: the answer is for the one that hangs on them.
template <class Record, void (*Act)(const Record&)>
void answer(const Press& press) {
    // Turns a function on a record into one that fits the table of actions. When the dialog
    // carries no such record, the press does nothing.
    if (const Record* const asked = askedAbout<Record>(press.button)) Act(*asked);
}

/// False when the guide doesn't point there.
bool followGuide(GameWorld& world, const engine::Node* pointedAt, int nextStep) {
    // The pointer is a tagged child of the node that it points at, and removing it is what marks
    // the hint as followed. A second press therefore finds none, returns false and doesn't
    // schedule another ShowNext. A null node counts as not pointed at.
    engine::Node* const pointer = pointedAt ? pointedAt->getChildByTag(kGuidePointerTag) : nullptr;
    if (!pointer) return false;
    pointer->removeFromParent();
    world.part<DungeonGuide>().step = nextStep;
    world.scheduleOnce(&GameWorld::ShowNext, kSecondsBetweenHints);
    return true;
}

void useQuickSlot(const Press& press) {
    User& hero = *press.world.getUser();
    if (!hero.canControl()) return;
    // Following the guide doesn't use up the press: the code goes on, and the skill in the slot is
    // used as well.
    if (followGuide(press.world, press.button, 2)) {
        Widget(hudPortrait::getCurrentSurfaceNode())["guaji"].show();
        MainUI::saveSoftGuideData("AutoFight", 1);
        press.world.autoFightGuided = true;
    }
    // A void pointer has to be cast back to the type that was put in, here Fast; only from there
    // can dynamic_cast find out whether the slot holds a skill. Other contents, and an empty slot,
    // end in the return below.
    auto* const skill = dynamic_cast<SkillFast*>(static_cast<Fast*>(press.data));
    if (!skill || !skill->isSkillAndSoulFast()) return;
    pressSkill(press.world, *skill);
}

void voteToEnter(const Press& press) {
    const auto* const ballot = dynamic_cast<const YQPopComponent*>(press.button);
    // The time is checked only when the button really is a timed dialog. For a null button or
    // another class the vote goes ahead without this check.
    if (ballot && ballot->isTimeOver()) return warn(kVoteIsOver);
    warn(kVoteIsCast);
    press.world.part<Requests>().requestEach(
        kEntryVoteAnswered, [&] { KXSenderHandler::enterUnderCityVote(static_cast<s32>(press.number()), 1); });
}

/// Who follows his leader does so no longer: he would be asked again at the gate.
void voteToStay(const Press& press) {
    press.world.upDataFollowLeader(false);
    KXSenderHandler::enterUnderCityVote(static_cast<s32>(press.number()), 0);
}

// Reached through answer, so the record is the one hung on the pressed dialog. Each of the two
// lists goes out as a count followed by a pointer to its items, and the counts must match their
// own lists.
void confirmPurchase(const _PopInfo& info) {
    KXSenderHandler::popInfo(info.id1, info.id2, static_cast<u16>(info.itemIds.size()), info.itemIds.data(),
                             static_cast<u16>(info.ids.size()), info.ids.data(), info.selected, info.flag2);
}

void stayUntilDungeonEnds(const Press& press) {
    const YQPopUpShow* const dialogs = YQPopUpShow::getInstance();
    // The remaining time is taken from the open dialog, so the countdown goes on from where that
    // one stands. If the dialog is no longer there, nothing is shown.
    if (const YQPopComponent* const dialog = dialogs ? dialogs->getPopUIByEvent(DialogEvent::DungeonEnd) : nullptr)
        press.scene.showCountdown(kLeavingIn.str(), dialog->getTime(), kDungeonIsOver.str());
}

void goToRating(const Press&) {
    KXSenderHandler::reqKoreaComment();
    CCPlatformConfigExt::openURL(PublicConst::getCommentURL());
}

void askToSkipPlot(const Press& press) {
    // The button's tag is handed on to the dialog; without a button it is 0.
    press.scene.createSkipPlotUI(press.button ? press.button->getTag() : 0);
    press.world.PlaySoundUIEffect(kSkipSound);
}

void enlargeBag(const OfferedCells& cells) {
    // The record is captured by copy, so the request doesn't depend on the dialog that the record
    // hangs on.
    sendAndWait(kCellsOpened, [cells] { KXSenderHandler::addPack(cells.offer); });
}

/// They may have come in the background since he was asked.
void fetchPacks(const Press& press) {
    const auto isThere = [](const std::string& name) { return ResourceData::getInstnce()->isFinishDownLoad(name); };
    const MissingPacks* const packs = askedAbout<MissingPacks>(press.button);
    if (!packs) return;
    // Skips the download only if the packs are for a land ahead and all of them are there by now;
    // then the forced check sends the hero on. Packs for the land he is in go to the download
    // scene even when they are complete. An empty list counts as complete.
    if (packs->ahead && std::ranges::all_of(packs->names, isThere)) {
        User& hero = *press.world.getUser();
        hero.forgetMapChange();  // a follower's exit asks only once
        return void(hero.checkMapChange(/*force=*/true));
    }
    // The store's list may have changed since the question was asked, so it is set back to what
    // the player agreed to before the scene changes.
    store().downloadResList = packs->names;
    MainController::getInstance()->changeToSlicedDownloadScene();
}

void leaveThroughGate(const Press& press) {
    // The gate comes from the question and not from the hero's present place, as he may have moved
    // since.
    if (const AskedExit* const exit = askedAbout<AskedExit>(press.button))
        press.world.part<WorldGates>().leaveDungeon(exit->gate);
}

void enterMatch(const Press&) {
    // Both conditions are tested at the press, so an old button neither opens a second match panel
    // nor one for a match that has been called off.
    if (!worldHooks::isWizardMatchOpen() && store().wizardMatched) openPanel("KXWizardMatchUI");
}

void cancelMatch(const Press&) { worldHooks::wizardMatchCancel(); }

void openPressedStall(const Press& press) {
    if (press.button) stallBoard::open(press.world, *press.button);
}

// What a dialog or button names as its action is looked up here, and the first equal name wins, so
// a repeated name would never be reached. Entries made with answer need a record of that type on
// the dialog. The lambdas capture nothing, which lets them stand as plain function pointers.
constexpr struct {
    std::string_view name;
    void (*act)(const Press&);
} kWorldActions[] = {
    {"fast", useQuickSlot},
    {"changeLine", answer<Errand, errands::changeLine>},
    {"ok", [](const Press& p) { followGuide(p.world, p.button, 1); }},
    {"enterui", voteToEnter},
    {"canceluc", voteToStay},
    {"friend_ok", [](const Press& p) { KXSenderHandler::addPlayerList(static_cast<s32>(p.number()), 0); }},
    {"kickout_ok", [](const Press&) { KXSenderHandler::kickoutUCTeamVote(1); }},
    {"kickout_no", [](const Press&) { KXSenderHandler::kickoutUCTeamVote(0); }},
    {"callfriend_ok", [](const Press& p) { KXSenderHandler::callFriendAnswer(p.number(), 1); }},
    {"callfriend_no", [](const Press& p) { KXSenderHandler::callFriendAnswer(p.number(), 0); }},
    {"pvp", [](const Press&) { KXSenderHandler::removePvpProtect(); }},
    {"p_ok", answer<_PopInfo, confirmPurchase>},
    {"p_two_ok", [](const Press& p) { p.scene.showRechargeLayer(/*closeCurrent=*/false, 0); }},
    {"backlogin", [](const Press& p) { p.world.backToLogin(); }},
    {"uc_exit", [](const Press&) { KXSenderHandler::leaveUnderCity(); }},
    {"uc_back", stayUntilDungeonEnds},
    {"korea_comment", goToRating},
    {"app_graded", [](const Press&) { KXSenderHandler::appStoreComments(1, ownRoleId()); }},
    {"slicedDownload", fetchPacks},
    {"backDownload", [](const Press& p) { p.scene.doBackDownload(); }},
    {"quitMijing", [](const Press&) { openPanel("LeaveUnderCityUI"); }},
    {"skipPlot", askToSkipPlot},
    {"leaveDungeon", leaveThroughGate},
    {"cancle", [](const Press& p) { p.world.part<WorldGates>().showLeaveHint(true); }},
    {"addPackWithTip", answer<OfferedCells, enlargeBag>},
    {"cancelFollowLeader", [](const Press& p) { p.world.upDataFollowLeader(false); }},
    {"openSetPlayerInfo", [](const Press&) { openPanel("setPlayerInfoUI"); }},
    {"match_jinru", enterMatch},
    {"openStall", openPressedStall},
    {"match_cancel", cancelMatch},
    {"quxiaopipei", cancelMatch},
};

}  // namespace

void offerDownload(const std::string& cancelAction, const Text& question, bool ahead) {
    // The store's list is copied into the record at this moment, together with the flag. The
    // record hangs on the dialog, where fetchPacks finds it when the player accepts; cancelAction
    // names what the other button does.
    hangOn(askPlayer({.text = question, .named = {"slicedDownload", cancelAction}, .priority = 1}),
           MissingPacks{store().downloadResList, ahead});
}

// Where presses arrive. The action's text picks the entry, and source, action data, world and
// scene go to it as one Press. Without a scene or an action, or with a name that the table lacks,
// nothing happens.
void GameWorld::itemAction(UIComponent* source, ActionEvent* event) {
    GameScene* const scene = GameScene::getInstance();
    if (!scene || !event || !event->action) return;
    for (const auto& [name, act] : kWorldActions)
        if (name == event->action->toString()) return act({*this, *scene, source, event->action->getActionData()});
}

void GameWorld::sendMicroblogSucceed() {
    constexpr u16 kSharingConfirmed = 0x3C0E;
    sendAndWait(kSharingConfirmed, [] { KXSenderHandler::WeiboConfirm(1); });
}

// Runs some seconds after followGuide and reads the step only now, so the latest one set is shown.
// The HUD may be gone by then.
void GameWorld::ShowNext(float) {
    if (MainUI* const hud = MainUI::getInstance()) hud->UnderCityShowGuide(part<DungeonGuide>().step);
}
