/*
 * Lowers the game's use of energy in steps and brings it back. setAutoECState records the new
 * state and applies its step; the steps leave flags in UserData, and wakeUp undoes just what the
 * flags name, clearing each as it reads it. Going from plain effects to dozing adds the second
 * step to the first, and one wakeUp takes back both.
 */
#include <utility>

#include "Classes/app/game_scene.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/game_world.h"
#include "engine/run/director.h"

namespace {

enum EnergyState : s8 { kFullEnergy = 0, kPlainEffects = 1, kDozing = 2 };

constexpr u8 kPlainQuality = 2;
// Five frames a second instead of sixty.
constexpr double kDozingFrameSeconds = 0.2;
constexpr double kAwakeFrameSeconds = 1.0 / 60;

void showInQuality(int level, bool temporary) {
    GameSetData::getInstance()->setFrameQuality(level, temporary);
    if (GameWorld* const world = running::world()) world->resetPlayerEquipShow();
}

void doze(UserData& player, GameSetData& settings) {
    player.autoECFlag3 = player.autoECSoundOff = player.autoECFlag5 = true;
    settings.setEnergyByValue(0);
    settings.setEffectSound(false, /*temporary=*/true);
    settings.setBgSound(false, /*temporary=*/true);
    engine::Director::get().setAnimationInterval(kDozingFrameSeconds);
}

void wakeUp(UserData& player, GameSetData& settings) {
    // The forced quality goes first: while it counts, the settings answer it in place of the player's.
    if (std::exchange(player.autoECActive, false)) showInQuality(settings.getFrameQuality(), /*temporary=*/false);
    if (std::exchange(player.autoECFlag3, false)) settings.setEnergyByValue(1);
    // The sound was switched off as a temporary setting, so the player's own choice is still there
    // to be read and applied again.
    if (std::exchange(player.autoECSoundOff, false)) {
        settings.setEffectSound(settings.isEffectSound(), /*temporary=*/false);
        settings.setBgSound(settings.isBgSound(), /*temporary=*/false);
    }
    if (std::exchange(player.autoECFlag5, false)) engine::Director::get().setAnimationInterval(kAwakeFrameSeconds);
}

}  // namespace

void GameScene::setAutoECState(s8 state) {
    UserData& player = store();
    // Stands before the early return, so that each call for full energy restarts the counter, even
    // when the state is already that.
    if (state == kFullEnergy) player.autoECCounter = 0;
    if (state == player.getAutoECSetState()) return;
    player.setAutoECSetState(state);
    if (state == kFullEnergy) return wakeUp(player, *GameSetData::getInstance());
    if (state == kDozing) return doze(player, *GameSetData::getInstance());
    // Any other value is recorded but changes no setting.
    if (state != kPlainEffects) return;
    player.autoECActive = true;
    player.autoECQuality = kPlainQuality;
    showInQuality(kPlainQuality, /*temporary=*/true);
}
