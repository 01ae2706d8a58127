/*
 * Remembers where a touch began and, when it ends, judges by the distance whether it was a
 * sideways swipe and which way it went. Watched views are held until the destructor has
 * unregistered from them.
 */
#include "Classes/shop/mall/swipes.h"

#include <cmath>

namespace {

constexpr float kSwipeLength = 15;
constexpr float kSwipeSlant = 50;

}  // namespace

Swipes::~Swipes() {
    for (const auto& view : views_) view->removeTouchListener(this);
}

void Swipes::watch(UIBaseComponent* view) {
    if (view) views_.emplace_back(view)->addTouchListener(this);
}

void Swipes::onTouchEnded(UIBaseComponent*, const UETouchEvent* event) {
    const float across = event->screenPoint.x - start_.x;
    // Ending 20 across and 10 down counts; 20 across and 60 down doesn't.
    if (std::abs(event->screenPoint.y - start_.y) < kSwipeSlant && std::abs(across) > kSwipeLength)
        onSwipe_(across > 0);
}
