#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

namespace engine {
class DigitLabel;
}

/// Counts whole seconds down and removes itself a second after 0. It is for a parent whose y points up. Only kept:
/// nothing in the game opens it.
class KXWizardCountdown : public PanelPart {
  public:
    static KXWizardCountdown* node(float seconds) { return initPanel(new KXWizardCountdown(seconds)); }
    bool init() override;

  private:
    explicit KXWizardCountdown(float seconds) : seconds_(seconds) {}
    void wizardUpdate();  // a second has passed

    float seconds_;
    engine::DigitLabel* numberLabel_ = nullptr;  // in the layout
    Timer ticks_;
};
