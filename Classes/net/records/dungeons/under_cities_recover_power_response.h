#pragma once

#include <array>

#include "kxtek/base/int_types.h"

class NetDataPackage;

struct UnderCitiesRecoverPowerResponse {
    void read(NetDataPackage* package);

    std::array<u32, 4> values{};
};
