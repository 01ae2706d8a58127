/*
 * Turns account, server, role and queue calls into packets, usually by handing a code and its
 * fields to send, which writes them in argument order. A field's C++ type fixes its width on the
 * wire, so reordering the arguments or changing a type changes the protocol. Nothing is returned,
 * so a caller can't learn here whether a packet left. Two calls look at shared state first:
 * selectPelkLine asks about a pending match, and checkRoleName reads the login data.
 */
#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/net/message.h"
#include "Classes/net/sender/player.h"
#include "Classes/net/sender/send.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "engine/base/log.h"
#include "kxtek/platform/cc_platform_config_ext.h"

using namespace sender;

// Account service, server list and login
void KXSenderHandler::pelkLogin(const std::string& uid, const std::string& token) {
    // Uses code 0x1002 as loginServer does, but with a field list of its own. The casts pin the
    // last two widths; a bare 2 would be written as an int.
    send(0x1002, uid, token, CCPlatformConfigExt::getDeviceUUID(), s32(PublicConst::getInstance()->getCocode()), u8(2));
}
// loginMobageServer begins with the same twelve field types and adds three strings, while
// UCAccountVerification stops after value8. A change to the shared start needs checking in all
// three.
void KXSenderHandler::loginServer(u8 value1, const std::string& text1, u32 value2, const std::string& text2, s32 value3,
                                  u32 value4, u8 value5, const std::string& text3, s32 value6, s16 value7, s16 value8,
                                  const std::string& text4) {
    send(0x1002, value1, text1, value2, text2, value3, value4, value5, text3, value6, value7, value8, text4);
}
void KXSenderHandler::selectPelkServer(const std::string& text, s32 value1, s32 value2) {
    send(0x1004, text, value1, value2);
}
// The two constants go out as single bytes after the caller's fields; selectZoneServer puts the
// same pair before its id.
void KXSenderHandler::selectServer(const std::string& text, s32 value1, s32 value2) {
    send(0x1006, text, value1, value2, u8(0), u8(1));
}
// With no fields nothing is written into the package, yet it is still sent: the code alone is the
// request.
void KXSenderHandler::refreshSeverList() { send(0x1008); }
void KXSenderHandler::getNotice() { send(0x100E); }
// Four strings of one type: swapped arguments still compile, and only their order tells them
// apart.
void KXSenderHandler::changePass(const std::string& text1, const std::string& text2, const std::string& text3,
                                 const std::string& text4) {
    send(0x1010, text1, text2, text3, text4);
}
// Shares code 0x1025 with checkAccount, but puts a kind byte ahead of the text.
void KXSenderHandler::checkAccountPass(u8 kind, const std::string& text) { send(0x1025, kind, text); }
void KXSenderHandler::checkAccount(const std::string& account) { send(0x1025, account); }
void KXSenderHandler::checkPass(const std::string& password) { send(0x1027, password); }
void KXSenderHandler::UCAccountVerification(u8 value1, const std::string& text1, u32 value2, const std::string& text2,
                                            s32 value3, u32 value4, u8 value5, const std::string& text3, s32 value6,
                                            s16 value7, s16 value8) {
    send(0x1029, value1, text1, value2, text2, value3, value4, value5, text3, value6, value7, value8);
}
void KXSenderHandler::mobileBind(const std::string& text1, const std::string& text2, const std::string& text3) {
    send(0x1031, text1, text2, text3);
}
void KXSenderHandler::bindCheckCode(const std::string& text1, const std::string& text2, const std::string& text3) {
    send(0x1033, text1, text2, text3);
}
void KXSenderHandler::mobileDisBind(const std::string& text1, const std::string& text2, const std::string& text3) {
    send(0x1035, text1, text2, text3);
}
void KXSenderHandler::disBindCheckCode(const std::string& text1, const std::string& text2, const std::string& text3) {
    send(0x1037, text1, text2, text3);
}
void KXSenderHandler::findAccountPass(const std::string& text) { send(0x1039, text); }
void KXSenderHandler::macInfo(u8 kind, const std::string& deviceId, u32 value) { send(0x1040, kind, deviceId, value); }
void KXSenderHandler::checkUpdate(s32 value1, s32 value2, s16 value3) { send(0x1041, value1, value2, value3); }
void KXSenderHandler::LoginServer_tw(u32 value, const std::string& text) { send(0x1043, value, text); }
void KXSenderHandler::loginMobageServer(u8 value1, const std::string& text1, u32 value2, const std::string& text2,
                                        s32 value3, u32 value4, u8 value5, const std::string& text3, s32 value6,
                                        s16 value7, s16 value8, const std::string& text4, const std::string& text5,
                                        const std::string& text6, const std::string& text7) {
    send(0x1046, value1, text1, value2, text2, value3, value4, value5, text3, value6, value7, value8, text4, text5,
         text6, text7);
}
// id is the last parameter, yet it goes out in the middle, before text2 and the build data.
// getCocode and getSVN are written in the types they return, so changing those types alters this
// packet.
void KXSenderHandler::selectZoneServer(const std::string& text1, s32 value1, s32 value2, const std::string& text2,
                                       u64 id) {
    const PublicConst& build = *PublicConst::getInstance();
    send(0x1048, text1, value1, value2, u8(0), u8(1), id, text2, s32(build.getPlatform()), build.getCocode(),
         build.getSVN(), CCPlatformConfigExt::getDeviceUUID());
}
void KXSenderHandler::req2DCodeUrl() { send(0x104B); }

// Ping
void KXSenderHandler::pingServer() { SocketController::Ping(); }

// Roles, lines, queue and leaving the game
void KXSenderHandler::CreateRole(const std::string& account, const std::string& roleName, u8 sex, u8 value,
                                 u8 randomName, u8 nation, u8) {
    // The unnamed seventh parameter is not written, so its value makes no difference; the packet
    // ends with nation.
    send(0x2000, account, roleName, sex, value, randomName, nation);
}
void KXSenderHandler::getRoles(s32 lineId, const std::string& account, const std::string& cityName) {
    send(0x2002, lineId, account, cityName);
}
void KXSenderHandler::delRole(s32 value1, s32 value2) { send(0x2004, value1, value2); }
// The device UUID and the IDFA are read at the moment of the call; the first sits between lineId
// and platform, the second ends the packet.
void KXSenderHandler::enterGame(const std::string& account, s32 lineId, s32 platform, s32 channelCode) {
    engine::logInfo("enterGameenterGame............");
    send(0x2006, account, lineId, CCPlatformConfigExt::getDeviceUUID(), platform, channelCode, ThirdSdkMgr::getIDFA());
}
void KXSenderHandler::exitGame() { send(0x2008); }
void KXSenderHandler::offLine() { send(0x200A); }
void KXSenderHandler::quitToRole() { send(0x200C); }
void KXSenderHandler::validateClient(const std::string& account, const std::string& loginKey) {
    send(0x200E, account, loginKey);
}
void KXSenderHandler::getServerLine() { send(0x2016); }
void KXSenderHandler::selectPelkLine(s32 lineId) {
    // heldByMatch is more than a test: when it returns true, it has already put the question to
    // the player if a world is running. The line change is then dropped, not queued.
    if (!heldByMatch(54)) send(0x2018, lineId);
}
void KXSenderHandler::checkRoleName(const std::string& roleName) {
    const LoginData* login = MainController::loginData;
    // Without login data the server id goes out as 0 and the request is still sent. The
    // conditional expression is at least as wide as int, even if serverId is narrower.
    send(0x2026, login ? login->serverId : 0, roleName);
}
void KXSenderHandler::cancelQueue() { send(0x2029); }
void KXSenderHandler::testChangeGateWay(const std::string& ticket, const std::string& uid) {
    send(0x202C, ticket, uid);
}

// Account registration
void KXSenderHandler::AccountRegestration(const std::string& text1, const std::string& text2, u16 value1, u16 value2,
                                          const std::string& text3, u8 flag) {
    send(0x9988, text1, text2, value1, value2, text3, flag);
}

// Message records write themselves
void KXSenderHandler::sendMessage(AbstractMessage* message) {
    // The message fills the package and names its own code. It must not be null, and it is not
    // deleted here. Unlike send, this sets no result on the package.
    std::unique_ptr<NetDataPackage> package = NetDataPackage::packWithAutoSize();
    if (!package) return;
    message->write(package.get());
    // The fields have to be written before this point, because the move gives the package away.
    SocketController::fileHead(message->getType(), std::move(package), /*sendNow=*/true);
}
