/*
 * Timed actions that set the opacity or the grey level of a FrameEffectNode. Each update() works
 * its value out from the progress alone, not from what the node shows at the time, so an action
 * starts with a jump if the node looked different before. The target is looked up anew at each
 * update, and one of another class is passed over.
 */
#include "Classes/login/sprite_node_actions.h"

#include "Classes/units/figures/frame_effect_node.h"

namespace {

/// Null for other nodes.
FrameEffectNode* effect(const engine::Action& action) { return dynamic_cast<FrameEffectNode*>(action.getTarget()); }

}  // namespace

SpriteNodeFadeIn* SpriteNodeFadeIn::create(float duration, float maximum) {
    return engine::autoreleased(new SpriteNodeFadeIn(duration, maximum));
}

// A plain new object, unlike those from create(), which are in the pool.
SpriteNodeFadeIn* SpriteNodeFadeIn::copy() const { return new SpriteNodeFadeIn(getDuration(), 1); }

SpriteNodeFadeIn* SpriteNodeFadeIn::reverse() const { return create(getDuration()); }

void SpriteNodeFadeIn::update(float progress) {
    // With a maximum of 0.5, half the time gives an alpha of 0.25.
    if (FrameEffectNode* const node = effect(*this)) node->setAlpha(maximum_ * progress);
}

SpriteNodeFadeOut* SpriteNodeFadeOut::create(float duration) {
    return engine::autoreleased(new SpriteNodeFadeOut(duration));
}

SpriteNodeFadeOut* SpriteNodeFadeOut::copy() const { return new SpriteNodeFadeOut(getDuration()); }

SpriteNodeFadeOut* SpriteNodeFadeOut::reverse() const { return create(getDuration()); }

void SpriteNodeFadeOut::update(float progress) {
    if (FrameEffectNode* const node = effect(*this)) node->setAlpha(1 - progress);
}

SpriteNodeColorTo* SpriteNodeColorTo::create(float duration, float start, float target) {
    return engine::autoreleased(new SpriteNodeColorTo(duration, start, target));
}

SpriteNodeColorTo* SpriteNodeColorTo::copy() const { return new SpriteNodeColorTo(getDuration(), start_, target_); }

void SpriteNodeColorTo::update(float progress) {
    // From 0.2 to 0.8, half the time gives 0.5; the same level goes to red, green and blue.
    const float level = start_ + (target_ - start_) * progress;
    if (FrameEffectNode* const node = effect(*this)) node->setColor(level, level, level, 1);
}
