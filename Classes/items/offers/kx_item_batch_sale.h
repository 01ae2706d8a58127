#pragma once

#include "Classes/items/offers/item_batch_dialog.h"

/// Sells so many of a stack.
class KXItemBatchSale : public ItemBatchDialog, public OneOfAKind<KXItemBatchSale> {
  public:
    /// The open dialog as it is, if there is one.
    static KXItemBatchSale* createItemBatchSale(const PropItemDisplay* item);

  private:
    explicit KXItemBatchSale(const PropItemDisplay& item);
    void send(u64 itemId, int count) const override;
};
