/*
 * Asks the server for a map, hands the reply to the map's face, and turns taps into errands for
 * the hero. UpdateNet notes in requestedMap_ which map was asked for, and ParseMapInfo looks the
 * map up by that note, so clearing it makes a late reply fall away. Both faces start hidden, and
 * the first good reply shows the map's. What is to happen at the end of a run travels with the
 * errand.
 */
#include "Classes/map/world_map/world_map_manager.h"

#include "Classes/map/tiles.h"
#include "Classes/map/world_map/full_map.h"
#include "Classes/map/world_map/world_map.h"
#include "Classes/map/world_map/world_map_listener.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/map/map_info_dugeon_response.h"
#include "Classes/net/records/map/mapinfo_request.h"
#include "Classes/net/records/map/mapinfo_response.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/hero/errands.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_texts.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/net/net_data_package.h"

namespace {

enum WorldMapCode : u16 { kMapInfo = 0x3B01, kDungeonInfo = 0x3B03, kReturnTrip = 0x5005 };

/// The hero turns to the unit that he was sent to, and talks, gathers or attacks.
void turnTo(GameWorld& world, Unit* unit) {
    User& hero = *world.getUser();
    hero.setAim(unit);
    hero.followSet = true;
    hero.worldMoveMark = false;
    hero.changeDirToAim();
    world.doOk(/*fromPortrait=*/false);
}

/// A talk waits for the player, unless the hero has left meanwhile.
void dealWith(GameWorld& world, u32 templateId) {
    Unit* const unit = world.getSpFromTemId(templateId);
    if (!unit) return;
    if (!dynamic_cast<Npc*>(unit)) return turnTo(world, unit);
    // Keeps the id and the place, not the unit, which may be gone by the time the hero is free.
    // The unit is looked up again, and only if he is still within one tile of where he arrived.
    const auto talk = [templateId, place = KXPoint(world.getUser()->getPosition())](GameWorld& here) {
        const bool isThere = worldTools::distance(here.getUser()->getPosition(), place) <= kTileSize;
        Unit* const npc = isThere ? here.getSpFromTemId(templateId) : nullptr;
        if (npc) turnTo(here, npc);
    };
    errands::whenFree(world, {.arrive = talk, .aims = true, .overMap = true});
}

}  // namespace

bool WorldMapManager::init() {
    mapView_ = WorldMap::node(*this);
    if (!mapView_) return false;
    regionView_ = FullMap::node(*this);
    addChild(Widget(regionView_).hide().node());
    addChild(Widget(mapView_).hide().node());
    // Comes last, because a failed request ends in keepShownMap, which asks both faces whether
    // they are visible.
    WMM_Active();
    return true;
}

void WorldMapManager::WMM_Active() {
    setInterceptTouch(true, KXUIEditDecode::getRealUsedScreenSize());
    setGrowing();
    onReply({{kMapInfo, &WorldMapManager::ParseMapInfo},
             {kDungeonInfo, &WorldMapManager::onDungeons},
             {kReturnTrip, &warnOf}});
    // The opening request carries the dungeon and the task flag from the store; WMM_ToDetailed
    // asks with neither.
    UpdateNet(store().mapId, store().autoRunDungeonId, store().worldMapDungeonInfo);
}

void WorldMapManager::WMM_Unactive() { setClosedEvent(); }

// ---- The two faces ----

void WorldMapManager::WMM_Up(int mapId) {
    const WM* const entry = WorldMapListener::GetWorldMapInfo(mapId);
    // ToSecond is tried first: if it fails, the map stays on show. Only after it is the note
    // cleared, so that a late map reply does not push the region aside.
    if (!entry || !regionView_->ToSecond(*entry)) return;
    mapView_->setVisible(false);
    requestedMap_ = kNoMap;
}

void WorldMapManager::backToMap() {
    requestedMap_ = kNoMap;
    showMapFace();
}

void WorldMapManager::showMapFace() {
    mapView_->setVisible(true);
    regionView_->leave();
}

// ---- The server ----

void WorldMapManager::UpdateNet(int mapId, u32 dungeonId, bool forTask) {
    if (mapId <= 0) return;
    MapinfoRequest question;
    question.taskFlag = forTask;
    question.mapId = static_cast<u32>(mapId);
    question.dungeonId = dungeonId;
    // The sending callback refers to the local question, so it must run before this method
    // returns. The note changes only if the request went out; otherwise it would name a map for
    // which no reply is coming.
    const bool asked = request(
        kMapInfo, [&] { KXSenderHandler::sendMessage(&question); }, [this] { keepShownMap(); });
    if (asked) requestedMap_ = mapId;
}

/// No good reply has come, and none is awaited any more. A window that has never had a face has no button that would
/// close it.
void WorldMapManager::keepShownMap() {
    requestedMap_ = kNoMap;
    if (!mapView_->isVisible() && !regionView_->isVisible()) WMM_Unactive();
}

void WorldMapManager::ParseMapInfo(NetDataPackage* reply) {
    // With kNoMap this finds nothing, and the reply is dropped.
    const WM* const entry = WorldMapListener::GetWorldMapInfo(requestedMap_);
    if (!entry) return;
    MapinfoResponse info(/*success=*/true);
    info.read(reply);
    if (reply->failed()) return keepShownMap();
    showMapFace();
    mapView_->Show(*entry, info.elements, {static_cast<float>(info.width), static_cast<float>(info.height)},
                   info.hidesPkMark != 0);
}

void WorldMapManager::onDungeons(NetDataPackage* reply) {
    MapInfoDugeonResponse info(/*success=*/true);
    info.read(reply);
    if (!reply->failed() && mapView_->getShownMapId() == store().mapId) mapView_->updateDungeonInfo(info.elements);
}

void WorldMapManager::WMM_ReqReturnTrip() { request(kReturnTrip, &KXSenderHandler::reqReturnTrip); }

// ---- Runs ----

void WorldMapManager::WMM_Path(int mapId, const MapinfoElement& target) {
    // Only the id is captured, neither the window nor the element, as the hero may arrive after
    // both have gone.
    const auto dealWithIt = [id = target.id](GameWorld& world) { dealWith(world, id); };
    run(mapId, target.x, target.y, {.arrive = dealWithIt, .aims = true});
}

void WorldMapManager::WMM_Path(int mapId, int tileX, int tileY) { run(mapId, tileX, tileY, {}); }

void WorldMapManager::toDungeon(int mapId, int tileX, int tileY) {
    run(mapId, tileX, tileY, {.arrive = [](GameWorld& world) {
            if (!world.checkUndercityTeleport()) warn(kVisitsUsedUp);
        }});
}

/// The window then shows the map on which the way begins.
void WorldMapManager::run(int mapId, int tileX, int tileY, Errand errand) {
    GameWorld* const world = running::world();
    if (!world) return;
    // The casts keep 16 bits, so the map and the tiles must lie within 0 to 65535.
    errand.map = static_cast<u16>(mapId);
    errand.tileX = static_cast<u16>(tileX);
    errand.tileY = static_cast<u16>(tileY);
    errands::send(*world, std::move(errand));
    // With the hero on map 5 and the target on map 8, the window asks for map 5. For a target on
    // his own map no request is made.
    if (mapId != store().mapId) WMM_ToDetailed(store().mapId);
}
