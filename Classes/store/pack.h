#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class PackListener;
class PropItemDisplay;
class YQPropItemDetailInfoReponse;

/// The client's copy of one of the player's item containers: the worn equipment, the bag or the fashion bag. Items
/// stand at their slots; the pack holds them. What looks for an item walks the slots upwards and returns the first, or
/// null.
class Pack : public engine::Object {
  public:
    using Items = std::map<int, engine::Ref<PropItemDisplay>>;  // by slot

    /// The kind is 0 for worn equipment, 1 for the bag, 2 for the fashion bag.
    Pack(s16 packSize, char packKind);
    ~Pack() override;

    /// Applies one entry of a change notice: 0 adds the item at its slot, 1 empties that slot, 2 puts the item in place
    /// of what is there. Then the listeners hear of it.
    void updateItem(char op, PropItemDisplay* item);
    // These two tell nobody. What stood there before is let go.
    void setItem(int slot, PropItemDisplay* item);
    void setPack(Items items);
    /// Takes it out ahead of the server's notice, if it is in that slot.
    void delItem(int slot, u64 unitId);
    /// Attaches the server's detail to the item in a slot, if there is one.
    void addCache(int slot, YQPropItemDetailInfoReponse* detail);

    [[nodiscard]] const Items& getItems() const { return items_; }
    [[nodiscard]] PropItemDisplay* getItem(int slot) const;
    [[nodiscard]] PropItemDisplay* getItemByTempId(u32 tempId) const;
    [[nodiscard]] PropItemDisplay* getItemByTempId(u32 tempId, int count) const;   // exactly so many
    [[nodiscard]] PropItemDisplay* getItemByTempId2(u32 tempId, int count) const;  // at least so many
    [[nodiscard]] PropItemDisplay* getItemByUnitId(u64 unitId) const;
    /// Whether that many slots hold this kind of item.
    [[nodiscard]] bool getItemByTempId3(u32 tempId, int slots) const;
    /// Over all slots.
    [[nodiscard]] int countTempIdItems(u32 tempId) const;

    void setPackSize(int size) { packSize_ = static_cast<s16>(size); }
    /// What requests and replies carry: the kind plus 1.
    [[nodiscard]] int getPackType() const { return packKind_ + 1; }

    void removeNewFlag();

    // Not owned: whoever listens takes itself out.
    void setListener(PackListener* listener);
    void removeListener(PackListener* listener);

    // Only kept: nothing in the game calls these.
    /// Takes every item out, one after another, telling the listeners.
    void removeAllItemDisplay();
    [[nodiscard]] PropItemDisplay* getLastItem() const;  // in the highest slot
    [[nodiscard]] PropItemDisplay* getItemByItemName(const std::string& name) const;
    [[nodiscard]] s16 getPackSize() const { return packSize_; }  // slots that the player can use
    [[nodiscard]] s16 getUsedSize() const { return static_cast<s16>(items_.size()); }
    [[nodiscard]] bool haveNewIcon() const;

  private:
    void tellListeners(char op, PropItemDisplay* item) const;

    s16 packSize_;
    char packKind_;
    Items items_;
    std::vector<PackListener*> listeners_;
};
