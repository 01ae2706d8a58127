#pragma once

#include <string>

#include "Classes/ui/kit/common_texts.h"

/// Above a million in units of ten thousand.
[[nodiscard]] inline std::string tenThousandsText(u32 value) {
    return value <= 1'000'000 ? std::to_string(value) : std::to_string(value / 10'000) + kTenThousands.str();
}
