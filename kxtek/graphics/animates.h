#pragma once

#include <vector>

#include "kxtek/graphics/collision_group.h"

namespace engine {
class Program;
}

class KXBricks;
class KXGraphics;
struct KXSpriteConfig;

/// The pictures of a sprite: parts, each a brick at a place, and frames of parts that are drawn together.
class KXAnimates : public CollisionGroup {
  public:
    struct Part {
        float x, y;
        float w, h;  // as drawn, after the transform
        s32 brick;
        s32 transform;  // see stringToTrans
        float alpha;
        // About the centre, and only in complex mode. Degrees, clockwise with y down.
        float rotate;
        float scaleX, scaleY;
    };

    /// The brick set is not owned and outlives the table. Without one, parts have no size and draw nothing.
    KXAnimates(const KXSpriteConfig& config, const KXBricks* bricks);

    /// By a number that getFrame() lists.
    [[nodiscard]] const Part& getPart(s32 number) const { return parts_[number]; }

    /// The first part of the frame comes to lie on top. For `program` see KXBricks::render.
    void render(KXGraphics* graphics, int frame, engine::Program* program = nullptr) const;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] const KXBricks* getKXBricks() const { return bricks_; }

  private:
    void renderTurned(KXGraphics* graphics, const Part& part, engine::Program* program) const;

    const KXBricks* bricks_;
    bool complexMode_;
    std::vector<Part> parts_;
};
