#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel that only its own widgets close: a request from outside, such as the back key's, leaves it open.
class SteadyPanel : public Panel {
  public:
    void setClosedEvent() override {}

  protected:
    SteadyPanel() { onTap({{"close", &SteadyPanel::leave}, {"backBtn", &SteadyPanel::leave}}); }

    void leave() { Panel::setClosedEvent(); }  // the way it came
    void leaveAtOnce() { setClosed(); }
};
