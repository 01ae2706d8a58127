#pragma once

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A member of a guild, or an applicant, in wire order. An applicant's record ends after `offlineHours`.
struct ME {
    void read(NetDataPackage* package);
    void readApplicant(NetDataPackage* package);

    u32 id = 0xFFFFFFFF;
    PlayerName name;
    ServerText position;  // the name of his post
    u16 level = 0;
    u32 column4Value = 0;
    u32 column5Value = 0;
    u8 online = 0;
    u32 offlineHours = 0;
    u32 vitality = 0;
    u8 flagByte = 0;
    u8 goddessMark = 0;
    u8 kickProtected = 0;  // only LMembersKickProtectRequest removes him
    u32 kickProtectValue = 0;
};
