/*
 * Reads the regions and maps of "worldmap.ini" into one flat list and answers lookups in it. The
 * first getEntries loads the file, along with a warning and two lists of map ids, and later calls
 * reuse them. The lookups by id, name and region go through getEntries and so load the file by
 * themselves; the two id checks at the end do not. Init uses the same data to decide whether the
 * world map may open.
 */
#include "Classes/map/world_map/world_map_listener.h"

#include <algorithm>

#include "Classes/map/world_map/world_map_manager.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"

namespace {

const PanelOpener kWorldMapOpener{"WorldMapListener", [](const OpenerArgs&) -> MenuController* {
                                      WorldMapListener::Instance()->Init();
                                      return nullptr;
                                  }};

/// A value cut at its commas, with at least so many pieces.
std::vector<std::string> piecesOf(const IniSimpleToolA& file, const std::string& section, int key,
                                  std::size_t least = 0) {
    std::vector<std::string> pieces =
        stringSplit(file.GetValue(section.c_str(), std::to_string(key).c_str(), "") + std::string(","), ",");
    // Missing pieces become empty strings, so that readEntries can index all six without a check.
    pieces.resize(std::max(pieces.size(), least));
    return pieces;
}

template <class Fits>
const WM* firstEntry(Fits fits) {
    const std::vector<WM>& entries = WorldMapListener::Instance()->getEntries();
    const auto found = std::find_if(entries.begin(), entries.end(), fits);
    // The pointer leads into the listener's own list, which is not refilled once it has entries.
    return found == entries.end() ? nullptr : &*found;
}

bool namesMap(const std::vector<std::string>& ids, int mapId) {
    // Compared as text: 7 matches the piece "7" but not "07".
    return std::find(ids.begin(), ids.end(), std::to_string(mapId)) != ids.end();
}

}  // namespace

WorldMapListener* WorldMapListener::Instance() {
    static WorldMapListener listener;
    return &listener;
}

void WorldMapListener::Init() {
    // Stands before the checks because this lookup loads closedHere_, which the warning below
    // needs.
    const WM* const here = GetWorldMapInfo(store().mapId);
    if (WorldMapManager::getInstance() || !running::world()) return;
    if (store().mapSubKind == map_sub_kind::kUncharted || store().isInBattlefield()) return warn(markup(closedHere_));
    if (here) showPanel(WorldMapManager::node());
}

// ---- The file ----

const std::vector<WM>& WorldMapListener::getEntries() {
    if (!entries_.empty()) return entries_;
    IniSimpleToolA file;
    // A file that cannot be read leaves the list empty, and the next call tries again.
    if (file.LoadFile("worldmap.ini") < 0) return entries_;
    entries_ = readEntries(file);
    closedHere_ = file.GetValue("Content", "1", "");
    noReturnTrip_ = piecesOf(file, "ReturnTripUnaccessable", 1);
    mainParts_ = piecesOf(file, "MainPart", 1);
    return entries_;
}

std::vector<WM> WorldMapListener::readEntries(const IniSimpleToolA& file) {
    constexpr std::size_t kPieces = 6;
    std::vector<WM> entries;
    const int regions = stringToInt(file.GetValue("num", "number", ""));
    for (int number = 1; number <= regions; ++number) {
        const std::string section = std::to_string(number);
        const std::vector<std::string> region = piecesOf(file, section, 0, kPieces);
        for (int line = 1; line <= stringToInt(region[0]); ++line) {
            const std::vector<std::string> map = piecesOf(file, section, line, kPieces);
            entries.push_back({stringToInt(region[2]), region[3], region[5], map[0], stringToInt(map[1]), map[3],
                               stringToInt(map[4]), stringToInt(map[5])});
        }
    }
    return entries;
}

const WM* WorldMapListener::GetWorldMapInfo(int mapId) {
    // An id of -1 marks maps without a place and is also the manager's kNoMap, so it must find
    // nothing.
    return firstEntry([&](const WM& entry) { return entry.mapId == mapId && mapId != -1; });
}

const WM* WorldMapListener::getItemMapDataWithName(const std::string& mapName) {
    return firstEntry([&](const WM& entry) { return entry.mapName == mapName; });
}

const WM* WorldMapListener::GetWorldMapInfoBySecond(int regionId) {
    return firstEntry([&](const WM& entry) { return entry.regionId == regionId; });
}

std::vector<const WM*> WorldMapListener::GetWorldMapInfoByFirst(int regionId) {
    std::vector<const WM*> maps;
    for (const WM& entry : Instance()->getEntries())
        if (entry.regionId == regionId) maps.push_back(&entry);
    return maps;
}

bool WorldMapListener::isMainPart(int mapId) const { return namesMap(mainParts_, mapId); }

bool WorldMapListener::isNeedHideReturnBtn(int mapId) const { return namesMap(noReturnTrip_, mapId); }
