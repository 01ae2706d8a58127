#pragma once

#include <array>

#include "Classes/app/game/last_tap.h"
#include "engine/nodes/node.h"
#include "engine/run/touch_dispatcher.h"

class ColorMask;
class GameScene;

/// Sees each touch of a game scene before everybody else, and keeps it from them while a script waits for one or a
/// guide's mask lies in the way, unless something asks the player: see AboveMasks. A hurried second tap that misses
/// what the first one has hit reaches nobody. It has the two masks, and the layers on which these and the plots are
/// shown.
class SceneTouches final : private engine::TouchEventListener, private engine::TouchEffectListener {
  public:
    /// The first lies in the UI layer, the second above it.
    enum Level { kFirst, kSecond };

    explicit SceneTouches(GameScene& scene);
    ~SceneTouches();
    SceneTouches(const SceneTouches&) = delete;
    SceneTouches& operator=(const SceneTouches&) = delete;

    // With the scene, once it has its UI layer.
    void enter();
    void exit();

    /// A mask is made when it is first asked for here, and stays.
    void showMask(Level level, bool show);
    [[nodiscard]] ColorMask* mask(Level level) const { return masks_[level].get(); }           // null before that
    [[nodiscard]] engine::Node* plotLayer(Level level) const { return layers_[level].get(); }  // y down
    [[nodiscard]] bool isMaskShown(Level level) const;

    engine::Ref<engine::Node> skipButton;  // of a plot; may be null
    bool waitTouch = false;                // a script waits for a tap
    float idleSeconds = 0;                 // since the last touch outside of dialogs; the scene counts

  private:
    bool onTouchDown(engine::Touch* touch) override;
    bool onTouchUp(engine::Touch* touch) override;
    void onTouchEffect(engine::Touch* touch) override;
    [[nodiscard]] bool isOnSkipButton(const engine::Touch& touch) const;
    bool tellWaitingScript();

    GameScene& scene_;
    std::array<engine::Ref<engine::Node>, 2> layers_;
    std::array<engine::Ref<ColorMask>, 2> masks_;
    LastTap lastTap_;
};
