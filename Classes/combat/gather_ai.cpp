/*
 * Decides, one call at a time, whether the hero goes on gathering: it waits while something is
 * pending, looks for a near material when his aim is not one, and leaves the gathering itself to
 * doOk().
 */
#include "Classes/combat/gather_ai.h"

#include "Classes/combat/get_item_lock.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/game_world.h"

bool GatherAI::doGather(GameWorld* world) {
    constexpr u32 kGatheringRange = 768;
    const User& hero = *world->getUser();
    if (hero.getDead()) return false;
    // True here only means wait: nothing is asked in this call, yet the caller should come back.
    if (hero.gather.left > 0 || hero.awaitsYield() || hero.isFollowTarget() || GetItemLock::wasRefused()) return true;
    if (!dynamic_cast<InteractMetiral*>(hero.getAim()) && !world->changeTargetToNearMaterial(kGatheringRange))
        return false;
    world->doOk(/*fromPortrait=*/false);
    return true;
}

void GatherAI::stopGather(GameWorld* world) {
    if (!world) return;
    world->getUser()->removeAim();
    world->getUser()->stopCollecting();
}
