#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// The player's three bonuses in the big world.
class BigWorldBuffUI : public SteadyPanel, public OneOfAKind<BigWorldBuffUI> {
  public:
    /// The open one, or a new one in the pool.
    static BigWorldBuffUI* node();

    bool init() override;

  private:
    void onBonuses(NetDataPackage* package) const;
};
