#include "kxtek/graphics/all_collisions.h"

#include <algorithm>
#include <iterator>

#include "kxtek/resource/records.h"

AllCollisions::AllCollisions(const KXSpriteConfig& config) : CollisionGroup(config.cd_frame, config.mask.size()) {
    for (std::size_t i = 0; i < config.mask.size(); ++i) {
        shapes_.push_back(CollisionShap::createRectCollision(config.mask[i], config.x1[i], config.y1[i],
                                                             config.width[i], config.height[i]));
        fixArea(shapes_[i].x1, shapes_[i].y1, shapes_[i].x2, shapes_[i].y2);
    }
}

bool AllCollisions::getFrameCollision(int frame, int k, CollisionShap& out) const {
    const Frame& boxes = getFrame(frame);
    if (k < 0 || k >= std::ssize(boxes)) return false;
    out = shapes_[boxes[k]];
    return true;
}

void AllCollisions::render(KXGraphics* graphics, int frame, const Color& color) const {
    const Frame& boxes = getFrame(frame);
    std::for_each(boxes.rbegin(), boxes.rend(), [&](s32 box) { shapes_[box].render(graphics, 0, 0, color); });
}

bool AllCollisions::touchCollision(const AllCollisions& boxes, int frame, float x, float y, const CollisionShap& shape,
                                   float shapeX, float shapeY) {
    const Frame& shown = boxes.getFrame(frame);
    return std::any_of(shown.begin(), shown.end(), [&](s32 box) {
        return CollisionShap::touch(boxes.shapes_[box], x, y, shape, shapeX, shapeY, true);
    });
}
