// Making units of their bodies and appearances.
#include <vector>

#include "Classes/combat/skill_element.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/actors/robot.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/yq_particle_manage.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/unit_bodies.h"
#include "Classes/world/world_hooks.h"
#include "Classes/world/world_tools.h"
#include "Classes/world/yq_event_manager.h"
#include "kxtek/base/string_format.h"

namespace {

constexpr float kMonsterSheetLevel = 80;

// Kept as a part of the world, so that all its materials share one flag.
struct GatherHint {
    bool shown = false;
};

/// False when the id is the hero's.
bool makeRoomFor(GameWorld& world, u64 id) {
    // Ids stay unique on the map: the former unit is removed before its successor is made. Those
    // who call this check first whatever else could stop them, since a unit that has been removed
    // doesn't come back if the new one then fails.
    Unit* const former = world.getSpFromId(id);
    if (!former) return true;
    if (former == world.getUser()) return false;
    world.removeSp(former);
    return true;
}

void introduce(GameWorld& world, Unit& unit, const UnitHead& head, u8 relation) {
    unit.setUId(head.id);
    // Takes the head's numbers for tiles. For a player they are pixels, so playerAdd sets the
    // position again afterwards.
    unit.setPosition(tileCentre(head.x, head.y));
    unit.relation = relation;
    unit.setTouchListner(&world);
    unit.setAddSpriteListner(&world);
}

void introduceFighter(GameWorld& world, UnitSprite& unit, const UnitHead& head, const FighterBody& body) {
    introduce(world, unit, head, body.relation);
    unit.getRoleShow()->changeDir(head.direction);
    unit.moveData.setSpeed(static_cast<s16>(body.speed));
    unit.setLevel(body.level);
    unit.setHP(body.hp);
    unit.setMaxHP(body.maxHp);
    unit.setMP(body.mp);
    unit.setMaxMP(body.maxMp);
}

void introducePerson(GameWorld& world, Player& player, const UnitHead& head, const FighterBody& body,
                     const PlayerInfo& looks) {
    player.setGender(looks.gender);
    introduceFighter(world, player, head, body);
    // For robots and players the key is a role id; for monsters the same field is the template,
    // and monsterAdd uses it so.
    player.setRoleId(body.key);
    player.setPlayerName(looks.name);
    player.setNation(looks.nation);
}

// The weapon's type comes separately because the two callers keep it in different places: a
// robot's in robotWeaponType, a player's in the kind of his weapon slot. The weapon itself is
// among the equipment.
void dress(Player& player, const PlayerInfo& looks, u32 weaponType, bool showFashion) {
    const std::vector<u32> items(looks.equipment.begin(), looks.equipment.end());
    player.dress(static_cast<int>(weaponType), showFashion, items);
}

void putOnMap(GameWorld& world, Unit& unit, int visibleFromMode = 3) {
    world.addSp(&unit, /*listed=*/true, worldTools::kUnitLayer);
    // A hidden unit is on the map all the same. NPCs pass 1 and the rest keep 3, so at a showMode
    // of 2 NPCs are seen while monsters, players and materials aren't.
    unit.setVisible(world.showMode >= visibleFromMode);
}

/// With his mount and his effects, and the labels last: they show all that he is by now.
void putPersonOnMap(GameWorld& world, Player& player, const FighterBody& body, const PlayerInfo& looks) {
    world.changePlayerHorse(&player, looks.horseId, looks.horseGrade);
    // Comes after the mount has been set, since the mount is switched to low resolution too.
    if (PublicConst::getInstance()->equipLimited) {
        player.changeToLowResEquip(true);
        world.changeToLowResHorse(&player, true);
    }
    putOnMap(world, player);
    showParticleEffects(player, looks);
    if (body.dead) player.toDeath();
    player.setPVPFlag(body.pvpFlag);
    player.setPlayerTitle(looks.titleId);
    player.setShowName(GameSetData::getInstance()->isPlayerInfo());
}

void keepWalking(GameWorld& world, Player& player, const UnitHead& head, const FighterBody& body, int degree) {
    // The walk starts from the player's present position, so that must be final before this is
    // called. With low synchronisation nobody is set walking from here.
    if (body.speed == 0 || store().getIsLowSynchro()) return;
    world.addMove(&player, ActPack::kWalk, player.getPosition(), head.direction, static_cast<s16>(body.speed),
                  static_cast<s16>(degree));
}

void describePlayer(Player& player, const PlayerBody& body, const PlayerInfo& looks, const User& hero) {
    // This and the feat are read from the looks, not from the body; playerAdd has copied them
    // there just before.
    player.setCertification(looks.certification);
    player.setBigWorldFeat(looks.bigWorldFeat);
    player.setplayercolor(body.nameColour);
    player.setAvatar(looks.avatar);
    player.setServerName(looks.serverName);
    player.setSameServer(looks.sameServer);
    // A tag of S1 and a name of Ann give [S1]Ann.
    player.setPlayerAllName(kxStringFormat("[{0%s}]{1%s}", looks.serverTag, looks.name));
    player.setIsInBlack(body.blacklisted);
    player.setIsSameCountry(hero.getNation() == looks.nation);
    player.setIsSameGroup(body.sameGroup);
    player.setCouplesName(looks.coupleName);
    player.setCoupleId(looks.coupleId);
    player.setLegionName(body.guildName);
}

void pointAtFirstMaterial(GameWorld& world, InteractMetiral& material) {
    constexpr int kAboveAll = 1000;
    // The exchange sets the flag and returns its former value, so just the first material in this
    // world gets the pointing hand. Later ones are told false and leave the guide as it is.
    const bool first = !std::exchange(world.part<GatherHint>().shown, true);
    material.setIsShowShouZhi(first);
    if (!first) return;
    material.addChild(worldTools::uiEffect("shouzhi"), kAboveAll);
    store().guideArrowEnabled = false;
    world.getUser()->showGuide();
}

}  // namespace

void showParticleEffects(Player& player, const PlayerInfo& looks) {
    // Slots count from 1, and an empty entry uses up its number: effects 5, 0, 7 go to slots 1 and
    // 3.
    for (int slot = 1; const u32 effect : looks.particleEffects) {
        if (effect != 0) player.createParticleEffect(static_cast<int>(effect), slot);
        ++slot;
    }
}

Npc* npcAdd(GameWorld& world, const UnitHead& head, u32 templateId, u8 relation) {
    const NpcInfo* const looks = world.getNpcMode(templateId);
    // Unlike the other makers, this one doesn't make room: an NPC that is announced again keeps
    // the unit it has, and whatever was set on it.
    if (!looks || world.getSpFromId(head.id)) return nullptr;
    Npc* const npc = Npc::initNpc();
    introduce(world, *npc, head, relation);
    npc->templateId = templateId;
    npc->setNpcName(looks->name);
    npc->setTitle(looks->title);
    npc->setShow(looks->variant, looks->modelId);
    npc->setSpriteScale(looks->scale);
    putOnMap(world, *npc, /*visibleFromMode=*/1);
    return npc;
}

Monster* monsterAdd(GameWorld& world, const UnitHead& head, const MonsterBody& body) {
    const MonsterInfo* const looks = world.getMonsterMode(body.key);
    // The looks are checked first. With an unknown template the former unit stays, because
    // makeRoomFor isn't reached.
    if (!looks || !makeRoomFor(world, head.id)) return nullptr;
    Monster* const monster = Monster::initMonster();
    introduceFighter(world, *monster, head, body);
    // The flag for the name also decides whether the monster counts as a boss; the type in its id
    // isn't consulted.
    monster->isBoss = body.alwaysShowName;
    monster->setModeId(body.key);
    monster->setUnitName(looks->name);
    monster->setTitle(looks->title);
    monster->getMonsterSprite()->setShow(looks->modelId, /*pinned=*/false, kMonsterSheetLevel);
    monster->setSpriteScale(looks->scale);
    monster->setType(body.type);
    monster->setIncidence(looks->modelId);
    monster->setUnitWType(body.wType);
    if (store().mapSubKind == map_sub_kind::kBigWorld) worldHooks::showBigWorldWinner(monster);
    if (body.alwaysShowName) monster->setShowName(true);
    putOnMap(world, *monster);
    // Death comes after the monster has been put on the map, as it does for persons in
    // putPersonOnMap.
    if (body.dead) monster->toDeath(nullptr);
    if (worldTools::isDungeonMap()) YQEventManager::getEventManager()->addMonster(monster);
    monster->setUnitCategory(body.category);
    return monster;
}

// Doesn't look for a unit with the same id, so one that is there stays beside it. Whoever wants to
// replace it makes room first, as robotAdd does. The robot stands until keepWalking is called for
// it.
Robot* placeRobot(GameWorld& world, const UnitHead& head, const FighterBody& body, const PlayerInfo& looks) {
    Robot* const robot = Robot::initRobot();
    introducePerson(world, *robot, head, body, looks);
    robot->setLegionName(looks.guildName);
    dress(*robot, looks, looks.robotWeaponType, /*showFashion=*/true);
    putPersonOnMap(world, *robot, body, looks);
    return robot;
}

Robot* robotAdd(GameWorld& world, const UnitHead& head, const FighterBody& body) {
    PlayerInfo* const looks = world.getPlayerModeByUnitId(head.id);
    if (!looks || !makeRoomFor(world, head.id)) return nullptr;
    // A robot's weapon is kept apart from its equipment. It is written into the weapon slot before
    // placeRobot, because dress takes its items from there. The looks are reached through a
    // pointer, so the change outlasts this call.
    looks->equipment[PlayerInfo::kWeaponSlot] = static_cast<u16>(looks->robotWeaponId);
    looks->slotKinds[PlayerInfo::kWeaponSlot] = static_cast<u8>(looks->robotWeaponType);
    Robot* const robot = placeRobot(world, head, body, *looks);
    // A robot's body has no angle, so it is derived from the direction; players bring their own in
    // degree.
    if (!body.dead) keepWalking(world, *robot, head, body, GameWorld::dirctionToDegree(head.direction));
    return robot;
}

Player* playerAdd(GameWorld& world, const UnitHead& head, const PlayerBody& body) {
    // Noted before the checks, so it changes even when no player is added, as when the id is the
    // hero's.
    world.lastNameColour = body.nameColour;
    PlayerInfo* const looks = world.getPlayerModeByRoleId(body.key);
    if (!looks || !makeRoomFor(world, head.id)) return nullptr;
    // The body's values replace those in the looks, and describePlayer reads them from there, so
    // this has to come before it.
    looks->certification = body.certification;
    looks->bigWorldFeat = body.bigWorldFeat;
    // The hook may be unset; then an ordinary player is made even with low synchronisation.
    const bool walksAlone = store().getIsLowSynchro() && worldHooks::initSinglePlayer;
    Player* const player = walksAlone ? worldHooks::initSinglePlayer() : Player::initPlayer();
    introducePerson(world, *player, head, body, *looks);
    // Must follow introducePerson, which has put him at the centre of a tile: an x of 640 means
    // pixel 640, not tile 640. It must also come before keepWalking, which starts from this
    // position.
    player->setPosition(head.x, head.y);
    describePlayer(*player, body, *looks, *world.getUser());
    dress(*player, *looks, looks->slotKinds[PlayerInfo::kWeaponSlot], looks->showFashion);
    putPersonOnMap(world, *player, body, *looks);

    // putPersonOnMap has already called toDeath for a dead player; this sets the figure itself as
    // dead. A dead one never walks, nor does anyone here in single mode.
    if (body.dead)
        player->getRoleShow()->setDeath();
    else if (!store().isInSingleMode())
        keepWalking(world, *player, head, body, body.degree);
    // Runs once he has been placed and his effects have been made. There may be no particle
    // manager, hence the check.
    if (YQParticleManage* const particles = player->getParticleManage()) particles->updateTargetNode();
    player->showItemQuality(looks->itemQuality, static_cast<int>(looks->itemQualityValue));
    if (worldTools::isDungeonMap()) player->setBattle(true);
    if (body.state == PlayerBody::kSits) player->changeToSitting();
    // The style that means no board has to be caught here: show would draw the plain board for it,
    // as for any style but 1.
    if (body.state == PlayerBody::kRunsStall && body.stallStyle != stallBoard::kNoBoardStyle)
        stallBoard::show(world, *player, body.stallName, body.stallStyle);
    if (worldTools::isDungeonMap() && store().dungeonVoiceChoice == 0) GameWorld::PlayDungeonSound("ENTERDUNGEON");
    return player;
}

SkillElement* tripAdd(GameWorld& world, const UnitHead& head, const TripBody& body) {
    const bool own = body.casterId == world.getUser()->getUnitId();
    // Either setting is enough to leave out the effects of others. The hero's own are shown
    // regardless.
    const bool sparing = PublicConst::getInstance()->skillLimited || GameSetData::getInstance()->getFrameQuality() != 0;
    u64 id = head.id;
    // Works on a copy of the id and marks it as a ground effect. Both the search for a former unit
    // and the new one use the marked id, so they agree even if a caller passes another type.
    EntityId::setType(id, EntityId::kGroundEffect);
    // The sparing check stands first, so that an effect which won't be shown doesn't remove a
    // former one.
    if ((!own && sparing) || !makeRoomFor(world, id)) return nullptr;
    SkillElement* const effect = SkillElement::initSkillElement(0, nullptr, &world);
    effect->setUId(id);
    effect->setIsBuff(true);
    effect->setShow(0, body.effect, 0);
    effect->setPosition(tileCentre(head.x, head.y));
    // Added directly and not through putOnMap, so showMode has no say in whether the effect is
    // visible.
    world.addSp(effect, /*listed=*/true, worldTools::kUnitLayer);
    if (own && body.sound != 0) GameSoundSystem::getInstance()->playSkillEffect(body.sound);
    // One without speed is complete here; the rest concerns only those that travel.
    if (body.range == 0) return effect;
    // Tiles a second become pixels a second: a range of 3 gives 3 * kTileSize. The target serves
    // only for the direction, from the effect's own position to the centre of the target's tile,
    // so the position must be set before.
    effect->moveData.setSpeed(static_cast<s16>(body.range * kTileSize));
    effect->moveData.setDegree(
        worldTools::degreeTowards(effect->getPosition(), tileCentre(body.targetX, body.targetY)));
    effect->moveData.moving = true;
    return effect;
}

InteractMetiral* materialAdd(GameWorld& world, const UnitHead& head, const MaterialBody& body) {
    // The body brings the whole appearance, so there are no looks to miss: the only refusal is for
    // the hero's id.
    if (!makeRoomFor(world, head.id)) return nullptr;
    InteractMetiral* const material = InteractMetiral::initInteractMetiral();
    introduce(world, *material, head, /*relation=*/1);
    material->setInteractName(body.name);
    material->setAniType(static_cast<s8>(body.kind));
    material->setShow(body.model, body.quality);
    material->setInteractDis(body.caption);
    material->setModeId(body.templateId);
    // Tenths become seconds, 25 giving 2.5; dividing by a float keeps the fraction.
    material->setInteractTime(body.gatherTenths / 10.0f);
    material->entries = body.entries;
    putOnMap(world, *material);
    if (body.kind == InteractMetiral::kLocking) material->setAction(0);
    if (worldTools::isDungeonMap()) YQEventManager::getEventManager()->setMetiral(material);
    material->setShowName(true);
    // Only this dungeon teaches gathering, and it does so after the material is on the map, since
    // the hand is attached to it.
    if (store().mapInstance == map_instance::kFirstDungeon) pointAtFirstMaterial(world, *material);
    return material;
}
