#pragma once

#include "Classes/device/sdk_bridges.h"
#include "Classes/device/sdk_play_cg.h"
#include "Classes/device/sdk_rm_game.h"

/// The platform's SDK, as the whole game calls it, and the objects that hear its answers.
class ThirdSdkMgr : public SDK_RM_GAME {
  public:
    // Some operations have names of their own here.
    static bool sdkLogin(int type, bool /*fromButton*/) { return loginSdk(type); }
    [[nodiscard]] static bool isswitchaccount() { return isswitchAccount(); }
    static void sdkbindAccount() { bindUI(); }
    static bool sdkRecharge(const std::string& offer, const std::string& goods, const std::string& price, int value,
                            int kind, int serverId) {
        return rechargeSdk(offer, goods, price, value, kind, serverId);
    }
    static void sdkloginOkGame(const std::string& roleId, const std::string& roleName, const std::string& level,
                               const std::string& serverId, const std::string& serverText) {
        loginOkGame(roleId, roleName, level, serverId, serverText);
    }
    static void sdkcreateRole(const std::string& roleId, const std::string& roleName, const std::string& level,
                              const std::string& serverId, const std::string& serverText) {
        createRoleGame(roleId, roleName, level, serverId, serverText);
    }
    static void sdkroleLevelUp(const std::string& roleId, const std::string& roleName, const std::string& serverId,
                               const std::string& serverText, int level) {
        roleLevelUpGame(roleId, roleName, serverId, serverText, level);
    }
    static void sharegame(const std::string& text, const std::string& picture, int target) {
        shareGame(text, picture, target);
    }
    [[nodiscard]] static std::string getCityName() { return getcityname(); }

    // Videos; see SDK_PlayCG.
    static bool sdkplaycg(const std::string& file, const engine::Rect& place, bool flag1, bool flag2) {
        return SDK_PlayCG::playCG(file, place, flag1, flag2);
    }
    static void sdkStopCG() { SDK_PlayCG::stopCG(); }

    /// The player has logged out of the platform. The next frame goes to the login screen. Any thread.
    static void logOut();

    // Who hears the answers: one object of each kind, the latest, or null.
    static void setSdkLoginBridge(Sdk2GameBridge_Login* bridge) { s2gb_login = bridge; }
    static void setSdkaction(Sdk2GameBridge_KeyAction* bridge) { s2gab_keyAction = bridge; }
    static void setSdkRecharge(Sdk2GameBridge_Recharge* bridge) { s2gb_recharge = bridge; }
    static void setSdkTwoDBridge(Sdk2GameBridge_TwoDCode* bridge) { s2gb_2d = bridge; }

    inline static Sdk2GameBridge_Login* s2gb_login = nullptr;
    inline static Sdk2GameBridge_KeyAction* s2gab_keyAction = nullptr;
    inline static Sdk2GameBridge_Recharge* s2gb_recharge = nullptr;
    inline static Sdk2GameBridge_TwoDCode* s2gb_2d = nullptr;

    // Only kept: nothing in the game calls these.
    static void sdkPauseCG() {}
    static void sdkResumeCG() {}
};
