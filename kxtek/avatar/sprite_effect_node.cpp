/*
 * Attaches a figure's particle effects as child nodes and moves them with the figure's frame. The
 * constructor creates them hidden, setCurrentFrameIndex just records the frame, and draw places
 * each effect by it, so a new frame takes effect with the next draw. The entries point at emitters
 * inside the figure, which must therefore outlive the node. Methods that go through the list first
 * drop the effects that have left the node.
 */
#include "kxtek/avatar/sprite_effect_node.h"

#include "kxtek/avatar/avatar_template.h"
#include "kxtek/resource/game_studio.h"

SpriteEffectNode* SpriteEffectNode::node(const TSprite& figure, GameStudio& studio) {
    return engine::autoreleased(new SpriteEffectNode(figure, studio));
}

SpriteEffectNode::SpriteEffectNode(const TSprite& figure, GameStudio& studio) {
    for (const SpriteParticleEmitter& emitter : figure.emitters) {
        ParticleSystemExt* const effect = studio.createEffect(emitter.effectId);
        if (!effect) continue;
        // Hidden until the first draw has given it a place.
        effect->setVisible(false);
        addChild(effect, emitter.priority);
        effects_.push_back({effect, &emitter});
    }
}

void SpriteEffectNode::setCurrentFrameIndex(int animation, int frame) {
    animation_ = animation;
    frame_ = frame;
}

void SpriteEffectNode::forgetRemoved() {
    std::erase_if(effects_, [this](const Attached& attached) { return !attached.effect->isDescendantOf(this); });
}

void SpriteEffectNode::setParticleEffect(engine::Node* space) {
    forgetRemoved();
    for (const Attached& attached : effects_) attached.effect->setSpawnTargetSpace(space);
}

void SpriteEffectNode::reloadImage() {
    forgetRemoved();
    for (const Attached& attached : effects_) attached.effect->reloadImage();
}

void SpriteEffectNode::draw() {
    forgetRemoved();
    for (const Attached& attached : effects_) place(attached);
}

void SpriteEffectNode::place(const Attached& attached) const {
    ParticleSystemExt& effect = *attached.effect;
    if (attached.emitter->syncAnimation) {
        effect.setOffset({});
        effect.setSpawnScale({getScaleX(), getScaleY()});
        effect.setVisible(true);
        effect.setAnimateFrame(/*fixed=*/true, animation_, frame_);
        return;
    }
    const SpriteFramePosition* const position = attached.emitter->findFirstPos(animation_, frame_);
    // Without a position the effect is hidden and keeps its old offset and order.
    effect.setVisible(position && !position->hide);
    if (!position) return;
    effect.setOffset({position->x, position->y});
    effect.setZOrder(position->z);
}
