/*
 * Draws a single particle through the layer that holds it, and draws nothing once that layer is
 * gone or particles are switched off.
 */
#include "kxtek/particles/display_node.h"

#include "kxtek/graphics/graphics.h"
#include "kxtek/particles/generate_layer.h"
#include "kxtek/particles/particle_system.h"

void ParticleDisplayNode::draw() {
    if (!layer_ || !ParticleSystemExt::isEnabled()) return;
    KXGraphics* const graphics = KXGraphics::getInstance();
    graphics->pushTransform();
    graphics->setScale(getScaleX(), getScaleY());
    graphics->translate(offset_.x, offset_.y);
    layer_->renderNode(graphics, particle_);
    graphics->popTransform();
}
