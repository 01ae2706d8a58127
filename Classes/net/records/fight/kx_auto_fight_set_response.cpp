#include "Classes/net/records/fight/kx_auto_fight_set_response.h"

#include "Classes/net/records/wire_fields.h"

void KXAutoFightSetResponse::read(NetDataPackage* package) {
    readFields(package, warfree, team, chat, chatInfo, puWhite, puGreen, puBule, puPurple, puOrange);
    for (KXDefendItem& item : items) readFields(package, item.on, item.proportion, item.potionKind);
    readFields(package, canUseSkill, fight, autoRelive);
}

void KXAutoFightSetResponse::write(NetDataPackage* package) {
    writeFields(package, warfree, team, chat, chatInfo, puWhite, puGreen, puBule, puPurple, puOrange);
    for (const KXDefendItem& item : items) writeFields(package, item.on, item.proportion, item.potionKind);
    writeFields(package, canUseSkill, fight, autoRelive);
}
