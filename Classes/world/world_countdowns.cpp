/*
 * Counts down the times that the server gives and draws them on the HUD and over the world.
 * updateLeftTime is the regular step: it reports the hero's presence, ticks the dungeon's time,
 * then shows the warning and the time of the next gate. These times are taken from a steady clock
 * and not from the frame's dt, so late calls lose nothing. The door and the tower have their own
 * entries in the scheduler, which they remove when they are done. The gate's time is stored in
 * WorldGates and only ticked here.
 */
#include "Classes/world/world_countdowns.h"

#include <algorithm>

#include "Classes/hud/main_ui.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/store/lasting.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_gates.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/clock.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"

namespace {

constexpr TextId kTimeRunsOut{5, 217};
constexpr TextId kNextFloorIn{5, 128};
constexpr TextId kGateLabelText{5, 129};
constexpr TextId kNextFloorHint{5, 149};
constexpr TextId kLastFloorIn{5, 200};
constexpr TextId kDoorOpensIn{5, 152};
constexpr int kDoorKindTexts = 154;  // kinds 1 to 4 follow it
constexpr TextId kTowerCountDownSeconds{33, 33};

constexpr std::uint32_t kCountdownGold = opaqueArgb(kGoldYellow);
constexpr std::uint32_t kCountdownRed = opaqueArgb(kWarningRed);
constexpr float kWarningSeconds = 30;
constexpr float kPresenceSeconds = 90;
constexpr u8 kLastFloorGate = 5;

PerLogin<float> dungeonCheckTime = 0;  // since the server last heard that he is in a dungeon

std::int64_t countdownNow() { return engine::clock::steadyMilliseconds() / 1000; }

// Takes nodes off the screen and empties the references; null ones are skipped. An empty reference
// then means that the node has to be made again, which the callers test for.
template <class... Nodes>
void takeOff(engine::Ref<Nodes>&... nodes) {
    ((nodes ? nodes->removeFromParent() : void(), nodes = nullptr), ...);
}

/// In the middle of the screen, so far above its lower edge.
engine::Point countdownPlace(float height) {
    const engine::Rect screen = MainUI::screen();
    return {screen.minX() + screen.size.width / 2, screen.minY() + height};
}

/// How far the digits stand to the right of their usual place on the HUD's way out.
float digitsShift() {
    if (store().mapSubKind == map_sub_kind::kTower || store().mapInstance == map_instance::kMatchRealm) return -10;
    return store().mapSubKind == map_sub_kind::kBigWorld ? -40 : 0;
}

float countdownScreenHeight() { return MainUI::screen().size.height; }

/// The question whether to stop waiting for a match ends with the wait.
class MatchWatch : public Attached {
  public:
    // The timer keeps a reference to the question, so the watch must not outlive it;
    // cancelTheMatch attaches it to that same question. A match that has been found still counts
    // as waiting.
    explicit MatchWatch(YQPopComponent& question) {
        watch_.every(0, [&question] {
            if (!store().wizardMatching && !store().wizardMatched) question.setIsClosed(true);
        });
    }

  private:
    Timer watch_;
};

}  // namespace

// Zero counts as running until the first tick, which ends it; any negative time becomes -1, the
// mark of a stopped countdown. The fresh stamp keeps earlier seconds from being taken off.
void WorldCountdowns::Countdown::start(float seconds) {
    left = seconds < 0 ? -1 : seconds;
    stamp = countdownNow();
}

bool WorldCountdowns::Countdown::tick() {
    const std::int64_t now = countdownNow();
    // The exchange returns the old stamp and stores the new one. With 10 left, a stamp of 100 and
    // a clock at 103, 7 are left and the stamp is 103; a second call within that second takes off
    // nothing.
    left -= static_cast<float>(now - std::exchange(stamp, now));
    // Exactly 0 must become -1 as well, since runs() takes 0 for running.
    if (left <= 0) left = -1;
    return runs();
}

WorldCountdowns::WorldCountdowns(GameWorld& world) : world_(world) {}

// These two hang on the HUD and would stay there after the world has gone. The lines of text are
// children of the world.
WorldCountdowns::~WorldCountdowns() { takeOff(leftTimeAtlas_, leftTimeIcon_); }

void WorldCountdowns::startDungeonLimit(float seconds) { dungeonLimitLeftTime_.start(seconds); }
void WorldCountdowns::startDungeonLeftTime(float seconds) { dungeonLeftTime_.start(seconds); }

void WorldCountdowns::updateLeftTime(float dt) {
    checkPresence(dt);
    // In the call that ends a countdown the warning and the gate are left out; they go on with the
    // next call.
    if (!tickDungeon()) return;
    showWarning();
    // This has to follow tickDungeon, which writes the digits anew on each call.
    if (towerLost_ && leftTimeAtlas_) {
        leftTimeAtlas_->setString("");
        if (leftTimeIcon_) leftTimeIcon_->setVisible(false);
    }
    tickNextTeleport();
}

// The time runs on everywhere and is set back outside dungeons too. With calls a second apart, the
// 91st is the first to pass 90 and report.
void WorldCountdowns::checkPresence(float dt) {
    dungeonCheckTime += dt;
    if (dungeonCheckTime <= kPresenceSeconds) return;
    dungeonCheckTime = 0;
    if (store().isInDungeon()) KXSenderHandler::isinDungeon();
}

engine::Label* WorldCountdowns::addLine(const std::string& text, std::uint32_t colour, const engine::Point& place) {
    engine::Label* const line =
        engine::Label::create(text, {.font = "Helvetica-Bold", .size = 20, .color = colour, .outline = 8});
    line->setPosition(place);
    world_.addChild(line, 1);
    return line;
}

// ---- The dungeon's time ----

/// False when a countdown has just ended.
bool WorldCountdowns::tickDungeon() {
    // Only the countdown that is shown is ticked. The other keeps its old stamp and catches up at
    // its first tick: with 60 and 300 started together, the first ends after 60 seconds, and a
    // second later the other goes from 300 to 239.
    const bool first = dungeonLimitLeftTime_.runs();
    Countdown& shown = first ? dungeonLimitLeftTime_ : dungeonLeftTime_;
    if (!shown.runs()) return true;
    if (!shown.tick()) {
        // The digits go even if the other countdown is still running; the next call makes them
        // again for it.
        takeOff(leftTimeAtlas_, leftTimeIcon_, warnLabel_, warnNumLabel_);
        lastWarnNumber_ = 0;
        return false;
    }
    // Digits without a parent have lost their button, so new ones are made on the present HUD.
    if (!leftTimeAtlas_ || !leftTimeAtlas_->getParent()) addDigits();
    // Without a HUD or its button the time has still been counted; only the drawing is left out.
    if (!leftTimeAtlas_) return true;
    leftTimeAtlas_->setString(clockText(static_cast<s64>(shown.left)));
    leftTimeAtlas_->setVisible(!first || world_.showText);
    placeIcon();
    return true;
}

void WorldCountdowns::addDigits() {
    const MainUI* const hud = MainUI::getInstance();
    ImageButton* const wayOut = hud ? hud->getQuitDungeonBtn() : nullptr;
    if (!wayOut) return;
    const auto [width, height] = hud->getFuncBtnSize();
    const float shift = digitsShift();
    leftTimeIcon_ = UIResourcesManage::spriteWithFile("res://pelkui/res/picture/mainui1/guanbi.png");
    const float iconWidth = leftTimeIcon_ ? leftTimeIcon_->getContentSize().width : 0;

    // The zero is only there to create the label; tickDungeon writes the real time right after.
    leftTimeAtlas_ =
        engine::DigitLabel::create(clockText(0), "res://pelkui/res/picture/mainui1/tianjianghongfu.png", 12, 15, '0');
    leftTimeAtlas_->setScaleY(-1);
    leftTimeAtlas_->setAnchorPoint({0.5f, 1});
    leftTimeAtlas_->setPosition({width / 2 - iconWidth / 2 + shift, height + 1});
    wayOut->addChild(leftTimeAtlas_.get());
    if (!leftTimeIcon_) return;
    leftTimeIcon_->setScaleX(0.9f);
    leftTimeIcon_->setScaleY(-0.9f);
    leftTimeIcon_->setAnchorPoint({0.5f, 1});
    wayOut->addChild(leftTimeIcon_.get());
}

/// Behind the digits, which grow with the hours.
void WorldCountdowns::placeIcon() {
    if (!leftTimeIcon_) return;
    const auto [width, height] = MainUI::getInstance()->getFuncBtnSize();
    // Digits and icon are centred as a pair. With a button 80 wide, digits 60 and an icon 20 wide,
    // the digits reach from 0 to 60 and the icon's middle is at 70. The digits' width may change
    // with the text, so this is done after each new text.
    leftTimeIcon_->setPosition({(width + leftTimeAtlas_->getContentSize().width) / 2 + digitsShift(), height});
}

void WorldCountdowns::showWarning() {
    if (store().mapSubKind == map_sub_kind::kTower || worldTools::isInSecretRealm()) return;
    // A stopped countdown holds -1 and would win the minimum below; it counts as 31 instead, just
    // outside the warning.
    const auto left = [](const Countdown& countdown) {
        return countdown.runs() ? countdown.left : kWarningSeconds + 1;
    };
    const float least = std::min(left(dungeonLimitLeftTime_), left(dungeonLeftTime_));
    // A countdown started again with more time takes the warning off.
    if (least > kWarningSeconds) return takeOff(warnLabel_, warnNumLabel_);

    if (!warnLabel_) {
        const engine::Point place = countdownPlace(countdownScreenHeight() - 160);
        warnLabel_ = addLine(kTimeRunsOut.str(), kCountdownGold, place);
        warnNumLabel_ =
            addLine("", kCountdownRed, place + engine::Point{0.35f * warnLabel_->getContentSize().width, 0});
    }
    const int seconds = static_cast<int>(least);
    // The pulse starts only when the whole second changes. It lasts 0.8 seconds and so is over
    // before the next one.
    if (seconds != lastWarnNumber_)
        warnNumLabel_->runAction(
            engine::sequence({engine::scaleTo(0.2f, 1.6f), engine::delay(0.3f), engine::scaleTo(0.3f, 1)}));
    lastWarnNumber_ = seconds;
    warnNumLabel_->setString(std::to_string(seconds));

    // The door's line stands at the same height, and the gate's lines are close by, so the warning
    // gives way to them. It keeps counting while hidden. The gate's time is that of the last call,
    // as it is ticked after this.
    const bool placeIsFree = !doorOpenLabel_ && world_.part<WorldGates>().m_dNextTeleportLeftTime <= 0;
    warnLabel_->setVisible(placeIsFree);
    warnNumLabel_->setVisible(placeIsFree);
}

// ---- The gate to the next floor ----

void WorldCountdowns::tickNextTeleport() {
    WorldGates& gates = world_.part<WorldGates>();
    // A temporary Countdown borrows the gate's two fields for tick(). Both have to be written
    // back: without the new stamp the same seconds would be taken off again.
    Countdown gate{static_cast<float>(gates.m_dNextTeleportLeftTime), gates.m_lNextTeleportTick};
    if (gate.left > 0) gate.tick();
    gates.m_dNextTeleportLeftTime = gate.left;
    gates.m_lNextTeleportTick = gate.stamp;
    if (gate.left <= 0) {
        // The label is emptied but stays on the gate, because checkNextTeleport finds the gate
        // through it.
        if (gates.m_pNextTeleportLabel) gates.m_pNextTeleportLabel->setString("");
        return takeOff(nextTeleportTimeLabel_, gateHint_);
    }

    const std::string time = clockText(static_cast<s64>(gate.left));
    if (store().mapSubKind != map_sub_kind::kTower) showGateLines(time);
    if (!gates.m_pNextTeleportLabel) return;
    gates.m_pNextTeleportLabel->setColor({245, 220, 7});
    gates.m_pNextTeleportLabel->setString(kGateLabelText(time).str());
}

void WorldCountdowns::showGateLines(const std::string& time) {
    const bool lastFloor = world_.part<WorldGates>().m_cNextTeleportType == kLastFloorGate;
    if (!nextTeleportTimeLabel_) {
        nextTeleportTimeLabel_ = addLine("", kCountdownGold, {});
        gateHint_ = addLine(kNextFloorHint.str(), kCountdownGold, countdownPlace(countdownScreenHeight() - 130));
    }
    // The two heights meet at a screen of 720. At 600 the line is at 510 with the hint at 470, at
    // 900 it is at 792 with the hint at 770.
    const float height = std::max(countdownScreenHeight() * 0.85f, countdownScreenHeight() - 108);  // clear of the hint
    nextTeleportTimeLabel_->setPosition(countdownPlace(height + (lastFloor ? 0.0f : 5.0f)));
    nextTeleportTimeLabel_->setString((lastFloor ? kLastFloorIn : kNextFloorIn)(time).str());
}

// ---- The door ----

void WorldCountdowns::startDoorOpen(int seconds, int doorKind) {
    doorOpenTime_ = CoolDown::told(seconds);
    // In the tower the time is kept but no line is made. A line that is there already has its
    // scheduled step, so no second one is added.
    if (doorOpenLabel_ || store().mapSubKind == map_sub_kind::kTower) return;
    doorKind_ = doorKind;
    doorOpenLabel_ = addLine(kDoorOpensIn(doorOpenTime_.wholeSeconds()).str(), kCountdownRed,
                             countdownPlace(countdownScreenHeight() - 160));
    engine::Director::get().scheduler().schedule(this, &WorldCountdowns::UpData_DoorOpenTime, 1, /*paused=*/false);
}

// The line and the scheduled step end together, since the step writes to the label without testing
// it.
void WorldCountdowns::stopDoorOpen() {
    takeOff(doorOpenLabel_);
    engine::Director::get().scheduler().unschedule(this, &WorldCountdowns::UpData_DoorOpenTime);
}

void WorldCountdowns::UpData_DoorOpenTime(float) {
    const s64 seconds = doorOpenTime_.wholeSeconds();
    if (seconds == 0) return stopDoorOpen();
    const bool hasOwnText = doorKind_ >= 1 && doorKind_ <= 4;
    // Kind 2 takes text 156; any kind outside 1 to 4 takes the common text.
    doorOpenLabel_->setString((hasOwnText ? TextId{5, kDoorKindTexts + doorKind_} : kDoorOpensIn)(seconds).str());
}

// ---- The tower ----

void WorldCountdowns::beginLingLongCountDown(int floor) {
    lingLongFloor_ = floor;
    engine::Director::get().scheduler().schedule(this, &WorldCountdowns::showTowerCountDown, 0.5f, /*paused=*/false);
}

void WorldCountdowns::showTowerCountDown(float dt) {
    // The sum must pass 1. With steps of exactly 0.5 that is the third call, at 1.5.
    lingLongDelay_ += dt;
    if (lingLongDelay_ <= 1) return;
    // Set back so that the next floor waits just as long.
    lingLongDelay_ = 0;
    engine::Director::get().scheduler().unschedule(this, &WorldCountdowns::showTowerCountDown);
    MainUI* const hud = MainUI::getInstance();
    engine::Node* const countDown =
        hud ? makeTowerCountDown(stringToInt(kTowerCountDownSeconds.str()), lingLongFloor_) : nullptr;
    if (countDown) hud->addChild(countDown, kTowerCountDownZ);
}

// ---- The world's own ----

void GameWorld::updateLeftTime(float dt) { part<WorldCountdowns>().updateLeftTime(dt); }

// The area is a circle around the middle of a tile, and its edge counts. Without an area, a
// running world or a hero the answer is false.
bool GameWorld::CheckIsInArea() {
    const GameWorld* const world = running::world();
    if (!store().sitAreaFlag || !world || !world->getUser()) return false;
    const KXPoint centre = tileCentre(static_cast<int>(store().sitAreaTileX), static_cast<int>(store().sitAreaTileY));
    return engine::distance(world->getUser()->getPosition(), centre) <= static_cast<float>(store().sitAreaRadius);
}

void GameWorld::cancelTheMatch(int textId) {
    YQPopComponent* const question =
        askPlayer({.text = TextId{35, textId}, .named = {"quxiaopipei", "cancel"}, .priority = 1});
    if (question) attach<MatchWatch>(question, *question);
}
