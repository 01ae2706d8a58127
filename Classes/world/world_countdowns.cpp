#include "Classes/world/world_countdowns.h"

#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_gates.h"
#include "VarskMobileCom/Ui/base_ui/image_button.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/clock.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/label.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/saturate.h"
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
constexpr u32 kTowerMap = 100;
constexpr u32 kBattlefieldMap = 103;

std::int64_t countdownNow() { return engine::clock::steadyMilliseconds() / 1000; }

template <class... Nodes>
void takeOff(engine::Ref<Nodes>&... nodes) {
    ((nodes ? nodes->removeFromParent() : void(), nodes = nullptr), ...);
}

/// In the middle of the screen, so far above its lower edge.
engine::Point countdownPlace(float height) {
    const engine::Rect screen = MainUI::screen();
    return {screen.minX() + screen.size.width / 2, screen.minY() + height};
}

float countdownScreenHeight() { return MainUI::screen().size.height; }

}  // namespace

void WorldCountdowns::Countdown::start(float seconds) {
    left = seconds < 0 ? -1 : seconds;
    stamp = countdownNow();
}

bool WorldCountdowns::Countdown::tick() {
    const std::int64_t now = countdownNow();
    left -= static_cast<float>(now - std::exchange(stamp, now));
    if (left <= 0) left = -1;
    return runs();
}

WorldCountdowns::WorldCountdowns(GameWorld& world) : world_(world) {}

WorldCountdowns::~WorldCountdowns() { takeOff(digits_, clockIcon_); }

void WorldCountdowns::startDungeonLimit(float seconds) { limit_.start(seconds); }
void WorldCountdowns::startDungeonLeftTime(float seconds) { leftTime_.start(seconds); }

void WorldCountdowns::updateLeftTime(float dt) {
    checkPresence(dt);
    if (!tickDungeon()) return;
    showWarning();
    if (towerLost_ && digits_) {
        digits_->setString("");
        if (clockIcon_) clockIcon_->setVisible(false);
    }
    tickNextTeleport();
}

void WorldCountdowns::checkPresence(float dt) {
    static float sinceLastCheck = 0;  // goes on from map to map
    sinceLastCheck += dt;
    if (sinceLastCheck <= kPresenceSeconds) return;
    sinceLastCheck = 0;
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
    const bool first = limit_.runs();
    Countdown& shown = first ? limit_ : leftTime_;
    if (!shown.runs()) return true;
    if (!shown.tick()) {
        takeOff(digits_, clockIcon_, warning_, warningNumber_);
        warnedSeconds_ = 0;
        return false;
    }
    if (!digits_ || !digits_->getParent()) addDigits();
    if (!digits_) return true;
    digits_->setString(numTimeToString(saturated<int>(shown.left), false));
    digits_->setVisible(!first || world_.showText);
    return true;
}

void WorldCountdowns::addDigits() {
    const MainUI* const hud = MainUI::getInstance();
    ImageButton* const wayOut = hud ? hud->getQuitDungeonBtn() : nullptr;
    if (!wayOut) return;
    const auto [width, height] = hud->getFuncBtnSize();
    const float shift = store().mapSubKind == kTowerMap || store().mapInstance == 602 ? -10
                        : store().mapSubKind == kBattlefieldMap                       ? -40
                                                                                      : 0;
    clockIcon_ = UIResourcesManage::spriteWithFile("res://pelkui/res/picture/mainui1/guanbi.png", false);
    const float iconWidth = clockIcon_ ? clockIcon_->getContentSize().width : 0;

    digits_ = engine::DigitLabel::create(numTimeToString(0, false),
                                         "res://pelkui/res/picture/mainui1/tianjianghongfu.png", 12, 15, '0');
    digits_->setScaleY(-1);
    digits_->setAnchorPoint({0.5f, 1});
    digits_->setPosition({width / 2 - iconWidth / 2 + shift, height + 1});
    wayOut->addChild(digits_.get());
    if (!clockIcon_) return;
    clockIcon_->setScaleX(0.9f);
    clockIcon_->setScaleY(-0.9f);
    clockIcon_->setAnchorPoint({0.5f, 1});
    clockIcon_->setPosition({(width + digits_->getContentSize().width) / 2 + shift, height});
    wayOut->addChild(clockIcon_.get());
}

void WorldCountdowns::showWarning() {
    if (store().mapSubKind == kTowerMap || store().mapInstance == 601 || store().mapInstance == 602) return;
    const auto left = [](const Countdown& countdown) {
        return countdown.runs() ? countdown.left : kWarningSeconds + 1;
    };
    const float least = std::min(left(limit_), left(leftTime_));
    if (least > kWarningSeconds) return takeOff(warning_, warningNumber_);

    if (!warning_) {
        const engine::Point place = countdownPlace(countdownScreenHeight() - 160);
        warning_ = addLine(kTimeRunsOut.str(), kCountdownGold, place);
        warningNumber_ = addLine("", kCountdownRed, place + engine::Point{0.35f * warning_->getContentSize().width, 0});
    }
    const int seconds = static_cast<int>(least);
    if (seconds != std::exchange(warnedSeconds_, seconds))
        warningNumber_->runAction(
            engine::sequence({engine::scaleTo(0.2f, 1.6f), engine::delay(0.3f), engine::scaleTo(0.3f, 1)}));
    warningNumber_->setString(std::to_string(seconds));

    const bool placeIsFree = !doorLine_ && world_.part<WorldGates>().m_dNextTeleportLeftTime <= 0;
    warning_->setVisible(placeIsFree);
    warningNumber_->setVisible(placeIsFree);
}

// ---- The gate to the next floor ----

void WorldCountdowns::tickNextTeleport() {
    WorldGates& gates = world_.part<WorldGates>();
    Countdown gate{static_cast<float>(gates.m_dNextTeleportLeftTime), gates.m_lNextTeleportTick};
    if (gate.left > 0) gate.tick();
    gates.m_dNextTeleportLeftTime = gate.left;
    gates.m_lNextTeleportTick = gate.stamp;
    if (gate.left <= 0) return takeOff(gateLine_, gateHint_);

    const std::string time = numTimeToString(saturated<int>(gate.left), false);
    if (store().mapSubKind != kTowerMap) showGateLines(time);
    if (!gates.m_pNextTeleportLabel) return;
    gates.m_pNextTeleportLabel->setColor({245, 220, 7});
    gates.m_pNextTeleportLabel->setString(kGateLabelText(time));
}

void WorldCountdowns::showGateLines(const std::string& time) {
    const bool lastFloor = world_.part<WorldGates>().m_cNextTeleportType == kLastFloorGate;
    if (!gateLine_) {
        gateLine_ = addLine("", kCountdownGold, {});
        gateHint_ = addLine(kNextFloorHint.str(), kCountdownGold, countdownPlace(countdownScreenHeight() - 130));
    }
    gateLine_->setPosition(countdownPlace(countdownScreenHeight() * 0.85f + (lastFloor ? 0.0f : 5.0f)));
    gateLine_->setString((lastFloor ? kLastFloorIn : kNextFloorIn)(time));
}

// ---- The door ----

void WorldCountdowns::startDoorOpen(int seconds, int doorKind) {
    doorSeconds_ = seconds;
    if (doorLine_ || store().mapSubKind == kTowerMap) return;
    doorKind_ = doorKind;
    doorLine_ = addLine(kDoorOpensIn(seconds), kCountdownRed, countdownPlace(countdownScreenHeight() - 160));
    engine::Director::get().scheduler().schedule(this, &WorldCountdowns::UpData_DoorOpenTime, 1, /*paused=*/false);
}

void WorldCountdowns::stopDoorOpen() {
    takeOff(doorLine_);
    engine::Director::get().scheduler().unschedule(this, &WorldCountdowns::UpData_DoorOpenTime);
}

void WorldCountdowns::UpData_DoorOpenTime(float) {
    if (doorSeconds_ <= 1) return stopDoorOpen();
    const bool hasOwnText = doorKind_ >= 1 && doorKind_ <= 4;
    doorLine_->setString((hasOwnText ? TextId{5, kDoorKindTexts + doorKind_} : kDoorOpensIn)(--doorSeconds_));
}

// ---- The tower ----

void WorldCountdowns::beginLingLongCountDown(int floor) {
    towerFloor_ = floor;
    engine::Director::get().scheduler().schedule(this, &WorldCountdowns::showTowerCountDown, 0.5f, /*paused=*/false);
}

void WorldCountdowns::showTowerCountDown(float dt) {
    towerDelay_ += dt;
    if (towerDelay_ <= 1) return;
    towerDelay_ = 0;
    engine::Director::get().scheduler().unschedule(this, &WorldCountdowns::showTowerCountDown);
    MainUI* const hud = MainUI::getInstance();
    engine::Node* const countDown =
        hud ? makeTowerCountDown(stringToInt(kTowerCountDownSeconds.str()), towerFloor_) : nullptr;
    if (countDown) hud->addChild(countDown, kTowerCountDownZ);
}

// ---- The world's own ----

void GameWorld::updateLeftTime(float dt) { part<WorldCountdowns>().updateLeftTime(dt); }

bool GameWorld::CheckIsInArea() {
    constexpr float kTile = 32;
    const GameWorld* const world = running::world();
    if (!store().sitAreaFlag || !world || !world->getUser()) return false;
    const engine::Point centre{(static_cast<float>(store().sitAreaTileX) + 0.5f) * kTile,
                               (static_cast<float>(store().sitAreaTileY) + 0.5f) * kTile};
    return engine::distance(world->getUser()->getPosition(), centre) <= static_cast<float>(store().sitAreaRadius);
}

void GameWorld::cancelTheMatch(int textId) {
    KXTopMessage::getInstance()->closeNetWaiting();
    if (GameScene* const scene = GameScene::getInstance())
        scene->getPopUpNode()->createPopUpUI("quxiaopipei", "cancel", TextId{35, textId}.str(), this, 1, 0, nullptr,
                                             nullptr, /*blackScreen=*/false, kWarningRed, "", /*finger=*/false);
}
