/*
 * Passes on the position and city that the platform reports, and works out the distance between
 * two points on the earth.
 */
#include "Classes/settings/gps_config.h"

#include <cmath>

#include "Classes/device/third_sdk_mgr.h"

std::string GpsConfig::getGpsLongitude() { return ThirdSdkMgr::getlongitude(); }
std::string GpsConfig::getGpsLatitude() { return ThirdSdkMgr::getlatitude(); }
std::string GpsConfig::getCityName() { return ThirdSdkMgr::getCityName(); }

double GpsConfig::rad(double degrees) { return degrees * 3.1415926 / 180; }

// The haversine formula on a sphere, with degrees going in and metres coming out. One degree of
// longitude along the equator gives about 111,319. Longitude comes before latitude in both pairs.
float GpsConfig::CalcDistance(float longitude1, float latitude1, float longitude2, float latitude2) {
    constexpr double kEarthRadius = 6378137;  // metres
    const double phi1 = rad(latitude1);
    const double phi2 = rad(latitude2);
    const double halfPhi = std::sin((phi1 - phi2) / 2);
    const double halfLambda = std::sin((rad(longitude1) - rad(longitude2)) / 2);
    const double angle =
        2 * std::asin(std::sqrt(halfPhi * halfPhi + std::cos(phi1) * std::cos(phi2) * halfLambda * halfLambda));
    return static_cast<float>(angle * kEarthRadius);
}
