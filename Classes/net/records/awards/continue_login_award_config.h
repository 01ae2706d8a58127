#pragma once

#include "Classes/net/records/awards/login_award.h"

/// The award for logging in day after day.
struct ContinueLoginAwardConfig {
    void read(NetDataPackage* package);

    LoginAward todayAward;
    LoginAward nextAward;
    u8 milestoneDays = 0;  // 7, 15 or 30
    LoginAward milestoneAward;
    u8 loginDays = 0;  // so far
    u8 gotToday = 0;
};
