#pragma once

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

/// The multiplier of an escort's pay in big digits, with one decimal at most.
struct KXMultipleNumItem {
    /// A copy of the panel's pattern "bln", in the pool; empty without that.
    [[nodiscard]] static Widget create(u32 hundredths, Widget panel);
};
