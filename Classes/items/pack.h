#pragma once

#include <map>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class PropItemDisplay;

/// The client's copy of one of the player's item containers: the worn equipment, the bag or the fashion bag.
class Pack : public engine::Object {
  public:
    /// The kind is 0 for worn equipment, 1 for the bag, 2 for the fashion bag.
    Pack(s16 packSize, char packKind);
    ~Pack() override;

    /// Applies one entry of a change notice: 0 adds the item at its slot, 1 empties that slot, 2 puts the item in place
    /// of what is there. The pack holds what it keeps.
    void updateItem(char op, PropItemDisplay* item);
    /// Null for an empty slot.
    [[nodiscard]] PropItemDisplay* getItem(int slot) const;
    [[nodiscard]] const std::map<int, engine::Ref<PropItemDisplay>>& getItems() const { return items_; }  // by slot
    [[nodiscard]] s16 getPackSize() const { return packSize_; }
    /// What requests and replies carry: the kind plus 1.
    [[nodiscard]] int getPackType() const { return packKind_ + 1; }

  private:
    s16 packSize_;
    char packKind_;
    std::map<int, engine::Ref<PropItemDisplay>> items_;
};
