/*
 * Carries out what scripts ask for by plain numbers, by passing it to the offline hero, the
 * monsters, the map or the server. The functions keep no state of their own. Those for the hero
 * look him up through SingleUser::of on every call, and those for monsters cast the unit they are
 * given, so a unit of another kind isn't treated as one.
 */
#include "Classes/script/prologue/prologue_services.h"

#include <algorithm>

#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/script/prologue/single_controller.h"
#include "Classes/script/prologue/single_interact_metiral.h"
#include "Classes/script/prologue/single_state.h"
#include "Classes/script/prologue/single_user.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/world/game_world.h"

namespace {

// Takes null, as its callers pass on the result of a lookup or a cast unchecked. The acts still in
// the list are dropped after the speed is set, so the unit doesn't finish them at the old pace.
void changePace(UnitSprite* unit, int speed) {
    if (!unit) return;
    unit->moveData.setSpeed(static_cast<s16>(speed));
    unit->removeActList();
}

}  // namespace

namespace prologueServices {

void single_damagedShowDirect(GameWorld& world, int amount, int kind, int critical, int tag, Unit* unit, int sound,
                              int effect) {
    if (SingleUser* const hero = SingleUser::of(world))
        hero->damagedShowDirect(amount, kind, critical, tag, unit, sound, effect);
}

int single_calculateArea(GameWorld& world, int kind, int width, int height, Unit* centre) {
    SingleUser* const hero = SingleUser::of(world);
    return hero ? hero->calculateArea(kind, width, height, centre) : 0;
}

Unit* single_getAreaMonster(GameWorld& world, int index) {
    const SingleUser* const hero = SingleUser::of(world);
    return hero ? hero->getAreaMonster(index) : nullptr;
}

void single_moveDirect(GameWorld& world, int x, int y, int speed, Unit* unit) {
    if (SingleUser* const hero = SingleUser::of(world)) hero->moveDirect(x, y, speed, unit);
}

void single_changeWeapon(GameWorld& world, int item) {
    SingleUser* const hero = SingleUser::of(world);
    if (!hero) return;
    // Whole division: item 203 is of kind 2. The kind has to fit into a byte.
    const auto kind = static_cast<u8>(item / 100);
    // The store comes first, so that whatever the portrait and the hero look up there is already
    // the new kind.
    store().weaponType = kind;
    hudPortrait::updateRoleHeadAnim();
    hero->changeEquip(PlayerSprite::kWeapon, static_cast<u32>(item));
    hero->setWeaponType(kind);
    KXSenderHandler::notifyWeaponSelect(kind);
}

void single_changeFast(GameWorld& world, int attack, int secondBlow, int first, int second, int third) {
    if (SingleUser* const hero = SingleUser::of(world))
        hero->initSingleFast({attack, secondBlow, first, second, third});
}

void lua_userChangeSpeed(GameWorld& world, int speed) { changePace(SingleUser::of(world), speed); }

// The monster is added to the data of the running prologue, so no world has to be passed.
SingleMonster* single_addMonster(int serial, int configId, int x, int y, int dir) {
    SingleData* const data = SingleController::runningData();
    return data ? data->single_addMonster(serial, configId, x, y, dir) : nullptr;
}

bool single_isMonsterEmpty(GameWorld& world) {
    // Dead monsters may still be among the sprites, so being listed isn't enough. Units of other
    // kinds don't count, and a world without sprites gives true.
    return std::ranges::none_of(world.getAllSprite(), [](const auto& unit) {
        const auto* const monster = dynamic_cast<const SingleMonster*>(unit.get());
        return monster && monster->isLive();
    });
}

// For a unit that is no offline monster the cast gives null, and changePace does nothing.
void lua_monsterChangeSpeed(Unit* unit, int speed) { changePace(dynamic_cast<SingleMonster*>(unit), speed); }

singleInteractMetiral* single_createMetiral(GameWorld& world, int id, int x, int y, int variant, int model,
                                            int modeId) {
    return singleInteractMetiral::create(world, id, x, y, variant, model, modeId);
}

// An owner of another kind reaches create as null.
void single_addState(int number, Unit* owner) { SingleState::create(dynamic_cast<SingleMonster*>(owner), number); }

void single_setPosition(GameWorld& world, Unit* unit, int x, int y) {
    // A unit without a parent hangs in no map, so it isn't placed.
    if (unit && unit->getParent())
        world.getGameMap()->setSpiritPosition(unit, {static_cast<float>(x), static_cast<float>(y)});
}

// Asks the server for the change of map; nothing in the world is altered here. The direction is
// narrowed to a signed byte.
void single_leaveMap(int x, int y, int direction) { KXSenderHandler::changeMap(x, y, static_cast<s8>(direction)); }

}  // namespace prologueServices
