#pragma once

#include "Classes/net/records/items/prop_item_display.h"

/// The values of PropItemDisplay::itemType that the bag tells apart.
enum ItemType : u8 {
    kEquipmentItem = 1,
    kConsumableItem = 2,
    kRuneItem = 3,
    kMaterialItem = 4,
    kPropItem = 18,
    kChestItem = 29,
};
inline constexpr int kLastWornPart = 12;  // the parts above are fashion

/// The two parts of fashion that are worn for their looks: they get no grade, and are compared with nothing.
[[nodiscard]] constexpr bool isLookOnly(int part) { return part == 15 || part == 17; }

/// What Pack::updateItem is told to do, and its listeners hear.
enum PackChange : char { kItemAdded, kItemRemoved, kItemReplaced };
enum PackKind : char { kWornPack, kBagPack, kFashionPack };

/// The tabs of the bag.
enum eBAGFILTERTYPE { BAG_FILTER_NONE, BAG_FILTER_EQUIP, BAG_FILTER_PROP, BAG_FILTER_MATERIAL, BAG_FILTER_FASHION };

[[nodiscard]] inline bool fitsFilter(const PropItemDisplay& item, eBAGFILTERTYPE filter) {
    const u8 type = item.itemType;
    switch (filter) {
        case BAG_FILTER_NONE:
            return true;
        case BAG_FILTER_EQUIP:
            return type == kEquipmentItem && item.part <= kLastWornPart;
        case BAG_FILTER_PROP:
            return type == kConsumableItem || type == kRuneItem || type == kPropItem || type == kChestItem;
        case BAG_FILTER_MATERIAL:
            return type == kMaterialItem;
        case BAG_FILTER_FASHION:
            return type == kEquipmentItem && item.part > kLastWornPart;
    }
    return false;
}
