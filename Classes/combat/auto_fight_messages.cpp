// The server switches the auto-fight, and keeps its settings.
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/defend_self_ai.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "engine/base/log.h"
#include "kxtek/net/net_data_package.h"

namespace {

// The callers switch the store first, so the button is updated after the change. Without a HUD the
// switch still holds, and just isn't shown.
void showSwitch(Cartoon effect) {
    MainUI* const hud = MainUI::getInstance();
    if (!hud) return;
    hud->updateAutoFightButton();
    EffectCartoon::announce(effect, EffectCartoon::kCentre);
}

void onAutoFightSettings(GameWorld&, NetDataPackage& package) {
    // Read in place into the record that the protection AI already has, without going through its
    // setters.
    store().getProtectionAI()->getAutoFightSetResponse()->read(&package);
}

void onAutoFightSettingsSaved(GameWorld&, NetDataPackage&) { engine::logInfo("pelk hook info saved"); }

void onAutoFightStarts(GameWorld&, NetDataPackage&) {
    // The health option is on everywhere but on dungeon maps.
    store().autoFightActionStart(/*testHp=*/!worldTools::isDungeonMap());
    showSwitch(Cartoon::AutoFightOn);
}

void onAutoFightStops(GameWorld&, NetDataPackage& package) {
    const bool keepsFlag = package.popAnByte() == 1;
    // Checked before anything changes, so a package that is too short leaves the auto-fight as it
    // was.
    if (package.failed()) return;
    if (keepsFlag) store().saveStartAutoFightFlag(true);
    // The order came from the server, so it isn't reported back.
    store().autoFightActionStop(/*tellServer=*/false);
    showSwitch(Cartoon::AutoFightOff);
}

/// Who has chosen to keep out of fights with players gives up at once when he dies hunting.
void onDeathWhileHunting(GameWorld&, NetDataPackage&) {
    constexpr int kWarFreeChoice = 2;
    if (store().isAutoFighting() && store().getProtectionAI()->getWarfreeFunction())
        KXSenderHandler::deadSelect(kWarFreeChoice);
}

// The handlers are private to this file and are reached through this table, so a new one needs its
// entry here.
const WorldMessages kAutoFightMessages{
    {0x5909, onAutoFightSettings}, {0x590B, onAutoFightSettingsSaved}, {kAutoFightStarted, onAutoFightStarts},
    {0x5911, onAutoFightStops},    {0x3702, onDeathWhileHunting},
};

}  // namespace
