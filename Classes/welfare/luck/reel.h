#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/ui/kit/widget.h"

/// How a reel turns: half a cell a frame until it has passed its target five times, then slowly to the sixth. Lengths
/// are pixels along the reel.
struct ReelSpin {
    /// One frame. False when it has come to rest, on its target if it has one.
    bool step();

    int cellHeight = 0;
    int length = 0;
    std::optional<int> target;  // without one it rests after six frames, wherever it is
    int offset = 0;             // of the window, below the length
    int passes = 0;
};

/// A reel of the slot machine: its cells lie in two canvases that follow each other round. The widgets outlive it.
class Reel {
  public:
    /// The halves are the widgets NAME_1 and NAME_2. A cell's picture is the prefix with its symbol's number. A reel
    /// that `repeats` fills up a short list with itself.
    Reel(Widget ui, const std::string& name, Widget cell, std::string picturePrefix, int cellHeight, bool repeats);

    /// Builds the cells, unless it has these already.
    void setSymbols(const std::vector<u16>& symbols);
    void show(bool visible) const;
    /// The symbol that the next spin ends on.
    void aimAt(u16 symbol);
    void placeOn(u16 symbol);
    /// One frame of the spin; false when it is over.
    bool turn();

  private:
    void fillHalf(Widget half, std::size_t firstCell, std::size_t count) const;
    void placeHalves() const;

    const Widget first_;
    const Widget second_;
    const Widget cell_;
    const std::string picturePrefix_;
    const bool repeats_;
    std::vector<u16> symbols_;
    ReelSpin spin_;
};
