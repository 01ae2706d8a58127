/*
 * Searches the pieces chosen as material for one that may be too good to lose, by comparing it
 * with what is worn on its part. Three checks share firstHit, which walks the entries and stops at
 * the first hit. findValuable runs them in the order of Worth and can resume at a given check and
 * entry, so a caller can go on after an earlier find.
 */
#include "Classes/equip/strengthen/valuables.h"

#include <limits>

#include "Classes/equip/growth_parts.h"
#include "Classes/items/item_kinds.h"

namespace {

/// A piece with the wanted attribute is worth a warning even while the worn one has no slot for it.
constexpr int kAnyRoom = std::numeric_limits<int>::max();

using Items = MaterialSelection::Items;

/// The first piece from this entry on of which `hits` says so, given the piece and what is worn on its part, or null.
template <class Rule>
std::optional<Valuable> firstHit(const Items& items, Worth check, int from, Rule hits) {
    for (int entry = from; entry < std::ssize(items); ++entry) {
        const PropItemDisplay* const item = items[static_cast<std::size_t>(entry)];
        // Gaps and smithing materials are passed over but still count, so the index is that of the
        // selection.
        if (item && item->itemType != kSmithingMaterial && hits(*item, wornOn(item->part)))
            return Valuable{check, entry};
    }
    return {};
}

bool isLikeWorn(const PropItemDisplay& item, const PropItemDisplay* worn) {
    // The subtype has to match for kEquipmentItem alone; other kinds need just a worn piece.
    return worn && (item.itemType != kEquipmentItem || item.subType == worn->subType);
}

std::optional<Valuable> checkExistHighScoreItem(const Items& items, int from) {
    return firstHit(items, Worth::Score, from, [](const PropItemDisplay& item, const PropItemDisplay* worn) {
        // On an empty part a piece is a hit whatever its score; an equal score is none.
        return !worn || scoreOf(*worn) < scoreOf(item);
    });
}

std::optional<Valuable> checkExistHighAttributeItem(const Items& items, int from, std::span<const checkAttr> wanted) {
    const ITEM_ATRRIBUTE* attribute = nullptr;
    auto found = firstHit(items, Worth::Attribute, from, [&](const PropItemDisplay& item, const PropItemDisplay* worn) {
        if (!isLikeWorn(item, worn) || !item.getDetailInfo() || !worn->getDetailInfo()) return false;
        attribute = wantedAttribute(*item.getDetailInfo(), *worn->getDetailInfo(), kAnyRoom, wanted);
        return attribute != nullptr;
    });
    // The search ends at its first hit, so the pointer belongs to the found entry and isn't null.
    if (found) found->attribute = attribute->atrributeName;
    return found;
}

std::optional<Valuable> checkExistHighQualityItem(const Items& items, int from) {
    return firstHit(items, Worth::Quality, from, [](const PropItemDisplay& item, const PropItemDisplay* worn) {
        return isLikeWorn(item, worn) && qualityOf(item) > qualityOf(*worn);
    });
}

}  // namespace

std::optional<Valuable> findValuable(const MaterialSelection::Items& items, Worth firstCheck, int firstEntry,
                                     std::span<const checkAttr> wanted) {
    const auto from = [&](Worth check) {
        // From Attribute and entry 3 on, Score starts at kEntries and finds nothing in a selection
        // of that size, Attribute starts at 3 and Quality at 0.
        return check < firstCheck ? MaterialSelection::kEntries : check == firstCheck ? firstEntry : 0;
    };
    if (auto found = checkExistHighScoreItem(items, from(Worth::Score))) return found;
    if (auto found = checkExistHighAttributeItem(items, from(Worth::Attribute), wanted)) return found;
    return checkExistHighQualityItem(items, from(Worth::Quality));
}
