/*
 * Turns the battle's messages into what the HUD shows: up to six monster slots, a gliding bar,
 * crowd figures and a countdown on the exit button. init() sets the handlers, then asks for the
 * hatred and the shop's time. onHatred() sets the closing time, compares the new slot states with
 * the old ones to choose effects, and gives the bar its next target. Winners' names are kept by
 * template, so that a hook can also name monsters that turn up later. The shop's time goes into a
 * part of the world, not into the panel.
 */
#include "Classes/battlefield/big_world/big_world_hatred_ui.h"

#include <cmath>

#include "Classes/battlefield/big_world/hatred.h"
#include "Classes/hud/main_ui.h"
#include "Classes/map/touch_small_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/packet_age.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/panel/hud_guests.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/big_world_shop_time.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/clock.h"
#include "engine/nodes/digit_label.h"
#include "kxtek/base/strings.h"

namespace {

const PanelLayout kHatredLayout{"pelk_dashijie/ui_chouhen.gui.xml", {"ddd", "cao", "a", "f", "jingying1", "boss1"}};

constexpr TextId kHatredTitle{34, 5};
constexpr TextId kBarSpeed{34, 13};  // a number: percent a second
constexpr TextId kMeritUnit{34, 15};
constexpr TextId kBattleEndsIn{34, 25};
constexpr TextId kNextEliteIn{34, 31};
constexpr TextId kBossIn{34, 32};
constexpr TextId kNoMoreElites{34, 33};
constexpr TextId kBossHasCome{34, 34};
constexpr TextId kPlayersHere{34, 38};
constexpr TextId kRewardRatio{34, 39};

enum BattleCode : u16 {
    kMeritGained = 0x352F,
    kCrowdCounted = 0x43DF,
    kMonsterWon = 0x43E0,
    kHatredChanged = 0x5412,
    kBattleSettled = 0x5422,
    kBattleEndsSoon = 0x5423,
};
constexpr std::size_t kHatredSlots = 6;
constexpr int kFirstCircleTag = 321;
constexpr int kSettlementMode = 1;
constexpr float kGlideStep = 0.1f;  // seconds
constexpr float kHatredRefreshSeconds = 90;

// The steady clock doesn't jump when the device's time is changed, so the countdown doesn't
// either.
s64 battleNow() { return engine::clock::steadyMilliseconds() / 1000; }

void onMeritGained(NetDataPackage* package) {
    // Read as signed, so that a loss doesn't show up as an enormous gain.
    const s32 amount = static_cast<s32>(package->popU32());
    if (MainUI* const hud = amount > 0 ? MainUI::getInstance() : nullptr)
        hud->addInfoTip(kYouReceive + markup("<font color=\"ff00ffff\">{0%d}{1%s}<br/></font>", amount, kMeritUnit));
}

// With 600 until leaving, 60 until arrival means coming and 0 means present. With 0 until leaving,
// the shop is gone only if the arrival is 0 too and there is no text; in the other cases the state
// stays as it was.
void onShopTime(GameWorld& world, NetDataPackage& package) {
    BigWorldShopTime& shop = world.part<BigWorldShopTime>();
    u32 untilArrival = 0, untilLeaving = 0;
    if (!readWhole(&package, shop.arrivalText, untilArrival, untilLeaving)) return;
    shop.untilArrival = static_cast<float>(untilArrival);
    shop.untilLeaving = static_cast<float>(untilLeaving);
    // The seconds were counted when the package was fresh, so the moment is dated back by its age.
    shop.countedAt = engine::clock::wallSeconds() - PacketAge::wholeSeconds();
    if (untilLeaving > 0)
        shop.state = untilArrival > 0 ? BigWorldShopTime::kComing : BigWorldShopTime::kPresent;
    else if (untilArrival == 0 && shop.arrivalText.empty())
        shop.state = BigWorldShopTime::kGone;
}

void showWinnerAbove(Monster* monster) {
    if (const BigWorldHatredUI* const panel = BigWorldHatredUI::getInstance()) panel->showWinner(*monster);
}

const WorldMessages kBigWorldMessages{{0x5427, onShopTime}};
const HookFilling kWinnerHook{worldHooks::showBigWorldWinner, showWinnerAbove};

std::optional<float> heightOfHatredPanel() {
    const BigWorldHatredUI* const panel = BigWorldHatredUI::getinstace();
    return panel ? std::optional(panel->getSize().height) : std::nullopt;
}

const HookFilling kHatredPanelHook{hudGuests::hatredPanel, []() -> engine::Node* { return BigWorldHatredUI::node(); }};
const HookFilling kHatredHeightHook{hudGuests::hatredPanelHeight, heightOfHatredPanel};

}  // namespace

BigWorldHatredUI* BigWorldHatredUI::node() { return getInstance() ? getInstance() : initPanel(new BigWorldHatredUI); }

bool BigWorldHatredUI::init() {
    if (!openHanging(kHatredLayout)) return false;
    onTap({{"bangzhu100", [] { openPanel("BigWorldAndMoBaHelpUI", {0}); }}});
    onReply({{kHatredChanged, &BigWorldHatredUI::onHatred},
             {kCrowdCounted, &BigWorldHatredUI::onCrowd},
             {kMonsterWon, &BigWorldHatredUI::onWinner},
             {kMeritGained, &onMeritGained},
             {kBattleEndsSoon, &BigWorldHatredUI::onBattleEndsSoon},
             {kBattleSettled, &BigWorldHatredUI::onBattleSettled}});
    ui["txt"].setText(kHatredTitle);
    place();
    KXSenderHandler::reqGetBigWorldHatred();
    KXSenderHandler::reqBigWorldShopTime();
    return true;
}

/// Left of the minimap, under the HUD's first row of buttons.
void BigWorldHatredUI::place() {
    const MainUI* const hud = MainUI::getInstance();
    const TouchSmallMap* const map = hud ? hud->getSmallMap() : nullptr;
    const float mapWidth = map ? map->getSmallMapContentSize().width : 0;
    const float above = 44 + (hud ? hud->getFuncBtnSize().height : 0);
    hangBy(ui, "ddd",
           {std::trunc(MainUI::screen().maxX() - mapWidth - getSize().width - 10),
            std::trunc(MainUI::screen().maxY() - above)});
}

void BigWorldHatredUI::onExit() {
    // The clock's label and icon hang on the exit button, not on this panel, so they would stay
    // there after it has gone.
    removeClock();
    HangingPart::onExit();
}

void BigWorldHatredUI::onHatred(NetDataPackage* package) {
    Hatred hatred;
    hatred.read(package);
    if (package->failed()) return;
    startClock(hatred.closeSeconds);
    // The old states are needed to see what has changed. They are empty on the first reply, so
    // monsters already there don't play their arrival.
    const std::vector<u8> prevSlotStates = std::exchange(slotStates_, hatred.slots);
    for (std::size_t slot = 0; slot < std::min(slotStates_.size(), kHatredSlots); ++slot)
        showSlot(slot, prevSlotStates);
    setLableText(hatred);
    updateHatred(hatred.percent());
}

void BigWorldHatredUI::setLableText(const Hatred& hatred) const {
    // The boss comes before all else. Without him the times show only while the hatred grows, and
    // both labels are blank otherwise.
    const bool bossIsHere = hatred.isBossPresent();
    ui["jingying1"].setText(bossIsHere       ? kNoMoreElites
                            : hatred.grows() ? kNextEliteIn(hatred.secondsToNext())
                                             : Text());
    ui["boss1"].setText(bossIsHere       ? kBossHasCome(hatred.bossName)
                        : hatred.grows() ? kBossIn(hatred.secondsToBoss())
                                         : Text());
}

void BigWorldHatredUI::onCrowd(NetDataPackage* package) const {
    const u32 players = package->popU32();
    const u32 ratio = package->popU32();
    if (package->failed()) return;
    ui["changjrenshu"].setText(kPlayersHere(players));
    ui["shouyibili"].setText(kRewardRatio(ratio));
}

void BigWorldHatredUI::onWinner(NetDataPackage* package) {
    // The flag is read only to reach the fields behind it.
    u8 flag = 0;
    u32 templateId = 0;
    PlayerName name;
    readFields(package, flag, templateId, name);
    const GameWorld* const world = running::world();
    if (package->failed() || !world) return;
    // Kept for monsters that come later, which ask through showWinner(); the loop below names
    // those already in the world.
    winnerNames_[templateId] = name;
    for (Unit* const unit : world->getAllSpFromTemId(templateId))
        if (auto* const monster = dynamic_cast<Monster*>(unit)) monster->setBigWorldWinnerName(name);
}

void BigWorldHatredUI::onBattleEndsSoon(NetDataPackage* package) {
    ask({.text = kBattleEndsIn(package->popU32()), .okOnly = true});
}

void BigWorldHatredUI::onBattleSettled(NetDataPackage* package) {
    // The notice that the battle ends soon may still be open.
    closeQuestion();
    u32 rank = 0, kills = 0, merit = 0;
    readFields(package, rank, kills, merit);
    openPanel("WizardAfterPvp", {rank, kills, merit, kSettlementMode});
}

void BigWorldHatredUI::showWinner(Monster& monster) const {
    // Looked up with find, as the index operator would add an empty name for each kind not won
    // yet, and can't be used in a const method.
    const auto winner = winnerNames_.find(monster.getModeId());
    if (winner != winnerNames_.end()) monster.setBigWorldWinnerName(winner->second);
}

// ---- The slots ----

Widget BigWorldHatredUI::slotCanvas(std::size_t slot, const char* suffix) const {
    // Slot 2 with the suffix "1" gives the widget "c1", and without a suffix its canvas "c".
    return ui[static_cast<char>('a' + slot) + std::string(suffix)];
}

// Shows picture 1 for a monster that is present, 2 for one awaited, and 2 with 3 for one that has
// gone. Effects play only on a change from the state before, so a repeated reply with the same
// states doesn't start them again.
void BigWorldHatredUI::showSlot(std::size_t slot, const std::vector<u8>& prevSlotStates) {
    const u8 state = slotStates_[slot];
    slotCanvas(slot, "1").show(state == Hatred::kPresent);
    slotCanvas(slot, "2").show(state == Hatred::kWaiting || state == Hatred::kGone);
    slotCanvas(slot, "3").show(state == Hatred::kGone);
    // The circle loops, so it has to be taken away by its tag: 321 + 4 = 325 for slot 4.
    if (const Widget canvas = slotCanvas(slot); canvas && state != Hatred::kPresent)
        canvas.node()->removeChildByTag(kFirstCircleTag + static_cast<int>(slot));

    // No earlier state means that no change was seen, so the circle starts without the arrival
    // effect.
    if (slot >= prevSlotStates.size()) return addCircleEffect(slot);
    if (prevSlotStates[slot] == Hatred::kWaiting && state == Hatred::kPresent)
        playSlotEffect(
            slot, "chuxian",
            KXBlinkSkill::initBlinkSKill(0, this, &BigWorldHatredUI::updateCircle, reinterpret_cast<void*>(slot)));
    if (prevSlotStates[slot] == Hatred::kPresent && state == Hatred::kGone)
        playSlotEffect(slot, "xiaoshi", KXBlinkSkill::initBlinkSKill());
}

void BigWorldHatredUI::playSlotEffect(std::size_t slot, const char* effect, KXBlinkSkill* player, int tag) const {
    const Widget canvas = slotCanvas(slot);
    if (!canvas) return;
    // The last slot is the boss's: of six, slot 5 plays "boss_chuxian" and slots 0 to 4
    // "xiaoqiu_chuxian".
    const std::string name = (slot + 1 == slotStates_.size() ? "boss_" : "xiaoqiu_") + std::string(effect);
    player->setShowByPath(uiEffectFile(name), name);
    player->setPosition(canvas.middle());
    canvas.node()->addChild(player, 100, tag);
}

/// Only while its monster is there.
void BigWorldHatredUI::addCircleEffect(std::size_t slot) const {
    const int tag = kFirstCircleTag + static_cast<int>(slot);
    const Widget canvas = slotCanvas(slot);
    // Checked here as well, because the call can come from the arrival effect, and by then a newer
    // reply may have changed the slot. The tag below keeps a second circle off the first.
    if (slot >= slotStates_.size() || slotStates_[slot] != Hatred::kPresent) return;
    if (!canvas || canvas.node()->getChildByTag(tag)) return;
    playSlotEffect(slot, "xunhuan", KXBlinkSkill::initBlinkSKill()->setIsBuff(true), tag);
}

void BigWorldHatredUI::updateCircle(engine::Node*, void* slot) { addCircleEffect(reinterpret_cast<std::size_t>(slot)); }

// ---- The bar ----

void BigWorldHatredUI::updateHatred(int percent) {
    // The glide starts from the last target, even if the bar hadn't reached it yet. After 40, a
    // new 55 glides from 40 to 55.
    shownPercent_ = std::exchange(targetPercent_, static_cast<float>(percent));
    glide_.every(kGlideStep, [this] { updateProgressThread(); });
}

void BigWorldHatredUI::updateProgressThread() {
    // At a speed of 20 a step is 20 * 0.1 = 2. From 40 to 55 seven steps reach 54, and the eighth
    // lands on 55 because only 1 is left. A speed of zero or less jumps to the target, or the
    // timer would never stop.
    const float step = static_cast<float>(stringToInt(kBarSpeed.str())) * kGlideStep;
    const float way = targetPercent_ - shownPercent_;
    const bool arrives = step <= 0 || std::abs(way) <= step;
    shownPercent_ = arrives ? targetPercent_ : shownPercent_ + std::copysign(step, way);
    // Thousandths let the bar move by less than a percent: 54.5 is drawn as 545 of 1000.
    ui["cao"].setProgress(std::lround(shownPercent_ * 10), 1000, "pelkui/res/picture/mainui1/xuetiao.png");
    if (arrives) glide_.stop();
}

// ---- The clock on the way out ----

void BigWorldHatredUI::startClock(s32 seconds) {
    // The refresh timer doubles as the sign that a closing time has been taken before. A first
    // reply of -1 starts neither the clock nor the refresh.
    const bool isFirst = !refresh_.isRunning();
    if (isFirst && seconds == -1) return;
    // With 300 seconds in a package that is 2 seconds old, the end is 298 from now.
    closesAt_ = battleNow() + seconds - PacketAge::wholeSeconds();
    refresh_.every(kHatredRefreshSeconds, KXSenderHandler::reqGetBigWorldHatred);
    // Later replies only correct closesAt_, which the running clock reads at its next tick.
    if (!isFirst) return;
    hangClock();
    clock_.every(1, [this] { setCloseTimeText(); });
    // The label was made with a time of zero, which would otherwise stand there for the first
    // second.
    setCloseTimeText();
}

void BigWorldHatredUI::hangClock() {
    const MainUI* const hud = MainUI::getInstance();
    ImageButton* const wayOut = hud ? hud->getQuitDungeonBtn() : nullptr;
    // Without an exit button the countdown runs on unseen, which is why the label is checked for
    // null before each use.
    if (!wayOut) return;
    const auto [width, height] = hud->getFuncBtnSize();
    closeTimeLabel_ = engine::DigitLabel::create(BW_timeToString(0),
                                                 "res://pelkui/res/picture/mainui1/tianjianghongfu.png", 12, 15, '0');
    closeIcon_ = UIResourcesManage::spriteWithFile("res://pelkui/res/picture/mainui1/guanbi.png");
    const auto hang = [&](engine::Node& node, float scale, const engine::Point& at) {
        node.setScaleX(scale);
        node.setScaleY(-scale);
        node.setAnchorPoint({0.5f, 1});
        node.setPosition(at);
        wayOut->addChild(&node, 100);
    };
    // Label and icon are centred together by moving each half the other's width. With a button of
    // 120 the middle is 20; a label of 60 and an icon of 30 go to 5 and 50, and together reach
    // from about -25 to 65.
    const float middle = width / 2 - 40;
    hang(*closeTimeLabel_, 1, {middle - Widget(closeIcon_.get()).middle().x, height + 1});
    if (closeIcon_) hang(*closeIcon_, 0.95f, {middle + closeTimeLabel_->getContentSize().width / 2, height});
}

void BigWorldHatredUI::setCloseTimeText() {
    const s64 left = closesAt_ - battleNow();
    if (left <= 0) return removeClock();
    if (closeTimeLabel_) closeTimeLabel_->setString(BW_timeToString(left));
}

// Both the end of the countdown and onExit() call this, so it may run twice. The exchange clears
// the member first, while the returned reference keeps the node alive until it is off the button.
void BigWorldHatredUI::removeClock() {
    clock_.stop();
    if (closeTimeLabel_) std::exchange(closeTimeLabel_, nullptr)->removeFromParent();
    if (closeIcon_) std::exchange(closeIcon_, nullptr)->removeFromParent();
}
