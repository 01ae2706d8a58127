#pragma once

#include "kxtek/base/int_types.h"

/// Replies of the welfare's parts that others hear too.
enum WelfareCode : u16 {
    kSitData = 0x4600,  // "sit": meditate
    kSitReply = 0x4602,
    kSitEnded = 0x4604,
    kSitQuestion = 0x4609,
    kLevelAward = 0x5329,
    kAchievementReached = 0x5308,
    kTitleList = 0x6401,
    kTitleChanged = 0x6403,
    kTitleObtained = 0x6404,
};
