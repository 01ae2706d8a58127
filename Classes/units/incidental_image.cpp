/*
 * Fades a copied figure: each update steps the alpha, hands it on to the copy and takes the image
 * off its parent once 0.03 or less is left.
 */
#include "Classes/units/incidental_image.h"

#include "Classes/units/sprite_base.h"

IncidentalImage::IncidentalImage(SpriteBase* copy) : copy_(copy) {
    if (copy) addChild(copy);
}

IncidentalImage* IncidentalImage::initIncidentalImage(SpriteBase* copy, float alpha) {
    auto* const image = engine::autoreleased(new IncidentalImage(copy));
    image->setFade(alpha, -0.01f);
    image->scheduleUpdate();  // besides the tick of all units
    return image;
}

// Starts again from full, five times as fast as initIncidentalImage does.
void IncidentalImage::doInGameAnimation() { setFade(1, -0.05f); }

void IncidentalImage::update(float) {
    if (!copy_) return;
    doAlpha();
    copy_->setAlpha(getAlpha());
    if (getAlpha() <= 0.03f) removeFromParent();
}

void IncidentalImage::onExit() {
    unscheduleUpdate();
    Unit::onExit();
}
