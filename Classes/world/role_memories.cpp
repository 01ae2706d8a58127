// What a role has seen and heard before, kept on the device.
#include "Classes/device/game_sound_system.h"
#include "Classes/map/game_map.h"
#include "Classes/store/role_file.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "kxtek/base/random.h"
#include "kxtek/base/strings.h"

namespace {

constexpr char kFirstActionFile[] = "FirstAction.ini";
constexpr char kFirstActionSection[] = "FirstSet";

// Numbers stand as text in the configuration, with "0" passed as the fallback.
int loadDungeonSoundData(const std::string& situation, const std::string& key) {
    return stringToLong(KXUtilExt::getInstance()->getStringByConfig("dungeonsoundconfig", situation, key, "0"));
}

}  // namespace

bool GameWorld::loadFirstAction(const std::string& key) {
    return RoleFile(kFirstActionFile).getBool(kFirstActionSection, key);
}

void GameWorld::saveFirstAction(const std::string& key, bool value) {
    RoleFile(kFirstActionFile).setBool(kFirstActionSection, key, value);
}

void GameWorld::PlayDungeonSound(const std::string& situation) {
    // The flag is used up whatever follows, so one pending voice allows one attempt, even if no
    // line is left.
    if (!std::exchange(store().dungeonVoicePending, false)) return;
    RoleFile played("DungeonSound.ini");
    std::vector<std::string> lines;  // that may still be heard
    for (int index = loadDungeonSoundData(situation, "MAXINDEX"); index >= 1; --index) {
        const std::string line = "SOUND" + std::to_string(index);
        // With a maximum of 3, a line is offered after 0, 1 or 2 plays and no more after the
        // third.
        if (played.getInt(situation, line) < loadDungeonSoundData(situation, "MAX" + line)) lines.push_back(line);
    }
    if (lines.empty()) return;
    const std::string& line = lines[static_cast<std::size_t>(getRandomInt(0, static_cast<int>(lines.size())))];
    GameSoundSystem::getInstance()->playVoice(std::to_string(loadDungeonSoundData(situation, line + "ID")));
    played.setInt(situation, line, played.getInt(situation, line) + 1);
}

void GameWorld::checkMapSound(float dt) { map_->doMapEffect(user_->getPosition(), dt); }
