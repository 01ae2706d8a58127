/*
 * Draws a figure's sprites on top of one another and keeps its effects on the same frame. The
 * constructor looks up each sprite once and stores it with its unit, the body first; draw renders
 * that list in order, passes the shown frame to the effect part and steps on at the end.
 */
#include "kxtek/avatar/sprite_display_node.h"

#include "kxtek/avatar/avatar_template.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/resource/game_studio.h"

SpriteDisplayNode* SpriteDisplayNode::node(const TSprite& figure, GameStudio& studio) {
    return engine::autoreleased(new SpriteDisplayNode(figure, studio));
}

SpriteDisplayNode::SpriteDisplayNode(const TSprite& figure, GameStudio& studio)
    : SpriteEffectNode(figure, studio), SpriteSteps(nullptr) {
    if (figure.body) setSpriteData(wear(studio.getActorResource(figure.body->projectName), *figure.body));
    for (const SpritePart& part : figure.parts) wear(studio.getAvatarResource(part.projectName), part);
}

/// Null when the unit doesn't have it.
const KXSpriteData* SpriteDisplayNode::wear(KXResourceUnit* unit, const SpritePart& part) {
    const KXSpriteData* const sprite = unit ? unit->getSpriteData(part.objectId) : nullptr;
    if (sprite) worn_.push_back({unit, sprite});
    return sprite;
}

void SpriteDisplayNode::draw() {
    KXGraphics* const graphics = KXGraphics::getInstance();
    graphics->pushBlend();
    graphics->setBlend(kBlendNormal);
    graphics->setOpacity(getOptical());
    for (const auto& [unit, sprite] : worn_) {
        unit->renderResouce();
        sprite->render(graphics, getCurrentAnimateIndex(), getCurrentFrameIndex());
    }
    graphics->setOpacity(1);
    graphics->popBlend();
    // Called by its class, because the override in this class would set the steps instead. It
    // comes before the step below, so the effects are placed for the frame just drawn.
    SpriteEffectNode::setCurrentFrameIndex(getCurrentAnimateIndex(), getCurrentFrameIndex());
    SpriteEffectNode::draw();
    changeToNextFrameWithLoop();
}
