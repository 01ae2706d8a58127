#pragma once

#include <string_view>
#include <vector>

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

using KXPoint = engine::Point;

/// The default is one unit wide and high, not empty.
struct KXRect {
    float x = 0, y = 0, width = 1, height = 1;

    KXRect() = default;
    KXRect(float left, float top, float w, float h) : x(left), y(top), width(w), height(h) {}

    /// Width or height is 0 when the two don't overlap.
    [[nodiscard]] static KXRect intersect(const KXRect& a, const KXRect& b);
    friend bool operator==(const KXRect&, const KXRect&) = default;

    // Only kept: nothing in the game calls these.
    /// "x,y,width,height" in whole numbers; more of them are ignored. False, with nothing changed, for fewer.
    bool fromString(std::string_view text);
    /// Any two opposite corners. The size is cut to whole numbers.
    [[nodiscard]] static KXRect createWith2Point(float x1, float y1, float x2, float y2);
};

/// An ellipse as a triangle fan: the centre, the points around it, and the first of these again.
class KXOvalFanTriangle {
  public:
    /// A circle. Fewer than 8 segments count as 8.
    KXOvalFanTriangle(u32 segments, float centerX, float centerY, float radius);
    KXOvalFanTriangle(u32 segments, float x, float y, float width, float height);

    [[nodiscard]] const KXRect& bounds() const { return bounds_; }
    [[nodiscard]] const std::vector<KXPoint>& points() const { return points_; }

  private:
    KXRect bounds_;
    std::vector<KXPoint> points_;
};
