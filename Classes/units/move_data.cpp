/*
 * Splits a length along a direction into x and y steps; 90 degrees at speed 250 gives about 0
 * across and -250 down, which is upwards.
 */
#include "Classes/units/move_data.h"

#include <cmath>
#include <numbers>

engine::Point stepAtDegree(float degree, float length) {
    const double radians = degree * std::numbers::pi / 180;
    return {static_cast<float>(std::cos(radians) * length), static_cast<float>(-std::sin(radians) * length)};
}

void MoveData::setDegree(float value) {
    degree = value;
    const engine::Point step = stepAtDegree(value, speed);
    stepX = step.x;
    stepY = step.y;
}
