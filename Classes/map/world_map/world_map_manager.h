#pragma once

#include "Classes/net/records/map/mapinfo_element.h"
#include "Classes/store/errand.h"
#include "Classes/ui/kit/panel.h"

class FullMap;
class WorldMap;

/// The window of the world map. It has two faces, one map and the region around it; it asks the server what there is on
/// a map, and sends the hero there. WorldMapListener::Init opens it.
class WorldMapManager : public Panel, public OneOfAKind<WorldMapManager> {
  public:
    static WorldMapManager* node() { return initPanel(new WorldMapManager); }
    bool init() override;

    void WMM_Unactive();     // closes it
    void WMM_Up(int mapId);  // to the map's region
    void WMM_ToDetailed(int mapId) { UpdateNet(mapId, 0, false); }
    /// Leaves the region for the map that was shown before it.
    void backToMap();

    // Runs. The first leads to an object of the shown map, and the hero deals with it on arrival.
    void WMM_Path(int mapId, const MapinfoElement& target);
    void WMM_Path(int mapId, int tileX, int tileY);
    void toDungeon(int mapId, int tileX, int tileY);  // whose gate may have gone

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static WorldMapManager* getWorldMapManager() { return getInstance(); }
    void WMM_ReqReturnTrip();

  private:
    static constexpr int kNoMap = -1;

    WorldMapManager() = default;
    void WMM_Active();  // opens it on the hero's map
    void UpdateNet(int mapId, u32 dungeonId, bool forTask);
    void ParseMapInfo(NetDataPackage* reply);
    void onDungeons(NetDataPackage* reply);
    void showMapFace();
    void keepShownMap();
    void run(int mapId, int tileX, int tileY, Errand errand);

    // Children.
    WorldMap* mapView_ = nullptr;
    FullMap* regionView_ = nullptr;
    int requestedMap_ = kNoMap;
};
