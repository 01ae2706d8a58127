#pragma once

#include <optional>
#include <vector>

/// Hands out places for small pictures in a large one. Pictures of like height stand side by side on a shelf, so a
/// place that is given back soon fits another one.
class ShelfPacker {
  public:
    ShelfPacker(int width, int height) : width_(width), shelves_{{0, height, {{0, width}}}} {}

    struct Place {
        int x = 0, y = 0, width = 0, height = 0;
    };
    /// Nothing when there is no room.
    [[nodiscard]] std::optional<Place> take(int width, int height);
    /// Only what take() gave.
    void giveBack(const Place& place);
    [[nodiscard]] bool isEmpty() const { return shelves_.size() == 1 && shelves_[0].isFree(width_); }

  private:
    struct Gap {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Gap> gaps;  // in order; they never touch

        [[nodiscard]] bool isFree(int whole) const { return !gaps.empty() && gaps[0].width == whole; }
        std::optional<Place> take(int w, int h);
        void giveBack(const Place& place);
    };

    int width_;
    // From the top, without room between them. Free ones never touch: they make one that can be divided anew.
    std::vector<Shelf> shelves_;
};
