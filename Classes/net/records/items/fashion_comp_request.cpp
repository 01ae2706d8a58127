/*
 * Writes the target piece, its source and a u16 count, then the id of each material.
 */
#include "Classes/net/records/items/fashion_comp_request.h"

#include "Classes/net/records/wire_fields.h"

void FashionCompRequest::write(NetDataPackage* package) {
    writeFields(package, fashionUnitId, source, static_cast<u16>(materials.size()));
    for (const u64 material : materials) writeField(package, material);
}
