/*
 * Builds a still copy of a figure and lets it fade. The factory walks the figure's node tree and
 * adds a copy of each visible sheet that has loaded; after that every update takes the alpha one
 * step on, hands it to the copies and removes the image at 0.03 or less.
 */
#include "Classes/units/effects/incidental_image.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/sprite_base.h"

IncidentalImage* IncidentalImage::initIncidentalImage(const SpriteBase* figure, float alpha) {
    auto* const image = engine::autoreleased(new IncidentalImage);
    if (figure) image->copySheets(*figure);
    image->setFade(alpha, -0.01f);
    image->showAlpha();
    image->scheduleUpdate();  // besides the tick of all units
    return image;
}

void IncidentalImage::copySheets(const engine::Node& from) {
    from.eachChild([this](const engine::Node* child) {
        // A hidden node hides all below it, so its whole branch is left out.
        if (!child->isVisible()) return;
        const auto* const sheet = dynamic_cast<const FrameEffectNode*>(child);
        if (sheet && sheet->isLoadFinish()) addChild(sheet->copyStill());
        copySheets(*child);
    });
}

void IncidentalImage::showAlpha() {
    // The cast relies on copySheets: every child must be a FrameEffectNode.
    eachChild([this](engine::Node* sheet) { static_cast<FrameEffectNode*>(sheet)->setAlpha(getAlpha()); });
}

void IncidentalImage::doInGameAnimation() { setFade(1, -0.05f); }

void IncidentalImage::update(float) {
    doAlpha();
    showAlpha();
    if (getAlpha() <= 0.03f) removeFromParent();
}

void IncidentalImage::onExit() {
    unscheduleUpdate();
    Unit::onExit();
}
