/*
 * Makes, draws and compares rectangles and lines. touch() filters by mask, moves copies of both
 * shapes, rejects pairs whose bounding boxes are apart, and then tests lines against lines or
 * against the four edges of a rectangle.
 */
#include "kxtek/graphics/collision_shape.h"

#include <algorithm>
#include <cmath>

#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/util_tool.h"

namespace {

// The offset loses its fraction, the shape's own coordinates don't: 3.5 moved by 2.9 gives 5.5.
CollisionShap moved(CollisionShap shape, float dx, float dy) {
    shape.x1 += std::trunc(dx);
    shape.x2 += std::trunc(dx);
    shape.y1 += std::trunc(dy);
    shape.y2 += std::trunc(dy);
    return shape;
}

// A line may run in either direction, so its ends are sorted into corners before the box test.
CollisionShap boxOf(const CollisionShap& s) {
    return s.kind == CollisionShap::Line ? CollisionShap::createRectCollisionWithPoint(0, s.x1, s.y1, s.x2, s.y2) : s;
}

bool boxesTouch(const CollisionShap& first, const CollisionShap& second) {
    const CollisionShap a = boxOf(first);
    const CollisionShap b = boxOf(second);
    return UtilTool::isCollisionRect(a.x1, a.y1, a.x2, a.y2, b.x1, b.y1, b.x2, b.y2);
}

bool crosses(const CollisionShap& line, float x1, float y1, float x2, float y2) {
    return UtilTool::isInLine(line.x1, line.y1, line.x2, line.y2, x1, y1, x2, y2);
}

bool crossesEdge(const CollisionShap& line, const CollisionShap& r) {
    return crosses(line, r.x1, r.y1, r.x2, r.y1) || crosses(line, r.x1, r.y1, r.x1, r.y2) ||
           crosses(line, r.x2, r.y1, r.x2, r.y2) || crosses(line, r.x1, r.y2, r.x2, r.y2);
}

}  // namespace

// The far corner belongs to the rectangle: x 10 with width 5 ends at 14.
CollisionShap CollisionShap::createRectCollision(s32 mask, float x, float y, float w, float h) {
    return {Rectangle, mask, x, y, x + w - 1, y + h - 1};
}

CollisionShap CollisionShap::createRectCollisionWithPoint(s32 mask, float xa, float ya, float xb, float yb) {
    return {Rectangle, mask, std::min(xa, xb), std::min(ya, yb), std::max(xa, xb), std::max(ya, yb)};
}

// The ends keep their order, unlike the corners of createRectCollisionWithPoint.
CollisionShap CollisionShap::createLineCollsion(s32 mask, float x1, float y1, float x2, float y2) {
    return {Line, mask, x1, y1, x2, y2};
}

void CollisionShap::render(KXGraphics* graphics, float dx, float dy, const Color& color) const {
    // Mask 0 means switched off.
    if (mask == 0) return;
    graphics->setColor(color);
    if (kind == Rectangle)
        graphics->drawRect(x1 + dx, y1 + dy, getWidth(), getHeight());
    else
        graphics->drawLine(x1 + dx, y1 + dy, x2 + dx, y2 + dy);
}

bool CollisionShap::touch(const CollisionShap& a, float ax, float ay, const CollisionShap& b, float bx, float by,
                          bool useMask) {
    // One common bit is enough: masks 6 and 3 share bit 2, while 6 and 1 share none.
    if (useMask && !(a.mask & b.mask)) return false;
    const CollisionShap first = moved(a, ax, ay);
    const CollisionShap second = moved(b, bx, by);
    // Settles two rectangles, and spares distant lines the crossing tests.
    if (!boxesTouch(first, second)) return false;
    if (first.kind == Line && second.kind == Line) return crosses(first, second.x1, second.y1, second.x2, second.y2);
    if (first.kind == Line) return crossesEdge(first, second);
    // The first shape is a rectangle here. If the second is one too, the box test has already
    // proved the touch.
    return second.kind == Rectangle || crossesEdge(second, first);
}
