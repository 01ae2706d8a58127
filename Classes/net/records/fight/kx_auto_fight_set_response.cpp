/*
 * Moves the auto-fight settings both ways in one field order. What is added to the reading must go
 * into the writing at the same place, and the same holds for the three fields of a potion slot.
 */
#include "Classes/net/records/fight/kx_auto_fight_set_response.h"

#include "Classes/net/records/wire_fields.h"

void KXDefendItem::read(NetDataPackage* package) { readFields(package, on, proportion, potionKind); }

void KXAutoFightSetResponse::read(NetDataPackage* package) {
    // One call takes the whole record, which is what lets a short packet change nothing; split
    // into several calls, it could leave the settings half replaced.
    readWhole(package, warfree, team, chat, chatInfo, puWhite, puGreen, puBule, puPurple, puOrange, items, canUseSkill,
              fight, autoRelive);
}

void KXAutoFightSetResponse::write(NetDataPackage* package) {
    writeFields(package, warfree, team, chat, chatInfo, puWhite, puGreen, puBule, puPurple, puOrange);
    for (const KXDefendItem& item : items) writeFields(package, item.on, item.proportion, item.potionKind);
    writeFields(package, canUseSkill, fight, autoRelive);
}
