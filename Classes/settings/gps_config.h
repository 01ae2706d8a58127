#pragma once

#include <string>

/// Where the device is, as far as the platform's SDK tells.
class GpsConfig {
  public:
    // Decimal degrees as text, and the name of the city; empty when nobody knows.
    [[nodiscard]] static std::string getGpsLongitude();
    [[nodiscard]] static std::string getGpsLatitude();
    [[nodiscard]] static std::string getCityName();

    [[nodiscard]] static double rad(double degrees);
    /// The way along the earth between two places, in metres. Mind the order: a place's longitude comes first.
    [[nodiscard]] static float CalcDistance(float longitude1, float latitude1, float longitude2, float latitude2);
};
