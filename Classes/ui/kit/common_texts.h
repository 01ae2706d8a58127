#pragma once

#include "Classes/ui/kit/text.h"

// Texts that several features show.
inline constexpr TextId kDaysWord{0, 76};   // it also stands in rich text for a picture that is missing
inline constexpr TextId kNameOpens{0, 99};  // brackets around the name of a place or a thing
inline constexpr TextId kNameCloses{0, 100};
inline constexpr TextId kSecondsWord{1, 63};
inline constexpr TextId kHoursWord{1, 75};
inline constexpr TextId kOpenWord{1, 1012};
inline constexpr TextId kYouReceive{1, 2020};
inline constexpr TextId kCannotPay{4, 50};
inline constexpr TextId kLaterWord{5, 60};  // of a button that puts a question off
inline constexpr TextId kTenThousands{5, 151};
inline constexpr TextId kWriteFirst{6, 3};
inline constexpr TextId kServerIsSilent{6, 68};
inline constexpr TextId kOkWord{15, 11};
inline constexpr TextId kCancelWord{15, 12};
inline constexpr TextId kNoAnswer{15, 16};
inline constexpr TextId kReceivedWord{29, 16};  // before a line of what has come
inline constexpr TextId kLacksMoney{33, 4};
