/*
 * Tells the base class, for the three ways a record can store its images, which file holds a brick
 * and where in that file it begins.
 */
#include "kxtek/graphics/brick_forms.h"

#include <algorithm>
#include <cmath>

std::optional<KXBricks::Source> BricksGroup::sourceOf(int /*index*/, const KXRect& clip) const {
    return Source{"", clip.x, clip.y};
}

// At least 1, because sourceOf divides by it.
BricksSplitGroup::BricksSplitGroup(const KXImageConfig& record, const std::string& directory)
    : KXBricks(record, directory), split_(static_cast<float>(std::max(1, record.total_split))) {}

// With pieces of 256, a clip at (300, 520) lies in "_1_2" at (44, 8).
std::optional<KXBricks::Source> BricksSplitGroup::sourceOf(int /*index*/, const KXRect& clip) const {
    const float column = std::floor(clip.x / split_);
    const float row = std::floor(clip.y / split_);
    // Columns and rows outside 0 to 255 have no piece, so the brick gets no texture.
    if (std::min(column, row) < 0 || std::max(column, row) > 255) return {};
    const auto number = [](float value) { return std::to_string(static_cast<int>(value)); };
    return Source{"_" + number(column) + "_" + number(row), clip.x - column * split_, clip.y - row * split_};
}

// The brick begins at its image's corner; of the clip, just the size still matters to the caller.
std::optional<KXBricks::Source> BricksClips::sourceOf(int index, const KXRect& /*clip*/) const {
    return Source{"/" + std::to_string(index), 0, 0};
}
