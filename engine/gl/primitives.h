#pragma once

#include <cstddef>

#include "engine/base/geometry.h"

namespace engine {

/// Straight channels in 0..1. Primitives are drawn in the persistent draw colour unless they name one.
struct Color4F {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const Color4F&, const Color4F&) = default;
};
[[nodiscard]] Color4 premultiplied(Color4F straight);
void setPrimitiveColor(Color4F color);
[[nodiscard]] Color4F primitiveColor();

// Lines are one pixel wide at every scale. All of it goes through the batch.
void drawLine(Point from, Point to);
void drawRectOutline(const Rect& rect);
void drawSolidRect(const Rect& rect, Color4F color);
void drawPolygonOutline(const Point* points, std::size_t count, bool closed);
/// The points of a convex shape.
void drawSolidPolygon(const Point* points, std::size_t count, Color4F color);

}  // namespace engine
