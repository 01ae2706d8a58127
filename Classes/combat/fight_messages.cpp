// What the server tells of moves, fights and gathering.
#include <algorithm>

#include "Classes/app/game_scene.h"
#include "Classes/combat/auto_fight.h"
#include "Classes/combat/get_item_lock.h"
#include "Classes/combat/state_order.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/follow_target.h"
#include "Classes/units/hero/user.h"
#include "Classes/units/things/interact_metiral.h"
#include "Classes/world/delayed_actions.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"

namespace {

// As the result of a refused move or gathering it means that trying again is no use; other results
// leave the hero free to go on.
constexpr u8 kRefusedForGood = 255;  // a result
constexpr float kSamePlace = 8;      // pixels

void stopGatheringByItself() {
    if (GameScene* const scene = GameScene::getInstance()) scene->stopAutoGather();
}

// ---- Moves ----

void onUnitMoves(GameWorld& world, NetDataPackage& package) {
    // Tiles here, which tileCentre turns into pixels. The message for players carries pixels
    // already.
    u16 x = 0, y = 0;
    u8 facing = 0;
    s16 speed = 0;
    u64 unitId = 0;
    readFields(&package, x, y, facing, speed, unitId);
    if (package.failed()) return;
    // Robots have a queue call of their own; the result byte tells the kind of move in both cases.
    if (EntityId::isType(unitId, EntityId::kRobot))
        return world.addRobotMove(package.getResult(), tileCentre(x, y), facing, unitId, speed);
    world.spActAddMove(package.getResult(), tileCentre(x, y), facing, unitId, speed);
}

/// Others hear only that he stands: he hasn't walked there.
bool wasPutThere(const Player& player, const KXPoint& place) {
    // Each condition is needed: the hero's own place isn't decided here, a player with moves left
    // in his list will still walk there, and one in flight is on his way. A distance of up to one
    // tile is left to the ordinary move.
    return !player.isLocalHero && player.actList.empty() && !player.inFlight &&
           worldTools::distance(player.getPosition(), place) > kTileSize;
}

void onPlayerMoves(GameWorld& world, NetDataPackage& package) {
    u16 x = 0, y = 0;
    u8 facing = 0;
    s16 speed = 0, degree = 0;
    u32 roleId = 0;
    readFields(&package, x, y, facing, speed, roleId, degree);
    if (package.failed()) return;
    const KXPoint place{static_cast<float>(x), static_cast<float>(y)};
    Player* const player = world.getPlayerFromRoleId(roleId);
    if (!player) return;
    // With low synchronisation the list of actions is bypassed, and the player goes straight for
    // the newest place.
    if (store().getIsLowSynchro()) return player->autoMoveTo(place, speed);
    // The placing is queued ahead of the arrival below, so he is set down there first and then
    // stands, instead of sliding over the map.
    if (package.getResult() == ActPack::kArrive && wasPutThere(*player, place))
        world.addPlayerMove(ActPack::kPlace, place, facing, roleId, speed, degree);
    world.addPlayerMove(package.getResult(), place, facing, roleId, speed, degree);
}

void onOwnMoveRefused(GameWorld& world, NetDataPackage& package) {
    if (world.getEventFlag() == GameWorld::kOfflineEvent) return;
    // This result is handled before any field is read: it just raises the flag, and the hero stays
    // where he is.
    if (package.getResult() == kRefusedForGood) {
        world.moveRefused = true;
        return;
    }
    u16 x = 0, y = 0;
    u8 facing = 0;
    readFields(&package, x, y, facing);
    if (package.failed()) return;
    // Shifts the place by half a tile on both axes. The shifted numbers serve for the position and
    // for the report to the server, so the two agree.
    x += kTileSize / 2;
    y += kTileSize / 2;
    User& hero = *world.getUser();
    const KXPoint place{static_cast<float>(x), static_cast<float>(y)};
    // Measured before he is moved, since afterwards the distance would be 0. Up to 8 pixels count
    // as the same place.
    const bool wasElsewhere = worldTools::distance(hero.getPosition(), place) > kSamePlace;
    world.getGameMap()->setSpiritPosition(&hero, place);
    hero.changeDir(facing);
    // The ways that he was on began elsewhere. He may have told of one place twice: that is one correction.
    if (wasElsewhere) hero.planAnew();
    // The chase is planned anew in any case, even if he was hardly moved.
    if (FollowTarget* const chase = hero.getFollow()) chase->planAnew();
    // Sent last, when place and facing are set: it tells the server that he now stands where it
    // put him.
    KXSenderHandler::userMove(static_cast<u16>(hero.mapId), x, y, facing, User::kStands,
                              static_cast<u16>(hero.getMoveSpeed()), 0);
}

void readBlockPoint(GameWorld& world, NetDataPackage& package) {
    // One flag for the whole list: 0 blocks all its points, any other value frees them.
    const bool blocked = package.popAnByte() == 0;
    for (u32 left = package.popU32(); left > 0; --left) {
        s16 x = 0, y = 0;
        readFields(&package, x, y);
        // Points read before a failure keep their new state; the check also ends a count that is
        // larger than the package.
        if (package.failed()) return;
        world.getGameMap()->setBlocked(x, y, blocked);
    }
}

void onRestrictions(GameWorld& world, NetDataPackage& package) {
    const u32 restrictions = package.popU32();
    if (!package.failed()) world.getUser()->setARL(restrictions);
}

// ---- Skills ----

void onAttackRefused(GameWorld& world, u8) {
    // His attack was played when it was sent, without waiting for the answer, so a refusal has to
    // take back the cast and the chase.
    User& hero = *world.getUser();
    if (!store().isAutoFighting()) hero.giveBackCoolDown();  // the hunt would ask for it for ever
    hero.cancelSkill();
    hero.cancelFollow();
}

/// He turns against who attacks him, unless he has an aim; a player goes before any other.
void answerAttack(GameWorld& world, u64 attackerId) {
    const bool byPlayer = EntityId::isType(attackerId, EntityId::kPlayer);
    if (GameScene* const scene = GameScene::getInstance(); scene && byPlayer) scene->setAttackWarning(attackerId);
    const Unit* const aim = world.getUser()->getAim();
    // With no aim he turns to any attacker. If he aims at a monster, a player's attack draws him
    // away but another monster's doesn't; if he aims at a player, he keeps him.
    if (aim && (!byPlayer || EntityId::isType(aim->getUnitId(), EntityId::kPlayer))) return;
    if (Unit* const attacker = world.getSpFromId(attackerId)) world.getUser()->setAim(attacker);
}

void readAttackEffect(GameWorld& world, NetDataPackage& package) {
    u64 attackerId = 0, targetId = 0;
    u32 skill = 0;
    u16 x = 0, y = 0;
    u8 direction = 0;
    readFields(&package, attackerId, targetId, skill, x, y, direction);
    // While firstPacket is set, attacks are read but not shown, and the hero doesn't answer them.
    if (world.firstPacket || package.failed()) return;
    SkillDisplay display;
    // A skill whose display isn't known yet keeps an empty one: the attack is still queued, just
    // without effects.
    if (skill != ActPack::kPlainAttack)
        if (const SkillDisplay* const known = store().getSkillDisplayConfig(static_cast<int>(skill)))
            display.copySkillEffect(known);

    const u64 heroId = world.getUser()->getUnitId();
    if (attackerId == heroId) return;  // played when it was sent
    if (targetId == heroId) answerAttack(world, attackerId);
    // The tile goes on as it is, and spActAddAttack finds its centre. The mask keeps two bits of
    // the direction, so 6 becomes 2 and the range is 0 to 3.
    world.spActAddAttack(ActPack::kAttack, {static_cast<float>(x), static_cast<float>(y)}, direction & 3, attackerId,
                         skill, display, targetId);
}

void onSkillHits(GameWorld& world, NetDataPackage& package) {
    if (world.firstPacket) return;
    const bool showsOthers = GameSetData::getInstance()->isVisibleOthersEffects() && !GameWorld::areEffectsReduced();
    // popUnitId has to stay on the left: if showsOthers were asked first, the id would remain
    // unread whenever it is true, and the fields below would be read from the wrong place.
    if (package.popUnitId() != world.getUser()->getUnitId() && !showsOthers) return;
    u64 targetId = 0;
    u32 skill = 0;
    readFields(&package, targetId, skill);
    if (package.failed()) return;
    // A skill without a known display shows nothing. The last field is the facing of the hit.
    if (const SkillDisplay* const display = store().getSkillDisplayConfig(static_cast<int>(skill)))
        world.spSkilledAnimi(targetId, skill, {display->targetAnim, display->targetsound, package.popU16()});
}

void onSkillDisplay(GameWorld&, NetDataPackage& package) {
    const int skill = static_cast<int>(package.popU32());
    SkillDisplay display;
    display.readSkillEffect(&package);
    // Fills the table that attacks and hits look their displays up in; a broken record isn't
    // stored.
    if (!package.failed()) store().addSkillDisplayConfig(skill, display);
}

void onChargeEnds(GameWorld& world, NetDataPackage& package) {
    if (package.popU32() == ownRoleId()) world.getUser()->endCharge();
}

void onCoolDownEnds(GameWorld& world, NetDataPackage& package) {
    const u32 skill = package.popU32();
    if (!package.failed()) world.getUser()->finishCoolDown(skill);
}

void onUnitFlashes(GameWorld& world, NetDataPackage& package) {
    constexpr u32 kFlashEffect = 30;
    Unit* const unit = world.getSpFromId(package.popUnitId());
    if (!unit) return;
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    // No sound, only the effect. As a child of the unit the flash moves along with it.
    flash->setShow(0, kFlashEffect);
    unit->addChild(flash);
}

// ---- Hits ----

void onHeroHit(GameWorld& world, NetDataPackage& package) {
    DamagedData damage;
    damage.readDamage(&package);
    if (package.failed()) return;
    damage.heroFlag = true;
    // The hero's message can also tell of a hit on another unit. It is then shown there as an
    // ordinary hit, and the hero himself isn't hurt or interrupted.
    if (damage.kind == DamagedData::kHitOnOther) {
        damage.kind = DamagedData::kHit;
        if (UnitSprite* const other = world.getSpriteFromId(damage.otherUnitId)) other->addDamageData(damage);
        return;
    }
    User& hero = *world.getUser();
    hero.addDamageData(damage);
    // Even a blow that misses puts him into battle; what follows is for real hits alone.
    hero.setBattle(true);
    if (!damage.isHit()) return;
    // A hit breaks off both the automatic gathering and the skill that he is casting. Unlike other
    // units, he is hurt without the action for it.
    stopGatheringByItself();
    hero.setPhysicEffect(damage.critical == 1);
    hero.toHurt(/*showAction=*/false);
    hero.cancelSkill();
}

/// While the hero fights by himself, the server doesn't report every change of a monster's HP.
bool countsHpItself(const UnitSprite& unit) {
    // A missing auto-fight means no, and is tested first because isTextHp needs one. The HP of
    // players is left to the server in any case.
    const AutoFight* const fight = store().getAutoFightkAI();
    return fight && fight->isTextHp() && !store().getIsLowSynchro() &&
           !EntityId::isType(unit.getUnitId(), EntityId::kPlayer);
}

void onUnitHit(GameWorld& world, NetDataPackage& package) {
    DamagedData damage;
    damage.readDamage(&package);
    UnitSprite* const unit = world.getSpriteFromId(damage.unitId);
    if (!unit || package.failed()) return;
    unit->addDamageData(damage);
    if (!damage.isHit()) return;
    unit->toHurt(/*showAction=*/true);
    unit->setPhysicEffect(damage.critical == 1);
    // Strictly greater, so counting here never brings a unit to 0: 100 HP less 30 gives 70, but 30
    // less 30 stays at 30 until the server tells of its death or its HP. The unsigned subtraction
    // can't wrap either.
    if (countsHpItself(*unit) && unit->getHP() > damage.value) unit->setHP(unit->getHP() - damage.value);
}

void onBattleInfo(GameWorld& world, NetDataPackage& package) {
    // The same number as the level in battleInfoUpdate, where the text becomes the level's name.
    constexpr u8 kWithText = 4;
    u64 unitId = 0;
    u32 value = 0;
    readFields(&package, unitId, value);
    // The text is popped for this kind alone, since for others an empty one is passed on.
    const ServerText text = package.getResult() == kWithText ? package.popString() : PacketText();
    if (!package.failed()) world.battleInfoUpdate(unitId, package.getResult(), value, text);
}

void processBuffData(GameWorld& world, NetDataPackage& package) {
    u64 unitId = 0;
    StateOrder order;
    readFields(&package, unitId, order.stateId);
    // 0 means a positive state.
    order.positive = package.popAnByte() == 0;
    // A result of 0 adds a state, any other removes one or leaves countLeft of it. The fields
    // differ from here on, so the branch comes before they are read.
    if (package.getResult() != 0) {
        const u32 countLeft = package.popU32();
        if (!package.failed()) world.spStateRemove(order.stateId, unitId, countLeft);
        return;
    }
    // Read to reach the fields behind it; the order has no place for it. The duration is in tenths
    // of a second.
    ServerText name;
    readFields(&package, order.kindId, order.stackCount, order.level, name, order.iconId, order.sound, order.effect,
               order.avatarId, order.duration);
    if (!package.failed()) world.spStateAdd(unitId, order);
}

void onUnitDies(GameWorld& world, NetDataPackage& package) {
    const u64 unitId = package.popUnitId();
    const u64 killerId = package.popUnitId();
    if (!package.failed()) world.deadProcess(unitId, killerId);
}

void onUnitRevives(GameWorld& world, NetDataPackage& package) {
    const u64 unitId = package.popUnitId();
    world.spReborn(unitId);
    // Any unit is revived above; the rest clears away what the hero's own death had set going.
    if (unitId != world.getUser()->getUnitId()) return;
    world.part<DelayedActions>().death = 0;
    world.unschedule(&GameWorld::sendDeathNodeAfter3Sec);  // nobody sends the living home
    worldTools::wayAnswered();
    if (MenuManage* const panels = running::panels()) panels->closeDispensable();
}

// ---- Gathering ----

/// Which of its items he takes, for the bar that shows it.
void readGatheredItem(InteractMetiral& material, NetDataPackage& package) {
    u32 itemId = 0;
    readFields(&package, itemId, material.itemName);
    const auto entry = std::find_if(material.entries.begin(), material.entries.end(),
                                    [itemId](const MetiralInfo& held) { return held.itemId == itemId; });
    // If the item isn't among the entries, count and value become those of an empty record, so the
    // bar doesn't show the numbers of an earlier one.
    const MetiralInfo found = entry == material.entries.end() ? MetiralInfo{} : *entry;
    material.itemCount = found.count;
    material.itemValue = found.value;
}

void onGatheringStarts(GameWorld& world, NetDataPackage& package) {
    // The answer has come, so the lock is released before the returns below; otherwise it would
    // stay when the thing is gone from the map.
    GetItemLock::release();
    User& hero = *world.getUser();
    auto* const material = dynamic_cast<InteractMetiral*>(world.getSpFromId(package.popUnitId()));
    if (!material) return;
    package.popString();
    // The string before this byte is read past only to get here. An item follows for the stocked
    // kind alone.
    if (package.popAnByte() == InteractMetiral::kStocked) readGatheredItem(*material, package);
    // He was sent on after he had asked for it: his first step breaks it off, unless it holds him.
    if (store().errand && material->getAniType() != InteractMetiral::kLocking) return;
    // What he was doing ends before the gathering is set, so the stop can't hit the new one.
    hero.stopUserAction();
    hero.setGathering(material);
}

void onGatheringRefused(GameWorld& world, u8 result) {
    GetItemLock::release();
    User& hero = *world.getUser();
    hero.stopCollecting();
    // After an ordinary refusal he keeps his aim and the automatic gathering goes on. After 255
    // both end, so that he doesn't ask for the same thing again.
    if (result != kRefusedForGood) return GetItemLock::refuse();
    hero.removeAim();
    stopGatheringByItself();
}

void onGatheringBroken(GameWorld& world, NetDataPackage& package) {
    // An id that is unknown here, or belongs to another sort of unit, leaves the hero's work
    // alone.
    if (!dynamic_cast<InteractMetiral*>(world.getSpFromId(package.popUnitId()))) return;
    world.getUser()->cancelFollow();
    world.getUser()->breakGathering();
}

// ---- Looks ----

void onNpcTasks(GameWorld& world, NetDataPackage& package) {
    const u64 unitId = package.popUnitId();
    const u32 functions = package.popU32();
    if (!package.failed()) world.npcQuestTipUpdate(unitId, functions);
}

void onPlayerLooks(GameWorld& world, NetDataPackage& package) {
    u32 roleId = 0;
    u16 display = 0, look = 0;
    u8 part = 0, weaponType = 0;
    readFields(&package, roleId, display, part, weaponType, look);
    if (package.failed()) return;
    // The hero's own weapon is also kept in the store. The portrait is renewed last, when store
    // and hero both have the new type.
    if (part == PlayerSprite::kWeapon && roleId == ownRoleId()) {
        store().weaponType = weaponType;
        world.getUser()->setWeaponType(weaponType);
        hudPortrait::updateRoleHeadAnim();
    }
    // Done for every player, the hero included, and for parts other than the weapon.
    world.playerChangeDisplay(roleId, display, part, look);
}

// A row holds the message's code, the handler that reads its package, and where needed one that
// gets just the result of a refusal. The attack has only the latter, as it is played when sent;
// 0x9117 has neither, so nothing is done for it here.
const WorldMessages kFightMessages{
    {0x9101, onUnitMoves},
    {0x9111, onPlayerMoves},
    {0x9114, onOwnMoveRefused},
    {0x9014, readBlockPoint},
    {0x910B, onRestrictions},
    {0x9103, nullptr, onAttackRefused},
    {0x9104, readAttackEffect},
    {0x9109, onSkillHits},
    {0xAB03, onSkillDisplay},
    {0x9110, onChargeEnds},
    {0x910C, onCoolDownEnds},
    {0x911A, onUnitFlashes},
    {0x9105, onHeroHit},
    {0x9106, onUnitHit},
    {0x9107, onBattleInfo},
    {0x9108, processBuffData},
    {0x9903, onUnitDies},
    {kUnitRevives, onUnitRevives},
    {0x910F, onGatheringStarts, onGatheringRefused},
    {0x910A, onGatheringBroken},
    {0x900C, onNpcTasks},
    {0x2807, onPlayerLooks},
    {0x9117},
};

}  // namespace
