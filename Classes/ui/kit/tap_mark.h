#pragma once

#include "Classes/ui/kit/attached.h"

/// Hangs on the widget that was tapped last, for LastTap. Who lets a widget that stays mean something else, as the next
/// entry of a list, takes it away: `detach<TapMark>(button.node())`.
struct TapMark : Attached {};
