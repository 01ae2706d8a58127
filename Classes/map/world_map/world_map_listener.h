#pragma once

#include <string>
#include <string_view>
#include <vector>

class IniSimpleToolA;

/// A map as "worldmap.ini" lists it, with its region.
struct WM {
    int regionId = 0;
    std::string regionPicture;
    std::string regionLayout;
    std::string mapName;
    int mapId = 0;           // -1: it has no place in the world map
    std::string markCanvas;  // of the region's layout: where the map lies
    int minLevel = 0;        // opens it
    int maxLevel = 0;
};

/// Knows the regions of the world and their maps, and opens the world map. It lives as long as the process, and so does
/// all that it hands out.
class WorldMapListener {
  public:
    static WorldMapListener* Instance();
    /// Opens the world map on the hero's map, unless it is open. In dungeons and battles the player is warned instead.
    void Init();

    // Null, or empty, when the file has none.
    [[nodiscard]] static const WM* GetWorldMapInfo(int mapId);
    [[nodiscard]] static const WM* getItemMapDataWithName(const std::string& mapName);
    [[nodiscard]] static const WM* GetWorldMapInfoBySecond(int regionId);  // the region's first map
    [[nodiscard]] const std::vector<WM>& getEntries();
    [[nodiscard]] bool isMainPart(int mapId) const;  // a city

    /// The maps of a file, region by region. What a line lacks is empty, or 0.
    [[nodiscard]] static std::vector<WM> readEntries(const IniSimpleToolA& file);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] static std::vector<const WM*> GetWorldMapInfoByFirst(int regionId);
    [[nodiscard]] bool isNeedHideReturnBtn(int mapId) const;

  private:
    WorldMapListener() = default;

    std::vector<WM> entries_;
    std::string closedHere_;  // the warning
    std::vector<std::string> noReturnTrip_;
    std::vector<std::string> mainParts_;
};
