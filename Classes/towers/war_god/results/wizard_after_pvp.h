#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/world/tower_flags.h"

/// What comes first after a fight: the screen darkens, an effect tells the outcome, and the panel with the details
/// opens. It stays below that until `canClose` is set.
class WizardAfterPvp : public Panel, public WizardAfterPvpFlags {
  public:
    enum Mode { kTower = 0, kBattlefield = 1 };

    /// The three numbers are for the battlefield's settlement.
    static WizardAfterPvp* node(int place, int kills, int merit, int mode) {
        return initPanel(new WizardAfterPvp(place, kills, merit, mode));
    }
    bool init() override;

  private:
    WizardAfterPvp(int place, int kills, int merit, int mode)
        : place_(place), kills_(kills), merit_(merit), mode_(mode) {}
    void showShade();
    void showEffect();
    void showPvpDrop() const;
    void closeWhenAllowed();

    const int place_;
    const int kills_;
    const int merit_;
    const int mode_;
    Timer watch_;
};
