/*
 * Keeps five unit ids, with 0 for an empty entry, and answers what they are worth by looking them
 * up in the bag each time. freeUnits is the common measure: filterItems and setVecSelectedUID
 * offer and accept only while it is positive, and dropMissing empties entries while it is
 * negative. takeFromBag changes the bag but not the entries, so the caller has to reset the
 * selection afterwards.
 */
#include "Classes/equip/strengthen/materials.h"

#include <algorithm>

#include "Classes/equip/growth_parts.h"
#include "Classes/items/item_kinds.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

namespace {

constexpr u8 kStrengthening = 211;  // a sub-type of materials

bool isSmithingMaterial(const PropItemDisplay& item) { return item.itemType == kSmithingMaterial; }
u32 experienceOf(const PropItemDisplay& item) { return item.extra2; }

}  // namespace

bool MaterialSelection::mayFeed(const PropItemDisplay& item) const {
    // Equipment has to belong to the same part, while strengthening materials suit any part. A
    // lock rules out both.
    return !item.locked && (item.part == curEquipPos_ || (isSmithingMaterial(item) && item.subType == kStrengthening));
}

int MaterialSelection::getVecItemCount(u64 id) const {
    return static_cast<int>(std::ranges::count(vecSelectedUID_, id));
}

/// Negative when more are chosen than may be fed.
int MaterialSelection::freeUnits(const PropItemDisplay* item) const {
    if (!item || !mayFeed(*item)) return -1;
    // Only materials stack; other items count as one unit. A stack of 3 with two units chosen has
    // one left.
    const int units = isSmithingMaterial(*item) ? item->count : 1;
    return units - getVecItemCount(item->unitId);
}

std::vector<const PropItemDisplay*> MaterialSelection::filterItems(std::size_t most) const {
    std::vector<const PropItemDisplay*> items = bagItems();
    const auto rank = [](const PropItemDisplay* item) {
        // Materials all rank alike, so the stable sort keeps their bag order behind the equipment.
        return isSmithingMaterial(*item) ? std::pair(true, 0u) : std::pair(false, experienceOf(*item));
    };
    std::stable_sort(items.begin(), items.end(), [rank](auto* a, auto* b) { return rank(a) < rank(b); });
    std::vector<const PropItemDisplay*> units;
    for (const PropItemDisplay* const item : items)
        for (int left = freeUnits(item); left > 0 && units.size() < most; --left) units.push_back(item);
    return units;
}

void MaterialSelection::setVecSelectedUID(u64 id) {
    const auto empty = std::find(vecSelectedUID_.begin(), vecSelectedUID_.end(), 0u);
    if (empty != vecSelectedUID_.end() && freeUnits(inBag(id)) > 0) *empty = id;
}

void MaterialSelection::selectMaxSameTypeMaterial() {
    for (const PropItemDisplay* const unit : filterItems(kEntries)) setVecSelectedUID(unit->unitId);
}

void MaterialSelection::earseMatItem(int entry) {
    if (entry >= 0 && entry < kEntries) vecSelectedUID_[static_cast<std::size_t>(entry)] = 0;
}

bool MaterialSelection::dropMissing() {
    const int before = getVecSelectedUIDSize();
    for (u64& id : vecSelectedUID_)
        if (freeUnits(inBag(id)) < 0) id = 0;
    return getVecSelectedUIDSize() != before;
}

int MaterialSelection::getVecSelectedUIDSize() const { return static_cast<int>(ids().size()); }

MaterialSelection::Items MaterialSelection::items() const {
    Items items;
    std::transform(vecSelectedUID_.begin(), vecSelectedUID_.end(), items.begin(), inBag);
    return items;
}

std::vector<u64> MaterialSelection::ids() const {
    std::vector<u64> filled(vecSelectedUID_.begin(), vecSelectedUID_.end());
    std::erase(filled, 0u);
    return filled;
}

u64 MaterialSelection::selectMatExp() const {
    u64 sum = 0;
    for (const PropItemDisplay* const item : items()) sum += item ? experienceOf(*item) : 0;
    return sum;
}

u64 MaterialSelection::cost(u32 pricePerQuality) const {
    u64 qualities = 0;
    for (const PropItemDisplay* const item : items()) qualities += item ? static_cast<u8>(item->quality) : 0u;
    // Qualities 2 and 3 at a price of 100 cost 500.
    return qualities * pricePerQuality;
}

void MaterialSelection::takeFromBag() const {
    for (const u64 id : vecSelectedUID_) {
        PropItemDisplay* const item = inBag(id);
        // A stack of 2 with both units chosen is first reduced to 1 and then deleted, as the
        // second round finds it with a count of 1.
        if (item && isSmithingMaterial(*item) && item->count > 1)
            --item->count;
        else if (item)
            store().getPacksack()->delItem(item->slot, id);
    }
}
