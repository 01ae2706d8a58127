/*
 * Turns a list of symbols into a looping strip of pictures and moves it frame by frame. ReelSpin
 * counts pixels and passes, while Reel builds the cells and places its two halves by the offset.
 * setSymbols() has to come before aimAt() or placeOn(), which look the symbol up in the list.
 */
#include "Classes/welfare/luck/reel.h"

#include <algorithm>

#include "Classes/ui/kit/rows.h"
#include "Classes/ui/util/ui_functions.h"
#include "engine/nodes/sprite.h"

namespace {

constexpr int kPasses = 6;
constexpr int kSlowStep = 5;
/// By the number of symbols: how many cells a reel that repeats them has. Its first half then has two.
constexpr std::size_t kRepeatedCells[] = {0, 0, 8, 9, 8, 10, 12};

}  // namespace

bool ReelSpin::step() {
    if (passes >= kPasses) return false;
    const int way = passes == kPasses - 1 ? kSlowStep : std::max(cellHeight / 2, 1);
    const int lap = std::max(length, 1);
    // From 1 to a whole lap, so a reel on its target has a full lap to go. With lap 640, target
    // 160 and offset 150 it is 10; a way of 40 passes the target and leaves the offset at 190.
    const int toTarget = target ? (*target - offset - 1 + lap) % lap + 1 : 0;
    if (toTarget <= way) ++passes;
    offset = passes == kPasses && target ? *target : (offset + way) % lap;
    return true;
}

Reel::Reel(Widget ui, const std::string& name, Widget cell, std::string picturePrefix, int cellHeight, bool repeats)
    : first_(ui[name + "_1"]),
      second_(ui[name + "_2"]),
      cell_(cell),
      picturePrefix_(std::move(picturePrefix)),
      repeats_(repeats) {
    spin_.cellHeight = cellHeight;
}

void Reel::setSymbols(const std::vector<u16>& symbols) {
    // The same list keeps its cells and its offset.
    if (symbols == symbols_) return;
    symbols_ = symbols;
    const std::size_t repeated =
        repeats_ && symbols.size() < std::size(kRepeatedCells) ? kRepeatedCells[symbols.size()] : 0;
    const std::size_t cells = repeated != 0 ? repeated : symbols.size();
    const std::size_t inFirst = repeated != 0 ? 2 : cells / 2;
    fillHalf(first_, 0, inFirst);
    fillHalf(second_, inFirst, cells - inFirst);
    spin_.length = static_cast<int>(cells) * spin_.cellHeight;
    spin_.offset = 0;
    placeHalves();
}

void Reel::fillHalf(Widget half, std::size_t firstCell, std::size_t count) const {
    const float width = first_.size().width, height = static_cast<float>(spin_.cellHeight);
    float y = 0;
    for (const Widget& cell : makeRows(half, cell_, count)) {
        const std::string picture = picturePrefix_ + std::to_string(symbols_[firstCell++ % symbols_.size()]) + ".png";
        Widget(updateIcon(cell.node(), picture, 1, /*fit=*/false, /*inside=*/true)).moveTo(width / 2, height / 2);
        cell.moveTo(0, std::exchange(y, y + height));
    }
    half.resize(width, y);
}

void Reel::show(bool visible) const {
    first_.show(visible);
    second_.show(visible);
}

void Reel::aimAt(u16 symbol) {
    // A symbol that isn't in the list leaves the reel without a target.
    const auto found = std::ranges::find(symbols_, symbol);
    spin_.passes = 0;
    spin_.target.reset();
    if (found != symbols_.end()) spin_.target = static_cast<int>(found - symbols_.begin()) * spin_.cellHeight;
}

void Reel::placeOn(u16 symbol) {
    aimAt(symbol);
    spin_.offset = spin_.target.value_or(spin_.offset);
    placeHalves();
}

bool Reel::turn() {
    const bool turns = spin_.step();
    placeHalves();
    return turns;
}

void Reel::placeHalves() const {
    const float y = static_cast<float>(-spin_.offset), seam = y + first_.size().height;
    // Once the first half has left the window it follows the second. With 160 of 720 pixels in it
    // and offset 200, the seam is at -40 and the first half goes to 520.
    first_.moveTo(first_.position().x, seam > 0 ? y : y + static_cast<float>(spin_.length));
    second_.moveTo(second_.position().x, seam);
}
