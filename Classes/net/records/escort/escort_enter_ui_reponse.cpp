/*
 * Reads the second activity's two counts before the escort's own, with the used count first in
 * both pairs.
 */
#include "Classes/net/records/escort/escort_enter_ui_reponse.h"

#include "Classes/net/records/wire_fields.h"

void EscortEnterUIReponse::read(NetDataPackage* package) {
    readFields(package, secondUsed, secondMax, escortUsed, escortMax);
}
