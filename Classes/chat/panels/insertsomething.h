#pragma once

#include "Classes/ui/kit/panel.h"

/// The room's pop-up that offers a face, an item, the hero's place and the settings. Any other touch closes it.
class Insertsomething : public Panel {
  public:
    static Insertsomething* node() { return initPanel(new Insertsomething); }

    /// Above this world point, and inside the screen.
    void setXY(const engine::Point& point);

    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent*) override;

  private:
    Insertsomething() = default;
    bool init() override;
};
