#pragma once

#include "Classes/ui/kit/text.h"

// Texts about the way to the server, which a running game may lose too.
inline constexpr TextId kLinkBroken{6, 195};
inline constexpr TextId kClosedByServer{6, 196};
inline constexpr TextId kCloseWord{9, 26};  // of a box with one button
inline constexpr TextId kNoNetwork{9, 39};
inline constexpr TextId kEnterLockSeconds{27, 10};  // how long a pressed button rests
