#pragma once

#include <vector>

#include "kxtek/graphics/collision_group.h"
#include "kxtek/graphics/collision_shape.h"

/// The collision boxes of a sprite. What was never set is a rectangle without a category.
class AllCollisions : public CollisionGroup {
  public:
    explicit AllCollisions(int count);

    // A number outside the table changes nothing.
    void setCollisionRect(int index, s32 mask, float x, float y, float w, float h);
    void setCollisionLine(int index, s32 mask, float x1, float y1, float x2, float y2);
    void setCollision(int index, const CollisionShap& shape);

    // False, with `out` untouched, for what doesn't exist.
    bool getCollision(int index, CollisionShap& out) const;
    /// The k-th box of a frame.
    bool getFrameCollision(int frame, int k, CollisionShap& out) const;

    void render(KXGraphics* graphics, int frame, const Color& color) const;
    /// Whether a shape touches any box of a frame that shares a category with it, see CollisionShap::touch.
    [[nodiscard]] static bool touchCollision(const AllCollisions& boxes, int frame, float x, float y,
                                             const CollisionShap& shape, float shapeX, float shapeY);

  private:
    std::vector<CollisionShap> shapes_;
};
