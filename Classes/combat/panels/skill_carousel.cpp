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
    nodes_ = nodes;
    pageWidth_ = pageWidth;
    fill_ = std::move(fill);
    for (int index = 0; index < 3; ++index) {
        nodes_[index].moveTo(placeOf(index).x, placeOf(index).y);
        setPageOrder(nodes_[index], index == 1 ? kCentrePage : kCrossingPage);
    }
}

engine::Point SkillCarousel::placeOf(int index) const {
    return {static_cast<float>(index - 1) * pageWidth_, centre().position().y};
}

void SkillCarousel::show(int pageCount, int current) {
    count_ = pageCount;
    current_ = wrapped(current);
    for (int index = 0; index < 3; ++index) fill(index);
}

void SkillCarousel::fill(int index) {
    if (nodes_[index].show(count_ > 0).isShown()) fill_(nodes_[index], wrapped(current_ + index - 1));
}

void SkillCarousel::turn(bool back, std::function<void()> onReady) {
    ready_ = false;
    current_ = wrapped(current_ + (back ? -1 : 1));
    std::rotate(nodes_.begin(), nodes_.begin() + (back ? 2 : 1), nodes_.end());
    const int crossing = back ? 0 : 2;
    for (int index = 0; index < 3; ++index) {
        setPageOrder(nodes_[index], index == 1 ? kCentrePage : index == crossing ? kCrossingPage : kSidePage);
        nodes_[index].node()->runAction(engine::moveTo(kSlideSeconds, placeOf(index)));
    }
    const auto finish = [this, onReady = std::move(onReady)] {
        ready_ = true;
        onReady();
    };
    nodes_[crossing].node()->runAction(engine::sequence(
        {engine::delay(kRefillAfter), engine::callFunction([this, crossing] { fill(crossing); }),
         engine::delay((back ? kBackSlideSeconds : kSlideSeconds) - kRefillAfter), engine::callFunction(finish)}));
}

bool SkillCarousel::isOnCentre(Widget widget) const {
    while (widget && widget.node() != centre().node()) widget = widget.parent();
    return static_cast<bool>(widget);
}
