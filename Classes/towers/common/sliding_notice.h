#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// A layout that slides in over the game, stays a while, slides out and removes itself. It is for a parent whose y
/// points up, and only its widgets take touches.
class SlidingNotice : public PanelPart, private UIAppearListener {
  protected:
    enum class From { Above, Below };

    /// The layout's top edge rests at this height, counted downward from the notice.
    bool slideIn(const PanelLayout& layout, float top, From from, float seconds);
    void slideOut();
    [[nodiscard]] bool isLeaving() const { return !stay_.isRunning(); }

  private:
    void appearDone(UIAppear*) override {}
    void uiRemoved(UIAppear*) override { removeFromParent(); }

    engine::Ref<UIAppear> appear_;
    Timer stay_;
};
