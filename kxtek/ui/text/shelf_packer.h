#pragma once

#include <optional>
#include <vector>

/// Hands out places for small pictures in a large one. Pictures of like height stand side by side on a shelf, so a
/// place that is given back soon fits another one.
class ShelfPacker {
  public:
    ShelfPacker(int width, int height) : width_(width), height_(height) {}

    struct Place {
        int x = 0, y = 0, width = 0, height = 0;
    };
    /// Nothing when there is no room.
    [[nodiscard]] std::optional<Place> take(int width, int height);
    void giveBack(const Place& place);
    [[nodiscard]] bool isEmpty() const { return shelves_.empty(); }

  private:
    struct Gap {
        int x, width;
    };
    struct Shelf {
        int y, height;
        std::vector<Gap> gaps;  // in order; they never touch
    };
    std::optional<Place> takeFrom(Shelf& shelf, int width, int height);
    Shelf* openShelf(int height);

    int width_;
    int height_;
    std::vector<Shelf> shelves_;  // from the top, without gaps
};
