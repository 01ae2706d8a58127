// Reading the bodies of units; unit_makers.cpp makes the units.
#include "Classes/world/unit_bodies.h"

#include "Classes/store/entity_id.h"
#include "Classes/store/user_data.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "Classes/world/world_tools.h"
#include "kxtek/net/net_data_package.h"

namespace {

// A robot's body ends here, while a monster's has three more bytes, which readMonsterBody takes.
// Robots have the name flag on the wire as well, so it must be read even though robotAdd takes
// only the FighterBody.
MonsterBody readMonsterOrRobot(NetDataPackage& package) {
    MonsterBody body;
    body.read(package);
    body.dead = package.popAnByte() == 1;
    body.alwaysShowName = package.popAnByte() == 1;
    return body;
}

MonsterBody readMonsterBody(NetDataPackage& package) {
    MonsterBody body = readMonsterOrRobot(package);
    body.type = package.popAnByte();
    body.wType = package.popAnByte();
    body.category = package.popAnByte();
    return body;
}

// The order of the pops is the layout of the message. The value that is popped and dropped must
// stay, or each later field would be read from the wrong place.
PlayerBody readPlayerBody(NetDataPackage& package) {
    PlayerBody body;
    body.read(package);
    body.nameColour = package.popAnByte();
    body.degree = static_cast<s16>(package.popU16());
    body.dead = package.popAnByte() == 1;
    package.popAnByte();
    body.sameGroup = package.popAnByte() == 1;
    body.guildName = package.popString();
    body.certification = package.popAnByte();
    body.bigWorldFeat = package.popU32();
    body.state = package.popAnByte();
    body.stallStyle = package.popAnByte();
    body.stallName = package.popString();
    body.blacklisted = package.popAnByte() != 0;
    return body;
}

// The initialisers in braces run from left to right, so the pops follow the wire. The casts give
// back the sign: 0xFFFF becomes -1.
TripBody readTripBody(NetDataPackage& package) {
    return {.sound = package.popU16(),
            .effect = package.popU16(),
            .casterId = package.popUnitId(),
            .range = static_cast<s16>(package.popU16()),
            .targetX = static_cast<s16>(package.popU16()),
            .targetY = static_cast<s16>(package.popU16())};
}

MaterialBody readMaterialBody(NetDataPackage& package) {
    MaterialBody body;
    body.name = package.popString();
    package.popU16();
    body.model = package.popU16();
    body.quality = package.popAnByte();
    body.caption = package.popString();
    body.gatherTenths = package.popU16();
    package.popU32();
    body.templateId = package.popU32();
    body.kind = package.popAnByte();
    // Only this kind has a list behind it; for the others the body ends with the kind.
    if (body.kind == InteractMetiral::kStocked) body.entries = readMetiralEntries(package);
    return body;
}

const WorldMessages kUnitBodyMessages{
    {kSpriteAppears, parseSprite},
    {0x900F, parseSprite},
};

}  // namespace

// The 26 bytes that monsters, robots and players begin with: 4 + 1 + 2 + 4 * 4 + 2 + 1. The dead
// flag isn't among them, because players have other fields before it; each reader sets it for
// itself.
void FighterBody::read(NetDataPackage& package) {
    key = package.popU32();
    level = package.popAnByte();
    pvpFlag = package.popU16();
    hp = package.popU32();
    maxHp = package.popU32();
    mp = package.popU32();
    maxMp = package.popU32();
    speed = package.popU16();
    relation = package.popAnByte();
}

std::vector<MetiralInfo> readMetiralEntries(NetDataPackage& package) {
    // The count is one byte, so there are at most 255 entries of 8 bytes each. Three entries take
    // 1 + 3 * 8 = 25 bytes, and a count of 0 gives an empty list.
    std::vector<MetiralInfo> entries(package.popAnByte());
    for (MetiralInfo& entry : entries) entry = {package.popU32(), package.popU16(), package.popU16()};
    return entries;
}

void parseSprite(GameWorld& world, NetDataPackage& package) {
    const UnitHead head{package.popUnitId(), package.popU16(), package.popU16(), package.popAnByte()};
    package.popU32();  // the effect of its selection: units choose their rings themselves
    // The bodies are arguments, so they have been read to the end before this runs, and the check
    // for failure covers the whole message. Adding may replace a unit that has the same id, hence
    // the hero's aim is kept around it.
    const auto addWhole = [&](auto add, const auto&... body) {
        if (!package.failed()) world.getUser()->keepAimWhile(head.id, [&] { add(world, head, body...); });
    };
    switch (EntityId::getType(head.id)) {
        case EntityId::kNpc: {
            // Popped in a statement of its own: the order in which a call's arguments are
            // evaluated isn't fixed, and the two pops could change places.
            const u32 templateId = package.popU32();
            return addWhole(npcAdd, templateId, package.popAnByte());
        }
        case EntityId::kMonster:
        case EntityId::kBoss:
            return addWhole(monsterAdd, readMonsterBody(package));
        case EntityId::kRobot:
            return addWhole(robotAdd, readMonsterOrRobot(package));
        case EntityId::kPlayer:
            return addWhole(playerAdd, readPlayerBody(package));
        case EntityId::kGroundEffect:
            return addWhole(tripAdd, readTripBody(package));
        case EntityId::kMaterial:
            return addWhole(materialAdd, readMaterialBody(package));
        // A body of an unknown type can't be read, so nothing is added.
        default:
            return;
    }
}
