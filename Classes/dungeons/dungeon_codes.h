#pragma once

#include "kxtek/base/int_types.h"

/// Replies about dungeons that several features hear.
enum DungeonCode : u16 {
    kEntryWarning = 0x4302,  // a text; it also stands for a refused entry
    kLeaveDungeonReply = 0x4309,
    kEntryAnswered = 0x4394,
};
