#include "Classes/equip/strengthen/valuables.h"

#include <limits>

#include "Classes/equip/growth_parts.h"
#include "Classes/items/item_kinds.h"

namespace {

/// A piece with the wanted attribute is worth a warning even while the worn one has no slot for it.
constexpr int kAnyRoom = std::numeric_limits<int>::max();

// The detail is the newer, if it has come.
u32 scoreOf(const PropItemDisplay& item) { return item.getDetailInfo() ? item.getDetailInfo()->score : item.score; }
s8 qualityOf(const PropItemDisplay& item) {
    return item.getDetailInfo() ? item.getDetailInfo()->quality : item.quality;
}

/// Notes the attribute in `found`.
bool isValuable(const PropItemDisplay& item, Valuable& found, std::span<const checkAttr> wanted) {
    const PropItemDisplay* const worn = wornOn(item.part);
    if (found.reason == Worth::Score) return !worn || scoreOf(*worn) < scoreOf(item);
    if (!worn || (item.itemType == kEquipmentItem && item.subType != worn->subType)) return false;
    if (found.reason == Worth::Quality) return qualityOf(item) > qualityOf(*worn);

    if (!item.getDetailInfo() || !worn->getDetailInfo()) return false;
    const auto* const attribute = wantedAttribute(*item.getDetailInfo(), *worn->getDetailInfo(), kAnyRoom, wanted);
    if (attribute) found.attribute = attribute->atrributeName;
    return attribute;
}

}  // namespace

std::optional<Valuable> findValuable(const MaterialSelection::Items& items, Worth firstCheck, int firstEntry,
                                     std::span<const checkAttr> wanted) {
    for (const Worth check : {Worth::Score, Worth::Attribute, Worth::Quality}) {
        if (check < firstCheck) continue;
        for (Valuable found{check, check == firstCheck ? firstEntry : 0}; found.entry < std::ssize(items);
             ++found.entry) {
            const PropItemDisplay* const item = items[static_cast<std::size_t>(found.entry)];
            if (item && item->itemType != kSmithingMaterial && isValuable(*item, found, wanted)) return found;
        }
    }
    return {};
}
