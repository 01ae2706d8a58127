/*
 * Fills a quick slot from a package and keeps its cooldown; the fields must be read in the order
 * in which they were sent.
 */
#include "Classes/items/item_fast.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"

void ItemFast::readFast(NetDataPackage* package) {
    setAvailable(package->popAnByte() != 0);
    readFields(package, id, unitId, pictureId);
    // Integer division drops the remainder: 125 gives 12.
    const u32 totalSeconds = package->popU32() / 10;
    const u32 secondsLeft = package->popU32() / 10;
    setTotalCD(static_cast<float>(totalSeconds));
    setCdNow(CoolDown::told(secondsLeft));
    channelTime = static_cast<float>(package->popU32());
}

void ItemFast::upDateCd(float seconds) {
    setCdNow(CoolDown::told(seconds));
    // Keeps the total from falling below what is left: a total of 10 becomes 15 when 15 is told.
    setTotalCD(std::max(getTotalCD(), seconds));
}

engine::Sprite* ItemFast::getIcon() const {
    return UIResourcesManage::spriteWithFile("item/" + std::to_string(pictureId) + ".png");
}
