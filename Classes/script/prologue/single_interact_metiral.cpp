/*
 * Builds a gatherable for a script and puts it straight on the map. A static object fills a combat
 * hook with a function that finds the script's id, so the combat code needn't know this class.
 * That function answers nullopt for null and for units of another class.
 */
#include "Classes/script/prologue/single_interact_metiral.h"

#include "Classes/combat/combat_hooks.h"
#include "Classes/store/entity_id.h"
#include "Classes/world/game_world.h"

namespace {

std::optional<int> idForScripts(Unit* unit) {
    const auto* const material = dynamic_cast<singleInteractMetiral*>(unit);
    return material ? std::optional(material->getId()) : std::nullopt;
}

const HookFilling kGatherIdHook{combatHooks::singleGatherId, idForScripts};

}  // namespace

singleInteractMetiral* singleInteractMetiral::create(GameWorld& world, int id, int x, int y, int /*variant*/, int model,
                                                     int modeId) {
    constexpr u64 kFirstNumber = 10'000;
    singleInteractMetiral* const material = engine::autoreleased(new singleInteractMetiral);
    material->init();
    material->scriptId_ = id;
    // Id 5 becomes number 10005, joined with the bits of the material type; ids have to differ for
    // the units to be told apart.
    material->setUId(EntityId::createFromType(EntityId::kMaterial) | (kFirstNumber + static_cast<u32>(id)));
    material->setPosition(static_cast<float>(x), static_cast<float>(y));
    material->setShow(static_cast<u32>(model), -1);
    material->setModeId(static_cast<u32>(modeId));
    material->relation = 1;
    material->setTouchListner(&world);
    material->setAddSpriteListner(&world);
    world.addSp(material, /*listed=*/true, kUnitLayer);
    return material;
}
