#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// Who has climbed the ling-long tower highest, and how many the player leaves behind. Only kept: nothing in the game
/// opens it.
class LingLongRankUI : public SteadyPanel {
  public:
    static LingLongRankUI* node() { return initPanel(new LingLongRankUI); }
    /// 100 for the first, down to 0 for the thousandth and all after him.
    [[nodiscard]] static int shareBehind(int rank);

    bool init() override;

  private:
    LingLongRankUI() = default;
    void setInfo(NetDataPackage* package);
};
