#pragma once

#include "engine/base/geometry.h"

using KXVValue = engine::Point;

/// Mathematics of the plane. Angles are radians unless a name says degree. Rectangles come as x, y, width, height or as
/// their corners: left, bottom, right, top. What shares only an edge touches.
class UtilTool {
  public:
    [[nodiscard]] static float radian2Degree(float radians);
    [[nodiscard]] static float degree2Radian(float degrees);
    /// value + delta wrapped into 0 to m - 1; 0 when m is 0.
    [[nodiscard]] static int cycleValue(int value, int delta, int m);

    [[nodiscard]] static float vectorCrossProduct(KXVValue u, KXVValue v);
    static void moveToPoint(KXVValue& v, float dx, float dy);
    static void zoomZValue(KXVValue& v, float scaleX, float scaleY);
    static void revolve(KXVValue& v, float angle);  // counter-clockwise about the origin, with y up

    static void caculateMovePoint(KXVValue& v, float angle, float distance);
    static void caculateMovePoint(KXVValue& v, float angle, float speed, float milliseconds);
    /// One step towards a target. True when it is reached: nearer than the step on each axis.
    static bool moveTo(KXVValue& v, float targetX, float targetY, float step);
    [[nodiscard]] static float caculateDistanceWithPoint(float x1, float y1, float x2, float y2);
    [[nodiscard]] static float caculateDistanceWithPoint(KXVValue v);  // from the origin
    [[nodiscard]] static float caculateDegree(float dx, float dy);     // radians, in spite of its name
    [[nodiscard]] static float caculateDegree(KXVValue v);

    /// Whether two segments meet. Two on one line always do.
    [[nodiscard]] static bool isInLine(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4);
    [[nodiscard]] static bool isCollisionRect(float l1, float b1, float r1, float t1, float l2, float b2, float r2,
                                              float t2);  // corners
    [[nodiscard]] static bool isInRect(float x1, float y1, float w1, float h1, float x2, float y2, float w2, float h2);
    /// Where the second rectangle lies: beyond the first one's greater x 2, smaller x 1, greater y 8, smaller y 4.
    [[nodiscard]] static int caculateCollision(float x1, float y1, float w1, float h1, float x2, float y2, float w2,
                                               float h2);
    [[nodiscard]] static bool isPointCollision(float l, float b, float r, float t, KXVValue point);  // corners
    [[nodiscard]] static bool isRectCollision(float x, float y, float w, float h, KXVValue point);

    // Only kept: nothing in the game calls these.
    /// Not clamped.
    [[nodiscard]] static float getPercent(float value, float min, float max);
    static void kxVValueMinus(KXVValue& out, float x1, float y1, float x2, float y2);
    [[nodiscard]] static KXVValue kxVValueMinus(KXVValue a, KXVValue b);
    [[nodiscard]] static float caculateDistance(float speed, float milliseconds);  // speed a second
};
