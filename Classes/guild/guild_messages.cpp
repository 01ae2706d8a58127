// What the world hears of guilds and their battles.

#include "Classes/app/game_menu.h"
#include "Classes/app/game_scene.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/guild/battle/kx_legion_battle_end.h"
#include "Classes/guild/legion_manager.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr int kSecondsToBattle = 5;

// Without a scene there is no menu to post to, and the notice is dropped unread.
void onBattleNotice(GameWorld&, NetDataPackage& package) {
    GameScene* const scene = GameScene::getInstance();
    if (scene) scene->getGameMenu()->postLegionBattleNotice(chatMarkup::removeTextFlag(package.popString().bytes()));
}

void onBattleBegins(GameWorld&, NetDataPackage&) {
    if (running::hud()) running::hud()->startLegionBattleReadyTime(kSecondsToBattle);
}

void onBattleScores(GameWorld&, NetDataPackage& package) {
    // The scores are gathered in a local, so a package that breaks off leaves the earlier ones in
    // the store untouched.
    sLegionBattleScore scores;
    for (auto& guild : scores.guilds) readFields(&package, guild.guildName, guild.score);
    if (package.failed()) return;
    store().legionBattleScore = std::move(scores);
    // The call carries no scores, so the store is filled first. Without a HUD they are still kept
    // there.
    if (MainUI* const hud = running::hud()) hud->updateLegionBattleScore();
}

void onBattleEnds(GameWorld&, NetDataPackage& package) {
    const u8 outcome = package.popAnByte();
    // The outcome is tested after the read, so an empty package opens no panel.
    if (!package.failed()) showPanel(KXLegionBattleEnd::node(outcome));
}

// The leading string isn't used, but it must be taken out to reach the three numbers behind it.
// Each result that counts is added to those before it.
void onBattleResult(GameWorld&, NetDataPackage& package) {
    package.popString();
    u32 first = 0, second = 0, value = 0;
    readFields(&package, first, second, value);
    // The sum is stored, not its parts: 3, 2 and 10 become {10, 5}. When both parts are 0 nothing
    // is added.
    if (!package.failed() && first + second > 0) store().legionBattleResults.push_back({value, first + second});
}

void onGuildName(GameWorld& world, NetDataPackage& package) {
    // The id stands before the name in the package, so it is read first. A player whom the world
    // doesn't know is passed over, and then the store's guild name stays as it was too.
    Player* const player = world.getPlayerFromRoleId(package.popU32());
    PlayerName name;
    readFields(&package, name);
    if (!player || package.failed()) return;
    player->setLegionName(name);
    player->setShowName(true);
    // The store keeps one guild name, the user's own, so another player's must not get there.
    if (player == world.getUser()) store().guildName = name;
}

// Leads each message code to its function; the functions above are called through this table
// alone. The plus turns the lambda into a plain function pointer.
const WorldMessages kGuildMessages{
    {LInviteJoinResponse::kCode},
    {0x3871, WorldMessages::toBackLog},
    {0x3878, +[](GameWorld&, NetDataPackage&) { LegionManager::Intance()->LM_GetUserInfo(); }},  // which one he is in
    {0x387F, onBattleNotice},
    {0x3880, onBattleBegins},
    {0x3881, onBattleScores},
    {0x3884, onBattleEnds},
    {0x38F5, onGuildName},
    {0x6B02, onBattleResult},
};

}  // namespace
