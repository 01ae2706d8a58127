#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// The goals of the big world: the player's own, whose rewards he claims here, and those of his side.
class BigWorldScoreUI : public SteadyPanel, public OneOfAKind<BigWorldScoreUI> {
  public:
    /// The open one, or a new one in the pool.
    static BigWorldScoreUI* node();

    bool init() override;

  private:
    void setScrollAndBtnVisible(bool personal) const;
    void onGoals(NetDataPackage* package);
    void onClaimed(NetDataPackage* package) const;
};
