#pragma once

#include "engine/base/geometry.h"
#include "kxtek/base/int_types.h"

/// How a unit walks.
struct MoveData {
    [[nodiscard]] float getDegree() const { return degree; }
    float degree = 0;  // counter-clockwise from the x axis
};

/// The local hero.
class User {
  public:
    [[nodiscard]] const engine::Point& getPosition() const { return position; }  // map pixels
    [[nodiscard]] const MoveData& getMoveData() const { return moveData; }
    // Where the device is, in degrees.
    void setLongitude(float degrees) { longitude = degrees; }
    void setLatitude(float degrees) { latitude = degrees; }

    s16 mapId = 0;
    u16 sentDirection = 0;  // 0 to 3
    s16 sentSpeed = 0;
    engine::Point position;
    MoveData moveData;
    float longitude = 0;
    float latitude = 0;
};
