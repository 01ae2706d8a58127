/*
 * Reads the skill records from the server's packages and answers simple questions about a set.
 * Each read takes its fields in the order of the package, so the order of the arguments must not
 * change.
 */
#include "Classes/combat/panels/skill_records.h"

#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"

void SkillInfo::read(NetDataPackage* package) {
    readFields(package, extra, skillId, iconId, name, level, maxLevel, canUpgrade, iconLit, requiredLevel);
}

void FastInfo::read(NetDataPackage* package) { readFields(package, slot, extra, iconId); }

void SkillSetInfo::read(NetDataPackage* package) {
    readFields(package, weaponType);
    readList<u8>(package, skills, [package](auto& row) { row.read(package); });
    readList<u8>(package, fastSkills, [package](auto& row) { row.read(package); });
}

bool SkillSetInfo::isUnlocked() const {
    const auto& states = store().weaponUnlockStates;
    // Types count from 1 and the states from 0: type 2 looks at states[1]. A type outside the list
    // counts as locked.
    return weaponType >= 1 && weaponType <= states.size() && states[weaponType - 1] == 1;
}

const SkillInfo* SkillSetInfo::skillAt(int position) const {
    // The pointer leads into skills, so it must not be kept across a change of that list.
    return position >= 0 && position < std::ssize(skills) && skills[position].skillId != 0 ? &skills[position]
                                                                                           : nullptr;
}

void SkillDetailInfo::read(NetDataPackage* package) {
    // This order differs from that of the members. The string after nextEffect is popped and
    // dropped, so that nextValue starts at the right place.
    readFields(package, currentEffect, description, currentValue, currentTime, nextEffect);
    package->popString();
    readFields(package, nextValue, nextTime, needValue, haveValue, needLevel, haveLevel, preSkillText, preSkillLevel,
               preSkillMet, moneyCost);
}
