/*
 * Lets the borrowed settings write the body, so what goes out is what they hold when write runs,
 * not when the request was made.
 */
#include "Classes/net/records/fight/auto_fight_set_request.h"

#include "Classes/net/records/fight/kx_auto_fight_set_response.h"

void AutoFightSetRequest::write(NetDataPackage* package) { settings_->write(package); }
