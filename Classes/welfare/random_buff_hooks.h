#pragma once

#include "Classes/store/hook.h"

/// Asks KXRandomBuff to close, if it is open.
inline constinit Hook<void()> closeRandomBuff;
