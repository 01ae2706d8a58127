/*
 * Reads four leading values, then a u32 list of entries with a text in the middle of their
 * numbers.
 */
#include "Classes/net/records/character/fight_sprite_skill_response.h"

#include "Classes/net/records/wire_fields.h"

void FightSpriteTData::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, text, value4, value5, value6, value7, value8);
}

void FightSpriteSkillResponse::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, value4);
    readList<u32>(package, skills);
}
