#pragma once

#include "Classes/ui/kit/steady_panel.h"

/// The two buttons that come up on a player in the hot spring.
class InterActionBtnUI : public SteadyPanel {
  public:
    static InterActionBtnUI* node(const engine::Point& touch) { return initPanel(new InterActionBtnUI(touch)); }
    bool init() override;
    void onEnter() override;

  private:
    explicit InterActionBtnUI(const engine::Point& touch) : touch_(touch) {}

    const engine::Point touch_;  // a world point
};
