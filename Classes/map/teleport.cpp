/*
 * Fills a gate from a packet, in the packet's own order; the countdown is read only when the flag
 * before it is set.
 */
#include "Classes/map/teleport.h"

#include "Classes/net/records/wire_fields.h"

Teleport* Teleport::node() { return engine::autoreleased(new Teleport); }

void Teleport::readPacket(NetDataPackage* package) {
    readFields(package, tileX, tileY, dungeonId, pictureId, kind, gateId);
    package->popU16();
    readField(package, namePictureId);
    hasCountdown = package->popAnByte() != 0;
    if (hasCountdown) readField(package, countdownSeconds);
    readField(package, colour);
}
