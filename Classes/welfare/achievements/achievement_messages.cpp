// What the server says of achievements and titles, whether their panel is open or not.
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/welfare/welfare_codes.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

void onAchievementReached(GameWorld&, NetDataPackage& package) {
    sAchievementNotice notice;
    readFields(&package, notice.value1, notice.value2, notice.iconKind, notice.noticeNumber, notice.showKind,
               notice.noticeName, notice.text);
    // The check comes after all fields are read, so a message that breaks off leaves no
    // half-filled notice in the queue.
    if (!package.failed()) store().achievementNotices.push_back(std::move(notice));
}

void onPlayerTitle(GameWorld& world, NetDataPackage& package) {
    u32 roleId = 0, titleId = 0;
    readFields(&package, roleId, titleId);
    if (package.failed()) return;
    // The stored looks and the unit on the map are changed separately, as either may be absent.
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId)) looks->titleId = titleId;
    const bool own = world.getUser() && world.getUser()->getRoleId() == roleId;
    // The store is changed only for the hero's own title; for other players just their looks and
    // their unit are.
    if (own) store().playerTitle = titleId;
    if (Player* const player = own ? world.getUser() : world.getPlayerFromRoleId(roleId))
        player->setPlayerTitle(titleId);
}

// Three of the five codes are entered without a function; only reached achievements and player
// titles are handled by the functions above.
const WorldMessages kAchievementMessages{
    {kAchievementReached, onAchievementReached}, {0x5309}, {0x530A}, {kTitleObtained}, {0x6405, onPlayerTitle},
};

}  // namespace
