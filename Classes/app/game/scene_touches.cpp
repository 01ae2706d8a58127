/*
 * Decides about each touch before the nodes see it: the dispatcher calls onTouchDown and
 * onTouchUp, and true keeps the touch from the rest. A press is weighed in a fixed order: hurried
 * second tap, open question, skip button, waiting script, guide mask. The second layer is made
 * with the object and hangs in the scene; the first needs the UI layer and so comes with enter().
 * Masks are added to these layers on first use, and exit() gives the dispatcher back.
 */
#include "Classes/app/game/scene_touches.h"

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/script/guide/color_mask.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/ui/kit/above_masks.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/world/game_world.h"
#include "engine/run/director.h"

namespace {

enum PlotTag { kFirstPlotTag = 98, kSecondPlotTag = 1001 };

engine::TouchDispatcher& dispatcher() { return engine::Director::get().touches(); }

/// Counts from the upper left corner of the design, with y down, as the UI layer does. It lies over the panels, but
/// makes room for one that the player must answer.
class PlotLayer : public engine::Layer {
  public:
    explicit PlotLayer(const GameScene& scene) : scene_(scene) {}
    void visit() override {
        if (!makesRoom()) Layer::visit();
    }
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override {
        return makesRoom() ? nullptr : Layer::on_ccTouchBegan(touch);
    }

  private:
    // The second layer is made while GameScene is being constructed, before there is a UI layer,
    // hence the test for null.
    [[nodiscard]] bool makesRoom() const {
        const GameMenu* const panels = scene_.getGameMenu();
        return panels && AboveMasks::isAnyShownIn(panels);
    }

    const GameScene& scene_;
};

}  // namespace

SceneTouches::SceneTouches(GameScene& scene) : scene_(scene) {
    layers_[kSecond] = engine::autoreleased(new PlotLayer(scene));
    layers_[kSecond]->setScaleY(-1);
    scene.put(layers_[kSecond].get(), kSecondPlotLayer, kSecondPlotTag);
}

SceneTouches::~SceneTouches() { exit(); }

void SceneTouches::enter() {
    // No flip here, unlike the second layer: the UI layer it goes into is flipped itself.
    layers_[kFirst] = engine::autoreleased(new PlotLayer(scene_));
    scene_.getGameMenu()->put(layers_[kFirst].get(), kFirstPlotLayer, kFirstPlotTag);
    dispatcher().setTouchEventListener(this);
    dispatcher().setTouchEffectListener(this);
}

// Runs from GameScene::onExit and again from the destructor, so it takes out only itself: a
// listener that was set since then stays.
void SceneTouches::exit() {
    if (dispatcher().getTouchEventListener() == this) dispatcher().setTouchEventListener(nullptr);
    if (dispatcher().getTouchEffectListener() == this) dispatcher().setTouchEffectListener(nullptr);
    dispatcher().setPriorityTouchNodesEnabled(true);
}

// ---- Masks ----

void SceneTouches::showMask(Level level, bool show) {
    engine::Ref<ColorMask>& mask = masks_[level];
    if (!mask && layers_[level]) {
        mask = ColorMask::node();
        layers_[level]->addChild(mask.get(), 0);
    }
    if (!mask) return;
    mask->setVisible(show);
    if (!show) return;
    // Touches already held would otherwise go on under the mask, as onTouchDown sees only new
    // ones.
    hudWheel::stopTouchWheelControl(/*cancelAutoRun=*/true);
    dispatcher().on_ccFreeAllTouch();
}

bool SceneTouches::isMaskShown(Level level) const { return masks_[level] && masks_[level]->isVisible(); }

// ---- Touches ----

bool SceneTouches::onTouchDown(engine::Touch* touch) {
    if (lastTap_.isMissedBy(*touch)) return true;
    const bool isAsked = AboveMasks::isAnyShown();
    dispatcher().setPriorityTouchNodesEnabled(!isAsked);  // they may lie below the question
    if (isAsked) return false;
    idleSeconds = 0;
    GameScene::setAutoECState(0);
    // Before the script is told, or a script that waits for a tap would swallow the one on the
    // button.
    if (isOnSkipButton(*touch)) return false;
    if (tellWaitingScript()) return true;
    // The upper mask is asked first and alone decides: with both shown, a touch in the second's
    // open area passes even where the first would keep it.
    for (const Level level : {kSecond, kFirst})
        if (isMaskShown(level)) return !masks_[level]->inTouchArea(masks_[level]->convertTouchToNodeSpace(*touch));
    return false;
}

/// No mask keeps an end: a button that was pressed through a hole would stay pressed.
bool SceneTouches::onTouchUp(engine::Touch* touch) {
    if (AboveMasks::isAnyShown()) return false;
    GameScene::setAutoECState(0);
    return !isOnSkipButton(*touch) && tellWaitingScript();
}

bool SceneTouches::isOnSkipButton(const engine::Touch& touch) const {
    const engine::Node* const button = skipButton.get();
    // The reference keeps the button alive after it has left the scene, so being held doesn't mean
    // that it can be hit.
    if (!button || !button->isRunning() || !button->isVisible()) return false;
    return engine::Rect({}, button->getContentSize()).contains(button->convertTouchToNodeSpace(touch));
}

bool SceneTouches::tellWaitingScript() {
    if (!waitTouch || !scene_.getGameWorld()) return false;
    scene_.getGameWorld()->excuteFunction("touchScreen", -1.0f);
    return true;
}

void SceneTouches::onTouchEffect(engine::Touch* touch) {
    KXBlinkSkill* const glow = KXBlinkSkill::initBlinkSKill();
    glow->setShowByPath("uieffect/touch_screen/output/touch_screen.xml", "touch_screen");
    glow->setPosition(touch->getLocation());
    scene_.put(glow, kTouchGlowLayer);
}
