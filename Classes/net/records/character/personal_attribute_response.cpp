/*
 * Reads all the figures in one run. The order must match the message and the widths come from the
 * members: a type changed in the header shifts every later figure.
 */
#include "Classes/net/records/character/personal_attribute_response.h"

#include "Classes/net/records/wire_fields.h"

void PersonalAttributeResponse::read(NetDataPackage* package) {
    readFields(package, guildName, extra, exp, maxExp, maxHp, maxMp, level, fightPower, power, agility, intelligence,
               spirit, physicalAttackMin, physicalAttackMax, magicAttackMin, magicAttackMax, physicalDefence,
               magicDefence, physicalCrit, magicCrit, physicalPenetration, magicPenetration, critDamage, critImmunity,
               morale, toughness, speed, treatmentEffect, sinValue);
}
