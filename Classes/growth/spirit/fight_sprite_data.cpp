/*
 * Reads the war spirit's forms and skills from the server's packages and answers what a form has
 * reached. The fields are read in the order in which they were sent, so the argument lists mustn't
 * be reordered.
 */
#include "Classes/growth/spirit/fight_sprite_data.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"

void FightSpriteSkill::read(NetDataPackage* package) {
    readField(package, index);
    readUpgrade(package);
    readField(package, costItemIcon);
}

void FightSpriteSkill::readAsMain(NetDataPackage* package) {
    // Read only to move past it; otherwise the name and all that follows would be read from the
    // wrong place.
    u32 unused = 0;
    readFields(package, needStage, needStar, skillId, level, iconId, unused, name, desc, curEffect, nextEffect, param2,
               param1);
    isMain = true;
}

void FightSpriteSkill::readUpgrade(NetDataPackage* package) {
    readFields(package, needStage, needStar, skillId, level, iconId, param1, name, desc, curEffect, nextEffect,
               needProgress, costItemId, costItemName, costItemQuality, costItemCount);
}

void FightSpriteUIData::read(NetDataPackage* package) {
    readFields(package, stage, maxStar, star, exp, expMax, costItemId, costItemName, costItemIcon, costItemCount,
               ownedCount, flag, successRate);
    mainSkill.readAsMain(package);
    readList<u8>(package, skills);
}

FightSpriteSkill* FightSpriteUIData::skillAt(int slot) {
    if (slot == kMainSlot) return &mainSkill;
    const auto found = std::ranges::find(skills, slot, &FightSpriteSkill::index);
    return found == skills.end() ? nullptr : &*found;
}

// The star counts only within the same stage: stage 3 with star 1 satisfies a need of stage 2 with
// star 8.
bool FightSpriteUIData::hasReached(const FightSpriteSkill& skill) const {
    return stage > skill.needStage || (stage == skill.needStage && star >= skill.needStar);
}

// A learned skill is never locked. One at level 0 is, if the form is at stage 2, star 5, which is
// progress 15, and 20 are needed.
bool FightSpriteUIData::isLocked(const FightSpriteSkill& skill) const {
    return skill.level == 0 && (progress() < skill.needProgress || skill.costItemId == 0);
}

void sFightSpriteBBTData::read(NetDataPackage* package) { readFields(package, id, needCount, bonus); }
