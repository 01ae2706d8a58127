/*
 * Works out plane geometry and keeps no state. Movement is built in layers: a speed and a time
 * become a distance, a distance and an angle become an offset, and moveTo takes its angle from the
 * way still to go. The rectangle tests compare edges, take a point as a rectangle without size and
 * count a shared edge as touching.
 */
#include "kxtek/graphics/util_tool.h"

#include <algorithm>
#include <cmath>
#include <numbers>

float UtilTool::radian2Degree(float radians) { return static_cast<float>(radians * 180.0 / std::numbers::pi); }

float UtilTool::degree2Radian(float degrees) { return static_cast<float>(degrees * std::numbers::pi / 180.0); }

int UtilTool::cycleValue(int value, int delta, int m) {
    if (m == 0) return 0;
    const int n = value + delta;
    // The remainder takes the sign of n, so a negative n needs m added. The second remainder turns
    // m itself into 0: with m 5, 1 - 3 gives -2 and then 3, while 0 - 5 gives 0, then 5, then 0.
    return n >= 0 ? n % m : (m + n % m) % m;
}

float UtilTool::getPercent(float value, float min, float max) { return (value - min) / (max - min); }

void UtilTool::kxVValueMinus(KXVValue& out, float x1, float y1, float x2, float y2) { out = {x1 - x2, y1 - y2}; }

KXVValue UtilTool::kxVValueMinus(KXVValue a, KXVValue b) { return a - b; }

float UtilTool::vectorCrossProduct(KXVValue u, KXVValue v) { return u.x * v.y - u.y * v.x; }

void UtilTool::moveToPoint(KXVValue& v, float dx, float dy) { v = {v.x + dx, v.y + dy}; }

void UtilTool::zoomZValue(KXVValue& v, float scaleX, float scaleY) { v = {v.x * scaleX, v.y * scaleY}; }

void UtilTool::revolve(KXVValue& v, float angle) {
    const double c = std::cos(double{angle});
    const double s = std::sin(double{angle});
    // Both coordinates are worked out before v is assigned, so the second still uses the old x.
    v = {static_cast<float>(v.x * c - v.y * s), static_cast<float>(v.y * c + v.x * s)};
}

void UtilTool::caculateMovePoint(KXVValue& v, float angle, float distance) {
    moveToPoint(v, static_cast<float>(std::cos(double{angle}) * distance),
                static_cast<float>(std::sin(double{angle}) * distance));
}

void UtilTool::caculateMovePoint(KXVValue& v, float angle, float speed, float milliseconds) {
    caculateMovePoint(v, angle, caculateDistance(speed, milliseconds));
}

float UtilTool::caculateDistance(float speed, float milliseconds) { return speed * (milliseconds / 1000); }

bool UtilTool::moveTo(KXVValue& v, float targetX, float targetY, float step) {
    const float dx = targetX - v.x;
    const float dy = targetY - v.y;
    // Snaps to the target when both axes are nearer than the step. Otherwise one axis, and so the
    // distance, is at least the step, and the move can't overshoot.
    if (step > std::abs(dx) && step > std::abs(dy)) {
        v = {targetX, targetY};
        return true;
    }
    caculateMovePoint(v, caculateDegree(dx, dy), step);
    return false;
}

float UtilTool::caculateDistanceWithPoint(float x1, float y1, float x2, float y2) {
    return caculateDistanceWithPoint({x1 - x2, y1 - y2});
}

float UtilTool::caculateDistanceWithPoint(KXVValue v) {
    return static_cast<float>(std::sqrt(double{v.x * v.x + v.y * v.y}));
}

float UtilTool::caculateDegree(float dx, float dy) { return static_cast<float>(std::atan2(double{dy}, double{dx})); }

float UtilTool::caculateDegree(KXVValue v) { return caculateDegree(v.x, v.y); }

bool UtilTool::isInLine(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4) {
    const KXVValue a{x1, y1}, b{x2, y2}, c{x3, y3}, d{x4, y4};
    /// Whether p and q lie on the two sides of the line through `from` and `to`, or on it.
    const auto apart = [](KXVValue from, KXVValue to, KXVValue p, KXVValue q) {
        const KXVValue line = to - from;
        // The second product has its operands swapped, so opposite sides give equal signs. For a
        // line from (0, 0) to (2, 0) with p (1, 1) and q (1, -1) both are 2, and their product is
        // 4.
        return vectorCrossProduct(line, p - from) * vectorCrossProduct(q - from, line) >= 0;
    };
    return apart(c, d, a, b) && apart(a, b, c, d);
}

bool UtilTool::isCollisionRect(float l1, float b1, float r1, float t1, float l2, float b2, float r2, float t2) {
    return r1 >= l2 && l1 <= r2 && t1 >= b2 && b1 <= t2;
}

bool UtilTool::isInRect(float x1, float y1, float w1, float h1, float x2, float y2, float w2, float h2) {
    return caculateCollision(x1, y1, w1, h1, x2, y2, w2, h2) == 0;
}

int UtilTool::caculateCollision(float x1, float y1, float w1, float h1, float x2, float y2, float w2, float h2) {
    // The parts for x and y add up: 0, 0, 10, 10 and 20, -5, 5, 2 give 2 + 4 = 6.
    return (x2 > x1 + w1 ? 2 : 0) + (x1 > x2 + w2 ? 1 : 0) + (y2 > y1 + h1 ? 8 : 0) + (y1 > y2 + h2 ? 4 : 0);
}

bool UtilTool::isPointCollision(float l, float b, float r, float t, KXVValue p) {
    return isCollisionRect(l, b, r, t, p.x, p.y, p.x, p.y);
}

bool UtilTool::isRectCollision(float x, float y, float w, float h, KXVValue p) {
    return isPointCollision(x, y, x + w, y + h, p);
}
