#include "Classes/device/sdk_rm_game.h"

#include "engine/java/java_side.h"

namespace {

constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";
constexpr char kFiveTexts[] =
    "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V";

template <class... Arguments>
void tell(const char* method, const char* signature, const Arguments&... arguments) {
    engine::java::callVoid(kSdk, method, signature, arguments...);
}

std::string askText(const char* method) {
    return engine::java::call<std::string>(kSdk, method, "()Ljava/lang/String;").value_or("");
}

bool askFlag(const char* method, bool byDefault) {
    return engine::java::call<int>(kSdk, method, "()I").value_or(byDefault) == 1;
}

}  // namespace

bool SDK_RM_GAME::loginSdk(int type) {
    tell("loginSDKRM", "(I)V", type);
    return true;
}
void SDK_RM_GAME::switchaccount() { tell("switchAccount", "()V"); }
bool SDK_RM_GAME::isswitchAccount() { return askFlag("isswitchAccount", /*byDefault=*/false); }
void SDK_RM_GAME::setZoneId(int zone) { tell("setZoneId", "(I)V", zone); }
void SDK_RM_GAME::getorsettencentinfo(int step) { tell("getorsettencentinfo", "(I)V", step); }
void SDK_RM_GAME::quitSDK() { tell("quitSDK", "()V"); }

bool SDK_RM_GAME::rechargeSdk(const std::string& /*offer*/, const std::string& goods, const std::string& price,
                              int value, int kind, int serverId) {
    tell("rechargeSdk", "(Ljava/lang/String;Ljava/lang/String;III)V", price, goods, value, kind, serverId);
    return true;
}
bool SDK_RM_GAME::isTencentRecharge() { return askFlag("isTencentRecharge", /*byDefault=*/true); }

void SDK_RM_GAME::loginOkGame(const std::string& roleId, const std::string& roleName, const std::string& level,
                              const std::string& serverId, const std::string& serverText) {
    tell("loginOkGame", kFiveTexts, roleId, roleName, level, serverId, serverText);
}
void SDK_RM_GAME::createRoleGame(const std::string& roleId, const std::string& roleName, const std::string& level,
                                 const std::string& serverId, const std::string& serverText) {
    tell("createRoleGame", kFiveTexts, roleId, roleName, level, serverId, serverText);
}
void SDK_RM_GAME::roleLevelUpGame(const std::string& roleId, const std::string& roleName, const std::string& serverId,
                                  const std::string& serverText, int level) {
    constexpr char kSignature[] = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V";
    tell("roleLevelUpGame", kSignature, roleId, roleName, serverId, serverText, level);
}

void SDK_RM_GAME::shareGame(const std::string& text, const std::string& picture, int target) {
    tell("shareGame", "(Ljava/lang/String;Ljava/lang/String;I)V", text, picture, target);
}
void SDK_RM_GAME::set2DCode(int size, int icon, const std::string& folder) {
    tell("settwodcode", "(Ljava/lang/String;II)V", folder, size, icon);
}
void SDK_RM_GAME::set2DCodeURL(const std::string& address) { tell("setHttpURL", "(Ljava/lang/String;I)V", address, 0); }
std::string SDK_RM_GAME::getshortURL() { return askText("getshortURL"); }
void SDK_RM_GAME::savetomemtory() { tell("savetomemtory", "()V"); }
void SDK_RM_GAME::savetogallery() { tell("savetogallery", "()V"); }
void SDK_RM_GAME::openBBSGame() { tell("openBBSGame", "()V"); }
void SDK_RM_GAME::joinQQGroup() { tell("joinQQGroup", "()V"); }

std::string SDK_RM_GAME::getlongitude() { return askText("getlongitude"); }
std::string SDK_RM_GAME::getlatitude() { return askText("getlatitude"); }
std::string SDK_RM_GAME::getcityname() { return askText("getcityname"); }
std::string SDK_RM_GAME::getIDFA() { return askText("getIDFA"); }
