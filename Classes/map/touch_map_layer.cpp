/*
 * Turns fingers on the map into drags, pinches and taps. ccTouchesBegan notes the ids of the
 * fingers it accepts, and moves and lifts count only for those. A lifted finger is offered to the
 * listener's touchEnd first; if that doesn't take it, tap looks for a unit below it and falls back
 * on this layer as the ground.
 */
#include "Classes/map/touch_map_layer.h"

#include "Classes/store/entity_id.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/ui/held_widgets.h"

namespace {

constexpr int kMapTouchPriority = 200;
constexpr int kTapMarkOrder = 100;

// The layer is looked up at the time of the call, so without one the hook does nothing.
const HookFilling kForgetFingers{hooks::forgetMapFingers, [] {
                                     if (TouchMapLayer* const ground = TouchMapLayer::getInstance())
                                         ground->forgetFingers();
                                 }};

/// Such a finger was meant for the widget, which has refused it. It isn't an order to walk.
bool liesOnHeldWidget(const engine::Touch& touch) {
    const engine::Scene* const scene = engine::Director::get().getRunningScene();
    return scene && HeldWidgets::in(*scene, touch).under;
}

// Needs two touches; both callers check that first.
int pinchOf(const engine::Touches& touches) {
    return static_cast<int>(engine::distance(touches[0]->getLocation(), touches[1]->getLocation()));
}

}  // namespace

TouchMapLayer* TouchMapLayer::initMapTouchUnit() {
    instance_ = engine::autoreleased(new TouchMapLayer);
    instance_->setUId(EntityId::createFromType(EntityId::kMapTouch));
    return instance_;
}

TouchMapLayer::~TouchMapLayer() { leave(); }

void TouchMapLayer::onEnter() {
    pinchDistance_ = 0;
    touching_ = false;
    engine::Director::get().touches().addStandardDelegate(this, kMapTouchPriority);
    Unit::onEnter();
}

void TouchMapLayer::onExit() {
    leave();
    Unit::onExit();
}

void TouchMapLayer::leave() {
    // Runs on exit and again from the destructor, so it has to bear being called twice. A newer
    // layer may be the instance by then and must remain so.
    if (instance_ == this) instance_ = nullptr;
    engine::Director::get().touches().removeDelegate(this);
}

void TouchMapLayer::setTouchEffect(const engine::Point& mapPoint) {
    KXBlinkSkill* const mark = KXBlinkSkill::initBlinkSKill();
    mark->setShow("pointeffect", "pointeffect");
    mark->setPosition(mapPoint);
    addChild(mark, kTapMarkOrder);
}

void TouchMapLayer::forgetFingers() {
    fingersDown_.clear();
    pinchDistance_ = 0;
    touching_ = false;
}

void TouchMapLayer::ccTouchesBegan(const engine::Touches& all) {
    engine::Touches touches = all;
    std::erase_if(touches, [](const auto& touch) { return liesOnHeldWidget(*touch); });
    if (touches.empty()) return;
    for (const engine::Ref<engine::Touch>& touch : touches) fingersDown_.insert(touch->getId());
    touching_ = true;
    if (touches.size() > 1) pinchDistance_ = pinchOf(touches);
    if (GameWorld* const gameWorld = running::world()) gameWorld->ifMoveSetCollectFalse();
}

void TouchMapLayer::ccTouchesMoved(const engine::Touches& all) {
    engine::Touches touches = all;
    // Drops fingers that were refused when they came down.
    std::erase_if(touches, [this](const auto& touch) { return !fingersDown_.contains(touch->getId()); });
    if (touches.size() > 1) {
        if (!touching_) return;
        const int distance = pinchOf(touches);
        // 0 means that no distance is known yet, as when the fingers came down one after the
        // other. The first move then only stores it; otherwise the map would jump by the whole
        // distance.
        if (pinchDistance_ != 0) doScale(distance);
        pinchDistance_ = distance;
    }
    if (touches.empty()) return;
    touchPoint_ = touches.front()->getLocation();
    if (touchListener()) touchListener()->touchMove(touches.front()->getLocation());
}

void TouchMapLayer::doScale(int distance) {
    // A share of the screen's width: from 200 to 296 pixels apart on a screen 960 wide gives 0.1.
    // The old distance is still needed here, so the caller replaces it afterwards.
    const float change = static_cast<float>(distance - pinchDistance_) / KXUIEditDecode::getRealUsedScreenSize().width;
    if (GameWorld* const gameWorld = running::world()) gameWorld->doMapScale(change);
}

void TouchMapLayer::ccTouchesEnded(const engine::Touches& touches) {
    pinchDistance_ = 0;
    if (!touching_ || store().getIsFollowLeader()) return;
    // A listener called from lift may take this layer off the scene; the reference keeps it alive
    // until fingersDown_ has been read for the last time.
    const engine::Ref<TouchMapLayer> self(this);
    // erase gives 0 for a finger that was never accepted, which therefore does nothing.
    for (const engine::Ref<engine::Touch>& touch : touches)
        if (fingersDown_.erase(touch->getId())) lift(*touch);
    if (fingersDown_.empty()) touching_ = false;
}

void TouchMapLayer::ccTouchesCancelled(const engine::Touches&) {
    pinchDistance_ = 0;
    touching_ = false;
}

void TouchMapLayer::lift(const engine::Touch& touch) {
    touchPoint_ = touch.getLocation();
    engine::Director::get().touches().skipTouchEffect();
    if (!touchListener() || !touchListener()->touchEnd(touch.getLocation())) tap(touch);
}

void TouchMapLayer::tap(const engine::Touch& touch) {
    // From here on the point is in the layer's own space, in which units are looked for; lift had
    // stored the one on the screen, and the listener below still gets that.
    touchPoint_ = convertTouchToNodeSpace(touch);
    GameWorld* const gameWorld = running::world();
    Unit* const found = gameWorld ? gameWorld->checkTouchUnit(0, touchPoint_, {}, /*allMonsters=*/true) : nullptr;
    // With no unit there the layer stands in for it, so its own listener learns of a tap on the
    // ground.
    Unit* const touched = found ? found : this;
    if (SpriteTouchListener* const listener = touched->touchListener())
        listener->spriteTouched(touched, touch.getLocation());
}
