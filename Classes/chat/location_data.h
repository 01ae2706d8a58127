#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// A place that a chat line links to.
struct LOCATION_DATA {
    /// Where the hero is, or where he will come out of his dungeon.
    [[nodiscard]] static LOCATION_DATA ofHero();

    [[nodiscard]] std::string label() const { return lineName + "-" + name; }
    /// The attachment that takes the place of "<location>" in a line. The colour is eight hex digits.
    [[nodiscard]] std::string tag(const std::string& colour) const;

    int mapId = 0;
    std::string name;
    std::string lineName;
    u32 lineId = 0;
    int x = 0;  // map pixels
    int y = 0;
};
