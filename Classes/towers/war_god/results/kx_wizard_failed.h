#pragma once

#include "Classes/dungeons/way_out.h"
#include "Classes/towers/war_god/results/wizard_result_screen.h"

/// A lost fight and the experience that it has cost. After it the hero leaves the tower.
class KXWizardFailed : public WizardResultScreen {
  public:
    static KXWizardFailed* node() { return initPanel(new KXWizardFailed); }
    bool init() override;

  private:
    void showJingyan();
    void goOn() override { leaveDungeonNow(*this); }
};
