/*
 * Keeps a sprite's collision shapes in one numbered list, which the frames refer to. Shapes enter
 * through setCollision, which also widens the bounds of the base class; queries by frame go
 * through getFrame, whose numbers are known to exist, so they index the list unchecked.
 */
#include "kxtek/graphics/all_collisions.h"

#include <algorithm>
#include <iterator>

#include "kxtek/resource/records.h"

// The mask list sets the number of boxes, so the other lists must be at least as long. The count
// has to be known before setFrames, which drops numbers beyond it.
AllCollisions::AllCollisions(const KXSpriteConfig& config) : AllCollisions(config.mask.size()) {
    setFrames(config.cd_frame);
    for (int i = 0; i < std::ssize(shapes_); ++i)
        setCollisionRect(i, config.mask[i], config.x1[i], config.y1[i], config.width[i], config.height[i]);
}

void AllCollisions::setCollision(int index, const CollisionShap& shape) {
    if (index < 0 || index >= std::ssize(shapes_)) return;
    shapes_[index] = shape;
    fixArea(shape.x1, shape.y1, shape.x2, shape.y2);
}

void AllCollisions::setCollisionRect(int index, s32 mask, float x, float y, float width, float height) {
    setCollision(index, CollisionShap::createRectCollision(mask, x, y, width, height));
}

void AllCollisions::setCollisionLine(int index, s32 mask, float x1, float y1, float x2, float y2) {
    setCollision(index, CollisionShap::createLineCollsion(mask, x1, y1, x2, y2));
}

bool AllCollisions::getCollision(int index, CollisionShap& out) const {
    if (index < 0 || index >= std::ssize(shapes_)) return false;
    out = shapes_[index];
    return true;
}

// `k` counts within the frame, not within the list: for a frame {4, 7}, k = 1 gives box 7.
bool AllCollisions::getFrameCollision(int frame, int k, CollisionShap& out) const {
    const Frame& boxes = getFrame(frame);
    if (k < 0 || k >= std::ssize(boxes)) return false;
    out = shapes_[boxes[k]];
    return true;
}

void AllCollisions::render(KXGraphics* graphics, int frame, const Color& color) const {
    const Frame& boxes = getFrame(frame);
    // Backwards, so the first box of the frame is drawn last and lies on top.
    std::for_each(boxes.rbegin(), boxes.rend(), [&](s32 box) { shapes_[box].render(graphics, 0, 0, color); });
}

bool AllCollisions::touchCollision(const AllCollisions& boxes, int frame, float x, float y, const CollisionShap& shape,
                                   float shapeX, float shapeY) {
    const Frame& shown = boxes.getFrame(frame);
    return std::any_of(shown.begin(), shown.end(), [&](s32 box) {
        // The masks count here, so a box that is switched off (mask 0) touches nothing.
        return CollisionShap::touch(boxes.shapes_[box], x, y, shape, shapeX, shapeY, /*useMask=*/true);
    });
}
