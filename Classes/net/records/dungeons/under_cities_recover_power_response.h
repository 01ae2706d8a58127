#pragma once

#include <array>

#include "kxtek/base/int_types.h"

class NetDataPackage;

/// Only kept: nothing in the game uses it.
struct UnderCitiesRecoverPowerResponse {
    void read(NetDataPackage* package);

    std::array<u32, 4> values{};
};
