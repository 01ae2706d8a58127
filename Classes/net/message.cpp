/*
 * Turns packet bodies into typed records; only 0x2006 has one.
 */
#include "Classes/net/message.h"

#include "Classes/net/move_request.h"
#include "kxtek/net/net_data_package.h"

AbstractMessage* AbstractMessage::createMessage(u16 code) { return code == 0x2006 ? new MoveRequest : nullptr; }

// Takes 4 + 2 + 2 bytes, in this order.
void MoveRequest::read(NetDataPackage* package) {
    unitId = package->popU32();
    x = package->popU16();
    y = package->popU16();
}
