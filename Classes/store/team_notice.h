#pragma once

#include "Classes/store/lasting.h"
#include "kxtek/base/int_types.h"

/// The code of the latest invitation into a team or request to join the hero's, answered or not. 0 in a new team.
inline PerLogin<u32> teamNoticeKind = 0;
