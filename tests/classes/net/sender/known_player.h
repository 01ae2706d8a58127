/*
 * Puts a player, build values and device answers where requests look for them, so that their
 * packets can be foretold. The constructor points MainController at the members login and player,
 * and the destructor sets both pointers to null, so only one object may live at a time.
 */
#pragma once

#include "Classes/app/main_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "engine/java/java_side.h"

/// The player, the build and the device that requests tell about, for as long as this lives.
class KnownPlayer {
  public:
    KnownPlayer() {
        login.roleId = 1001;
        login.serverId = 21;
        MainController::loginData = &login;
        MainController::userData = &player;
        // The singleton keeps these values after the destructor; the next KnownPlayer sets them
        // again.
        PublicConst& build = *PublicConst::getInstance();
        build.setCocode(-7);
        build.setPlatform(3);
        build.setSVN("r7");
    }
    ~KnownPlayer() {
        MainController::loginData = nullptr;
        MainController::userData = nullptr;
    }
    // A copy's destructor would clear the global pointers while the first object is still in use.
    KnownPlayer(const KnownPlayer&) = delete;
    KnownPlayer& operator=(const KnownPlayer&) = delete;

    LoginData login;
    UserData player;

  private:
    static constexpr const char* kText = "()Ljava/lang/String;";
    static constexpr const char* kSdk = "com/pelk4/vRm/pelkRm";
    engine::java::Methods device_{
        {"com/pelk/engine/KXHelper", "getLocalMacAddress", kText, [] { return std::string("me"); }},
        {kSdk, "getIDFA", kText, [] { return std::string("ad"); }},
        {kSdk, "getlongitude", kText, [] { return std::string("121.5"); }},
        {kSdk, "getlatitude", kText, [] { return std::string("31.25"); }},
    };
};
