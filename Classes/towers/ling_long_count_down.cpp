/*
 * Plays the opening of a tower floor: the floor's number and an intro picture land on the screen,
 * then a count runs down and the server is told that it has ended. The timer starts with the node,
 * but tick() does nothing until the intro has finished and set counting_. current_ points at the
 * one count in play, so node() can put an end to it before it makes another.
 */
#include "Classes/towers/ling_long_count_down.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/camera_focus_data.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_countdowns.h"
#include "Classes/world/world_tools.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

constexpr float kTickSeconds = 0.75f;
constexpr float kLandingSeconds = 0.7f;
constexpr float kScaleFromAfar = 3.2f;
constexpr int kOpeningSound = 225;
enum Shake { kLightShake = 4, kHardShake = 8 };
// The server knows the end of the count as the event of the floor's number plus this.
enum EventOffset { kInGuardedRealm = 100, kElsewhere = 98 };

void shakeCamera(Shake amplitude) {
    if (GameWorld* const world = running::world()) world->getCameraFocus()->setEarthQuick(true, amplitude);
}

/// The node comes down on the screen from close by. The even scale sets digits upright where y points up.
engine::FiniteTimeAction* landing(engine::Node& node, float seconds, float scale = 1) {
    node.setScale(kScaleFromAfar);
    return engine::scaleTo(seconds, scale);
}

const HookFilling kCountDownHook{makeTowerCountDown, [](int seconds, int floor) -> engine::Node* {
                                     return LingLongCountDown::node(seconds, floor);
                                 }};

}  // namespace

LingLongCountDown* LingLongCountDown::node(int start, int floor) {
    if (current_) {
        // Stopped by hand, since the old node may outlive its removal if something still holds it;
        // its count would then go on and report to the server.
        current_->ticks_.stop();
        current_->removeFromParent();
    }
    return current_ = engine::autoreleased(new LingLongCountDown(start, floor));
}

LingLongCountDown::LingLongCountDown(int start, int floor)
    : count_(start), floor_(floor), countLabel_(makeDigits(towers::kFloorDigits)) {
    setContentSize(engine::Director::get().getWinSize());
    countLabel_->setPosition(Widget(this).middle());
    addChild(countLabel_);
    showFloorPlate();
    showIntro();
    ticks_.every(kTickSeconds, [this] { tick(); });
}

LingLongCountDown::~LingLongCountDown() {
    // A replaced count may be destroyed after its successor has taken over, and must not clear the
    // successor's pointer.
    if (current_ == this) current_ = nullptr;
}

void LingLongCountDown::showFloorPlate() {
    const Widget plate = towers::loadPicture("pata/di.png");
    if (!plate) return;
    const float x = getContentSize().width / 2;
    const float y = getContentSize().height * 3 / 4;
    // In a secret realm there is no title picture, and the plate hangs half its height lower.
    const bool titled = !worldTools::isInSecretRealm();
    addChild(plate.moveTo(x, titled ? y : y - plate.size().height / 2).node());
    if (titled)
        Widget(this).add(Widget(towers::loadPicture("pata1/LLTTG.png")).moveTo(x, y - plate.size().height).node());

    engine::Node* const number = addDigits(plate, towers::kFloorDigits, floor_);
    // From floor 10 on the number has two digits or more and lands a little smaller.
    number->runAction(engine::sequence({landing(*number, kLandingSeconds, floor_ > 9 ? 0.9f : 1),
                                        engine::callFunction([] { shakeCamera(kHardShake); })}));
}

void LingLongCountDown::showIntro() {
    engine::Node* intro = towers::loadPicture("huodong1/3pei.png");
    // An empty node stands in for a missing picture, because the action that starts the count runs
    // on it. Without it counting_ would stay false and the fight would never be announced.
    if (!intro) intro = engine::Node::create();
    intro->setPosition(Widget(this).middle());
    intro->addChild(towers::makeFlash("huodong_kaiqi", Widget(intro).middle())->setIsBuff(true), 1);
    addChild(intro);
    GameSoundSystem::getInstance()->playUIEffect(kOpeningSound);
    const auto beginCounting = [this](engine::Node* shown) {
        shakeCamera(kHardShake);
        counting_ = true;
        shown->removeFromParent();
    };
    // Landing and pause take 0.7 seconds each, so counting is allowed after about 1.4 seconds; the
    // tick at 0.75 seconds passes unused.
    intro->runAction(engine::sequence(
        {landing(*intro, kLandingSeconds), engine::delay(kLandingSeconds), engine::callWithNode(beginCounting)}));
}

void LingLongCountDown::tick() {
    if (!counting_) return;
    // A start of 3 shows 3, 2 and 1 on three ticks, and the fourth begins the fight. A start of 0
    // begins it on the first tick that counts.
    if (count_ < 1) return beginFight();
    countLabel_->setString(std::to_string(count_--));
    countLabel_->runAction(landing(*countLabel_, 0.6f));
    shakeCamera(kLightShake);
}

void LingLongCountDown::beginFight() {
    ticks_.stop();
    EffectCartoon::announce(Cartoon::BattleBegins, EffectCartoon::kCentre);
    shakeCamera(kHardShake);
    // Floor 5 is reported as event 105 in the guarded realm and as 103 elsewhere.
    KXSenderHandler::noticeEventDone(
        floor_ + (store().mapInstance == map_instance::kGuardedRealm ? kInGuardedRealm : kElsewhere));
    // Comes last, because leaving the parent may destroy this node.
    removeFromParent();
}
