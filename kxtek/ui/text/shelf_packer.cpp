#include "kxtek/ui/text/shelf_packer.h"

#include <algorithm>

std::optional<ShelfPacker::Place> ShelfPacker::take(int width, int height) {
    // A shelf that is much too high is kept for what needs it, as long as there is room for another one.
    const int highest = height + height / 4 + 3;
    for (Shelf& shelf : shelves_)
        if (shelf.height >= height && shelf.height <= highest)
            if (const auto place = takeFrom(shelf, width, height)) return place;
    if (Shelf* const shelf = openShelf(height)) return takeFrom(*shelf, width, height);
    for (Shelf& shelf : shelves_)
        if (shelf.height > highest)
            if (const auto place = takeFrom(shelf, width, height)) return place;
    return std::nullopt;
}

std::optional<ShelfPacker::Place> ShelfPacker::takeFrom(Shelf& shelf, int width, int height) {
    const auto gap =
        std::find_if(shelf.gaps.begin(), shelf.gaps.end(), [width](const Gap& g) { return g.width >= width; });
    if (gap == shelf.gaps.end()) return std::nullopt;
    const Place place{gap->x, shelf.y, width, height};
    gap->x += width;
    gap->width -= width;
    if (gap->width == 0) shelf.gaps.erase(gap);
    return place;
}

/// Null when no shelf of that height fits below the others.
ShelfPacker::Shelf* ShelfPacker::openShelf(int height) {
    const int y = shelves_.empty() ? 0 : shelves_.back().y + shelves_.back().height;
    if (y + height > height_) return nullptr;
    const int rounded = std::min((height + 3) / 4 * 4, height_ - y);
    shelves_.push_back({y, rounded, {{0, width_}}});
    return &shelves_.back();
}

void ShelfPacker::giveBack(const Place& place) {
    const auto shelf =
        std::find_if(shelves_.begin(), shelves_.end(), [&place](const Shelf& s) { return s.y == place.y; });
    std::vector<Gap>& gaps = shelf->gaps;
    auto gap = std::find_if(gaps.begin(), gaps.end(), [&place](const Gap& g) { return g.x > place.x; });
    gap = gaps.insert(gap, {place.x, place.width});
    if (const auto next = gap + 1; next != gaps.end() && next->x == gap->x + gap->width) {
        gap->width += next->width;
        gaps.erase(next);
    }
    if (gap != gaps.begin() && (gap - 1)->x + (gap - 1)->width == gap->x) {
        (gap - 1)->width += gap->width;
        gaps.erase(gap);
    }
    while (!shelves_.empty() && !shelves_.back().gaps.empty() && shelves_.back().gaps[0].width == width_)
        shelves_.pop_back();
}
