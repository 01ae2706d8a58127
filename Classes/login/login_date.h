#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// What the login knows so far. The scene and each of its layers hold one of their own and pass it on.
struct LOGIN_DATE {
    std::string account;   // typed in, or what the login server made of it
    std::string uid;       // the platform's user id
    std::string password;  // typed in
    std::string spare;     // the account of last time, later the name of the new role
    s32 serverId = 0;
    u16 gatewayPort = 0;  // of the game server
    std::string gatewayHost;
    std::string checkKey;  // proves to the game server that the login server let the player in
    s32 lineId = 0;
    u32 roleId = 0;
};

/// The role that the player sees before he enters the game with it.
struct PRE_CREATE_DATA {
    bool previewOn = false;  // whether the server wants that
    int sex = 0;             // 0: male
    std::string roleName;
};
