// What the server says about the lists of other players, and about following the team's leader.
#include "Classes/device/game_sound_system.h"
#include "Classes/map/tiles.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/above_masks.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/kit/question.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_messages.h"

namespace {

// Answers messages about friends, foes, the blacklist and the team's leader. The table at the end
// pairs message codes with small functions that pop the packet's fields in wire order and then
// change the world, open a panel or ask the player. Following has the longest path: onLeaderFound
// weighs the result, then hands over to runAfterLeader, runs to the leader's own tile, or gives
// the following up.
constexpr u8 kLeaderIsNear = 4;  // a result

/// The card listens to this code, and so hears the packet right after the world.
void onPlayerCard(GameWorld&, NetDataPackage&) { openPanel("KXShowPlayerInfo"); }

void onFoeAdded(GameWorld&, NetDataPackage& package) { warn(markup(package.popString()), 0xFFFF00); }

void onBlacklisted(GameWorld& world, NetDataPackage& package) {
    Player* const player = world.getPlayerFromRoleId(package.popU32());
    // Popped before the player is checked, so that failed() covers both fields. A player whom the
    // world doesn't hold is passed over.
    const bool listed = package.popAnByte() != 0;
    if (!player || package.failed()) return;
    player->setIsInBlack(listed);
    player->setShowName(true);
}

/// Who has switched the question off takes every offer.
void onFriendshipOffered(GameWorld&, NetDataPackage& package) {
    constexpr int kOfferSound = 201;
    constexpr TextId kBecomeFriends{6, 106};
    // Checked by itself, since the automatic answer needs only the id. The name and the seconds
    // matter only to the question.
    const u32 roleId = package.popU32();
    if (package.failed()) return;
    // Comes before the setting is looked at, so an offer that is taken without a question is heard
    // too.
    GameSoundSystem::getInstance()->playUIEffect(kOfferSound);
    if (!GameSetData::getInstance()->isVisibleFriendInviteUI())
        return KXSenderHandler::addPlayerList(static_cast<s32>(roleId), 0);

    const PlayerName name = package.popString();
    const u8 seconds = package.popAnByte();
    if (package.failed()) return;
    YQPopComponent* const dialog = askPlayer({.text = kBecomeFriends(name),
                                              .named = {"friend_ok", "back"},
                                              .priority = 1,
                                              .event = DialogEvent::FriendOffer,
                                              .about = roleId,
                                              .lasts = Lifetime::Login});
    if (!dialog) return;
    // The countdown closes the dialog when the packet's seconds have run out.
    dialog->setTime(CoolDown::told(seconds), nullptr, /*closeOnTimeOut=*/true);
    dialog->setTouchUnable();
}

void runAfterLeader(GameWorld& world, NetDataPackage& package) {
    u32 line = 0, map = 0, tileX = 0, tileY = 0;
    readFields(&package, line, map, tileX, tileY);
    if (package.failed()) return;
    world.setAutoRun(static_cast<u16>(map), static_cast<u16>(tileX), static_cast<u16>(tileY), 0, "", 0);
    const bool awaitsMatch = store().wizardMatching || store().wizardMatched;  // he would be asked to give it up
    if (store().lineId != line && !awaitsMatch) KXSenderHandler::selectPelkLine(static_cast<s32>(line));
}

/// His own thumb leads him, or he has to answer first.
bool staysHere(const GameWorld& world) {
    // Without a menu manager only the steering counts.
    const MenuManage* const panels = running::panels();
    return world.getUser()->isSteered() || (panels && AboveMasks::isAnyShownIn(panels->getManageNode()));
}

void onLeaderFound(GameWorld& world, NetDataPackage& package) {
    if (!store().getIsFollowLeader()) return;  // he has stopped meanwhile
    const bool isFound = package.getResult() == 0;
    // Looked up for this one result. If the world doesn't hold the leader, the pointer stays null
    // and the code falls through to the warning below.
    const Player* const leader =
        package.getResult() == kLeaderIsNear ? world.getPlayerFromRoleId(team::getTeamLeaderRoleId()) : nullptr;
    // Returns before cancelFollow, so the following stays on while he is busy. Refusals don't stop
    // here and are told even then.
    if ((isFound || leader) && staysHere(world)) return;
    world.getUser()->cancelFollow();
    if (isFound) return runAfterLeader(world, package);
    if (leader) {
        // Pixels become tiles, and the cast drops the fraction: 7.5 tile sizes along x give tile
        // 7.
        const engine::Point tile = leader->getPosition() * (1.0f / kTileSize);
        return world.setAutoRun(store().mapId, static_cast<u16>(tile.x), static_cast<u16>(tile.y), 0, "", 0);
    }
    warnOf(&package);
    world.upDataFollowLeader(false);
}

// The plus sign turns the lambda into a plain function pointer. Codes that stand alone bring no
// function of their own.
const WorldMessages kPlayerListMessages{
    {kPlayerListed, +[](GameWorld&, NetDataPackage& package) { refused(&package); }},
    {kPlayerUnlisted},
    {kPlayerCard, onPlayerCard},
    {kFoeAdded, onFoeAdded},
    {0x2220, onBlacklisted},
    {0x240A, onLeaderFound},
    {0x2430},
    {0x2434},
    {0x2435},
    {0x2436},
    {0xD00D, onFriendshipOffered},
};

}  // namespace
