/*
 * Splits a sprite record into drawable parts, collision boxes and animations, whose frames hold
 * numbers that lead into the other two. Queries find the frame first and pass its numbers on to
 * animates_ or collides_. An animation or frame out of range is answered with a default one
 * instead of an error.
 */
#include "kxtek/graphics/sprite_data.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "kxtek/graphics/graphics.h"
#include "kxtek/resource/records.h"

KXSpriteData::KXSpriteData(const KXSpriteConfig& config, const KXBricks* bricks)
    : animates_(config, bricks),
      collides_(config),
      animations_(config.animate_count & 0xFF),
      blendName_(config.output_blend) {
    // The low byte of animate_count alone gives the number of animations: 0x0103 makes 3.
    for (std::size_t a = 0; a < animations_.size(); ++a) {
        animations_[a].name = config.names[a];
        // animates sets the number of frames; the box and alpha tables are read at the same places
        // and must be as long. The four box numbers stand in the order in which MapBoxes to
        // ExtraBoxes index them.
        for (std::size_t f = 0; f < config.animates[a].size(); ++f)
            animations_[a].frames.push_back(
                {config.animates[a][f],
                 {config.cd_map[a][f], config.cd_atk[a][f], config.cd_def[a][f], config.cd_ext[a][f]},
                 config.frame_alpha[a][f]});
    }
}

const KXSpriteData::Animation& KXSpriteData::find(int animation) const {
    // Static, since a reference to it is returned.
    static const Animation none;
    return animation >= 0 && animation < getAnimateCount() ? animations_[animation] : none;
}

const KXSpriteData::Frame& KXSpriteData::find(int animation, int frame) const {
    static const Frame none;
    // An unknown animation has no frames, so any frame number asked of it ends at the default
    // below.
    const std::vector<Frame>& frames = find(animation).frames;
    return frame >= 0 && frame < std::ssize(frames) ? frames[frame] : none;
}

std::string KXSpriteData::getAnimateName(int animation) const { return find(animation).name; }

int KXSpriteData::getAnimateIndex(const std::string& name) const {
    // Searches backwards: of two equal names the later one wins, and running out of animations
    // leaves -1.
    int index = getAnimateCount() - 1;
    while (index >= 0 && animations_[index].name != name) --index;
    return index;
}

int KXSpriteData::getFrameCount(int animation) const { return static_cast<int>(find(animation).frames.size()); }

int KXSpriteData::getFrameCDCount(int animation, int frame, int boxes) const {
    // Checked here because the kind indexes the frame's array directly.
    if (boxes < MapBoxes || boxes > ExtraBoxes) return -1;
    return static_cast<int>(collides_.getFrame(find(animation, frame).boxes[boxes]).size());
}

bool KXSpriteData::getFrameCD(int animation, int frame, int boxes, int k, CollisionShap& out) const {
    if (boxes < MapBoxes || boxes > ExtraBoxes) return false;
    return collides_.getFrameCollision(find(animation, frame).boxes[boxes], k, out);
}

bool KXSpriteData::boundsOf(const Frame* frames, int count, CollisionShap& out) const {
    constexpr float kFar = std::numeric_limits<float>::max();
    // Starts as a copy of out, so that kind and mask keep the caller's values.
    CollisionShap around = out;
    // Turned inside out, so the first part replaces all four edges. Parts from 0 to 10 and from -5
    // to 3 give -5 to 10.
    around.x1 = around.y1 = kFar;
    around.x2 = around.y2 = -kFar;
    for (int f = 0; f < count; ++f) {
        for (const s32 number : animates_.getFrame(frames[f].parts)) {
            const KXAnimates::Part& part = animates_.getPart(number);
            around.x1 = std::min(around.x1, part.x);
            around.y1 = std::min(around.y1, part.y);
            around.x2 = std::max(around.x2, part.x + part.w);
            around.y2 = std::max(around.y2, part.y + part.h);
        }
    }
    // No part was met, and out stays as it was.
    if (around.x1 == kFar) return false;
    out = around;
    return true;
}

bool KXSpriteData::getVisibleBounds(int animation, int frame, CollisionShap& out) const {
    return boundsOf(&find(animation, frame), 1, out);
}

bool KXSpriteData::getVisibleBounds(int animation, CollisionShap& out) const {
    // One box around all frames together. For an animation without frames the count of 0 keeps the
    // pointer from being read.
    return boundsOf(find(animation).frames.data(), getFrameCount(animation), out);
}

void KXSpriteData::render(KXGraphics* graphics, int animation, int frame, engine::Program* program) const {
    const Frame& shown = find(animation, frame);
    // The frame's alpha multiplies the opacity already set: 0.5 and 0.5 draw at 0.25. The former
    // value is put back below, so the next sprite doesn't inherit the product.
    const float opacity = graphics->setMultiOpacity(shown.alpha);
    animates_.render(graphics, shown.parts, program);
    graphics->setOpacity(opacity);
}

void KXSpriteData::renderDebug(KXGraphics* graphics, int animation, int frame) const {
    // Without this an unknown frame would still get the cross at the origin.
    if (frame < 0 || frame >= getFrameCount(animation)) return;
    // One colour for each kind of box, indexed by it; a new kind needs its own entry.
    static const Color kColors[] = {
        {0.63f, 0.94f, 0.54f, 1}, {0.84f, 0.38f, 0.38f, 1}, {0.2f, 0.76f, 0.91f, 1}, {0.87f, 0.84f, 0.78f, 1}};
    const Frame& shown = find(animation, frame);
    for (int boxes = MapBoxes; boxes <= ExtraBoxes; ++boxes)
        collides_.render(graphics, shown.boxes[boxes], kColors[boxes]);
    graphics->setColor(kColors[ExtraBoxes]);
    graphics->drawLine(-8, 0, 8, 0);
    graphics->drawLine(0, -8, 0, 8);
}
