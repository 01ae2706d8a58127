#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// What the store holds as the next award: a function that a level unlocks, or a gift to claim there.
class GetAwardLevUI : public SteadyPanel, public OneOfAKind<GetAwardLevUI> {
  public:
    /// The open one, or a new one in the pool; null without its layout.
    static GetAwardLevUI* node();

    bool init() override;

  private:
    GetAwardLevUI() = default;
    bool showFunction();
    bool showGift(bool withWinners);
    void showWinners(int giftColour);
    void goToFirstTask();
    void claim();
};
