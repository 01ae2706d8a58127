/*
 * Decodes the area id and steps over three texts.
 */
#include "Classes/net/records/shop/shopping_response.h"

#include "Classes/net/records/wire_fields.h"

void ShoppingResponse::read(NetDataPackage* package) {
    readField(package, hotAreaId_);
    // The texts are popped although nothing keeps them, so that the package ends up behind this
    // record.
    for (int unused = 0; unused < 3; ++unused) package->popString();
}
