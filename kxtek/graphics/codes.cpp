/*
 * Translates names from the editors' files into codes by their position in a table, so the order
 * of the tables is the meaning of the codes.
 */
#include "kxtek/graphics/codes.h"

#include <algorithm>
#include <iterator>

namespace {

template <std::size_t N>
s32 codeOf(const std::string_view (&names)[N], std::string_view name, s32 otherwise) {
    const auto* const found = std::find(names, names + N, name);
    return found == names + N ? otherwise : static_cast<s32>(found - names);
}

// Quarter turns must stay at odd places for isQuarterTurn, and KXBricks::render picks its corners
// by the same order.
constexpr std::string_view kTrans[] = {"NONE", "R_90", "R_180", "R_270", "MIRROR", "MR_90", "MR_180", "MR_270"};
// In the order of KXImgAnchor, as the position is cast to it.
constexpr std::string_view kImageAnchors[] = {"L_T", "C_T", "R_T", "L_C", "C_C", "R_C", "L_B", "C_B", "R_B"};
constexpr std::string_view kUiAnchors[] = {"TOP_LEFT",      "TOP_HCENTER", "TOP_RIGHT",      "VCENTER_LEFT", "CENTER",
                                           "VCENTER_RIGHT", "BOTTOM_LEFT", "BOTTOM_HCENTER", "BOTTOM_RIGHT"};

}  // namespace

s32 stringToTrans(std::string_view name) { return codeOf(kTrans, name, 0); }

KXImgAnchor stringToAnchor(std::string_view name) { return static_cast<KXImgAnchor>(codeOf(kImageAnchors, name, L_T)); }

// 4 is the place of CENTER.
s32 stringToUiAnchor(std::string_view name) { return codeOf(kUiAnchors, name, 4); }
