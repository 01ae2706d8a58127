#pragma once

#include "kxtek/base/int_types.h"

struct Color;
class KXGraphics;

/// A rectangle or a line of the content editor that things can run into.
struct CollisionShap {
    enum Kind : u8 { Rectangle = 1, Line = 2 };

    Kind kind = Rectangle;
    s32 mask = 0;  // categories; 0 is switched off and not drawn
    /// A rectangle's corners, smaller ones first, both inside it: one of width w ends at x1 + w - 1. A line's ends.
    float x1 = 0, y1 = 0, x2 = 0, y2 = 0;

    [[nodiscard]] static CollisionShap createRectCollision(s32 mask, float x, float y, float w, float h);
    /// Any two opposite corners.
    [[nodiscard]] static CollisionShap createRectCollisionWithPoint(s32 mask, float xa, float ya, float xb, float yb);
    [[nodiscard]] static CollisionShap createLineCollsion(s32 mask, float x1, float y1, float x2, float y2);

    [[nodiscard]] float getWidth() const { return x2 - x1; }  // one less than a rectangle was made with
    [[nodiscard]] float getHeight() const { return y2 - y1; }

    /// Whether two shapes, moved by these offsets cut to whole numbers, touch; common edges do. With `useMask` only
    /// when they share a category. A line that lies wholly inside a rectangle doesn't touch it.
    [[nodiscard]] static bool touch(const CollisionShap& a, float ax, float ay, const CollisionShap& b, float bx,
                                    float by, bool useMask);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] float getMedianX() const { return x1 + getWidth() / 2; }
    [[nodiscard]] float getMedianY() const { return y1 + getHeight() / 2; }
    void render(KXGraphics* graphics, float dx, float dy, const Color& color) const;
};
