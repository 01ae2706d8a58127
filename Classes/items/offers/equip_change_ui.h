#pragma once

#include "Classes/ui/kit/panel.h"

/// Shows up to five items of the store's equipment-change notice, and leads the hero to the auction house.
class EquipChangeUi : public Panel {
  public:
    /// Null while the store has no notice.
    static EquipChangeUi* create() { return initPanel(new EquipChangeUi); }

  private:
    EquipChangeUi() = default;
    bool init() override;
    void askTheWay();
    void onWay(NetDataPackage* reply);
};
