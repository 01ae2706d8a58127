/*
 * Answers from the store's two match flags; a missing world skips the question but still yields
 * true.
 */
#include "Classes/net/sender/player.h"

#include "Classes/store/user_data.h"
#include "Classes/world/game_world.h"

namespace sender {
bool heldByMatch(int textId) {
    if (!store().wizardMatching && !store().wizardMatched) return false;
    if (GameWorld* const world = running::world()) world->cancelTheMatch(textId);
    return true;
}

}  // namespace sender
