#pragma once

#include "engine/run/action.h"

// Fades and tints for FrameEffectNodes, which keep their opacity and colour in ways of their own. On other nodes these
// only take their time. All are in the pool.

/// Only kept: nothing in the game uses it.
class SpriteNodeFadeIn : public engine::FiniteTimeAction {
  public:
    static SpriteNodeFadeIn* create(float duration, float maximum = 1);
    static SpriteNodeFadeIn* actionWithDuration(float duration) { return create(duration); }
    [[nodiscard]] SpriteNodeFadeIn* copy() const override;     // fades in wholly
    [[nodiscard]] SpriteNodeFadeIn* reverse() const override;  // the same
    void update(float progress) override;

  private:
    SpriteNodeFadeIn(float duration, float maximum) : FiniteTimeAction(duration), maximum_(maximum) {}
    float maximum_;
};

class SpriteNodeFadeOut : public engine::FiniteTimeAction {
  public:
    static SpriteNodeFadeOut* create(float duration);
    static SpriteNodeFadeOut* actionWithDuration(float duration) { return create(duration); }
    [[nodiscard]] SpriteNodeFadeOut* copy() const override;
    [[nodiscard]] SpriteNodeFadeOut* reverse() const override;  // a fade-out, too
    void update(float progress) override;

  private:
    using FiniteTimeAction::FiniteTimeAction;
};

/// From one level of grey to another; 1 shows the sheet as it is. Only kept: nothing in the game uses it.
class SpriteNodeColorTo : public engine::FiniteTimeAction {
  public:
    static SpriteNodeColorTo* create(float duration, float start = 0, float target = 1);
    [[nodiscard]] SpriteNodeColorTo* copy() const override;
    void update(float progress) override;

  private:
    SpriteNodeColorTo(float duration, float start, float target)
        : FiniteTimeAction(duration), start_(start), target_(target) {}
    float start_;
    float target_;
};
