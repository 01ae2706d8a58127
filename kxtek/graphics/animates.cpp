/*
 * Turns a sprite record into parts and draws them frame by frame from a brick set. The constructor
 * works out each part's drawn size and widens the bounds by it; render then walks a frame's part
 * numbers and draws the bricks directly or, in complex mode, under a transform of their own.
 */
#include "kxtek/graphics/animates.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/resource/records.h"

KXAnimates::KXAnimates(const KXSpriteConfig& config, const KXBricks* bricks)
    : CollisionGroup(config.scene_frame, config.tile.size()), bricks_(bricks), complexMode_(config.complexMode) {
    for (std::size_t i = 0; i < config.tile.size(); ++i) {
        const s32 brick = config.tile[i];
        float width = bricks ? std::trunc(bricks->getWidth(brick)) : 0;
        float height = bricks ? std::trunc(bricks->getHeight(brick)) : 0;
        // The size is kept as drawn: a 20 by 10 brick under R_90 becomes 10 wide and 20 high.
        if (isQuarterTurn(config.trans[i])) std::swap(width, height);
        const auto x = static_cast<float>(config.x[i]);
        const auto y = static_cast<float>(config.y[i]);
        parts_.push_back({x, y, width, height, brick, config.trans[i], config.alpha[i], config.rotate[i],
                          config.scaleX[i], config.scaleY[i]});
        fixArea(x, y, x + width, y + height);
    }
}

void KXAnimates::render(KXGraphics* graphics, int frame, engine::Program* program) const {
    if (!bricks_) return;
    const Frame& parts = getFrame(frame);
    // Backwards, so that the first part is painted last.
    std::for_each(parts.rbegin(), parts.rend(), [&](s32 index) {
        const Part& part = parts_[index];
        // The returned opacity is put back after the part, so its alpha doesn't carry over to the
        // next one.
        const float opacity = graphics->setMultiOpacity(part.alpha);
        if (complexMode_)
            renderTurned(graphics, part, program);
        else
            bricks_->render(graphics, part.brick, part.x, part.y, part.transform, program);
        graphics->setOpacity(opacity);
    });
}

void KXAnimates::renderTurned(KXGraphics* graphics, const Part& part, engine::Program* program) const {
    const float halfW = std::trunc(part.w / 2);
    const float halfH = std::trunc(part.h / 2);
    // So a mirrored part of odd width covers the same pixels.
    const float left = part.scaleX == -1 ? std::trunc((part.w + 1) / 2) : halfW;
    graphics->pushTransform();
    // Moves the origin to the part's centre, so that turning and scaling happen about it.
    graphics->translate(part.x + halfW, part.y + halfH);
    graphics->setRotate(part.rotate);
    graphics->setScale(part.scaleX, part.scaleY);
    // With width 5 and scaleX -1, the brick spans -3 to 2 and is mirrored to -2 to 3, just where
    // it lies unmirrored.
    bricks_->render(graphics, part.brick, -left, -halfH, part.transform, program);
    graphics->popTransform();
}
