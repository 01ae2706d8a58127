#pragma once

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

/// One player of a friend, blacklist, foe or nearby list.
struct ROLE_INFO {
    u32 roleId = 0;
    u8 nation = 0;
    PlayerName name;
    u8 online = 0;
    u16 level = 0;
    u16 shortValue = 0;
    PlayerName place;  // empty when the player has none
    u8 gender = 0;
    PlayerName infoText;
    s32 foeSeconds = 0;  // foe list only; negative: none
    u32 offlineSeconds = 0;
    u32 age = 0;
    ServerText longitude;  // degrees as decimal text
    ServerText latitude;
    u8 goddess = 0;
};

/// What the chat keeps of a player: private messages to one who is offline go another way.
struct ROLE_INFO_Simple {
    u32 roleId = 0;
    PlayerName name;
    u8 online = 0;
};
