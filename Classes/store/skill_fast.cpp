/*
 * Reads a skill's quick slot from a package, runs its cooldown and makes its icons. readFast takes
 * the general part itself and leaves the rest to SkillShow and SkillDisplay, in wire order.
 */
#include "Classes/store/skill_fast.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "kxtek/base/string_format.h"

namespace {

engine::Sprite* picture(const char* path, int number) {
    return UIResourcesManage::spriteWithFile(kxStringFormat(path, number));
}

}  // namespace

void SkillShow::readSkillShow(NetDataPackage* package) { readFields(package, lv, name, icon); }

void SkillFast::upDateCd(float seconds) {
    setCdNow(CoolDown::told(seconds));
    // The total is never less than what is left: for a skill of 5 seconds, 8 told give a total of
    // 8, and 3 told give 5.
    setTotalCD(std::max(seconds, display.coolDownTime));
}

void SkillFast::readFast(NetDataPackage* package) {
    setType(kSkill);
    setAvailable(package->popAnByte() != 0);
    readField(package, id);
    show.readSkillShow(package);
    readFields(package, castable, targetType, targetRange, effectType);
    // One byte each on the wire but floats here, so they are popped by hand.
    size.w = package->popAnByte();
    size.h = package->popAnByte();
    display.readSkillDisplay(package);
    readFields(package, num, mp, hpCost, display.flyEffect0, display.flyEffect1, display.castType);
    // Must follow readSkillDisplay, which has just brought both times.
    setCdNow(CoolDown::told(display.coolDownLeft));
    setTotalCD(display.coolDownTime);
}

engine::Sprite* SkillFast::getIcon() const { return picture("skillicon/{0%d}.png", show.icon); }
// The other form has its own number in the same folder: icon 12 becomes 10012.
engine::Sprite* SkillFast::getIcon2() const { return picture("skillicon/{0%d}.png", show.icon + 10000); }
engine::Sprite* SkillFast::getUnuseIcon() const { return picture("skillicongray/{0%d}.png", show.icon); }
