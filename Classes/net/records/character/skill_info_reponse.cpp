/*
 * Reads a skill in a full form with optional parts, or in the shorter form of the soul tree.
 */
#include "Classes/net/records/character/skill_info_reponse.h"

#include "Classes/net/records/wire_fields.h"
#include "engine/base/log.h"

void SkillInfoReponse::read(NetDataPackage* package) {
    // Clears the former skill; otherwise parts that this message omits would keep old values.
    skill = {};
    KXSKILL_INFO& s = skill;
    readFields(package, s.name, s.text2, s.text3, s.value4, s.value5, s.text6, s.value7, s.value8, s.values9, s.value10,
               s.skillType, s.values11);
    engine::logDebug("name: %s", s.name.c_str());
    for (std::vector<ServerText>& texts : s.texts12) readList<u16>(package, texts);
    readField(package, s.values13);
    s.value14 = package->popAnByte() != 0;
    readFields(package, s.skillId, s.icon, s.value15, s.value17, s.hasNext);
    // With any other value the message ends here, and hasCost stays 0 with the rest.
    if (s.hasNext != 1) return;
    readFields(package, s.text18, s.value19, s.hasCost);
    if (s.hasCost == 1) readFields(package, s.value20, s.text21, s.value22);
}

void SkillInfoReponse::soulTreeRead(NetDataPackage* package) {
    skill = {};
    KXSKILL_INFO& s = skill;
    // Skips text6 and goes from value8 straight to skillId; value16 is read only here.
    readFields(package, s.name, s.text2, s.text3, s.value4, s.value5, s.value7, s.value8, s.skillId, s.icon, s.value15,
               s.value16);
}
