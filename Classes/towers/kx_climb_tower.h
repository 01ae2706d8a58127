#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// The choice between the two towers, with a sign on each that tells whether there is something to do.
class KXClimbTower : public SteadyPanel, public OneOfAKind<KXClimbTower> {
  public:
    /// The open one, if there is one.
    static KXClimbTower* node() { return getInstance() ? getInstance() : initPanel(new KXClimbTower); }
    ~KXClimbTower() override;

    bool init() override;

  private:
    KXClimbTower() = default;
    void showLingLong(NetDataPackage* package);
    void showWarGod(NetDataPackage* package);
    void enterLingLong();
    void enterWarGod();

    bool lingLongCleared_ = false;
};
