#pragma once

#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "Classes/units/things/interact_metiral.h"

class GameWorld;
class Monster;
class NetDataPackage;
class Npc;
class Player;
class Robot;
class SkillElement;
struct PlayerInfo;

// What the server tells of a unit that comes into view, and the units that are made of it. Scripts fill these too.

struct UnitHead {
    u64 id = 0;
    u16 x = 0;  // tiles; a player's are pixels
    u16 y = 0;
    u8 direction = 0;
};

/// Of monsters, robots and players.
struct FighterBody {
    void read(NetDataPackage& package);

    u32 key = 0;  // the template, or the role id
    u8 level = 0;
    u16 pvpFlag = 0;
    u32 hp = 0;
    u32 maxHp = 0;
    u32 mp = 0;
    u32 maxMp = 0;
    u16 speed = 0;  // 0: it stands
    u8 relation = 0;
    bool dead = false;
};

struct MonsterBody : FighterBody {
    bool alwaysShowName = false;
    u8 type = 0;
    u8 wType = 0;
    u8 category = 0;
};

struct PlayerBody : FighterBody {
    enum State : u8 { kStands = 0, kSits = 1, kRunsStall = 2 };

    u8 nameColour = 0;
    s16 degree = 0;
    bool sameGroup = false;
    PlayerName guildName;
    u8 certification = 0;
    u32 bigWorldFeat = 0;
    u8 state = kStands;
    u8 stallStyle = 0;
    PlayerName stallName;
    bool blacklisted = false;
};

/// A trap or a field of a skill.
struct TripBody {
    u16 sound = 0;
    u16 effect = 0;
    u64 casterId = 0;
    s16 range = 0;  // tiles a second; 0: it stays
    s16 targetX = 0;
    s16 targetY = 0;
};

struct MaterialBody {
    ServerText name;
    u16 model = 0;
    u8 quality = 0;
    ServerText caption;
    u16 gatherTenths = 0;  // of a second
    u32 templateId = 0;
    u8 kind = 0;
    std::vector<MetiralInfo> entries;
};

/// A count, and as many entries.
[[nodiscard]] std::vector<MetiralInfo> readMetiralEntries(NetDataPackage& package);

/// Reads one body and adds its unit. A message that is cut short adds none.
void parseSprite(GameWorld& world, NetDataPackage& package);

// Each puts its unit on the map, in place of one with the same id; an NPC that is there stays, and so does the hero.
// Null when none was added, as for a unit whose appearance the world doesn't know.
Npc* npcAdd(GameWorld& world, const UnitHead& head, u32 templateId, u8 relation);
Monster* monsterAdd(GameWorld& world, const UnitHead& head, const MonsterBody& body);
Robot* robotAdd(GameWorld& world, const UnitHead& head, const FighterBody& body);
Player* playerAdd(GameWorld& world, const UnitHead& head, const PlayerBody& body);
SkillElement* tripAdd(GameWorld& world, const UnitHead& head, const TripBody& body);
InteractMetiral* materialAdd(GameWorld& world, const UnitHead& head, const MaterialBody& body);

/// A robot with these looks, standing, beside any unit that has its id.
Robot* placeRobot(GameWorld& world, const UnitHead& head, const FighterBody& body, const PlayerInfo& looks);
void showParticleEffects(Player& player, const PlayerInfo& looks);
