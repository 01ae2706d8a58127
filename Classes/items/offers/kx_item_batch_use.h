#pragma once

#include "Classes/items/offers/item_batch_dialog.h"

/// Uses so many of a stack.
class KXItemBatchUse : public ItemBatchDialog, public OneOfAKind<KXItemBatchUse> {
  public:
    /// The open dialog as it is, if there is one.
    static KXItemBatchUse* createItemBatchUse(const PropItemDisplay* item);

  private:
    explicit KXItemBatchUse(const PropItemDisplay& item);
    void send(u64 itemId, int count) const override;
};
