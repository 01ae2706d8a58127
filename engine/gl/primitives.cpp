/*
 * Draws lines, outlines and filled shapes as untextured quads through Batch. Outlines are one
 * pixel wide whatever the matrix: their points are taken to pixels, widened there and added under
 * an identity matrix. Filled shapes go in as they are, and Batch transforms them. The stored
 * colour serves lines and outlines, while the solid shapes take theirs as an argument.
 */
#include "engine/gl/primitives.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/state.h"

namespace engine {
namespace {

Color4F drawColor;

Vertex vertexOf(Color4F color) {
    const Color4 c = premultiplied(color);
    return {0, 0, 0, c.r, c.g, c.b, c.a, 0, 0};
}

Vertex at(Point place, Vertex vertex) {
    vertex.x = place.x;
    vertex.y = place.y;
    return vertex;
}

/// Where the present matrix puts a point, in pixels of the view.
Point toPixels(Point p) {
    const auto& m = modelViewMatrix().m;
    const Point scale = gl::pixelsPerUnit();
    return {(m[0] * p.x + m[4] * p.y + m[12]) * scale.x, (m[1] * p.x + m[5] * p.y + m[13]) * scale.y};
}

/// A line as a strip one pixel wide, with half a pixel at each end so that corners close.
Quad lineInPixels(Point from, Point to, const Vertex& color) {
    const float length = distance(from, to);
    // A line from (10, 10) to (20, 10) covers x 9.5 to 20.5 and y 9.5 to 10.5. Without length
    // there is no direction, and the result is a square of one pixel.
    const Point along = length > 0 ? (to - from) * (0.5f / length) : Point{0.5f, 0};
    const Point across{-along.y, along.x};
    const Point scale = gl::pixelsPerUnit();
    // Back from pixels to the units that the projection works in.
    const auto corner = [&](Point p) { return at({p.x / scale.x, p.y / scale.y}, color); };
    return {{corner(from - along - across), corner(to + along - across), corner(from - along + across),
             corner(to + along + across)}};
}

void addInPixels(const Quad* lines, std::size_t count) {
    const MatrixScope scope;
    // The points have been through the matrix already, and Batch would apply it a second time.
    // `scope` brings the old one back.
    loadMatrix({});
    Batch::add({}, lines, count);
}

}  // namespace

Color4 premultiplied(Color4F color) {
    // Clamped first, as a float that doesn't fit the byte has no defined conversion. 0.5 gives
    // 128.
    const auto part = [](float value) { return static_cast<std::uint8_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
    return premultiplied(Color4{part(color.r), part(color.g), part(color.b), part(color.a)});
}

void setPrimitiveColor(Color4F color) { drawColor = color; }

Color4F primitiveColor() { return drawColor; }

void drawLine(Point from, Point to) {
    const Quad line = lineInPixels(toPixels(from), toPixels(to), vertexOf(drawColor));
    addInPixels(&line, 1);
}

void drawRectOutline(const Rect& rect) {
    const Point corners[] = {
        rect.origin, {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}};
    drawPolygonOutline(corners, 4, /*closed=*/true);
}

void drawPolygonOutline(const Point* points, std::size_t count, bool closed) {
    if (count < 2) return;
    const Vertex color = vertexOf(drawColor);
    std::vector<Quad> lines;
    for (std::size_t i = 1; i < count; ++i)
        lines.push_back(lineInPixels(toPixels(points[i - 1]), toPixels(points[i]), color));
    if (closed) lines.push_back(lineInPixels(toPixels(points[count - 1]), toPixels(points[0]), color));
    addInPixels(lines.data(), lines.size());
}

void drawSolidRect(const Rect& rect, Color4F color) {
    const Vertex v = vertexOf(color);
    const Quad quad{{at(rect.origin, v), at({rect.maxX(), rect.minY()}, v), at({rect.minX(), rect.maxY()}, v),
                     at({rect.maxX(), rect.maxY()}, v)}};
    Batch::add({}, &quad, 1);
}

void drawSolidPolygon(const Point* points, std::size_t count, Color4F color) {
    const Vertex v = vertexOf(color);
    // A fan around the first point; each quad takes two of its triangles.
    for (std::size_t i = 1; i + 1 < count; i += 2) {
        // With 5 points the quads make the triangles 1-0-2, 2-0-3 and 3-0-4. The last quad repeats
        // point 4, so its second triangle has no area. A fan like this fills convex shapes.
        const Point last = points[std::min(i + 2, count - 1)];
        const Quad quad{{at(points[i], v), at(points[0], v), at(points[i + 1], v), at(last, v)}};
        Batch::add({}, &quad, 1);
    }
}

}  // namespace engine
