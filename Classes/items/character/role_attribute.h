#pragma once

#include "Classes/ui/kit/item_menu.h"

/// The panel around the page PersonalAttribute.
class RoleAttribute : public ItemMenu {
  public:
    static RoleAttribute* node() { return initPanel(new RoleAttribute); }

  private:
    bool init() override;
};
