#pragma once

#include <concepts>
#include <limits>
#include <utility>

/// The value, or the nearest one that `To` can hold; 0 for what is no number. For numbers from outside, such as seconds
/// from the server that were counted down as a float, or sums that were made in 64 bits.
template <std::integral To, class From>
[[nodiscard]] constexpr To saturated(From value) {
    constexpr To kLeast = std::numeric_limits<To>::min(), kMost = std::numeric_limits<To>::max();
    if constexpr (std::floating_point<From>) {
        if (value != value) return 0;
        if (value <= static_cast<From>(kLeast)) return kLeast;
        return value >= static_cast<From>(kMost) ? kMost : static_cast<To>(value);
    } else {
        if (std::cmp_less(value, kLeast)) return kLeast;
        return std::cmp_greater(value, kMost) ? kMost : static_cast<To>(value);
    }
}
