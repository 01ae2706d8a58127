/*
 * Decodes the notice as a list with a u32 count, each entry through EquipInfo::read.
 */
#include "Classes/net/records/items/equip_change_notify.h"

#include "Classes/net/records/wire_fields.h"

void EquipChangeNotify::EquipInfo::read(NetDataPackage* package) { readFields(package, itemId, icon, name, quality); }

void EquipChangeNotify::read(NetDataPackage* package) { readList<u32>(package, equips); }
