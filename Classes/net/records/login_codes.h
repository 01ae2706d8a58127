#pragma once

#include "kxtek/base/int_types.h"

/// The way into the game, as the login server, the gateway and the first map tell it.
enum LoginCode : u16 {
    kLoginReply = 0x1005,
    kPreviewNotice = 0x104A,
    kPingReply = 0x1101,
    kCreateRoleReply = 0x2001,
    kRolesReply = 0x2003,
    KXDATA_RP_ENTERGAME = 0x2007,
    kValidateReply = 0x200F,
    kLeaveQueueReply = 0x202A,
    KXDATA_NT_CHANGEGATEWAY = 0x202B,
    KXDATA_RP_CHANGECHECKKEY = 0x202D,
    KXDATA_RP_SENDFILE = 0x2101,
    KXDATA_RP_ENTERMAP = 0x9001,
    kRoleNameReply = 0xD051,
};
