#pragma once

#include "Classes/ui/kit/text.h"

// Texts about items that several panels show.
inline constexpr TextId kKeptFor{0, 75};     // before the time that is left
inline constexpr TextId kPowerLabel{1, 54};  // before a combat power or a piece's score
inline constexpr TextId kBetterBy{1, 17};
inline constexpr TextId kUnsellable{1, 67};
inline constexpr TextId kDayUnit{1, 76};
inline constexpr TextId kRecipeWord{1, 149};
inline constexpr TextId kEmptyExtraSlot{1, 249};
inline constexpr TextId kMainAttributes{1, 1001};
inline constexpr TextId kPriceLabel{1, 1020};
inline constexpr TextId kReallySellThis{1, 2033};
inline constexpr TextId kCellsWereOpened{6, 84};
inline constexpr TextId kGemsGetLost{6, 124};
inline constexpr TextId kGemsOutForFee{6, 206};
inline constexpr TextId kNameAPrice{6, 213};
inline constexpr TextId kPriceTooSmall{6, 801};
