/*
 * Keeps a list of markers parallel to the units and touches the picture only where something
 * differs from what a marker remembers. For each unit, updateAllUnitPos gets the marker to the
 * unit's index, then compares look, visibility and place; markers left over at the end are dropped
 * together with their dots.
 */
#include "Classes/map/minimap_markers.h"

#include <algorithm>

#include "Classes/store/entity_id.h"
#include "Classes/store/team_info.h"
#include "Classes/units/actors/player.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"

void MinimapMarkers::updateAllUnitPos(engine::Node& picture, const std::vector<engine::Ref<Unit>>& units,
                                      const Unit* hero) {
    const float height = picture.getContentSize().height;
    std::size_t count = 0;
    for (const engine::Ref<Unit>& unit : units) {
        if (unit.get() == hero || unit->getPlotID() != 0) continue;
        const u64 id = unit->getUnitId();
        const bool inPlace = count < markers_.size() && markers_[count].unitId == id;
        sSmallMapUnitInfo& marker = inPlace ? markers_[count] : bringTo(count, id);
        ++count;

        const Look look = lookOf(*unit, id);
        const bool changed = look != marker.look;
        if (changed) changeLook(marker, look, picture);
        if (!marker.dot) continue;
        const bool shown = unit->isVisible();
        // A new dot knows nothing of its unit, so after a change of look visibility and place are
        // set even when they are the same as before.
        if (shown != marker.shown || changed) marker.dot->setVisible(shown);
        marker.shown = shown;
        const engine::Point place = unit->getPosition();
        if (place == marker.place && !changed) continue;
        marker.place = place;
        // In a picture 200 high, a unit at (800, 400) has its dot at (100, 200 - 50) = (100, 150).
        marker.dot->setPosition({place.x / kMinimapScale, height - place.y / kMinimapScale});
    }
    // What lies beyond count belongs to units that are gone. changeLook takes the dot off the
    // picture, which pop_back alone wouldn't do.
    for (; markers_.size() > count; markers_.pop_back()) changeLook(markers_.back(), kNoDot, picture);
}

/// Those before `index` are of other units.
MinimapMarkers::sSmallMapUnitInfo& MinimapMarkers::bringTo(std::size_t index, u64 unitId) {
    auto found = std::find_if(markers_.begin() + static_cast<std::ptrdiff_t>(index), markers_.end(),
                              [&](const sSmallMapUnitInfo& marker) { return marker.unitId == unitId; });
    if (found == markers_.end()) found = markers_.insert(found, {unitId, kNoDot, true, {}});
    // The marker pushed aside stays behind index, where its own unit can still find it. With A, B,
    // C and B gone, C is swapped to index 1, and B ends up last and is dropped.
    std::swap(*found, markers_[index]);
    return markers_[index];
}

MinimapMarkers::Look MinimapMarkers::lookOf(const Unit& unit, u64 id) {
    switch (EntityId::getType(id)) {
        case EntityId::kNpc:
        case EntityId::kMaterial:
            return kNpc;
        case EntityId::kMonster:
            return unit.isBoss ? kBoss : kMonster;
        case EntityId::kBoss:
            return kBoss;
        case EntityId::kPlayer: {
            if (unit.isEnemy()) return kEnemy;
            const Player* const player = g_vTeamInfo.empty() ? nullptr : dynamic_cast<const Player*>(&unit);
            return player && team::inTeam(player->getRoleId()) ? kTeamMate : kPlayer;
        }
        default:
            return kNoDot;
    }
}

void MinimapMarkers::changeLook(sSmallMapUnitInfo& marker, Look look, engine::Node& picture) {
    // Indexed by Look, so the order must be that of the enum.
    constexpr const char* kFiles[] = {nullptr, "npc.png", "hong.png", "boss.png", "hong1.png", "lv1.png", "lv.png"};
    picture.removeChild(marker.dot.get());
    marker.look = look;
    marker.dot = nullptr;
    if (look == kNoDot) return;
    marker.dot = UIResourcesManage::spriteWithFile(std::string("pelkui/res/picture/map/") + kFiles[look]);
    // The look is stored all the same, so a missing picture isn't asked for again at each update.
    if (!marker.dot) return;
    marker.dot->setScaleY(-1);
    picture.addChild(marker.dot.get(), 1);
}
