/*
 * Draws the current frame of a sprite with its own scale, opacity, tint and blend mode, and lets
 * looping move on through the animations. The position in the sprite is kept by the base class;
 * draw prepares the shared graphics object, calls the virtual render and sets the object back.
 */
#include "kxtek/scene/map_sprite.h"

#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/program.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/sprite_data.h"

namespace {

// Any other name, an empty one too, gives normal alpha blending.
BlendMode blendNamed(const std::string& name) {
    if (name == "BLEND_SCREEN") return kBlendScreen;
    return name == "BLEND_NORMAL" ? kBlendNormal : kBlendNormalAlpha;
}

}  // namespace

float EMapSprite::s_fUpdateTime = 0.1f;

EMapSprite::EMapSprite(const KXSpriteData* data)
    : SpriteSteps(data), blend_(data ? blendNamed(data->getBlendName()) : kBlendNormalAlpha) {
    if (!data) engine::assertionFailed("kxtek/KXCellSprite", "EMapSprite", 278);
}

EMapSprite::~EMapSprite() {
    if (const engine::Program* const program = getShaderProgram())
        engine::logDebug("m_pShaderProgram refrence %u", program->retainCount());
}

void EMapSprite::changeToNextFrameWithLoop() {
    // frameCount() above 0 also means that there is sprite data to use below. With a count of 1,
    // animation 0 ends, animation 1 starts and then repeats. The count goes down on the last
    // animation as well, where the sprite just loops.
    if (isEnd() && frameCount() > 0 && changeToNext_ != 0) {
        --changeToNext_;
        const int next = getCurrentAnimateIndex() + 1;
        if (next < getSpriteData()->getAnimateCount()) return setCurrentFrameIndex(next, 0);
    }
    SpriteSteps::changeToNextFrameWithLoop();
}

void EMapSprite::draw() {
    KXGraphics* const graphics = KXGraphics::getInstance();
    graphics->setDrawColor(tint_[0], tint_[1], tint_[2], tint_[3]);
    graphics->pushBlend();
    graphics->setBlend(blend_);
    graphics->setOpacity(opacity_);
    graphics->pushTransform();
    graphics->setScale(scale_, scale_);
    render(graphics);
    graphics->popTransform();
    // Opacity and colour go back to fixed values, not to those found before; transform and blend
    // come back from their stacks.
    graphics->setOpacity(1);
    graphics->setDrawColor(1, 1, 1, 1);
    graphics->popBlend();
}

void EMapSprite::render(KXGraphics* graphics) {
    if (const KXSpriteData* const data = getSpriteData())
        data->render(graphics, getCurrentAnimateIndex(), getCurrentFrameIndex(), getShaderProgram());
}
