/*
 * Holds units in one list that owns them, with plain-pointer maps beside it for lookup by unit id
 * and role id. addToAllSprite writes the ids it used into keys_, and remove reads them back from
 * there, so a unit whose ids have changed since is still found in both maps. The first unit in the
 * list is the point from which distances are measured; sortOnce mends the order step by step as
 * units move.
 */
#include "Classes/world/unit_roster.h"

#include <algorithm>

#include "Classes/store/entity_id.h"
#include "Classes/units/actors/player.h"
#include "Classes/world/world_tools.h"

namespace {

template <class Index>
void dropFromIndex(Index& index, typename Index::key_type key, const Unit* unit) {
    // Several units may stand under one key, so the entry is picked by its pointer; erasing by key
    // would drop the others too.
    const auto [first, last] = index.equal_range(key);
    const auto found = std::find_if(first, last, [unit](const auto& entry) { return entry.second == unit; });
    if (found != last) index.erase(found);
}

template <class Index>
typename Index::mapped_type findInIndex(const Index& index, typename Index::key_type key) {
    const auto found = index.find(key);
    return found == index.end() ? nullptr : found->second;
}

}  // namespace

UnitRoster::UnitRoster() = default;
UnitRoster::~UnitRoster() = default;

void UnitRoster::addToAllSprite(Unit* unit) {
    Player* const player = EntityId::isPlayer(unit->getUnitId()) ? dynamic_cast<Player*>(unit) : nullptr;
    const Keys keys{unit->getUnitId(), player ? player->getRoleId() : 0};
    if (!keys_.emplace(unit, keys).second) return;
    byUnitId_.emplace(keys.unitId, unit);
    if (player) byRoleId_.emplace(keys.roleId, player);

    countDistance(*unit);
    const auto isFarther = [unit](const auto& other) { return other->getDistance() > unit->getDistance(); };
    units_.emplace(std::find_if(units_.begin(), units_.end(), isFarther), unit);
}

void UnitRoster::remove(Unit* unit) {
    const auto listed = keys_.find(unit);
    if (listed == keys_.end()) return;
    dropFromIndex(byUnitId_, listed->second.unitId, unit);
    dropFromIndex(byRoleId_, listed->second.roleId, unit);
    keys_.erase(listed);
    // Erasing drops the list's reference, perhaps the last one. This one lets the unit die only
    // when the vector is whole again.
    const engine::Ref<Unit> diesAfterTheList(unit);
    units_.erase(std::find(units_.begin(), units_.end(), unit));
}

Unit* UnitRoster::byUnitId(u64 id) const { return findInIndex(byUnitId_, id); }

Player* UnitRoster::byRoleId(u32 id) const { return findInIndex(byRoleId_, id); }

void UnitRoster::sortOnce() {
    if (units_.size() <= 2) return;
    // Distances 0, 9, 4, 2 become 0, 4, 2, 9: a far unit travels to the end in one pass, a near
    // one moves up one place a call.
    for (std::size_t i = 1; i < units_.size(); ++i) {
        countDistance(*units_[i]);
        if (units_[i]->getDistance() < units_[i - 1]->getDistance()) std::swap(units_[i], units_[i - 1]);
    }
}

void UnitRoster::countDistance(Unit& unit) const {
    unit.setDistance(units_.empty() ? 0 : worldTools::distance(units_.front()->getPosition(), unit.getPosition()));
}
