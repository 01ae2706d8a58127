/*
 * Swaps the region on show: a new MapCell is built first, and the former one goes only when that
 * has succeeded.
 */
#include "Classes/map/world_map/full_map.h"

#include "Classes/map/world_map/map_cell.h"
#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/store/user_data.h"

bool FullMap::ToSecond(const WM& entry) {
    // In the hero's own region his map replaces the entry, because MapCell marks him only if its
    // entry is his map.
    const WM* const here = WorldMapListener::GetWorldMapInfo(store().mapId);
    MapCell* const cell = MapCell::node(window_, here && here->regionId == entry.regionId ? *here : entry);
    if (!cell) return false;
    leave();
    cell_ = cell;
    addChild(cell);
    setVisible(true);
    return true;
}

bool FullMap::ClickToSecondMap(int regionId) {
    const WM* const first = WorldMapListener::GetWorldMapInfoBySecond(regionId);
    return first && ToSecond(*first);
}

void FullMap::leave() {
    setVisible(false);
    if (!cell_) return;
    cell_->setVisible(false);
    std::exchange(cell_, nullptr)->safeRemoveFromParent();
}
