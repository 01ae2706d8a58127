#pragma once

#include "Classes/ui/panel/menu_controller.h"

/// A listener that somebody knows without holding it. One that is a panel reads as null once the panel has died; any
/// other outlives its caller or takes itself out.
template <class Listener>
class PanelListener {
  public:
    PanelListener(Listener* listener = nullptr) : listener_(listener) {
        const auto* const panel = dynamic_cast<const MenuController*>(listener);
        isPanel_ = panel;
        if (panel) panel_ = panel->link();
    }
    [[nodiscard]] Listener* get() const { return isPanel_ && !panel_.get() ? nullptr : listener_; }

  private:
    Listener* listener_;
    WeakLink<MenuController> panel_;
    bool isPanel_;
};
