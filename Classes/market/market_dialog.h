#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel of the auction house or of a stall. Only its own buttons close it, not the request of another panel.
class MarketDialog : public Panel {
  public:
    void setClosedEvent() override {}

  protected:
    MarketDialog() { onTap({{"close", &MarketDialog::leave}}); }
    void leave() { Panel::setClosedEvent(); }
};
