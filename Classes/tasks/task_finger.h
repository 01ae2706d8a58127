#pragma once

#include "Classes/ui/kit/widget.h"

/// The one finger of a panel that shows a beginner which button takes his task further.
class TaskFinger {
  public:
    /// From now on it points, if the hero is a beginner and in no dungeon.
    void offer();
    /// It leaves the button that it was on. An empty widget is nowhere.
    void pointAt(Widget button);
    void hide() const { button_.showFinger(false); }
    void showAgain() const { button_.showFinger(offered_); }
    /// Until the next offer. Whether there was one.
    bool remove();

  private:
    Widget button_;
    bool offered_ = false;
};
