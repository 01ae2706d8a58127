/*
 * Fills the records of the cube, its realms and its shop from the server's packets. Each read
 * takes the fields in the order of the packet, which differs from that of the declarations, so
 * moving one shifts the meaning of those after it.
 */
#include "Classes/growth/cube/magic_cube_data.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"

namespace {

/// Signed: one that has gone by may be below 0.
CoolDown readTime(NetDataPackage* package) { return CoolDown::told(static_cast<s32>(package->popU32())); }

}  // namespace

void MagicAttribute::read(NetDataPackage* package) { readFields(package, name, value); }

void MagicCubeData::read(NetDataPackage* package) {
    readFields(package, materialCount, currentCubeLv, cubeExp, cubeMaxExp, needCoins, needMaterial, mijingCount,
               mijingTimeLeft, shopCount);
    shopTimeLeft = readTime(package);
    readList<u8>(package, attributes);
    readField(package, curLhcount);
    readList<u8>(package, nextAttributes);
    readFields(package, itemId, itemQuality, itemIcon);
}

float MagicCubeData::expPercent() const {
    // The 100.0 comes first so that the sum is done in floating point: 50 of 200 gives 25, where
    // whole numbers would divide to 0. Values outside the range are cut to 0 or 100, and a maximum
    // of 0 counts as full.
    return cubeMaxExp > 0 ? static_cast<float>(std::clamp(100.0 * cubeExp / cubeMaxExp, 0.0, 100.0)) : 100;
}

void MagicMijingData::read(NetDataPackage* package) {
    readFields(package, mijingId, mijingType, name, iconId);
    timeLeft = readTime(package);
    readField(package, showLv);
}

void MagicCubeMijingUIData::read(NetDataPackage* package) {
    readField(package, soulCount);
    readList<u8>(package, mijingList);
    readFields(package, lhspTotal, itemId, itemIcon, itemQuality);
}

void MagicCubeShopItemData::readItem(NetDataPackage* package) {
    readFields(package, itemIndex, itemId, itemNum, itemPrice, cashType, itemIcon, itemNum_Have, itemName, itemDis,
               itemQuality);
}

void MagicCubeShopData::readShopData(NetDataPackage* package) {
    shopSecond = readTime(package);
    readField(package, refressTimes);
    // The reader is given here because a good has readItem() and no read().
    readList<u8>(package, shopItems, [package](MagicCubeShopItemData& good) { good.readItem(package); });
    readField(package, onceyuanbao);
}
