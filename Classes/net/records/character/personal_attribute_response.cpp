#include "Classes/net/records/character/personal_attribute_response.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"

void PersonalAttributeResponse::read(NetDataPackage* package) {
    const u32 before = fightPower;
    readFields(package, guildName, extra, exp, maxExp, maxHp, maxMp, level, fightPower, power, agility, intelligence,
               spirit, physicalAttackMin, physicalAttackMax, magicAttackMin, magicAttackMax, physicalDefence,
               magicDefence, physicalCrit, magicCrit, physicalPenetration, magicPenetration, critDamage, critImmunity,
               morale, toughness, speed, treatmentEffect, sinValue);
    if (package->failed()) return;
    store().fightPower = fightPower;
    store().fightPowerUp = before < fightPower;
}
