#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel that only its own buttons and timers close: it passes over the requests of others, such as the back key's.
class SteadyPanel : public Panel {
  public:
    void setClosedEvent() override {}
    /// It leaves the way it came.
    void close() { Panel::setClosedEvent(); }

  protected:
    SteadyPanel() {
        onTap({{"close", &SteadyPanel::close},
               {"backBtn", &SteadyPanel::close},
               {"guanbi", &SteadyPanel::close},
               {"guanbianniu", &SteadyPanel::close}});
    }
};
