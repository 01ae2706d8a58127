#pragma once

#include <string>

#include "Classes/ui/kit/text.h"

/// Above a million in units of ten thousand.
[[nodiscard]] inline std::string tenThousandsText(u32 value) {
    constexpr TextId kTenThousands{5, 151};
    return value <= 1'000'000 ? std::to_string(value) : std::to_string(value / 10'000) + kTenThousands.str();
}
