#pragma once

#include <vector>

#include "kxtek/graphics/collision_group.h"
#include "kxtek/graphics/collision_shape.h"

struct KXSpriteConfig;

/// The collision boxes of a sprite.
class AllCollisions : public CollisionGroup {
  public:
    explicit AllCollisions(const KXSpriteConfig& config);
    /// So many boxes that are switched off, and no frames.
    explicit AllCollisions(std::size_t count) : CollisionGroup({}, count), shapes_(count) {}

    // A box that doesn't exist isn't set or given. The bounds only grow.
    void setCollision(int index, const CollisionShap& shape);
    void setCollisionRect(int index, s32 mask, float x, float y, float width, float height);
    void setCollisionLine(int index, s32 mask, float x1, float y1, float x2, float y2);
    bool getCollision(int index, CollisionShap& out) const;

    // Only kept: nothing in the game calls these.
    /// The k-th box of a frame. False, with `out` untouched, when it doesn't exist.
    bool getFrameCollision(int frame, int k, CollisionShap& out) const;
    void render(KXGraphics* graphics, int frame, const Color& color) const;
    /// Whether a shape touches any box of a frame that shares a category with it, see CollisionShap::touch.
    [[nodiscard]] static bool touchCollision(const AllCollisions& boxes, int frame, float x, float y,
                                             const CollisionShap& shape, float shapeX, float shapeY);

  private:
    std::vector<CollisionShap> shapes_;
};
