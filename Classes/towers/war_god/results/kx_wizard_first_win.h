#pragma once

#include "Classes/ui/kit/panel.h"

/// The rewards for a floor that was reached for the first time. After it the hero leaves the tower.
class KXWizardFirstWin : public Panel {
  public:
    static KXWizardFirstWin* node() { return initPanel(new KXWizardFirstWin); }
    bool init() override;
    void setClosedEvent() override;

  private:
    void showItem() const;
    void showEffect();
};
