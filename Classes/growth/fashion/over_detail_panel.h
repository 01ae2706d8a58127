#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/ui/panel/menu_manage.h"

class ItemDetail;

/// A panel that lies over an item's detail, and opens the details of other items. Those need a manager of their own, as
/// none takes a second panel of a class.
class OverDetailPanel : public Panel {
  public:
    void update(float dt) override { details_.update(dt); }
    void setClosedEvent() override;

  protected:
    OverDetailPanel() { scheduleUpdate(); }
    /// The nearest among its fathers; null when there is none.
    [[nodiscard]] ItemDetail* detailBelow() const;
    void showDetailAbove(ItemDetail* detail);

  private:
    MenuManage details_{this};
};
