/*
 * Chooses the tip for the loading screen. The first call in a run gives the greeting; later ones
 * pick a section by dungeon or level, read its list of text numbers from the configuration, and
 * take the entry after the one shown last. That place is saved per section, so the lists advance
 * independently.
 */
#include "Classes/app/loading/loading_tips.h"

#include <algorithm>

#include "Classes/settings/text_parse.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/file_control.h"
#include "kxtek/files/ini.h"

namespace {

constexpr char kStateFile[] = "save://loadingx.ini";
constexpr int kTable = 36;
constexpr int kGreeting = 1;

std::string dungeonSection(u32 kind, u32 dungeon) {
    // Matters for the tower kind only, where this one dungeon shares the section of the war god
    // tower.
    constexpr u32 kTrial = 601;
    switch (kind) {
        case map_sub_kind::kCengJin:
            return "cengjin";
        case map_sub_kind::kTower:
            return dungeon == kTrial ? "wushenta" : "linglong";
        case map_sub_kind::kWarGodTower:
            return "wushenta";
        case map_sub_kind::kBigWorld:
            return "shenmeng";
        default:
            return "undercity";
    }
}

// Ten levels to a section, the last one open: 9 gives "level0", 37 "level3", and 60 or more
// "level6".
std::string levelSection(int level) { return "level" + std::to_string(std::min(level / 10, 6)); }

}  // namespace

std::string LoadingTips::getShowStringTip() {
    // Read and cleared in one go; the greeting doesn't use up a turn of any section.
    if (std::exchange(m_sIsFirstShow, false)) return TextParse::getString(kTable, kGreeting);
    const UserData& player = store();
    IniSimpleToolA file;
    file.LoadFile("config/showtip1.ini");
    std::string section;
    std::string list;
    if (player.mapKind == map_kind::kDungeon) {
        section = dungeonSection(player.mapSubKind, player.mapInstance);
        list = file.GetString(section, "index");
    }
    // Also for a dungeon without a list. The section changes too, so the turn is counted under the
    // level's name.
    if (list.empty()) {
        section = levelSection(player.level);
        list = file.GetString(section, "index");
    }
    const std::vector<std::string> tips = stringSplit(list, ",");
    if (tips.empty()) return TextParse::getString(kTable, kGreeting);
    const int next = loadAndSaveShowTip(section, static_cast<int>(tips.size()));
    // The saved number is a place in the list, not a text: with "12,15,18", place 1 shows text 15.
    return TextParse::getString(kTable, stringToInt(tips[static_cast<std::size_t>(next)]));
}

int LoadingTips::loadAndSaveShowTip(const std::string& section, int count) {
    // Lives until the return, so it covers both the load and the save.
    const UserLocationScope location(kWritableLocation);
    IniSimpleToolA state;
    state.LoadFile(kStateFile);
    const int last = state.GetLongValue(section.c_str(), "index", -1);
    // With three tips, -1 for no entry gives 0, then come 1, 2 and 0 again. A saved place beyond a
    // list that has become shorter also starts over.
    const int next = last >= 0 && last < count - 1 ? last + 1 : 0;
    state.SetLongValue(section.c_str(), "index", next);
    state.SaveFile(kStateFile);
    return next;
}
