/*
 * Builds the HUD as a set of child nodes and passes outside calls on to the one in charge. The
 * constructor attaches the parts, still empty; init() then loads and clears shared state in the
 * player store, and has the parts build themselves from it in a fixed order. From then on update()
 * polls three parts a frame, and the short methods below forward to a part or read a pointer it
 * holds. Since the panels come into being in init(), node() alone gives an object whose getters
 * have nothing to show.
 */
#include "Classes/hud/main_ui.h"

#include "Classes/hud/panels/target_ui.h"
#include "Classes/hud/parts/exp_bar.h"
#include "Classes/hud/parts/function_rows.h"
#include "Classes/hud/parts/function_unlocks.h"
#include "Classes/hud/parts/hud_backdrop.h"
#include "Classes/hud/parts/hud_chat.h"
#include "Classes/hud/parts/hud_messages.h"
#include "Classes/hud/parts/hud_panels.h"
#include "Classes/hud/parts/hud_parts.h"
#include "Classes/hud/parts/hud_signals.h"
#include "Classes/hud/parts/info_tip.h"
#include "Classes/hud/parts/quick_slots.h"
#include "Classes/hud/parts/shortcut_flights.h"
#include "Classes/hud/parts/team_invitations.h"
#include "Classes/hud/parts/tool_bar_area.h"
#include "Classes/items/offers/fast_equip_queue.h"
#include "Classes/market/stall_keeper.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/map_kinds.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"

namespace {

constexpr u16 kFirstDungeonMap = 2812;

// Makes a part a child of the HUD and also hands it the HUD to work with. The result is
// dereferenced unchecked, so attach() has to deliver a node. The node tree keeps the part alive;
// callers get a mere reference and must not delete it.
template <class Part>
Part& addPart(MainUI& hud) {
    return *attach<Part>(&hud, hud);
}

// Wipes what a dungeon run has left in the player store. init() calls it before anything is built,
// so that the parts don't show a bag count, challenge button or lift count of a run that is over.
void forgetDungeon() {
    store().tempBagNum = 0;
    store().setChallengeButton(false);
    store().setShowLiftCount(false);
    store().challengeMissions.clear();
}

}  // namespace

// Runs inside the constructor of MainUI, before parts_ is set. The constructor of a part may
// therefore keep the HUD it is given, but must not go through parts() or a method that uses it;
// such work belongs into the build steps that init() starts. The members are initialised in the
// order in which the struct declares them, whatever the order here.
HudParts::HudParts(MainUI& hud)
    : panels(addPart<HudPanels>(hud)),
      chat(addPart<HudChat>(hud)),
      exp(addPart<ExpBar>(hud)),
      rows(addPart<FunctionRows>(hud)),
      toolBar(addPart<ToolBarArea>(hud)),
      quickSlots(addPart<QuickSlots>(hud)),
      unlocks(addPart<FunctionUnlocks>(hud)),
      flights(addPart<ShortcutFlights>(hud)),
      invitations(addPart<TeamInvitations>(hud)),
      infoTip(addPart<InfoTip>(hud)),
      signals(addPart<HudSignals>(hud)),
      backdrop(addPart<HudBackdrop>(hud)) {}

// ---- Life ----

MainUI* MainUI::node() { return instance_ = engine::autoreleased(new MainUI); }

MainUI::MainUI() : parts_(std::make_unique<HudParts>(*this)) {}

// A former HUD can die after node() has made its successor. Without the comparison it would then
// wipe the pointer to the new one.
MainUI::~MainUI() {
    if (instance_ == this) instance_ = nullptr;
}

// The order matters: first the static loads and the clean-up of the store, then the build, then
// what needs finished parts, such as pending flights and the guide.
bool MainUI::init() {
    ShortcutFlights::loadActionFly();
    QuickSlots::loadFastFuncBtn();
    if (!worldTools::isDungeonMap()) forgetDungeon();
    // Has to come before updateMainUI(), which draws the score if the store knows one. On the
    // guild battle map it is kept, so a HUD that is made anew during the battle shows it again.
    if (store().mapKind != map_kind::kGuildBattle) store().legionBattleScore = {};

    updateMainUI(store().getIsLowSynchro());
    parts_->toolBar.updateNextAward();
    parts_->toolBar.addActivityEffect();
    parts_->rows.createFunctionBtn();
    parts_->flights.playPending();
    // Step 0 points at the attack button, so the panels must have been built by now.
    if (store().mapId == kFirstDungeonMap) UnderCityShowGuide(0);

    // Attached without a place in HudParts, as is the stall keeper: nothing reaches them through
    // parts(), and the node tree alone holds them.
    addPart<HudMessages>(*this);
    attach<StallKeeper>(this);
    // The instance is asked for only when the map has entries, and even then it may come back
    // null.
    if (FastEquipDate* const better = store().fastEquipMap.empty() ? nullptr : FastEquipDate::getInstence())
        better->judgecanupdate();
    scheduleUpdate();
    KXSenderHandler::sendGpsPos();
    return true;
}

/// Each builds on those before it.
void MainUI::updateMainUI(bool lowSynchroLayout) {
    // Comes first because it makes the panels that the other parts and the getters below refer to.
    // The flag picks the layout.
    parts_->panels.build(lowSynchroLayout);
    parts_->exp.build();
    parts_->chat.updateChatPanel();
    parts_->panels.updateTeamAndTaskPanel();
    parts_->infoTip.build();
    parts_->signals.showAvengeFire();
    parts_->quickSlots.initFastFuncArea();
    parts_->toolBar.updateFuncBtnState();
    parts_->toolBar.updateFirstChargeState();
    // Skipped for an unknown score, so that no empty score panel appears on ordinary maps.
    if (store().legionBattleScore.isKnown()) updateLegionBattleScore();
}

// These states are polled, not announced. The frame time is dropped here, so a part that measures
// time, as for an invitation running out, has to get it elsewhere.
void MainUI::update(float) {
    parts_->unlocks.checkFuncBtnState();
    parts_->invitations.checkTeamInviteState();
    parts_->rows.checkTeamAuctionBtn();
}

// Static and computed afresh at each call, so it works without a HUD; notices outside it use this
// to place themselves.
engine::Rect MainUI::screen() {
    return {KXUIEditDecode::getRealZeroPositon(), KXUIEditDecode::getRealUsedScreenSize()};
}

// ---- The panels ----

TeamTaskTipUI* MainUI::getTeamInstance() { return instance_ ? instance_->getTaskAndTeamPanel() : nullptr; }
// This getter and those after it read the field of the part at each call. Nothing is cached here,
// so a panel that its part has replaced is seen at once.
TeamTaskTipUI* MainUI::getTaskAndTeamPanel() const { return parts_->panels.taskAndTeamPanel; }
TouchWheel* MainUI::getTouchWheel() const { return parts_->panels.touchWheel; }
TouchSmallMap* MainUI::getSmallMap() const { return parts_->panels.smallMap; }
TouchHeroIcon* MainUI::getTouchHeroIcon() const { return parts_->panels.touchHeroIcon; }
KXMainToolBar* MainUI::getMainToolBar() const { return parts_->panels.mainToolBar; }
KXFastSkillPanel* MainUI::getFastSkillPanel() const { return parts_->panels.fastSkillPanel; }
KXFastActivityPanel* MainUI::getFastActivityPanel() const { return parts_->panels.fastActivityPanel; }
ChatStrip* MainUI::getMiniChatPanel() const { return parts_->chat.miniChatPanel; }
ChatStrip* MainUI::getWidgetMiniChat() const { return parts_->chat.widgetMiniChat; }
TargetUI* MainUI::getTargetUI() const { return parts_->panels.targetUI; }
KXUICanvas* MainUI::getParentCanvas_() const { return parts_->panels.parentCanvas; }

void MainUI::addTarget(Unit* unit) { parts_->panels.addTarget(unit); }
void MainUI::removeTarget() { parts_->panels.removeTarget(); }
void MainUI::doHookButton() { parts_->panels.doHookButton(); }
void MainUI::doPKButton() { parts_->panels.doPKButton(); }
void MainUI::updateChatPanelMode(bool joystick) { parts_->chat.updateChatPanelMode(joystick); }
void MainUI::updatePingValue(int delayMs) { parts_->panels.updatePingValue(delayMs); }
void MainUI::updateLegionBattleScore() { parts_->panels.updateLegionBattleScore(); }

void MainUI::hideMenuUI(bool closed) {
    // Closing brings the target's portrait back; for an opening menu nothing happens here.
    if (closed) showNode(getTargetUI(), true);
}

// ---- Experience ----

void MainUI::updateExpPanel() { parts_->exp.showAtOnce(); }
void MainUI::updateExpPanel(s64 from, s64 to) { parts_->exp.roll(from, to); }
TopUIEditNode* MainUI::getExpPanel() const { return parts_->exp.expPanel; }
engine::ProgressTimer* MainUI::getMainExpProgress() const { return parts_->exp.mainExpProgress; }
void MainUI::setExpProgressState(bool rolling) { parts_->exp.setExpProgressState(rolling); }
TopUIEditNode* MainUI::createExpPanel() { return ExpBar::createExpPanel(); }

// ---- The rows ----

void MainUI::setFunctionBtnVisible(ImageButton* button, bool visible) {
    parts_->rows.setFunctionBtnVisible(button, visible);
}
void MainUI::functionBtnMove(bool expanded) { parts_->rows.functionBtnMove(expanded); }
ImageButton* MainUI::getMailBtn() const { return parts_->rows.button(FunctionRows::kMail); }
ImageButton* MainUI::getQuitDungeonBtn() const { return parts_->rows.button(FunctionRows::kQuitDungeon); }
engine::Size MainUI::getFuncBtnSize() const { return parts_->rows.buttonSize(); }
void MainUI::updateTeampBagNum() { parts_->rows.updateTeampBagNum(); }
void MainUI::updateWeaponUnlockState() { parts_->rows.updateWeaponUnlockState(); }

engine::Point MainUI::getTempBagPos(int type) const {
    // The order is the contract with the callers, who pass the index: 2 gives the place of the
    // button that leaves the dungeon.
    constexpr FunctionRows::Button kTargets[] = {FunctionRows::kTempBag, FunctionRows::kFeats,
                                                 FunctionRows::kQuitDungeon, FunctionRows::kDungeonRank};
    // The range is checked before the array is read, so -1 or 4 gives (0, 0). std::ssize keeps the
    // comparison signed.
    return type >= 0 && type < std::ssize(kTargets) ? parts_->rows.placeOf(kTargets[type]) : engine::Point{};
}

// ---- Invitations ----

void MainUI::updateTeamState(int id, const ServerText& text, int seconds, bool invitation, bool add) {
    // Adding ends here. Below, text, seconds and the kind of invitation are ignored: the id alone
    // decides what is forgotten.
    if (add) return parts_->invitations.add(id, text, seconds, invitation);
    parts_->invitations.forgetThoseOf(id);
    // Needed after the removal, so that the display matches what still waits.
    parts_->invitations.refresh();
}

void MainUI::forgetTeamInvites() { parts_->invitations.forgetAll(); }
void MainUI::checkTeamInvite() { parts_->invitations.checkTeamInvite(); }

// ---- The tool bar ----

void MainUI::showToolBarBtn(bool show) { parts_->toolBar.showToolBarBtn(show); }
void MainUI::updateNextAward() { parts_->toolBar.updateNextAward(); }
void MainUI::updateFirstChargeState() { parts_->toolBar.updateFirstChargeState(); }
void MainUI::updateLimitedBtn() { parts_->toolBar.updateLimitedBtn(); }
void MainUI::isShowActivityEffect(bool show) { parts_->toolBar.isShowActivityEffect(show); }
void MainUI::setCompareButton(float secondsLeft, u64 contestId) {
    parts_->toolBar.setCompareButton(secondsLeft, contestId);
}

// ---- Functions ----

bool MainUI::getFuncUnLockEndState() const { return parts_->unlocks.getFuncUnLockEndState(); }
void MainUI::updateActionUnlockState() { parts_->flights.updateActionUnlockState(); }
// Static, since the levels don't depend on a HUD; it can be asked before one exists.
int MainUI::getShortcutOpenLevel(int shortcut) { return ShortcutFlights::openLevel(shortcut); }
bool MainUI::isVisibleWithFastBtn() const { return parts_->quickSlots.isVisibleWithFastBtn(); }
void MainUI::placeFastFunc(int funcId) { parts_->quickSlots.place(funcId); }
void MainUI::updateFastFuncBtn(int slot, int funcId) { parts_->quickSlots.updateFastFuncBtn(slot, funcId); }

// ---- Tips, signals and the backdrop ----

void MainUI::addInfoTip(const Text& text) { parts_->infoTip.addInfoTip(text); }
void MainUI::createMultiChopMoneyPanel(u32 count) { parts_->signals.createMultiChopMoneyPanel(count); }
void MainUI::startLegionBattleReadyTime(int seconds) { parts_->signals.startLegionBattleReadyTime(seconds); }
void MainUI::getRandomBuffEffect() { parts_->signals.getRandomBuffEffect(); }
void MainUI::moveBKAdaptation(bool show) { parts_->backdrop.moveBKAdaptation(show); }
void MainUI::bkFadeAction(bool show) { parts_->backdrop.bkFadeAction(show); }

void MainUI::updateAvengeFirePanel(s16 count, int first, int second, int third) {
    // The three numbers travel as one braced value, so their order must stay as it is.
    parts_->signals.updateAvengeFirePanel(count, {first, second, third});
}
