/*
 * Reads a leading value and text, then a u32 list of titles.
 */
#include "Classes/net/records/character/title_list_response.h"

#include "Classes/net/records/wire_fields.h"

void TitleListResponse::Title::read(NetDataPackage* package) { readFields(package, id, name, state); }

void TitleListResponse::read(NetDataPackage* package) {
    readFields(package, headValue, headText);
    readList<u32>(package, titles);
}
