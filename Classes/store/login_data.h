#pragma once

#include <string>

#include "kxtek/base/int_types.h"

/// The login record: who plays, where, and how to get back to the game server. "userLogin.dat" keeps a part of it from
/// one start to the next.
struct LoginData {
    std::string account;
    std::string uid;  // the platform's user id
    std::string password;
    std::string roleName;
    std::string cityName;
    u32 connectionKey = 0;  // goes into the opener of the game-server connection
    u32 serverId = 0;
    u32 lineId = 0;
    std::string serverName;
    u32 roleId = 0;  // stands in the head of every request; 0 until a role enters the game
    std::string host;
    int port = 0;
    std::string token;  // the platform's login token, or the typed password
    std::string rememberedAccount;
    bool loginSaved = false;

    /// What the player has typed is shown and saved from then on, not what the file has.
    void setTyped(const std::string& typedAccount, const std::string& typedPassword);
    /// Takes over what the file has, but for a typed account and its password. Without one the record stays as it is.
    void load();
    /// The password doesn't go into the file but to the platform's protected storage.
    void save() const;

  private:
    bool typed_ = false;
};
