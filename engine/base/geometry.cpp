/*
 * Does the rectangle and affine arithmetic behind the plain value types; each function returns a
 * new value and keeps no state.
 */
#include "engine/base/geometry.h"

#include <algorithm>
#include <cmath>

namespace engine {

float distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

bool Rect::contains(Point p) const { return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY(); }

bool Rect::intersects(const Rect& other) const {
    return maxX() >= other.minX() && other.maxX() >= minX() && maxY() >= other.minY() && other.maxY() >= minY();
}

Rect Rect::intersection(const Rect& other) const {
    const float left = std::max(minX(), other.minX());
    const float bottom = std::max(minY(), other.minY());
    // A negative span means a gap and becomes 0: x from 0 to 2 against 5 to 6 gives left 5 and
    // width max(0, 2 - 5) = 0.
    return {left, bottom, std::max(0.0f, std::min(maxX(), other.maxX()) - left),
            std::max(0.0f, std::min(maxY(), other.maxY()) - bottom)};
}

Rect AffineTransform::apply(const Rect& rect) const {
    const Point corners[] = {apply(rect.origin), apply(Point{rect.maxX(), rect.minY()}),
                             apply(Point{rect.minX(), rect.maxY()}), apply(Point{rect.maxX(), rect.maxY()})};
    Point low = corners[0];
    Point high = corners[0];
    // Rotation or mirroring can make any corner the lowest, so all four are compared.
    for (const Point p : corners) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

AffineTransform AffineTransform::then(const AffineTransform& o) const {
    // The matrix of `o` multiplies from the left: scaling by 2, then a shift by 3 in `o`, gives 2x
    // + 3, not 2(x + 3).
    return {o.a * a + o.c * b, o.b * a + o.d * b,          o.a * c + o.c * d,
            o.b * c + o.d * d, o.a * tx + o.c * ty + o.tx, o.b * tx + o.d * ty + o.ty};
}

AffineTransform AffineTransform::inverted() const {
    const float determinant = a * d - b * c;
    if (determinant == 0) return {};
    const float k = 1 / determinant;
    return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

}  // namespace engine
