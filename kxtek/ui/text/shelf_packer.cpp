/*
 * Packs rectangles into shelves that divide the whole height, each with a sorted list of its free
 * gaps. take() picks a shelf and cuts from the left of the first gap that is wide enough.
 * giveBack() returns the gap, joins it with its neighbours, and then joins shelves that have
 * become wholly free. Both joins go through joinAround(), which keeps the rule that free
 * neighbours never touch.
 */
#include "kxtek/ui/text/shelf_packer.h"

#include <algorithm>

namespace {

/// Offers an entry and its neighbours to `join`, two at a time; true says that the first has taken in the second.
template <class Entry, class Join>
void joinAround(std::vector<Entry>& entries, std::ptrdiff_t index, Join join) {
    // The entry is tried with its successor first, then its predecessor with it, so three can
    // become one. Giving back 10 to 20 between gaps 0 to 10 and 20 to 30 leaves a single gap of
    // 30.
    for (std::ptrdiff_t first = index; first >= 0 && first >= index - 1; --first) {
        const auto entry = entries.begin() + first;
        if (entry + 1 != entries.end() && join(*entry, *(entry + 1))) entries.erase(entry + 1);
    }
}

}  // namespace

std::optional<ShelfPacker::Place> ShelfPacker::take(int width, int height) {
    if (width > width_) return std::nullopt;
    // Up to a multiple of 4, so that nearly equal heights share shelves: 13 becomes 16, and
    // shelves up to 20 high count as like it.
    const int rounded = (height + 3) / 4 * 4;
    const auto takeFrom = [&](auto fits) -> std::optional<Place> {
        for (Shelf& shelf : shelves_)
            if (shelf.height >= height && fits(shelf))
                if (const auto place = shelf.take(width, height)) return place;
        return std::nullopt;
    };
    // Best a shelf of like height, then a new one, and at last one that is much too high.
    if (const auto place = takeFrom([&](const Shelf& s) { return s.height <= rounded * 5 / 4 && !s.isFree(width_); }))
        return place;
    const auto free = std::find_if(shelves_.begin(), shelves_.end(),
                                   [&](const Shelf& s) { return s.height >= height && s.isFree(width_); });
    if (free != shelves_.end() && free->height > rounded) {
        // The free shelf is cut in two, and the rest inherits its gap over the whole width.
        const Shelf rest{free->y + rounded, free->height - rounded, free->gaps};
        free->height = rounded;
        // The insertion may move the shelves, so the lower one is reached from the returned
        // iterator, one before the rest.
        return shelves_.insert(free + 1, rest)[-1].take(width, height);
    }
    // Also serves a free shelf that has nothing left to cut off.
    return takeFrom([](const Shelf&) { return true; });
}

void ShelfPacker::giveBack(const Place& place) {
    // No two shelves share a y, and one that holds a place never moves, so y alone finds the shelf
    // again.
    const auto shelf =
        std::find_if(shelves_.begin(), shelves_.end(), [&place](const Shelf& s) { return s.y == place.y; });
    shelf->giveBack(place);
    joinAround(shelves_, shelf - shelves_.begin(), [this](Shelf& upper, const Shelf& lower) {
        if (!upper.isFree(width_) || !lower.isFree(width_)) return false;
        upper.height += lower.height;
        return true;
    });
}

std::optional<ShelfPacker::Place> ShelfPacker::Shelf::take(int w, int h) {
    const auto gap = std::find_if(gaps.begin(), gaps.end(), [w](const Gap& g) { return g.width >= w; });
    if (gap == gaps.end()) return std::nullopt;
    const Place place{gap->x, y, w, h};
    gap->x += w;
    gap->width -= w;
    // An empty gap would break the search in giveBack() and the test for a free shelf, so a full
    // shelf has no gaps.
    if (gap->width == 0) gaps.erase(gap);
    return place;
}

void ShelfPacker::Shelf::giveBack(const Place& place) {
    const auto next = std::find_if(gaps.begin(), gaps.end(), [&place](const Gap& g) { return g.x > place.x; });
    const auto gap = gaps.insert(next, {place.x, place.width});
    joinAround(gaps, gap - gaps.begin(), [](Gap& left, const Gap& right) {
        if (left.x + left.width != right.x) return false;
        left.width += right.width;
        return true;
    });
}
