#pragma once

#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/panel.h"

class PropItemDisplay;

/// Asks for how many of a stack, from none to all, and closes with its request. The detail below hears the reply.
class ItemBatchDialog : public Panel {
  public:
    void setClosedEvent() override { setClosed(); }

  protected:
    ItemBatchDialog(const PanelLayout& layout, const PropItemDisplay& item);
    virtual void send(u64 itemId, int count) const = 0;

  private:
    bool init() override;
    void confirm();

    const PanelLayout& layout_;
    const u64 itemId_;
    const int stack_;
    CountChooser count_;
};
