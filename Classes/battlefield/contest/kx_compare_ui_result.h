#pragma once

#include "Classes/battlefield/contest/contest_panel.h"

struct CompareInfo;

/// The place that the player has taken in a contest, and its awards.
class KXCompareUIResult : public ContestPanel {
  public:
    /// In the pool; null without its layout. A contest whose time is over takes its sign off the HUD.
    static KXCompareUIResult* node(const CompareInfo& record);

    bool init() override;
};
