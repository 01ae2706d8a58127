#pragma once

#include "Classes/ui/kit/panel.h"

/// What a floor of the war-god tower pays each day, and the button that claims it.
class KXWizardDialyReward : public Panel {
  public:
    static KXWizardDialyReward* node(int floor) { return initPanel(new KXWizardDialyReward(floor)); }
    bool init() override;

  private:
    explicit KXWizardDialyReward(int floor) : floor_(floor) {}
    void showRewardsOfFloor() const;
    void readClaim(NetDataPackage* package);

    const int floor_;
};
