#pragma once

#include "Classes/ui/kit/widget.h"

/// The level to which a part is strengthened; 0 for one that the store lacks.
[[nodiscard]] int strengthLevelOf(u8 part);

/// Fills "lianti_xq" of the strengthen tab and shows it: the tiers that the role has reached, the next one, and what
/// that needs of each part.
void AcupointInfoShow(Widget tab);
