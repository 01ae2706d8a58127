/*
 * Reads three award lists with the day counters between them; the argument order is the wire
 * order.
 */
#include "Classes/net/records/awards/continue_login_award_config.h"

#include "Classes/net/records/wire_fields.h"

void ContinueLoginAwardConfig::read(NetDataPackage* package) {
    readFields(package, todayAward, nextAward, milestoneDays, milestoneAward, loginDays, gotToday);
}
