#pragma once

#include <array>
#include <vector>

#include "kxtek/base/int_types.h"

class PropItemDisplay;

inline constexpr u8 kSmithingMaterial = 21;  // an item type

/// What the player has chosen to feed to a part: five entries of one unit each. It keeps ids, and looks them up in the
/// bag, so an item that has gone or been locked since is never fed.
class MaterialSelection {
  public:
    static constexpr int kEntries = 5;
    using Items = std::array<const PropItemDisplay*, kEntries>;  // null: an empty entry

    explicit MaterialSelection(u8 part = 1) : curEquipPos_(part) {}

    /// What may still be chosen, once for each free unit and at most `most` times in all: equipment by the experience
    /// that it gives, then materials as they lie in the bag.
    [[nodiscard]] std::vector<const PropItemDisplay*> filterItems(std::size_t most) const;
    /// Into the first empty entry, as far as there is one and the bag has one more.
    void setVecSelectedUID(u64 id);
    void selectMaxSameTypeMaterial();
    void earseMatItem(int entry);
    void clearVecSelectedUID() { vecSelectedUID_ = {}; }
    /// Empties the entries that the bag no longer bears out. False when there were none.
    bool dropMissing();

    [[nodiscard]] int getVecSelectedUIDSize() const;  // the filled entries
    [[nodiscard]] Items items() const;
    [[nodiscard]] std::vector<u64> ids() const;
    [[nodiscard]] u64 selectMatExp() const;  // the experience that they give
    [[nodiscard]] u64 cost(u32 pricePerQuality) const;
    void takeFromBag() const;

  private:
    [[nodiscard]] bool mayFeed(const PropItemDisplay& item) const;
    [[nodiscard]] int getVecItemCount(u64 id) const;
    [[nodiscard]] int freeUnits(const PropItemDisplay* item) const;

    u8 curEquipPos_;
    std::array<u64, kEntries> vecSelectedUID_{};  // 0: empty
};
