// What the world and the server ask of the offline units.

#include <algorithm>

#include "Classes/net/records/character/single_attribute_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/script/prologue/single_monster.h"
#include "Classes/script/prologue/single_player.h"
#include "Classes/script/prologue/single_user.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_messages.h"

namespace {

// Null and units of other kinds fail the cast and are left alone.
void hideIfOffline(Unit* unit) {
    if (auto* const monster = dynamic_cast<SingleMonster*>(unit)) monster->setState(SingleMonster::kHidden);
}

const HookFilling kOfflineHeroHook{worldHooks::initSingleUser, []() -> User* { return SingleUser::initSingleUser(); }};
// The cast isn't checked: the hero must be the one that the hook above has made.
const HookFilling kOfflineDataHook{worldHooks::setSingleData,
                                   [](User* hero) { static_cast<SingleUser*>(hero)->setSingleData(); }};
const HookFilling kOfflinePlayerHook{worldHooks::initSinglePlayer,
                                     []() -> Player* { return SinglePlayer::initSinglePlayer(); }};
const HookFilling kStopMonsterHook{worldHooks::stopSingleMonster, hideIfOffline};

/// They stay hidden until a script sets their state.
void onOfflineMonsters(GameWorld& world, NetDataPackage& package) {
    // The package holds two lists: first the attributes of the kinds, then the units, which name
    // their kind by its templateId.
    std::vector<SingleAttribute> kinds;
    for (u16 left = package.popU16(); left > 0 && !package.failed(); --left) {
        SingleAttributeResponse record;
        record.readMonster(&package);
        kinds.push_back(std::move(*record.attribute));
    }
    u16 left = package.popU16();
    // Set from the announced count, before a unit has been read.
    store().singlePlayerActing = left > 0;
    // Kept across the units. With kinds 7 and 9 and units of kind 9, 5 and 7, the unknown 5 gets
    // the scale of 9; if 5 came first, it would get that of 7.
    for (auto kind = kinds.begin(); left > 0; --left) {
        u64 unitId = 0;
        u32 kindId = 0, value = 0;
        u16 x = 0, y = 0;
        u8 direction = 0;
        // All fields have to be read, in this order, because the next unit follows directly.
        readFields(&package, unitId, kindId, x, y, direction, value);
        // Units added before the failure stay in the world.
        if (package.failed()) return;
        const auto named = std::ranges::find(kinds, kindId, &SingleAttribute::templateId);
        if (named != kinds.end()) kind = named;  // else he is as large as the one before
        SingleMonster* const monster = SingleMonster::initSingleMonster(world);
        // Without a single kind in the package the monster keeps the scale it was made with.
        if (kind != kinds.end()) monster->setSpriteScale(kind->value17);
        world.addSp(monster, /*listed=*/true, Unit::kUnitLayer);
    }
}

void onOfflineSkills(GameWorld& world, NetDataPackage& package) {
    SingleUser* const hero = SingleUser::of(world);
    // Without the offline hero the count is taken as 0 and the package is left unread.
    for (u16 left = hero ? package.popU16() : 0; left > 0; --left) {
        u32 skillId = 0;
        u16 sound = 0, anim = 0;
        readFields(&package, skillId, sound, anim);
        if (package.failed()) return;
        // The package has the sound before the animation, this call the animation before the
        // sound.
        hero->addSkillCfg(skillId, anim, sound);
    }
}

const WorldMessages kOfflineMessages{
    {0xAD01},  // the hero's attributes: he has those of the settings
    {0xAD02, onOfflineMonsters},
    {0xAD06, onOfflineSkills},
};

}  // namespace
