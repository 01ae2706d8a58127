#pragma once

#include "Classes/ui/kit/panel.h"

// The three panels of the flowers. The server has no data for them: they show their layouts and lead to each other.
// Only kept: nothing in the game opens them.

class FlowerBabyRankList : public Panel {
  public:
    static FlowerBabyRankList* node() { return initPanel(new FlowerBabyRankList); }

    bool init() override;
    void sendFlower();
};

/// Lies in the ranking as its child, until its "close" is tapped.
class FlowerSheet : public Panel {
  public:
    void setClosedEvent() override {}

  protected:
    bool openSheet(const PanelLayout& layout);
};

class FlowerRewardList : public FlowerSheet {
  public:
    static FlowerRewardList* node() { return initPanel(new FlowerRewardList); }

    bool init() override;
};

class SendFlower : public FlowerSheet {
  public:
    static SendFlower* node() { return initPanel(new SendFlower); }

    bool init() override;
};
