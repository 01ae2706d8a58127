// The server's messages about the map, its gatherables and its fly points, and codes that need no handler of their own.
#include "Classes/app/main_controller.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/popup_actions.h"
#include "Classes/world/unit_bodies.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

// While clearFlag is set the message is dropped unread. Otherwise the store must take in the new
// map first, because changeMap() moves the hero into the map that the store holds.
void onEnterMap(GameWorld& world, NetDataPackage& package) {
    if (MainController::clearFlag) return;
    if (store().enterMapProcess(&package)) {
        world.changeMap();
        return MainController::getInstance()->changeScene(GAMESTATE_LOADING);
    }
    // The store has declined the map although the package could be read: the player is offered a
    // download instead, and the present map stays.
    if (!package.failed()) offerDownload("", markup(store().getSlicedDownTip()));
}

void onMapRefused(GameWorld& world, u8) {
    worldTools::wayAnswered();
    world.getUser()->mapChangeRefused();
}

void onUnitLeaves(GameWorld& world, NetDataPackage& package) { world.spRemove(package.popUnitId()); }

void onResourceNeeded(GameWorld& world, NetDataPackage& package) {
    const int level = static_cast<int>(package.popU32());
    if (!package.failed()) world.isNeedDownloadRes(level, /*ask=*/true);
}

// Null for an unknown unit as well as for one of another type. The id is taken from the package
// either way, so the callers read on from the field behind it.
InteractMetiral* popMaterial(GameWorld& world, NetDataPackage& package) {
    return dynamic_cast<InteractMetiral*>(world.getSpFromId(package.popUnitId()));
}

// Both values are read before either is applied, so a package that breaks off changes nothing. The
// time comes in tenths: 25 is set as 2.5.
void onMaterialState(GameWorld& world, NetDataPackage& package) {
    InteractMetiral* const material = popMaterial(world, package);
    if (!material) return;
    const bool usable = package.popU16() != 0;
    const u16 tenths = package.popU16();
    if (package.failed()) return;
    material->setInteract(usable);
    material->setInteractTime(tenths / 10.0f);
    material->relation = usable ? 1 : 255;
}

// The new entries replace the old ones as a whole, and only once all of them could be read.
void onMaterialItems(GameWorld& world, NetDataPackage& package) {
    InteractMetiral* const material = popMaterial(world, package);
    if (!material) return;
    std::vector<MetiralInfo> entries = readMetiralEntries(package);
    if (package.failed()) return;
    material->setThere(true);
    material->entries = std::move(entries);
}

KXPoint popTileCorner(NetDataPackage& package) {
    // x is read in a statement of its own: C++ doesn't fix the order in which arguments are
    // evaluated, so two reads inside the call could swap x and y.
    const u16 x = package.popU16();
    return tileCorner(x, package.popU16());
}

// Returns false only when the server's result isn't 0; a unit that isn't here or can't jump still
// counts as dealt with.
bool onJumpStarts(GameWorld& world, NetDataPackage& package) {
    auto* const unit = dynamic_cast<UnitSprite*>(world.getSpFromId(package.popUnitId()));
    if (!unit) return true;
    // Comes before the look at the result, so that a refusal ends the hero's waiting too.
    if (unit == world.getUser()) world.flightIsAnswered();
    if (package.getResult() != 0) {
        unit->inFlight = false;
        return false;
    }
    auto* const player = dynamic_cast<Player*>(unit);
    const u16 flyPointId = package.popU16();
    const KXPoint target = popTileCorner(package);
    if (!player || package.failed()) return true;
    // For the hero, onJumpLands() reads this again: a number other than 0 makes him ask for
    // another jump after landing.
    player->flyPointId = flyPointId;
    const int degree = static_cast<int>(worldTools::degreeTowards(player->getPosition(), target));
    const auto facing = static_cast<s16>(UnitSprite::getDirFromDegree(degree));
    player->getRoleShow()->changeDir(facing);
    if (player == world.getUser()) {
        worldTools::letHeroJump(*world.getUser(), target);
        return true;
    }
    // Other players drop the steps still queued, so the jump is their next act and doesn't wait
    // for old moves.
    player->removeActList();
    player->actList.push_back({.kind = ActPack::kFly, .point = target, .direction = facing, .degree = degree});
    return true;
}

// With a result other than 0 the package also holds a tile, and the unit is put there. With 0 it
// stays where its jump has brought it.
void onJumpLands(GameWorld& world, NetDataPackage& package) {
    auto* const unit = dynamic_cast<UnitSprite*>(world.getSpFromId(package.popUnitId()));
    if (!unit) return;
    if (package.getResult() != 0) world.getGameMap()->setSpiritPosition(unit, popTileCorner(package));
    unit->inFlight = false;
    User& hero = *world.getUser();
    // Only the hero goes on by himself. His chain ends with the jump whose start message carried
    // fly point 0.
    if (unit != &hero || hero.flyPointId == 0) return;
    // He has landed on the next fly point of a chain.
    hero.enteredFlyPointId = hero.flyPointId;
    world.askToFly(hero.flyPointId);
}

// 0x9005 fills the third place instead of the second: its handler takes a u8 and not the package.
const WorldMessages kMapMessages{
    {KXDATA_RP_ENTERMAP, onEnterMap},
    {0x9005, nullptr, onMapRefused},
    {0x9007, onUnitLeaves},
    {0x9009, onMaterialState},
    {0x9013, onResourceNeeded},
    {0x9016, onJumpStarts},
    {0x9018, onJumpLands},
    {0x901C, onMaterialItems},
    {0x901D, onMaterialItems},
};

const WorldMessages kUpperBackLogMessages{
    {0x7416, WorldMessages::toBackLog}, {0x742C, WorldMessages::toBackLog}, {0xD06A, WorldMessages::toBackLog},
    {0xD06B, WorldMessages::toBackLog}, {0xD06C, WorldMessages::toBackLog},
};

const WorldMessages kUpperIgnoredMessages{
    {0x7602}, {0x9116}, {0xD008}, {0xD028}, {0xD029}, {0xD02A}, {0xD02B}, {0xD02C}, {0xD02E}, {0xD069},
};

}  // namespace
