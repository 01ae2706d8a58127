#pragma once

#include "Classes/ui/kit/panel.h"

/// A banner with the floor that was reached passes over the screen; then the hero leaves the tower.
class KXWizardShengCeng : public Panel {
  public:
    static KXWizardShengCeng* node(int floor) { return initPanel(new KXWizardShengCeng(floor)); }
    bool init() override;

  private:
    explicit KXWizardShengCeng(int floor) : floor_(floor) {}
    void finishShow();

    const int floor_;
};
