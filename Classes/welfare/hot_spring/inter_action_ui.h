#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// What one can do with a player in the hot spring, or give him. Its numbers are fixed, and its buttons don't act.
class InterActionUI : public SteadyPanel {
  public:
    static InterActionUI* node(bool gift) { return initPanel(new InterActionUI(gift)); }
    bool init() override;

  private:
    explicit InterActionUI(bool gift) : gift_(gift) {}

    const bool gift_;
};
