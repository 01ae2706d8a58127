/*
 * Moves three nodes through a ring of pages without ever building more nodes. The position in
 * pageNodes_ is the place on the screen, so a step rotates the array and lets each node slide to
 * its new place. show sets the ring and fills all three; changeSkill refills just the node that
 * crosses over. Call attach first, and begin a step only while isReady, since changeSkill doesn't
 * test it.
 */
#include "Classes/combat/panels/skill_carousel.h"

#include <algorithm>

#include "engine/run/action.h"

namespace {

constexpr float kSlideSeconds = 0.5f;
constexpr float kBackSlideSeconds = 0.8f;
constexpr float kRefillAfter = 0.4f;
enum PageOrder { kCrossingPage = 1, kSidePage = 2, kCentrePage = 4 };

void setPageOrder(Widget page, PageOrder order) { page.parent().node()->reorderChild(page.node(), order); }

}  // namespace

void SkillCarousel::attach(const std::array<Widget, 3>& nodes, float pageWidth, Fill fill) {
    pageNodes_ = nodes;
    pageWidth_ = pageWidth;
    fill_ = std::move(fill);
    for (int index = 0; index < 3; ++index) {
        pageNodes_[index].moveTo(slotPoint(index).x, slotPoint(index).y);
        setPageOrder(pageNodes_[index], index == 1 ? kCentrePage : kCrossingPage);
    }
}

engine::Point SkillCarousel::slotPoint(int index) const {
    // With a width of 300 the places 0, 1 and 2 lie at x -300, 0 and 300.
    return {static_cast<float>(index - 1) * pageWidth_, centre().position().y};
}

void SkillCarousel::show(int pageCount, int current) {
    count_ = pageCount;
    currentPage_ = makeLoopNum(current);
    for (int index = 0; index < 3; ++index) fill(index);
}

void SkillCarousel::fill(int index) {
    // The numbers wrap round the ring: with 5 pages and page 0 in the centre, the left node gets
    // page 4. Without pages the filler isn't called.
    if (pageNodes_[index].show(count_ > 0).isShown()) fill_(pageNodes_[index], makeLoopNum(currentPage_ + index - 1));
}

void SkillCarousel::changeSkill(bool back, std::function<void()> onReady) {
    pageReady_ = false;
    currentPage_ = makeLoopNum(currentPage_ + (back ? -1 : 1));
    // Forward, left-centre-right becomes centre-right-left, so the old left node crosses to place
    // 2. Back, it becomes right-left-centre, and the old right node crosses to place 0.
    std::rotate(pageNodes_.begin(), pageNodes_.begin() + (back ? 2 : 1), pageNodes_.end());
    const int crossing = back ? 0 : 2;
    for (int index = 0; index < 3; ++index) {
        setPageOrder(pageNodes_[index], index == 1 ? kCentrePage : index == crossing ? kCrossingPage : kSidePage);
        pageNodes_[index].node()->runAction(engine::moveTo(kSlideSeconds, slotPoint(index)));
    }
    const auto finish = [this, onReady = std::move(onReady)] {
        pageReady_ = true;
        onReady();
    };
    // Runs beside the slide on the same node. The new page is put in at 0.4 s, shortly before the
    // slide ends at 0.5 s; the step ends at 0.5 s forward and 0.8 s back.
    pageNodes_[crossing].node()->runAction(engine::sequence(
        {engine::delay(kRefillAfter), engine::callFunction([this, crossing] { fill(crossing); }),
         engine::delay((back ? kBackSlideSeconds : kSlideSeconds) - kRefillAfter), engine::callFunction(finish)}));
}

bool SkillCarousel::isOnCentre(Widget widget) const {
    while (widget && widget.node() != centre().node()) widget = widget.parent();
    return static_cast<bool>(widget);
}
