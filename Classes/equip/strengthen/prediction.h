#pragma once

#include <optional>

#include "Classes/store/growth_records.h"

/// The part after so much experience, by the formulas of the upgrade script. It rises no higher than the role, and
/// keeps what is left over. Nothing when it can't grow at all.
[[nodiscard]] std::optional<sPartStrengthInfo> predictStrength(sPartStrengthInfo part, u64 experience, int roleLevel);

/// The hundreds of experience that the level still lacks, rounded up.
[[nodiscard]] constexpr u64 hundredsLacking(u32 exp, u32 maxExp) {
    return exp < maxExp ? (u64{maxExp} - exp + 99) / 100 : 0;
}
