/*
 * Holds the frames and the bounds that sprite tables share. Frames are filtered once when they are
 * set, so users of getFrame can index their parts without a check.
 */
#include "kxtek/graphics/collision_group.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "kxtek/graphics/collision_shape.h"
#include "kxtek/graphics/util_tool.h"

CollisionGroup::CollisionGroup(std::vector<Frame> frames, std::size_t partCount)
    : partCount_(static_cast<s32>(partCount)) {
    setFrames(std::move(frames));
}

void CollisionGroup::setFrames(std::vector<Frame> frames) {
    frames_ = std::move(frames);
    // With 3 parts, the frame {0, 3, -1, 2} becomes {0, 2}. A frame that loses its numbers stays
    // as an empty one, so later frames keep theirs.
    for (Frame& frame : frames_) std::erase_if(frame, [this](s32 part) { return part < 0 || part >= partCount_; });
}

const CollisionGroup::Frame& CollisionGroup::getFrame(int frame) const {
    // Static, because the caller gets a reference that must outlive the call.
    static const Frame none;
    return frame >= 0 && frame < getFrameCount() ? frames_[frame] : none;
}

void CollisionGroup::getAllBounds(CollisionShap& out) const {
    out.x1 = left_;
    out.y1 = top_;
    out.x2 = right_;
    out.y2 = bottom_;
}

bool CollisionGroup::touchArea(const CollisionGroup& a, float ax, float ay, const CollisionGroup& b, float bx,
                               float by) {
    return UtilTool::isCollisionRect(a.left_ + ax, a.top_ + ay, a.right_ + ax, a.bottom_ + ay, b.left_ + bx,
                                     b.top_ + by, b.right_ + bx, b.bottom_ + by);
}

// Fractions are cut off before comparing: a right edge of 12.7 counts as 12.
void CollisionGroup::fixArea(float x1, float y1, float x2, float y2) {
    left_ = std::min(left_, std::trunc(x1));
    top_ = std::min(top_, std::trunc(y1));
    right_ = std::max(right_, std::trunc(x2));
    bottom_ = std::max(bottom_, std::trunc(y2));
}
