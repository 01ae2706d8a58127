#pragma once

#include "Classes/net/records/items/fashion_comp_response.h"
#include "Classes/ui/kit/widget.h"

/// What the marked materials would make of a fashion piece, and how the panels tell it.
namespace fashionPreview {

inline constexpr int kMostMaterials = 12;
inline constexpr u16 kSpecialPart = 20;  // has headings and refusals of its own

/// Sums up the pending marks in `selectCount`, `selectExp` and `levelsGained`. Answers the experience that the next
/// level still needs: 0 when the marks cover all levels.
s64 tally(FashionCompResponse& info);

/// "+2 Blossom Gown", in the colour of its quality.
[[nodiscard]] Text nameLine(const std::string& name, int quality, int level);
/// "2->4 +2".
[[nodiscard]] Text levelLine(const FashionCompResponse& info);
/// The level-up effect, on a surface.
void doCompSuccess(Widget surface);

}  // namespace fashionPreview
