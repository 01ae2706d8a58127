#pragma once

#include <string_view>

#include "kxtek/base/int_types.h"

// Codes of the editors' files. A name that isn't known gives the first code of its list, for the UI anchor CENTER.

/// How a brick lies: 0 NONE, 1 R_90, 2 R_180, 3 R_270, 4 MIRROR, 5 MR_90, 6 MR_180, 7 MR_270. Seen with y down, the
/// turns are clockwise. MIRROR exchanges left and right; the MR_ codes turn first and mirror then.
[[nodiscard]] s32 stringToTrans(std::string_view name);
/// Quarter turns exchange width and height.
[[nodiscard]] constexpr bool isQuarterTurn(s32 trans) { return trans > 0 && trans < 8 && trans % 2 == 1; }

/// Where a picture lies in its box: left, centre or right; top, centre or bottom.
enum KXImgAnchor : s32 { L_T, C_T, R_T, L_C, C_C, R_C, L_B, C_B, R_B };
[[nodiscard]] KXImgAnchor stringToAnchor(std::string_view name);

/// TOP_LEFT 0, TOP_HCENTER 1, TOP_RIGHT 2, VCENTER_LEFT 3, CENTER 4, VCENTER_RIGHT 5, BOTTOM_LEFT 6, BOTTOM_HCENTER 7,
/// BOTTOM_RIGHT 8.
[[nodiscard]] s32 stringToUiAnchor(std::string_view name);
