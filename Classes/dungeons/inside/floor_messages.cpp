// The floors of the tower are dungeons too: their beginning, their end, and the blessings of friends.

#include "Classes/app/game_scene.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/towers/ling_long_friend_buff_req.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/units/effects/effect_cartoon.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/world_countdowns.h"
#include "Classes/world/world_messages.h"
#include "kxtek/base/strings.h"

namespace {

constexpr TextId kBlessedBy{33, 5};
// The text holds a bare number, not a sentence: onFloorBegins turns it into an int and subtracts
// from it.
constexpr TextId kGuardedFloors{35, 48};  // a number
constexpr TextId kGuardedFloorsLeft{35, 59};

// The leading byte is popped only to reach the name behind it. A body that ends too early shows
// nothing.
void onBlessed(GameWorld&, NetDataPackage& package) {
    package.popAnByte();
    const PlayerName name = package.popString();
    if (!package.failed()) warn(kBlessedBy(name));
}

bool onBlessingRequest(GameWorld&, NetDataPackage& package) {
    u8 kind = 0;
    u32 friendId = 0;
    PlayerName name;
    readFields(&package, kind, friendId, name);
    if (kind > 1) return false;
    if (package.failed()) return true;
    GameScene* const scene = GameScene::getInstance();
    if (engine::Node* const request = scene ? LingLongFriendBuffReq::node(friendId, name, 1, kind) : nullptr)
        scene->put(request, kRequestLayer);
    return true;
}

void onFloorBegins(GameWorld& world, NetDataPackage& package) {
    bool ofWarGod = false;
    u8 floorsBelow = 0;
    readFields(&package, ofWarGod, floorsBelow);
    if (package.failed()) return;
    hudTracker::setTeamVisible(false);

    TowerRun& tower = world.part<TowerRun>();
    // Sticky: once one floor has reported the war god, a later floor that says false doesn't clear
    // it here.
    tower.ofWarGod |= ofWarGod;
    // If the text reads 10 and three floors lie below, 7 are left and the message shows; from ten
    // floors below on the result is 0 or less and nothing is said.
    const int guardedLeft = stringToInt(kGuardedFloors.str()) - floorsBelow;
    if (tower.ofWarGod && guardedLeft > 0)
        KXTopMessage::getInstance()->setInfo(kGuardedFloorsLeft(guardedLeft), {0, 50});
    KXLingLongTowerFlags::m_bBegin = 1;
    // The count of floors below becomes the number of this one: 0 below is floor 1. The sum is an
    // int, so 255 gives 256 and doesn't wrap.
    world.part<WorldCountdowns>().beginLingLongCountDown(floorsBelow + 1);
}

void onFloorEnds(GameWorld& world, NetDataPackage& package) {
    // Only the value 1 means lost. The byte is popped before the check for failure, so it mustn't
    // be used until that check has passed.
    const bool lost = package.popAnByte() == 1;
    if (package.failed()) return;
    world.part<WorldCountdowns>().setTowerLost(lost);
    if (!lost) EffectCartoon::announce(Cartoon::Victory, EffectCartoon::kCentre);
    KXLingLongTowerFlags::m_bBegin = 0;
}

const WorldMessages kFloorMessages{
    {towers::kBlessed, onBlessed},
    {0x4383, onBlessingRequest},
    {0x4385, onFloorBegins},
    {0x43CE, onFloorEnds},
};

}  // namespace
