#pragma once

#include <array>
#include <functional>

#include "Classes/ui/kit/widget.h"

/// Three nodes side by side that show a ring of pages: the current one between its neighbours. With each step the node
/// that falls off one end crosses behind the others and gets another page on its way.
class SkillCarousel {
  public:
    using Fill = std::function<void(Widget node, int page)>;  // pages count from 0

    /// Left, centre and right; the centre one stands at x 0. They outlive the carousel, and their actions end before
    /// it.
    void attach(const std::array<Widget, 3>& nodes, float pageWidth, Fill fill);
    /// Fills all three nodes. Without pages they are hidden.
    void show(int pageCount, int current);
    /// Slides to the next page, or the one before; `onReady` is called when all stand again.
    void changeSkill(bool back, std::function<void()> onReady);

    [[nodiscard]] bool isReady() const { return pageReady_; }
    [[nodiscard]] int currentPage() const { return currentPage_; }
    [[nodiscard]] Widget centre() const { return pageNodes_[1]; }
    [[nodiscard]] bool isOnCentre(Widget widget) const;

  private:
    /// The page that a number means on the ring.
    [[nodiscard]] int makeLoopNum(int page) const { return count_ > 0 ? (page % count_ + count_) % count_ : 0; }
    [[nodiscard]] engine::Point slotPoint(int index) const;
    void fill(int index);

    std::array<Widget, 3> pageNodes_;
    Fill fill_;
    float pageWidth_ = 0;
    int count_ = 0;
    int currentPage_ = 0;
    bool pageReady_ = true;
};
