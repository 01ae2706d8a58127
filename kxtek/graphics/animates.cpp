#include "kxtek/graphics/animates.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "kxtek/graphics/bricks.h"
#include "kxtek/graphics/graphics.h"

KXAnimates::KXAnimates(int count, const KXBricks* bricks) : CollisionGroup(count), bricks_(bricks), parts_(count) {}

void KXAnimates::setSlice(int index, s32 x, s32 y, s32 brick, u8 transform, float alpha, float rotate, float scaleX,
                          float scaleY) {
    if (index < 0 || index >= std::ssize(parts_)) return;
    Part& part = parts_[index];
    part = {static_cast<float>(x), static_cast<float>(y), 0, 0, brick, transform, alpha, rotate, scaleX, scaleY};
    if (bricks_) {
        part.w = std::trunc(bricks_->getWidth(brick));
        part.h = std::trunc(bricks_->getHeight(brick));
    }
    if (isQuarterTurn(transform)) std::swap(part.w, part.h);
    fixArea(part.x, part.y, part.x + part.w, part.y + part.h);
}

const KXAnimates::Part& KXAnimates::getFramePart(int frame, int k) const {
    static const Part none;
    const Frame& parts = partsOf(frame);
    return k >= 0 && k < std::ssize(parts) ? parts_[parts[k]] : none;
}

void KXAnimates::render(KXGraphics* graphics, int frame, engine::Program* program) const {
    if (!bricks_) return;
    const Frame& parts = partsOf(frame);
    std::for_each(parts.rbegin(), parts.rend(), [&](s32 index) {
        const Part& part = parts_[index];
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
    // A mirrored part of odd width has its middle column on the other side of the centre.
    const float left = part.scaleX == -1 ? std::trunc((part.w + 1) / 2) : halfW;
    graphics->pushTransform();
    graphics->translate(part.x + halfW, part.y + halfH);
    graphics->setRotate(part.rotate);
    graphics->setScale(part.scaleX, part.scaleY);
    bricks_->render(graphics, part.brick, -left, -halfH, part.transform, program);
    graphics->popTransform();
}
