/*
 * Reads numbers of one ini section as doubles and narrows them to whole types.
 */
#include "Classes/script/prologue/single_settings.h"

#include <algorithm>
#include <cmath>

SingleSettings::SingleSettings(std::string section) : section_(std::move(section)) {
    file_.LoadFile("res://singleMap.ini");
}

double SingleSettings::number(const char* key) const {
    const double value = file_.GetDoubleValue(section_.c_str(), key);
    return std::isnan(value) ? 0 : value;
}

int SingleSettings::whole(const char* key) const {
    // Casting a double outside the range of int is undefined, so 3e9 is first cut to 2147483647.
    return static_cast<int>(std::clamp<double>(number(key), INT32_MIN, INT32_MAX));
}

u32 SingleSettings::natural(const char* key) const {
    return static_cast<u32>(std::clamp<double>(number(key), 0, UINT32_MAX));
}
