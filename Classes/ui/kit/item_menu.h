#pragma once

#include "Classes/ui/kit/panel.h"

/// A panel that ignores the request to close: whoever holds it closes it.
class ItemMenu : public Panel {
  public:
    void setClosedEvent() override {}
};
