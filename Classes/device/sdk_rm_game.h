#pragma once

#include <string>

/// What the platform's SDK for accounts, payment and sharing does, on the app's Java side. Its answers come later, to
/// the objects that are registered with ThirdSdkMgr. What an SDK doesn't have does nothing, and its texts are empty.
class SDK_RM_GAME {
  public:
    static void sdkInit() {}  // the Java side has done it

    // ---- Account ----

    /// 2: the platform's own login, 3: guest, 4 and 5: through the messengers. Always true: the answer comes later.
    static bool loginSdk(int type);
    static void switchaccount();
    [[nodiscard]] static bool isswitchAccount();  // whether the SDK can
    static void bindUI() {}
    /// For the channel that asks for a record of its own at each payment: 1 asks, 2 acknowledges, 3 pays.
    static void getorsettencentinfo(int step);
    static void quitSDK();

    // ---- Payment ----

    /// Always true: the answer comes later. `offer` stays here.
    static bool rechargeSdk(const std::string& offer, const std::string& goods, const std::string& price, int value,
                            int kind, int serverId);
    /// Whether payment goes through the SDK; also true where it can't tell.
    [[nodiscard]] static bool isTencentRecharge();

    // ---- What the player does. Numbers are in decimal; `serverText` is what the login server gave. ----

    static void loginOkGame(const std::string& roleId, const std::string& roleName, const std::string& level,
                            const std::string& serverId, const std::string& serverText);
    static void createRoleGame(const std::string& roleId, const std::string& roleName, const std::string& level,
                               const std::string& serverId, const std::string& serverText);
    static void roleLevelUpGame(const std::string& roleId, const std::string& roleName, const std::string& serverId,
                                const std::string& serverText, int level);

    // ---- Sharing ----

    static void shareGame(const std::string& text, const std::string& picture, int target);
    /// Draws the code that invites to the game, in files below the folder.
    static void set2DCode(int size, int icon, const std::string& folder);
    static void set2DCodeURL(const std::string& address);  // where it leads
    [[nodiscard]] static std::string getshortURL();        // the same, for reading
    static void savetomemtory();                           // that one into the clipboard
    static void savetogallery();                           // the picture
    static void openBBSGame();
    static void joinQQGroup();

    // ---- The device ----

    // Degrees as decimal text, and the name of the city.
    [[nodiscard]] static std::string getlongitude();
    [[nodiscard]] static std::string getlatitude();
    [[nodiscard]] static std::string getcityname();
    [[nodiscard]] static std::string getIDFA();  // the advertising id

    // ---- Only kept: nothing in the game calls this ----

    static void setZoneId(int zone);
};
