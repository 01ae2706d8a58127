#pragma once

#include "Classes/ui/kit/item_menu.h"

/// What the guild's window shows under one of its tabs.
class LegionPage : public ItemMenu {
  public:
    /// Its tab was tapped while it is shown.
    virtual void refresh() {}
    void setClosedEvent() override { setClosed(); }
};
