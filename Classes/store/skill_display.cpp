/*
 * Fills a skill's display data from two wire forms and merges one into the other. Fields are
 * popped in the order in which they were sent, so moving a read shifts all that follow it.
 */
#include "Classes/store/skill_display.h"

#include "Classes/net/records/wire_fields.h"

namespace {

/// Tenths of a second on the wire; what is left of a second is dropped.
float wholeSeconds(NetDataPackage* package) {
    // The division is between integers: 25 gives 2 seconds, 9 gives 0.
    const int seconds = package->popU16() / 10;
    return static_cast<float>(seconds);
}

}  // namespace

void SkillDisplay::readSkillDisplay(NetDataPackage* package) {
    readFields(package, chargeTime, chargeEffect0, chargeEffect1);
    // Kept as it comes: 25 on the wire stays 25 here, while readSkillEffect makes 2 of it.
    channelTime = package->popU16();
    readFields(package, channelEffect0, channelEffect1);
    coolDownTime = wholeSeconds(package);
    coolDownLeft = wholeSeconds(package);
    readFields(package, skillEffect0, skillEffect1);
}

void SkillDisplay::readSkillEffect(NetDataPackage* package) {
    readFields(package, chargeTime, chargeEffect0, chargeEffect1);
    channelTime = wholeSeconds(package);
    readFields(package, channelEffect0, channelEffect1, chargeExtra, skillEffect0, skillEffect1, flyEffect0, flyEffect1,
               castType, targetExtra1, targetExtra2, targetsound, targetAnim);
}

void SkillDisplay::copySkillEffect(const SkillDisplay* from) {
    // readSkillEffect doesn't fill these three fields, so the slot's own values are put back after
    // the whole copy.
    const SkillDisplay kept = *this;
    *this = *from;
    coolDownTime = kept.coolDownTime;
    coolDownLeft = kept.coolDownLeft;
    effectDirection = kept.effectDirection;
}
