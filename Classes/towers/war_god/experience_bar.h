#pragma once

#include "Classes/ui/kit/widget.h"

namespace engine {
class Label;
}

/// The experience of a floor in a canvas: a bar, and "40/120" on it. Both are the canvas's.
class ExperienceBar {
  public:
    void attach(Widget canvas);
    void setProgress(int current, int maximum) const;
    /// Shows where WizardProgress::step has come to.
    void showStep() const;

  private:
    Widget canvas_;
    engine::Label* label_ = nullptr;
};
