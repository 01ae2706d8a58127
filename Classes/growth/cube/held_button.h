#pragma once

#include <functional>

#include "Classes/ui/kit/timer.h"
#include "kxtek/ui/base_component.h"

/// Repeats an action twice a second, once a finger has rested on the button for a second.
class HeldButton final : private ITouchListener {
  public:
    HeldButton(UIBaseComponent& button, std::function<void()> step);
    ~HeldButton();

    /// Until the next touch.
    void stop() { timer_.stop(); }
    /// Whether the last touch has repeated the action: then its release is no tap.
    [[nodiscard]] bool hasRepeated() const { return hasRepeated_; }

  private:
    void onTouchBegan(UIBaseComponent*, const UETouchEvent*) override;
    void onTouchMoved(UIBaseComponent*, const UETouchEvent* event) override;
    void onTouchEnded(UIBaseComponent*, const UETouchEvent*) override { stop(); }

    const engine::Ref<UIBaseComponent> button_;
    const std::function<void()> step_;
    Timer timer_;
    bool hasRepeated_ = false;
};
