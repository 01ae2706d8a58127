/*
 * Reads skill trees nested in a response: each tree takes in its own items before the next begins.
 * The last two values follow the whole list, so they depend on every tree being read to its end.
 */
#include "Classes/net/records/character/skill_list_reponse.h"

#include "Classes/net/records/wire_fields.h"

void SKILLTREEITEM::read(NetDataPackage* package) {
    readFields(package, value1, value2, value3, name, value4, value5, value6, value7, value8, value9, value10);
}

void SKILLTREE::read(NetDataPackage* package) {
    readFields(package, value1, name, value2, value3, value4);
    readList<u8>(package, items);
}

void SkillListReponse::read(NetDataPackage* package) {
    readField(package, value1);
    readList<u8>(package, trees);
    readFields(package, value2, value3);
}
