/*
 * Holds what figures share: stepping on a schedule, and passing alpha and colour on to master_.
 * Until that node is built, both calls do nothing and the values aren't remembered.
 */
#include "Classes/units/figures/sprite_base.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "engine/base/log.h"

SpriteBase::SpriteBase() = default;

SpriteBase::~SpriteBase() { engine::logDebug("~SpriteBase"); }

FrameEffectNode* SpriteBase::getMasterNode() const { return master_.get(); }

void SpriteBase::startDoingSchdu(float interval) { schedule(&SpriteBase::doing, interval); }

void SpriteBase::setAlpha(float alpha) {
    if (master_) master_->setAlpha(alpha);
}

void SpriteBase::setColor(float r, float g, float b, float a) {
    if (master_) master_->setColor(r, g, b, a);
}
