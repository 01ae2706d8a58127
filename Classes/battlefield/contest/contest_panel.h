#pragma once

#include <string>
#include <vector>

#include "Classes/ui/kit/panel.h"

struct CompareAwardItem;

/// A panel that shows the awards of a contest.
class ContestPanel : public Panel {
  protected:
    /// The first four, in the canvases NAME1 to NAME4, where a tap opens their detail.
    void showAwardItems(const std::string& name, const std::vector<CompareAwardItem>& awards);
};
