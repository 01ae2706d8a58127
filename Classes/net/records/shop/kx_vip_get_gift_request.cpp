/*
 * Writes the request's body, a single 32-bit value.
 */
#include "Classes/net/records/shop/kx_vip_get_gift_request.h"

#include "Classes/net/records/wire_fields.h"

void KXVIPGetGiftRequest::write(NetDataPackage* package) { writeField(package, value); }
