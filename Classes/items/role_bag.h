#pragma once

#include "Classes/ui/panel/menu_controller.h"

/// The character panel.
class RoleBag : public MenuController {
  public:
    /// Null while the panel isn't open.
    [[nodiscard]] static RoleBag* getInstance() { return instance_; }
    /// 0: the bag is shown whole.
    [[nodiscard]] virtual int getFilterType() const = 0;

  protected:
    inline static RoleBag* instance_ = nullptr;
};
