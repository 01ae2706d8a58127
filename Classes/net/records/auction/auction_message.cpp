/*
 * Reads the auction items as a u16 list, in wire order.
 */
#include "Classes/net/records/auction/auction_message.h"

#include "Classes/net/records/wire_fields.h"

void AuctionMessage::read(NetDataPackage* package) { readList<u16>(package, items); }
