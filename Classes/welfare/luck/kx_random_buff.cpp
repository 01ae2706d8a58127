/*
 * Shows a drawn buff on two reels and lets the player claim it or draw again. The server's message
 * fills store().randomBuff, from which the panel takes symbols, results, texts and cost. A spin
 * goes from startRandomAction() through the first reel to the second and ends in showResult(),
 * which frees the buttons. One timer, spin_, drives whichever reel is turning. A change of the
 * buff reads a new draw into the store and spins the second reel alone.
 */
#include "Classes/welfare/luck/kx_random_buff.h"

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/bag/bag_watch.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/lasting.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_messages.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kSlotMachineLayout{
    "pelk_zhufu/ui_laba.gui.xml",
    {"start", "change", "lingqu", "gundong1_1", "gundong1_2", "gundong2_1", "gundong2_2", "name", "number"}};
// The first argument tells whether to open on the result; anything but 0 does.
const PanelOpener kSlotMachineOpener{
    "KXRandomBuff", [](const OpenerArgs& args) { return KXRandomBuff::createRandomBuff(args[0] != 0); }};

enum RandomBuffCode : u16 { kBuffClaimed = 0x2D12, kBuffChanged = 0x2D14 };
constexpr u8 kShareToChange = 6;  // a result of the change
constexpr u32 kChangeItem = 200104;
constexpr TextId kChangeCosts{0, 241};
constexpr char kFirstSpinKey[] = "laba";

PerRole<bool> buffIsOffered = false;  // until the server ends the offer

void onRandomBuffOffered(GameWorld&, NetDataPackage& package) {
    if (!store().randomBuff.read(&package)) return;
    // An open panel starts over with the new draw, so nothing has to be queued.
    if (KXRandomBuff* const open = KXRandomBuff::getInstance()) return open->showOffer();
    buffIsOffered = true;
    WaitingPanels::showUnasked(
        [] { return buffIsOffered ? KXRandomBuff::createRandomBuff(/*alreadyDrawn=*/false) : nullptr; });
}

void onRandomBuffClosed(GameWorld&, NetDataPackage&) {
    // Clearing the flag stops a panel that still waits; the next line closes one that is already
    // open.
    buffIsOffered = false;
    if (KXRandomBuff::getInstance()) KXRandomBuff::getInstance()->setClosedEvent();
}

void onBuffListGlow(GameWorld&, NetDataPackage& package) {
    const bool glows = package.popAnByte() != 0;
    // The value counts only if the byte was really there; a short message leaves the old state.
    if (!package.failed()) store().buffListGlows = glows;
}

const WorldMessages kRandomBuffMessages{
    {0x2D10, onRandomBuffOffered},
    {0x2D17, onRandomBuffClosed},
    {0x2D1A, onBuffListGlow},
};

}  // namespace

KXRandomBuff* KXRandomBuff::createRandomBuff(bool alreadyDrawn) {
    // An open panel is handed back untouched, whatever `alreadyDrawn` says.
    if (auto* const open = getInstance()) return open;
    return initPanel(new KXRandomBuff(alreadyDrawn));
}

bool KXRandomBuff::init() {
    if (!openWindow(kSlotMachineLayout)) return false;
    // Must be read before showOffer(), as filling the reels resizes this canvas.
    const int cellHeight = static_cast<int>(ui["gundong1_1"].middle().y);
    typeReel_.emplace(ui, "gundong1", ui["name"], "pelkui/res/picture/zhufu1/", cellHeight, /*repeats=*/false);
    timeReel_.emplace(ui, "gundong2", ui["number"], "pelkui/res/picture/zhufu1/x", cellHeight, /*repeats=*/true);
    ui.hideAll({"name", "number"});
    for (const char* const name : {"start", "change"}) withoutPressEffect(ui[name]);
    onTap({{"start", &KXRandomBuff::startRandomAction},
           {"change", &KXRandomBuff::change},
           {"lingqu", &KXRandomBuff::claim}});
    onReply({{kBuffClaimed, &KXRandomBuff::onClaimed}, {kBuffChanged, &KXRandomBuff::onChanged}});
    // Needs both reels. It sets the state before a spin, from which an already drawn buff then
    // goes on to its result without turning.
    showOffer();
    if (alreadyDrawn_) {
        revealTypeReel();
        revealTimeReel();
        typeReel_->placeOn(store().randomBuff.buffType);
        timeReel_->placeOn(store().randomBuff.buffTime);
        showResult();
    }
    if (!GameWorld::loadFirstAction(kFirstSpinKey)) {
        ui["start"].showFinger();
        // Saved as soon as the finger has been shown, so later panels do without it.
        GameWorld::saveFirstAction(kFirstSpinKey, true);
    }
    return true;
}

void KXRandomBuff::showOffer() {
    // An offer can come in the middle of a spin. If the timer went on, the old spin would end in
    // showResult() and free the buttons too early.
    spin_.stop();
    // A change asked for under the old offer is no longer waited for.
    requests.stopWaiting(kBuffChanged);
    initGundong();
    typeReel_->show(false);
    timeReel_->show(false);
    hideResult();
    enableChoice(false);
    ui.showAll({"wenhao1", "wenhao2"});
    ui["change"].hide();
    ui["start"].show().enable();
    ui["miaoshu3"].show().setRichText(markup(store().randomBuff.desc3), {.size = 18});
}

void KXRandomBuff::initGundong() {
    typeReel_->setSymbols(store().randomBuff.typeIds);
    timeReel_->setSymbols(store().randomBuff.timeIds);
}

void KXRandomBuff::revealTypeReel() {
    ui.hideAll({"start", "wenhao1", "miaoshu3"});
    // It appears here but can't be pressed until showResult() enables it.
    ui["change"].show();
    typeReel_->show(true);
}

void KXRandomBuff::revealTimeReel() {
    ui["wenhao2"].hide();
    timeReel_->show(true);
}

void KXRandomBuff::startRandomAction() {
    ui["start"].showFinger(false);
    revealTypeReel();
    typeReel_->aimAt(store().randomBuff.buffType);
    spin_.every(0, [this] { randomTick(); });
}

void KXRandomBuff::randomTick() {
    // The first reel has come to rest, so the same timer now goes to the second; the two never
    // turn together.
    if (!typeReel_->turn()) spinTimeReel();
}

void KXRandomBuff::spinTimeReel() {
    revealTimeReel();
    timeReel_->aimAt(store().randomBuff.buffTime);
    spin_.every(0, [this] { randomTimeTick(); });
}

void KXRandomBuff::randomTimeTick() {
    if (!timeReel_->turn()) showResult();
}

void KXRandomBuff::showResult() {
    // Without this the tick would call showResult() again and again, as a reel at rest keeps
    // answering false.
    spin_.stop();
    enableChoice(true);
    showCost();
    ui["miaoshu1"].show().setText(store().randomBuff.desc1);
    ui["miaoshu2"].show().setText(store().randomBuff.desc2);
}

void KXRandomBuff::hideResult() const { ui.hideAll({"miaoshu1", "miaoshu2", "xiaohao", "dj_icons"}); }

void KXRandomBuff::showCost() const {
    const sRandomBuffData& draw = store().randomBuff;
    const Widget cost = ui["xiaohao"].show(draw.showCost != 0);
    ui["dj_icons"].show(draw.showCost != 0 && draw.costItemCount != 0);
    const int held = countInBag(kChangeItem);
    // With 1 held and 3 needed it reads 1/3, in the warning colour. A draw that needs no items
    // shows its price in money instead, and as held is never below 0 items, that text keeps the
    // normal colour.
    cost.setText(draw.costItemCount != 0 ? markup("{0%d}/{1%d}", held, draw.costItemCount)
                                         : kChangeCosts(draw.costMoney));
    cost.setColor(held < draw.costItemCount ? kWarningRed : kParchment);
}

void KXRandomBuff::enableChoice(bool enabled) const {
    ui["change"].enable(enabled);
    ui["lingqu"].enable(enabled);
}

void KXRandomBuff::claim() {
    // The buttons are locked once the request is out, so that a claim and a change can't overlap;
    // the callback gives them back.
    if (requestQuietly(kBuffClaimed, KXSenderHandler::reqGetRandomBuff, [this] { enableChoice(true); }))
        enableChoice(false);
    if (!store().teamTrackHidden) hudTracker::showTipAnimation(true);
}

void KXRandomBuff::onClaimed() {
    setClosedEvent();
    hudPortrait::resetBuffListBtnState();
    if (MainUI* const hud = MainUI::getInstance()) hud->getRandomBuffEffect();
}

void KXRandomBuff::change() {
    if (requestQuietly(kBuffChanged, KXSenderHandler::reqChangeBuff, [this] { enableChoice(true); }))
        enableChoice(false);
}

void KXRandomBuff::onChanged(NetDataPackage* package) {
    // Comes before refused(), because this result leads to sharing and not to a plain refusal.
    if (package->getResult() == kShareToChange) return GameScene::getInstance()->showShareLollipopUI();
    if (refused(package)) return;
    if (!store().randomBuff.read(package)) return enableChoice(true);
    // The buttons stay locked through the new spin, until showResult().
    enableChoice(false);
    hideResult();
    initGundong();
    revealTypeReel();
    // The kind is set at once; of the new draw only the time is spun for.
    typeReel_->placeOn(store().randomBuff.buffType);
    spinTimeReel();
}

void KXRandomBuff::itemAction(UIComponent*, ActionEvent* event) {
    // Other actions, and an event without one, are passed over.
    if (event && event->action && event->action->toString() == "confirm") openPanel("KXTwoDCode");
}
