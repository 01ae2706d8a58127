// What changes in the looks of players who are on the map.
#include <algorithm>

#include "Classes/settings/game_set_data.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/figures/yq_particle_manage.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/stall_board.h"
#include "Classes/world/unit_bodies.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

// Calls use for the units in the world's list that pass two tests: the id is of one of the given
// types, and the object is a Player. A unit that passes only one of them is skipped.
template <class Use>
void eachPlayerOfTypes(const GameWorld& world, std::initializer_list<u8> types, Use use) {
    for (const auto& unit : world.getAllSprite()) {
        if (std::find(types.begin(), types.end(), EntityId::getType(unit->getUnitId())) == types.end()) continue;
        if (auto* const player = dynamic_cast<Player*>(unit.get())) use(*player);
    }
}

/// Returns the slots that the message names.
std::vector<u8> readWornItems(NetDataPackage& package, PlayerInfo& looks) {
    // Both arrays start from zero, so a slot that the message leaves out reads 0 in the record
    // instead of keeping its old item.
    looks.equipment = {};
    looks.slotKinds = {};
    std::vector<u8> slots;
    // The count comes from the message, so the failure check is needed as well: a cut-off message
    // that promises 200 entries ends the loop at the first failed read.
    for (u8 left = package.popAnByte(); left > 0 && !package.failed(); --left) {
        const u8 slot = package.popAnByte();
        const u8 kind = package.popAnByte();
        package.popU16();
        const u16 item = package.popU16();
        package.popU32();
        // This check has to wait until the whole entry is read. An entry takes 1 + 1 + 2 + 2 + 4 =
        // 10 bytes, and leaving earlier would make the next one start in the middle of this one. A
        // slot out of range is dropped before it can index the arrays.
        if (slot >= PlayerInfo::kSlots) continue;
        looks.equipment[slot] = item;
        looks.slotKinds[slot] = kind;
        slots.push_back(slot);
    }
    return slots;
}

// Reads what follows the worn items in the same message, so it must run after readWornItems. The
// order of the lines is the order of the fields and can't be changed.
void readDecorations(NetDataPackage& package, PlayerInfo& looks) {
    looks.horseId = package.popU16();
    // The grade is signed: 0xFFFF on the wire becomes -1.
    looks.horseGrade = static_cast<s16>(package.popU16());
    looks.titleId = package.popU32();
    looks.guildName = package.popString();
    for (u32& effect : looks.particleEffects) effect = package.popU32();
    looks.coupleName = package.popString();
    looks.coupleId = package.popU32();
    looks.itemQuality = package.popU16();
    looks.itemQualityValue = package.popU32();
    looks.lastValue = package.popU16();
}

// Fills a copy of the known record and writes it back only when the whole message was readable, so
// a cut-off one changes neither record nor figure. A role without a record is ignored. One with a
// record but no figure on the map gets just the record updated.
void upDateEquip(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    PlayerInfo* const known = world.getPlayerModeByRoleId(roleId);
    if (!known) return;
    PlayerInfo looks = *known;
    const std::vector<u8> slots = readWornItems(package, looks);
    readDecorations(package, looks);
    if (package.failed()) return;
    *known = looks;

    Player* const player = world.getPlayerFromRoleId(roleId);
    if (!player) return;
    if (std::ranges::count(slots, PlayerInfo::kWeaponSlot))  // first: it brings clothes of its own
        player->setWeaponType(looks.slotKinds[PlayerInfo::kWeaponSlot]);
    // Goes by the slots named in the message, but takes the items from the record. If slot 3 came
    // twice, with items 10 and 20, both calls pass 20.
    for (const u8 slot : slots) player->changeEquip(slot, looks.equipment[slot]);
    world.changePlayerHorse(player, looks.horseId, looks.horseGrade);
    player->setLegionName(looks.guildName);
    player->setCouplesName(looks.coupleName);
    player->setCoupleId(looks.coupleId);
    player->setPlayerTitle(looks.titleId);
    showParticleEffects(*player, looks);
    // The hero is left out: the setting that hides players' names must not hide his own here.
    if (roleId != ownRoleId()) player->setShowName(GameSetData::getInstance()->isPlayerInfo());
}

void onCertification(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    const u8 certification = package.popAnByte();
    if (package.failed()) return;
    // Record and figure are looked up separately, since a role may have one without the other.
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId)) looks->certification = certification;
    if (Player* const player = world.getPlayerFromRoleId(roleId)) {
        player->setCertification(certification);
        player->setShowName(true);
    }
}

void onBattlefieldFeat(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    const u32 feat = package.popU32();
    if (package.failed()) return;
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId)) looks->bigWorldFeat = feat;
    // For the hero an unchanged feat ends the work here, so that his icon isn't set again. His
    // record has been written by then, and the store is brought up to date before the figure.
    if (roleId == ownRoleId()) {
        if (feat == store().bigWorldFeat) return;
        store().bigWorldFeat = feat;
    }
    if (Player* const player = world.getPlayerFromRoleId(roleId)) {
        player->setBigWorldFeat(feat);
        player->setBigWorldFeatIcon();
    }
}

void onStallState(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    const u8 state = package.popAnByte();
    const u8 style = package.popAnByte();
    const PlayerName name = package.popString();
    if (package.failed()) return;
    // The hero's own figure isn't halted or posed by this message. Only the news that his stall
    // runs matters, for its name and style; other states are ignored for him.
    if (roleId == ownRoleId()) {
        if (state == PlayerBody::kRunsStall) world.AddShopName(name, style);
        return;
    }
    Player* const player = world.getPlayerFromRoleId(roleId);
    if (!player) return;
    // Halts the player before a pose is chosen, keeping the direction he faces. As the state is
    // examined only afterwards, a state that none of the branches knows still stops him.
    player->setMoveData(player->getDirection(), /*moving=*/false, 0);
    player->toWait();
    player->removeActList();
    if (state == PlayerBody::kSits) return player->changeToSitting();
    if (state != PlayerBody::kStands && state != PlayerBody::kRunsStall) return;
    // The old board goes first in both remaining cases, so a stall with a new name or style
    // replaces its board and doesn't get a second one. Someone who stands up again loses it for
    // good.
    stallBoard::remove(*player);
    player->setShowLegionName(true);
    if (state == PlayerBody::kStands)
        player->changeToWatting();
    else if (style != stallBoard::kNoBoardStyle)
        stallBoard::show(world, *player, name, style);
}

void onHorseChanged(GameWorld& world, NetDataPackage& package) {
    const u32 roleId = package.popU32();
    const u16 horseId = package.popU16();
    const auto grade = static_cast<s16>(package.popU16());
    if (package.failed()) return;
    // The lookup may give null, which changePlayerHorse accepts. The record is written even when
    // the figure keeps its horse, so it stays current for later use.
    world.changePlayerHorse(world.getPlayerFromRoleId(roleId), horseId, grade);
    if (PlayerInfo* const looks = world.getPlayerModeByRoleId(roleId)) {
        looks->horseId = horseId;
        looks->horseGrade = grade;
    }
}

void onSideChanged(GameWorld& world, NetDataPackage& package) {
    Unit* const unit = world.getSpFromId(package.popUnitId());
    auto* const player = dynamic_cast<Player*>(unit);
    const u8 relation = package.popAnByte();
    const u8 colour = package.popAnByte();
    package.popAnByte();
    // The last byte is read only when the unit is a player. For other units it stays unread, so
    // the failure check below covers just the bytes before it.
    const bool sameGroup = player && package.popAnByte() == 1;
    if (!unit || package.failed()) return;
    // The relation belongs to any unit, whereas colour and group exist only for players; hence the
    // second exit after this line.
    unit->relation = relation;
    if (!player) return;
    player->setplayercolor(colour);
    player->updateSelectEff();
    player->setIsSameGroup(sameGroup);
    player->setShowName(GameSetData::getInstance()->isPlayerInfo());
}

void onHeroNameColour(GameWorld& world, NetDataPackage& package) {
    const u8 colour = package.popAnByte();
    if (package.failed()) return;
    store().heroNameColor = colour;
    world.getUser()->setNameColor(colour);
    // Shows the name whatever the setting for player info says, so that the new colour can be
    // seen.
    world.getUser()->setShowName(true);
}

void onProtectionChanged(GameWorld& world, NetDataPackage& package) {
    Player* const player = world.getPlayerFromRoleId(package.popU32());
    const u16 flag = package.popU16();
    // The flag is read before this check because the lookup and both reads share one message;
    // nothing is changed until all of them have succeeded. The store keeps the hero's flag only.
    if (!player || package.failed()) return;
    player->setPVPFlag(flag);
    if (player == world.getUser()) store().pvpFlag = flag;
}

// Ties message codes to the handlers above. 0x6012 is listed without one.
const WorldMessages kPlayerLooksMessages{
    {0x6000, onHorseChanged},       {0x6012},
    {kEquipmentShown, upDateEquip}, {0x901F, onCertification},
    {0x9020, onStallState},         {0x9021, onBattlefieldFeat},
    {0x9400, onSideChanged},        {0x9401, onHeroNameColour},
    {0xAC00, onProtectionChanged},
};

}  // namespace

// Acts only while isShowHorse() is false, and changeToLowResHorse only while it is true, so at a
// given moment one of the two has no effect. Null is allowed, which lets callers pass on a
// lookup's result unchecked.
void GameWorld::changePlayerHorse(Player* player, u16 horseId, s16 grade) {
    if (player && !store().isShowHorse()) player->setHorseData(horseId, grade);
}

void GameWorld::changeToLowResHorse(Player* player, bool on) {
    if (player && store().isShowHorse()) player->changeToLowResHorse(on);
}

// With the setting off, the hero and the player he has targeted still show their names. Without a
// target the last comparison is simply false.
void GameWorld::resetPlayerInfoShow() {
    const bool show = GameSetData::getInstance()->isPlayerInfo();
    eachPlayerOfTypes(*this, {EntityId::kPlayer}, [&](Player& player) {
        player.setShowName(show || &player == user_ || &player == user_->getAim());
    });
    // Monsters need a loop of their own, as eachPlayerOfTypes passes on Player objects only.
    for (const auto& unit : getAllSprite())
        if (auto* const monster = dynamic_cast<Monster*>(unit.get())) monster->showSideFlag();
}

void GameWorld::resetPlayerEquipShow() {
    eachPlayerOfTypes(*this, {EntityId::kPlayer, EntityId::kRobot}, [](Player& player) { player.refreshEquip(); });
}

void GameWorld::updateParticleEffectTargetNode() {
    // A player without a particle manager is skipped.
    eachPlayerOfTypes(*this, {EntityId::kPlayer, EntityId::kOtherPlayer}, [](Player& player) {
        if (YQParticleManage* const particles = player.getParticleManage()) particles->updateTargetNode();
    });
}
