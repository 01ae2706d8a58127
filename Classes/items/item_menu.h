#pragma once

#include "Classes/ui/panel/menu_controller.h"

/// A panel that ignores the request to close: whoever holds it closes it.
class ItemMenu : public MenuController {
  public:
    void setClosedEvent() override {}
};
