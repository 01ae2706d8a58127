/*
 * Looks up growth parts, red points and items in the player's store, and answers with null, false
 * or an empty list where there is nothing.
 */
#include "Classes/equip/growth_parts.h"

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/store/pack.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

const GrowthPart* growthPartOf(int part) {
    for (const GrowthPart& known : kGrowthParts)
        if (known.part == part) return &known;
    return nullptr;
}

bool hasRedPoint(int functionId) {
    // Searched with find, so that asking about an unknown function adds no entry to the map.
    const auto found = store().funcRedMap.find(functionId);
    return found != store().funcRedMap.end() && found->second.count != 0;
}

PropItemDisplay* wornOn(int part) { return store().getEquipPack() ? store().getEquipPack()->getItem(part) : nullptr; }

PropItemDisplay* inBag(u64 id) {
    // Id 0 means no item and is answered without a search.
    return id != 0 && store().getPacksack() ? store().getPacksack()->getItemByUnitId(id) : nullptr;
}

std::vector<const PropItemDisplay*> bagItems() {
    std::vector<const PropItemDisplay*> items;
    if (const Pack* const bag = store().getPacksack())
        for (const auto& [slot, item] : bag->getItems()) items.push_back(item.get());
    return items;
}
