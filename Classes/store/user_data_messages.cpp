// The server's messages that the player store reads by itself. Values that nobody needs are popped and dropped.

#include <algorithm>
#include <memory>
#include <tuple>

#include "Classes/app/game_scene.h"
#include "Classes/map/teleport.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/items/equip_change_notify.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/store_hooks.h"
#include "Classes/store/undercity_tick_count.h"
#include "Classes/store/user_data.h"
#include "engine/base/log.h"

using engine::Ref;

namespace {

// One worn item as the server sends it. The fields are read in wire order, and a trailing word is
// popped so that the next entry starts at the right byte.
struct EquipmentEntry {
    void read(NetDataPackage* package) {
        readFields(package, part, id, value, appearance);
        package->popU32();
    }
    u8 part = 0;
    u16 id = 0;
    u16 value = 0;
    u16 appearance = 0;
};

struct WeaponState {
    void read(NetDataPackage* package) { readFields(package, weapon, state); }
    u8 weapon = 0;  // 1 to 3
    u8 state = 0;   // 1: unlocked
};

/// A list about the weapons: whatever it counts, there are no more than three.
template <class Row>
std::vector<Row> readOfWeapons(NetDataPackage* package) {
    constexpr u8 kWeapons = 3;
    std::vector<Row> rows;
    readRows(package, std::min(package->popAnByte(), kWeapons), rows);
    return rows;
}

// Turns a tuple of references, as std::tie makes it, into a tuple of copies. Without the copy, the
// saved values would change together with the fields they are meant to restore.
template <class... Fields>
std::tuple<Fields...> valuesOf(const std::tuple<Fields&...>& fields) {
    return fields;
}

bool popFlag(NetDataPackage* package) { return package->popAnByte() != 0; }

/// Positions 10 and 11 are names of two slots at the end.
unsigned slotAt(unsigned position) { return position == 10 ? 23 : position == 11 ? 22 : position; }

void readPairs(NetDataPackage* package, std::vector<u16>& first, std::vector<u16>& second) {
    first.clear();
    second.clear();
    // The two lists grow in step, so equal indexes belong together. The check for failure ends the
    // loop early when a short package announces a large count.
    for (u16 left = package->popU16(); left > 0 && !package->failed(); --left) {
        first.push_back(package->popU16());
        second.push_back(package->popU16());
    }
}

void readSitArea(NetDataPackage* package, OfMapEntry& entry) {
    readField(package, entry.sitAreaFlag);
    // With flag 0 the message has no further sit fields. Popping them anyway would shift
    // everything that follows in the map entry.
    if (!entry.sitAreaFlag) return;
    readFields(package, entry.sitAreaTileX, entry.sitAreaTileY, entry.sitAreaRadius);
    package->popU32();
}

/// Answers the level of the resources that the map needs.
u32 readMapEntry(NetDataPackage* package, OfMapEntry& entry) {
    // The reads follow the order of the message exactly, including the byte that is dropped after
    // the tile. Moving one line misreads all later fields.
    readField(package, entry.unitId);
    entry.enterTile.x = package->popU16();
    entry.enterTile.y = package->popU16();
    package->popAnByte();
    entry.mapPkAllowed = popFlag(package);
    readFields(package, entry.lowSynchro, entry.mapKind, entry.mapId, entry.mapResId, entry.mapMusicId, entry.mapName);
    readPairs(package, entry.monsterPreloadTemplates, entry.monsterPreloadResIds);
    readPairs(package, entry.preloadList2First, entry.preloadList2Second);
    readList<u16>(package, entry.nextMaps);
    readList<u16>(package, entry.flyPoints);
    readField(package, entry.tipsType);
    entry.showHorse = package->popU32() != 0;
    // Not a part of the entry: it is handed back so that enterMapProcess can work out which packs
    // are missing.
    const u32 resourceLevel = package->popU32();
    readFields(package, entry.lineId, entry.lineName);
    readList<u16>(package, entry.teleports, [package](Ref<Teleport>& gate) {
        // The list holds references, so each place needs its own Teleport before the packet can be
        // read into it.
        gate = Teleport::node();
        gate->readPacket(package);
    });
    entry.mapSubKind = package->popAnByte();
    readField(package, entry.mapInstance);
    readSitArea(package, entry);
    readFields(package, entry.mapVariant, entry.outsideLine, entry.outsideMapId, entry.outsideTileX,
               entry.outsideTileY);
    return resourceLevel;
}

}  // namespace

void FlyPoint::read(NetDataPackage* package) { readFields(package, id, x, y, toX, toY); }

void NEXT_MAP::read(NetDataPackage* package) {
    readFields(package, mapId, kind, name);
    readList<u16>(package, exits, [package](engine::Point& tile) {
        tile.x = package->popU16();
        tile.y = package->popU16();
    });
    engine::logDebug("pNum========%d", static_cast<int>(exits.size()));
}

void sitItemData::read(NetDataPackage* package) {
    readFields(package, templateId, iconId, quality, value1, text1, text2, minLevel, value2, maxLevel, value3, value4,
               value5);
}

// ---- Role data ----

/// It may come in the middle of a map, and without a new login: what those end stays.
void UserData::forgetWithRoleData() {
    isFollowLeader = false;
    compareRecord.reset();
    wizardMatched = wizardMatching = false;
    wizardMatchStart = wizardMatchEnd = 0;
    limitedOfferFlag = haveSitRequested = teamTrackHidden = worldMapDungeonInfo = false;
    mainFuncPanelLongTouch = guideArrowEnabled = true;
}

/// It is read into a store of its own first: role data that is cut short changes nothing.
void UserData::fileProcess(NetDataPackage* package) {
    // Runs twice with the same steps, first on a throwaway store and then on this one. Anything
    // that must happen once per login belongs after it, as beginGame does.
    const auto readInto = [](UserData& role, NetDataPackage* from) {
        readFields(from, role.name, role.gender, role.nation, role.roleByte3, role.level, role.exp, role.maxExp,
                   role.hp, role.maxHp, role.mp, role.maxMp);
        role.speed = from->popAnByte();
        role.speedFactor = from->popAnByte();
        readFields(from, role.money, role.coupon, role.crystal, role.diamond, role.score, role.guildId, role.guildName,
                   role.guildPost, role.guildRights);
        from->popString();
        from->popAnByte();
        role.readEquipment(from);
        role.readFastBar(from);
        readFields(from, role.power, role.maxPower);
        // The current value may not exceed the maximum, so both must have been read by now.
        role.power = std::min(role.power, role.maxPower);
        from->popU16();
        from->popU16();
        readField(from, role.guideTag);
        from->popU32();
        readFields(from, role.avator, role.roleTimeValue, role.pkMode);
        // Zero means the default of 20, and larger values stop at 60: 0 gives 20, 45 stays 45, 90
        // gives 60.
        role.roleTimeValue = role.roleTimeValue == 0 ? 20 : std::min(role.roleTimeValue, 60u);
        // Must come before clientPKMode is derived below, so that a player of level 1 starts with
        // it false whatever mode was sent.
        if (role.level == 1) {
            role.pkMode = 0;
            role.tempBagNew = false;
        }
        role.readHeadFunc(from);
        readList<u16>(from, role.funcUnlockCache.toolBarFuncs);
        role.showFashion = popFlag(from);
        role.clientPKMode = role.pkMode == 1;
        // Needs role.level, which was read above, to decide which weapons are still out of reach.
        role.readWeaponUnlock(from);
        // The award comes in two halves here, with the enhance value between them. In readAward
        // the halves follow each other directly, which is why they are separate methods.
        role.readAwardHead(from);
        readField(from, role.equipEnhanceValue);
        role.readAwardTexts(from);
        readField(from, role.age);
        role.certification = from->popAnByte();
        readField(from, role.playerTitle);
        role.stallOpen = popFlag(from);
        readFields(from, role.stallStyle, role.bigWorldFeat);
        role.stallTimeLeft = CoolDown::told(from->popU32());
        readFields(from, role.stallName, role.sitTimes);
        role.sitFree = popFlag(from);
        readFields(from, role.firstRechargeOffer, role.pkValue, role.pkModeRaw, role.namePrefix, role.loginReward);
    };
    // The copy has to be made before the trial read uses up the package. The second read then
    // starts from the beginning.
    const auto again = NetDataPackage::packWithPackage(package, NetDataPackage::kBodyCopy);
    readInto(*std::make_unique<UserData>(), package);
    // Up to here this store is untouched, so leaving now keeps the former role data whole.
    if (package->failed()) return engine::logWarning("the role data ends in the middle");
    forgetWithRoleData();
    readInto(*this, again.get());
    beginGame();
}

void UserData::readEquipment(NetDataPackage* package) {
    std::vector<EquipmentEntry> entries;
    readList<u8>(package, entries);
    equipArray.fill(0);  // he may have taken things off while the link was broken
    for (const EquipmentEntry& entry : entries) {
        // Parts beyond the array are skipped, while the rest of the list still counts. Only the
        // appearance is kept for each part.
        if (entry.part < equipArray.size()) equipArray[entry.part] = entry.appearance;
        // Part 1 also sets the weapon type, from the low byte of its id.
        if (entry.part == 1) weaponType = static_cast<u8>(entry.id);
    }
}

// Empties the bar and fills it from the message. The payload depends on the kind: a skill reads
// itself, kind 3 has three bytes to drop, and other kinds have nothing after the position. A wrong
// length here would shift every later entry and the role data behind it.
void UserData::readFastBar(NetDataPackage* package) {
    clearFast();
    const u8 count = package->popAnByte();
    engine::logDebug("fastNum=%d", count);
    for (u8 i = 0; i < count && !package->failed(); ++i) {
        const u8 kind = package->popAnByte();
        const u8 position = package->popAnByte();
        engine::logDebug("fastType=%d,fastPos=%d", kind, position);
        if (kind == Fast::kSkill) {
            const auto skill = Ref<SkillFast>::adopt(new SkillFast);
            skill->readFast(package);
            skill->setIsFightSprite(position == 9);
            // A skill that was cut short is not placed. Position 10 lands in slot 23 and position
            // 11 in slot 22, others keep their number.
            if (!package->failed()) setFast(skill, slotAt(position));
        } else if (kind == 3) {
            package->popAnByte();
            package->popU16();
        }
    }
}

void UserData::readHeadFunc(NetDataPackage* package) { readList<u16>(package, funcUnlockCache.headFuncs); }

/// What the server and other parts have to hear when a game begins.
void UserData::beginGame() {
    // The flag is true from level 11 on; level 10 still gives false.
    saveStartAutoFightFlag(level > 10);
    GameScene::initFunction();
    KXSenderHandler::loadOHSet();
    KXSenderHandler::sendIsUseTouchWheel(GameSetData::getInstance()->isTouchWheel());
    hooks::forgetChat();
    hooks::forgetGuild();
}

// Works in two ways. With a package it reads the level needed for each weapon and the weapons'
// states. Without one it only compares the level again, so that weapons marked -1 (level too low)
// become 0 once weaponUnlockLevel is reached. State 1 is left alone in both cases.
void UserData::readWeaponUnlock(NetDataPackage* package) {
    if (!package) {
        if (level >= weaponUnlockLevel) std::replace(weaponUnlockStates.begin(), weaponUnlockStates.end(), -1, 0);
        return;
    }
    auto levels = readOfWeapons<u16>(package);
    const auto weapons = readOfWeapons<WeaponState>(package);
    // Both lists are read before this check, so a broken message changes neither the states nor
    // the levels.
    if (package->failed()) return;
    // Remembers how many levels were really sent, because resize pads the list with zeros. Only
    // that many states may be turned to -1 below.
    const auto known = std::ssize(levels);
    levels.resize(weaponUnlockStates.size());

    std::size_t unlocked = 0;
    for (const WeaponState& entry : weapons) {
        if (entry.weapon < 1 || entry.weapon > weaponUnlockStates.size()) continue;
        weaponUnlockStates[entry.weapon - 1u] = entry.state;
        if (entry.state == 1) ++unlocked;
    }
    // The number of unlocked weapons serves as the index of the next one. With levels 10, 20, 30
    // and one weapon unlocked, the unlock level is 20 and the next one 30. An index past the end
    // gives -1, which means there is none.
    const auto levelAt = [&](std::size_t index) { return index < levels.size() ? levels[index] : -1; };
    weaponUnlockLevel = levelAt(unlocked);
    weaponUnlockNextLevel = levelAt(unlocked + 1);
    // At level 15 with an unlock level of 20, the known weapons in state 0 become -1. The call
    // without a package turns them back later.
    if (level < weaponUnlockLevel) std::replace(weaponUnlockStates.begin(), weaponUnlockStates.begin() + known, 0, -1);
}

void UserData::readAward(NetDataPackage* package) {
    // Ties the eight award fields together, so that one assignment can put them all back when the
    // package ends early.
    auto award = std::tie(nextAwardPrevLevel, nextAwardKind, nextAwardLevel, nextAwardValue1, nextAwardValue2,
                          nextAwardType, nextAwardText, nextAwardItems);
    const auto former = valuesOf(award);
    readAwardHead(package);
    readAwardTexts(package);
    if (package->failed()) award = former;
}

void UserData::readAwardHead(NetDataPackage* package) {
    // The old level moves to nextAwardPrevLevel before the new one is read. When kind 0 ends the
    // head here, both hold the same level.
    nextAwardPrevLevel = nextAwardLevel;
    nextAwardKind = package->popAnByte();
    if (nextAwardKind == 0) return;
    nextAwardLevel = package->popU16();
    readFields(package, nextAwardValue1, nextAwardValue2);
}

void UserData::readAwardTexts(NetDataPackage* package) {
    // Which fields follow depends on the kind read by readAwardHead: 1 and 5 bring a type and a
    // text, 4 brings items, and other kinds bring nothing. The head must therefore be read first.
    if (nextAwardKind == 1 || nextAwardKind == 5) readFields(package, nextAwardType, nextAwardText);
    if (nextAwardKind == 4) readField(package, nextAwardItems);
}

// ---- The map ----

bool UserData::enterMapProcess(NetDataPackage* package) {
    // The entry is read aside, and the store changes only once it is complete. The answer is false
    // both for a package that was cut short and for a map whose packs are missing, but in the
    // second case the new entry is already in place.
    OfMapEntry entry;
    const u32 resourceLevel = readMapEntry(package, entry);
    if (package->failed()) {
        engine::logWarning("the data of map %d ends in the middle", entry.mapId);
        return false;
    }
    // The old gates must leave the scene while the list still holds them; the assignment below
    // replaces that list.
    for (const Ref<Teleport>& gate : teleports) gate->removeFromParent();
    // Replaces only the map part of the store. The role data in the same object stays as it is.
    static_cast<OfMapEntry&>(*this) = std::move(entry);
    // The grid is derived from flyPoints and has to be rebuilt with every map. If two points share
    // a tile, the later one wins.
    flyPointGrid_.clear();
    for (const FlyPoint& point : flyPoints) flyPointGrid_[gridKey(point.x, point.y)] = point;
    if (mapKind == map_kind::kField) setCurUndercityTickCount(UndercityTickCount::kStopped);
    engine::logDebug("current map:%s", mapName.c_str());
    // The cap comes before the cast because a huge unsigned value would turn negative and ask for
    // the two lowest packs only. 0xFFFFFFFF becomes 65535, which asks for all four.
    return !getSlicedDownloadScene(static_cast<int>(std::min(resourceLevel, 0xFFFFu)));
}

// ---- Smaller messages ----

void UserData::dazuoSave(NetDataPackage* package) {
    // All values go into locals first, so a message that fails halfway leaves the former sit data
    // as it was.
    u8 unused = 0, stones = 0, stonesUsed = 0, tip = 0;
    u16 unusedToo = 0;
    u32 times = 0;
    std::vector<sitItemData> items;
    // The unused names take their place in the list only to keep the reading position right;
    // unusedToo is filled twice.
    readFields(package, unused, stones, unusedToo, times, unusedToo, stonesUsed);
    readList<u32>(package, items);
    readField(package, tip);
    if (package->failed()) return;
    sitStoneMax = stones;
    sitTimes = times;
    sitStoneUsed = stonesUsed;
    sitItems = std::move(items);
    sitTip = tip;
}

void UserData::challengeMissionProcess(NetDataPackage* package) {
    setChallengeButton(true);
    u32 next = 0;
    readList<u8>(package, challengeMissions, [&](_ChallengeMission& mission) {
        // The index is not sent. It is the place in the list, counted from 0.
        mission.index = next++;
        readFields(package, mission.text1, mission.text2, mission.kind, mission.value1, mission.value2, mission.value3,
                   mission.value4);
        readList<u8>(package, mission.rewards, [package](_UCRewardItem& reward) {
            readFields(package, reward.value1, reward.value2, reward.value3, reward.value4, reward.value5, reward.text);
        });
    });
}

void UserData::setEquipChangeNotifyData(NetDataPackage* package) { readWhole(package, equipChangeNotify); }

void UserData::setBackLogData(NetDataPackage* package) {
    // Each row is one value of a message: how wide it is there, and where it goes. Three bytes share a word.
    constexpr int kWhole = -1;
    // Rows with the same code are read in table order, so they must stand in the order of the
    // message: 0x611D has a whole word first and then one byte.
    static constexpr struct {
        u16 code;
        int bytes;
        std::size_t word;
        int shift;
    } kValues[] = {
        {0x611D, 4, 0, kWhole}, {0x611D, 1, 16, 0},      {0x3316, 4, 1, kWhole},  {0x7416, 4, 2, kWhole},
        {0x272E, 4, 4, kWhole}, {0x5609, 4, 5, kWhole},  {0xD06C, 4, 6, kWhole},  {0xD06A, 4, 7, kWhole},
        {0xD06B, 4, 8, kWhole}, {0x3871, 4, 9, kWhole},  {0x3C10, 1, 13, kWhole}, {0x332C, 1, 16, 8},
        {0x742C, 1, 16, 16},    {0x531D, 4, 17, kWhole},
    };
    if (package->getResult() != 0) return;
    const u16 code = package->getType();
    for (const auto& row : kValues) {
        // The loop goes on after a match, since one message may fill several rows. If a later
        // value is missing, the earlier ones stay stored.
        if (row.code != code) continue;
        const u32 value = row.bytes == 4 ? package->popU32() : package->popAnByte();
        if (package->failed()) return;
        u32& word = backLogData[row.word];
        // A packed byte replaces only its own eight bits. With shift 8 and value 5, 0x00030201
        // becomes 0x00030501. Rows with kWhole overwrite the full word.
        word = row.shift == kWhole ? value : (word & ~(0xFFu << row.shift)) | value << row.shift;
    }
}
