#pragma once

#include <functional>
#include <vector>

#include "kxtek/ui/base_component.h"
#include "kxtek/ui/touch_event.h"

/// Tells of fingers that cross some views sideways, for as long as it lives.
class Swipes final : private ITouchListener {
  public:
    explicit Swipes(std::function<void(bool toRight)> onSwipe) : onSwipe_(std::move(onSwipe)) {}
    ~Swipes();
    Swipes(const Swipes&) = delete;
    Swipes& operator=(const Swipes&) = delete;

    void watch(UIBaseComponent* view);  // null is ignored

  private:
    void onTouchBegan(UIBaseComponent*, const UETouchEvent* event) override { start_ = event->screenPoint; }
    void onTouchMoved(UIBaseComponent*, const UETouchEvent*) override {}
    void onTouchEnded(UIBaseComponent*, const UETouchEvent* event) override;

    const std::function<void(bool)> onSwipe_;
    std::vector<engine::Ref<UIBaseComponent>> views_;
    KXPoint start_;
};
