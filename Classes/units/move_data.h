#pragma once

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

/// So far on the map, whose y points down, in a direction as the player sees it.
[[nodiscard]] engine::Point stepAtDegree(float degree, float length);

/// How a unit moves. The unit decides it, and the world moves the unit by it in each frame.
struct MoveData {
    [[nodiscard]] s16 getSpeed() const { return speed; }
    void setSpeed(s16 value) { speed = value; }  // counts from the next setDegree on
    [[nodiscard]] float getDegree() const { return degree; }
    void setDegree(float value);  // and the steps that follow from it

    s16 speed = 0;     // pixels a second
    float degree = 0;  // counter-clockwise from the x axis, as the player sees it
    float stepX = 0;   // map pixels a second
    float stepY = 0;
    bool moving = false;
};
