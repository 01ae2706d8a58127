#pragma once

#include "Classes/net/message.h"
#include "Classes/net/records/player_name.h"

/// The hero's own figures. The player store keeps the last ones.
class PersonalAttributeResponse : public Response {
  public:
    PersonalAttributeResponse() : Response(0x3501) {}
    void read(NetDataPackage* package) override;

    PlayerName guildName;
    u32 extra = 0;
    s64 exp = 0;
    s64 maxExp = 0;  // of the next level
    u32 maxHp = 0;
    u32 maxMp = 0;
    u16 level = 0;
    u32 fightPower = 0;
    u16 power = 0;
    u16 agility = 0;
    u16 intelligence = 0;
    u16 spirit = 0;
    u32 physicalAttackMin = 0;
    u32 physicalAttackMax = 0;
    u32 magicAttackMin = 0;
    u32 magicAttackMax = 0;
    u32 physicalDefence = 0;
    u32 magicDefence = 0;
    // Hundredths of a percent, down to toughness.
    u16 physicalCrit = 0;
    u16 magicCrit = 0;
    u32 physicalPenetration = 0;
    u32 magicPenetration = 0;
    u32 critDamage = 0;
    u32 critImmunity = 0;
    u32 morale = 0;
    u32 toughness = 0;
    u16 speed = 0;
    u32 treatmentEffect = 0;  // hundredths of a percent
    u32 sinValue = 0;         // colours the hero's name
};
