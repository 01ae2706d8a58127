#pragma once

#include "Classes/welfare/steady_panel.h"

/// The two buttons that come up on a player in the hot spring.
class InterActionBtnUI : public SteadyPanel {
  public:
    static InterActionBtnUI* node(const engine::Point& touch) { return initPanel(new InterActionBtnUI(touch)); }
    bool init() override;

  private:
    explicit InterActionBtnUI(const engine::Point& touch) : touch_(touch) {}

    const engine::Point touch_;
};

/// What one can do with that player, or give him. Its numbers are fixed, and its buttons don't act.
class InterActionUI : public SteadyPanel {
  public:
    static InterActionUI* node(bool gift) { return initPanel(new InterActionUI(gift)); }
    bool init() override;

  private:
    explicit InterActionUI(bool gift) : gift_(gift) {}

    const bool gift_;
};
