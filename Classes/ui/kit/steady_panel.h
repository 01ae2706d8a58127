#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel for its own buttons and timers to close: it passes over others' requests, though closeAllMenu() takes it.
class SteadyPanel : public Panel {
  public:
    void setClosedEvent() override {}
    /// It leaves the way it came.
    void close() { Panel::setClosedEvent(); }
    void closeAtOnce() { setClosed(); }

  protected:
    SteadyPanel() {
        onTap({{"close", &SteadyPanel::close},
               {"backBtn", &SteadyPanel::close},
               {"guanbi", &SteadyPanel::close},
               {"guanbianniu", &SteadyPanel::close}});
    }
};
