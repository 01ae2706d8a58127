/*
 * Numbers the chat messages that ChatData tells apart by type.
 */
#pragma once

#include "kxtek/base/int_types.h"

enum ChatCode : u16 {
    kChatLine = 0x8004,
    kPrivateSent = 0x8001,
    kChannelSent = 0x8003,
    kChatLimit = 0x8007,
    kLineEvaluated = 0x8009,
    kChatLines = 0xD0C5,
};
