#pragma once

#include "Classes/store/hook.h"

/// The train-tab flag of KXEquipEnhance; false while that isn't open.
inline constinit Hook<bool()> isTrainTabUnlocked;
