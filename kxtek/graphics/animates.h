#pragma once

#include <vector>

#include "kxtek/graphics/collision_group.h"

namespace engine {
class Program;
}

class KXBricks;
class KXGraphics;

/// The pictures of a sprite: parts, each a brick at a place, and frames of parts that are drawn together.
class KXAnimates : public CollisionGroup {
  public:
    struct Part {
        float x = 0, y = 0;
        float w = 0, h = 0;  // whole pixels, as drawn: after the transform
        s32 brick = -1;
        u8 transform = 0;  // see stringToTrans
        float alpha = 1;
        // About the centre, in complex mode alone. The rotation is in degrees, clockwise with y down.
        float rotate = 0;
        float scaleX = 1, scaleY = 1;
    };

    /// The brick set is not owned and outlives the table. Without one the parts have no size and draw nothing.
    KXAnimates(int count, const KXBricks* bricks);

    /// A number outside the table changes nothing.
    void setSlice(int index, s32 x, s32 y, s32 brick, u8 transform, float alpha, float rotate, float scaleX,
                  float scaleY);
    void setComplexMode(bool on) { complexMode_ = on; }

    [[nodiscard]] const KXBricks* getKXBricks() const { return bricks_; }
    /// The k-th part of a frame; an empty one for what doesn't exist.
    [[nodiscard]] const Part& getFramePart(int frame, int k) const;

    /// The first part of the frame comes to lie on top.
    void render(KXGraphics* graphics, int frame, engine::Program* program = nullptr) const;

  private:
    void renderTurned(KXGraphics* graphics, const Part& part, engine::Program* program) const;

    const KXBricks* bricks_;
    std::vector<Part> parts_;
    bool complexMode_ = false;
};
