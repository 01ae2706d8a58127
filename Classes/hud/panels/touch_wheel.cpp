/*
 * Turns a finger on a round pad into a heading for the hero and halts him when it lifts.
 * doCacheTouch claims the touch and already steers, onTouchBegan marks the finger, onTouchMoved
 * steers anew, and the end or a cancel runs through moveStop and setMoveStop to letGo. While
 * active_ is set the wheel leads the hero, and heading_ keeps the last order so that repeatHeading
 * can give it again. Auto-fight is stopped when he is set moving and handed back by letGo.
 */
#include "Classes/hud/panels/touch_wheel.h"

#include <cmath>
#include <numbers>

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/hud/main_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

const PanelLayout kWheelLayout{"pelk_mainui/ui_yaogan.gui.xml", {"yaogan", "bian", "bian1", "yg1"}};

constexpr engine::Point kWheelMargin{25, -25};
constexpr float kWheelRise = 1.2f;  // of the pad's height
constexpr u8 kRestingPadOpacity = 80;
constexpr float kKnobSecondsAUnit = 0.001f;
// Below 1 because pointDownInArea takes only distances under the radius: a stick pushed fully
// along one axis must still land on the pad.
constexpr float kStickReach = 0.95f;  // of the radius

/// Nobody steers the hero any more, whether he has obeyed or not.
void letHeroFight() {
    if (AutoFight* const fight = MainController::userData ? store().getAutoFightkAI() : nullptr)
        fight->start(AutoFight::kJoystick);
}

/// While he is steered he doesn't fight by himself; then he does where he stands.
void giveHeading(User& hero, int direction, bool moving, int degree, bool cancelAutoRun) {
    hero.cancelFollow();
    if (cancelAutoRun) hero.cancelAutoRun();
    hero.targetPoint = UnitSprite::kNoTarget;
    hero.setMoveData(direction, moving, static_cast<float>(degree));
    AutoFight* const fight = store().getAutoFightkAI();
    if (!fight) return;
    fight->setOrigin();
    // A halt leaves auto-fight as it is; starting it again is letGo's part.
    if (moving) fight->stop(AutoFight::kJoystick);
}

// Of a point that lies so far from the centre, and not on it.

TouchWheel::Direction checkDirection4(const engine::Point& offset) {
    // The y axis points down, so a negative y is up. Points on an axis go to one side: x = 0
    // counts as right, y = 0 as up on the right and as down on the left.
    if (offset.x >= 0) return offset.y <= 0 ? TouchWheel::kUpRight : TouchWheel::kDownRight;
    return offset.y < 0 ? TouchWheel::kUpLeft : TouchWheel::kDownLeft;
}

int getDegree(const engine::Point& offset) {
    // Subtracting from 0.0 flips y without making a negative zero, so a point straight to the left
    // gives 180 and not -180. The offset (30, -40) gives 53.1, which becomes 50.
    const double degrees = std::atan2(0.0 - offset.y, double{offset.x}) * 180 / std::numbers::pi;
    return static_cast<int>(std::lround(degrees / 10)) * 10;
}

}  // namespace

TouchWheel::Heading TouchWheel::headingOf(const engine::Point& offset) {
    // The centre itself has no angle, so it yields kNoDirection.
    if (offset == engine::Point{}) return {};
    return {checkDirection4(offset), getDegree(offset)};
}

TouchWheel* TouchWheel::node() { return initPanel(new TouchWheel); }

bool TouchWheel::init() {
    if (!openHudFlipped(kWheelLayout, {"yaogan", "bian", "bian1", "yg1"})) return false;
    getSurface()->getMainRoot()->setBareGround(true);  // it may reach far beyond the pad
    padSize_ = ui["yaogan"].size();
    radius_ = padSize_.width / 2;
    origin_ = ui["yaogan"].position() + ui["yaogan"].middle();
    knob_ = ui["yg1"].node();
    // With its anchor in the middle, the knob can be placed by origin_, the pad's centre, and by
    // offsets from it.
    knob_->setAnchorPoint({0.5f, 0.5f});
    knob_->setPosition(origin_);
    showPressed(false);
    setEnable(true);
    // Needs padSize_ from above. A pad 200 high puts the panel 25 along x and 1.2 * 200 - 25 = 215
    // along y from the screen's origin.
    setPosition(MainUI::screen().origin + kWheelMargin + engine::Point{0, kWheelRise * padSize_.height});
    return true;
}

bool TouchWheel::isOpenUI() {
    for (const TopUIEditNode* const surface : KXUIEditDecode::getInstance()->getAllSurface())
        if (surface->isTouchEnable() && surface->getMainRoot() && surface->getMainRoot()->isEnable()) return true;
    return KXTopMessage::getInstance()->getIsNetWaitting();
}

// ---- The hero ----

void TouchWheel::moveDirection(int direction, bool moving, int degree, bool cancelAutoRun) {
    User* const hero = running::hero();
    if (!hero) return;
    // Gathering ends even when the check below then refuses the heading.
    GameScene::getInstance()->stopAutoGather();
    if (store().heroBusyState() == kHeroIsFree && hero->canControl())
        giveHeading(*hero, direction, moving, degree, cancelAutoRun);
}

void TouchWheel::steer(Heading heading) {
    // Kept even if the hero cannot obey now, so that repeatHeading can hand it over once he is
    // free.
    active_ = true;
    heading_ = heading;
    moveDirection(heading.direction, /*moving=*/true, heading.degree, /*cancelAutoRun=*/true);
}

void TouchWheel::repeatHeading() {
    if (!active_ || heading_.direction == kNoDirection || store().heroBusyState() != kHeroIsFree) return;
    // Needs a hero in the world. It goes around moveDirection, so neither gathering nor a run
    // under way is cancelled.
    giveHeading(*running::hero(), heading_.direction, /*moving=*/true, heading_.degree, /*cancelAutoRun=*/false);
}

void TouchWheel::moveStop() {
    if (active_) setMoveStop(/*cancelAutoRun=*/true);
}

void TouchWheel::setMoveStop(bool cancelAutoRun) {
    // This has to come before letGo, which clears active_. moveDirection does nothing for a hero
    // who cannot be controlled, so his movement is reset here directly.
    User* const hero = running::hero();
    // Whoever holds him, he no longer goes where the wheel has led him.
    if (active_ && hero && !hero->canControl() && !hero->isFollowTarget() && !hero->isAutoRunning())
        hero->setMoveData(kNoDirection, /*moving=*/false, 0);
    letGo();
    // letGo has reset only the direction, so the halt still carries the last degree.
    moveDirection(kNoDirection, /*moving=*/false, heading_.degree, cancelAutoRun);
}

void TouchWheel::stopTouchWheelControl(bool cancelAutoRun) {
    letGo();
    if (User* const hero = running::hero())
        giveHeading(*hero, kNoDirection, /*moving=*/false, heading_.degree,
                    cancelAutoRun && !running::world()->areAutoMove());
}

void TouchWheel::startTouchWheel() {
    touching_ = active_ = true;
    showPressed(true);
}

void TouchWheel::stopTouchWheel() {
    showPressed(false);
    setMoveStop(/*cancelAutoRun=*/false);
}

void TouchWheel::onExit() {
    letHeroFight();  // the next map's joystick knows of no finger
    HudPanel::onExit();
}

// ---- The finger ----

UETouchEvent TouchWheel::touchOfStick(float x, float y) const {
    // The reverse of offsetOf, whose events have y negated. With the centre at (100, 100) and a
    // radius of 100, the stick (0, 1) gives the local point (100, -195), which offsetOf reads as
    // (0, 95), straight down.
    const engine::Point local{origin_.x + x * kStickReach * radius_, -(origin_.y + y * kStickReach * radius_)};
    const engine::Point screen = engine::Director::get().convertToUI(convertToWorldSpace(local));
    return {screen, screen, local, local};
}

engine::Point TouchWheel::offsetOf(const UETouchEvent& event) const {
    return {event.localPoint.x - origin_.x, -event.localPoint.y - origin_.y};
}

bool TouchWheel::pointDownInArea(const engine::Point& offset) const { return std::hypot(offset.x, offset.y) < radius_; }

bool TouchWheel::doCacheTouch(const UETouchEvent& event) {
    const engine::Point offset = offsetOf(event);
    if (!pointDownInArea(offset)) return false;
    // A further touch on the pad while it is in use halts the hero and is not claimed. As active_
    // is then false, moves of the first finger no longer steer.
    if (touching_ || active_ || engine::Director::get().touches().isHoldingTouch(this)) {
        setMoveStop(/*cancelAutoRun=*/true);
        return false;
    }
    if (!isEnableInSceneGraph() || !isScreenPointInClipBounds(event.screenPoint)) return false;
    // Set even for a touch on the exact centre, which has no heading yet; otherwise onTouchMoved
    // would ignore the finger.
    active_ = true;
    heading_ = headingOf(offset);
    setButtonPosition(offset);
    if (heading_.direction != kNoDirection) steer(heading_);
    return true;
}

void TouchWheel::onTouchBegan(const UETouchEvent*) {
    // The touch goes on after the warning; moveDirection holds the heading back as long as he is
    // busy.
    if (const HeroBusyState busy = store().heroBusyState())
        warn(busy == kHeroMeditates ? kNoWalkInMeditation : kNoWalkWithStall);
    touching_ = true;
    showPressed(true);
    if (GameWorld* const world = running::world()) world->uiEventCallBack(kWheelLayout.file(), "yaogan", "touchEnd");
}

void TouchWheel::onTouchMoved(const UETouchEvent* event) {
    if (!active_) return;
    const engine::Point offset = offsetOf(*event);
    // Only the first touch must lie on the pad. A finger that slides off it goes on steering,
    // while the knob stops at the rim.
    setButtonPosition(offset);
    steer(headingOf(offset));
}

void TouchWheel::onTouchEnded(const UETouchEvent*) {
    // Asked before the cancel below, which clears active_.
    if (active_) engine::Director::get().touches().skipTouchEffect();
    on_ccTouchForceCancel();
}

void TouchWheel::on_ccTouchForceCancel() {
    showPressed(false);
    // Reset here as well, since moveStop does nothing once the wheel is inactive, as after a
    // second finger.
    touching_ = false;
    moveStop();
}

void TouchWheel::setButtonPosition(const engine::Point& offset) {
    // Pulls far points back to the rim: with a radius of 100, (150, 200) is 250 away, so its share
    // is 0.4 and the knob goes to (60, 80). The inner max keeps the centre from dividing by zero.
    const float share = std::min(1.0f, radius_ / std::max(1.0f, std::hypot(offset.x, offset.y)));
    // The knob may still be gliding back from the last touch, which would drag it away from the
    // finger.
    knob_->stopAllActions();
    knob_->setPosition({origin_.x + offset.x * share, origin_.y + offset.y * share});
}

void TouchWheel::letGo() {
    active_ = touching_ = false;
    heading_.direction = kNoDirection;
    letHeroFight();
    const engine::Point way = knob_->getPosition() - origin_;
    knob_->stopAllActions();
    // The time grows with the distance, so the knob returns at one speed: 100 units take 0.1
    // seconds.
    if (way != engine::Point{}) knob_->runAction(engine::moveTo(std::hypot(way.x, way.y) * kKnobSecondsAUnit, origin_));
}

void TouchWheel::updateWheelOpacity(bool pressed) {
    if (KXUICanvasExt* const pad = ui["yaogan"].as<KXUICanvasExt>())
        pad->setOpacity(pressed ? 255 : kRestingPadOpacity);
}

void TouchWheel::showPressed(bool pressed) {
    updateWheelOpacity(pressed);
    ui["bian"].show(!pressed);
    ui["bian1"].show(pressed);
}
