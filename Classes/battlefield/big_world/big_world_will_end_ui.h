#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// The board of BigWorldEndUI without its numbers. Any tap closes it. Only kept: nothing in the game uses it.
class BigWorldWillEndUI : public SteadyPanel {
  public:
    static BigWorldWillEndUI* node(int /*value*/) { return initPanel(new BigWorldWillEndUI); }

    bool init() override;
    void onTouchInUE(const std::string&, UIBaseComponent*) override { setClosed(); }
};
