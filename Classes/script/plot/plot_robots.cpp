/*
 * Puts figures that look like players into the world, in two steps: a role's looks are written
 * into the world's player records, and a robot is then placed from such a record. Placing and
 * later changes of equipment work out the unit id from the role id in the same way, so the script
 * needs no other handle.
 */
#include "Classes/script/plot/plot_robots.h"

#include "Classes/script/guide/guide_decor.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/actors/robot.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/unit_bodies.h"

namespace {

// The role id goes into the low 32 bits. The cast to u32 keeps the sign of a negative id out of
// the upper half, which stays as createFromType made it.
u64 robotIdOf(int roleId) { return EntityId::createFromType(EntityId::kRobot) | static_cast<u32>(roleId); }

}  // namespace

namespace plotRobots {

void addPlotRobotModel(GameWorld& world, int roleId, int nameId, int nation, int profession, int gender, int weaponId,
                       int weaponType, int, int) {
    // Fields that aren't set below, such as the other equipment slots, keep what the record held
    // before.
    PlayerInfo& looks = world.part<Appearances>().players[static_cast<u32>(roleId)];
    looks.roleId = static_cast<u32>(roleId);
    looks.name = GuideDecor::getPlotStr(nameId);
    looks.nation = static_cast<u8>(nation);
    looks.profession = static_cast<u8>(profession);
    looks.gender = static_cast<u8>(gender);
    looks.sameServer = looks.avatar = 0;
    looks.serverName.clear();
    looks.showFashion = false;
    looks.robotWeaponId = static_cast<u32>(weaponId);
    looks.robotWeaponType = static_cast<u32>(weaponType);
    // The slot's fields are narrower than the two above: ids up to 65535 and kinds up to 255
    // arrive whole.
    looks.equipment[PlayerInfo::kWeaponSlot] = static_cast<u16>(weaponId);
    looks.slotKinds[PlayerInfo::kWeaponSlot] = static_cast<u8>(weaponType);
}

Unit* addPlotRobot(GameWorld& world, int roleId, const KXPoint& place, u16 direction, u32 shownRoleId, u8 friendly,
                   u16 pvpFlag, u16 speed, bool dead) {
    const PlayerInfo* const looks = world.getPlayerModeByRoleId(static_cast<u32>(roleId));
    if (!looks) return nullptr;
    // The key is the role id to be shown, which may differ from the one that gives the looks and
    // the unit id.
    const FighterBody body{.key = shownRoleId,
                           .level = 1,
                           .pvpFlag = pvpFlag,
                           .hp = 1,
                           .maxHp = 1,
                           .mp = 1,
                           .maxMp = 1,
                           .speed = speed,
                           .relation = friendly,
                           .dead = dead};
    Robot* const robot =
        placeRobot(world, {.id = robotIdOf(roleId), .direction = static_cast<u8>(direction)}, body, *looks);
    world.setPosition(robot, place);
    return robot;
}

void changeRobotEquip(GameWorld& world, int roleId, int slot, int item, int) {
    // The cast gives null for a unit that isn't a Robot, and the call then does nothing.
    auto* const robot = dynamic_cast<Robot*>(world.getPlayerFromUnitId(robotIdOf(roleId)));
    if (robot && slot >= 0 && slot < static_cast<int>(PlayerInfo::kSlots))
        robot->changeEquip(slot, static_cast<u32>(item));
}

}  // namespace plotRobots
