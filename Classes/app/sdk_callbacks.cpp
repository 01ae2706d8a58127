// What the app's Java side calls. It does so on the GL thread, except for the logout.

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/hud/panels/joy_stick.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/public_const.h"
#include "engine/java/java_side.h"

namespace {

using Text = const std::string&;

constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";
constexpr char kActivity[] = "com/pelk/Pelk";

/// It may come a minute after the question. Where no login hears it, it counts only for who wants another account, and
/// without a user he has thought better of it.
void reqLogin(Text uid, Text token, int platformId) {
    if (ThirdSdkMgr::s2gb_login) return ThirdSdkMgr::s2gb_login->loginSdk(uid, token, "", platformId);
    if (uid.empty()) MainController::m_bSwitchAccountFromGameSet = false;
    if (MainController::m_bSwitchAccountFromGameSet) MainController::getInstance()->goToLoginScreen();
}

void setPlatForm(int platformId) { PublicConst::getInstance()->setCocode(static_cast<s16>(platformId)); }

void finishshare(int ok) {
    if (ok == 1) GameScene::shareIsFinished();
}

void sdkinitfinish(int kind) {
    constexpr int kExit = 2;
    GameScene* const game = GameScene::getInstance();
    if (kind == kExit && game) game->openExitPopNode();
}

void finishgettwodcode(int value) {
    if (ThirdSdkMgr::s2gb_2d) ThirdSdkMgr::s2gb_2d->FinishTwoDCodeSdk(value);
}

void WheelTouch(int axis, Text x, Text y) { JoyStick::getInstance()->Joy_CreateAxis(axis, x, y); }

void ButtonTouch(Text button, Text value) { JoyStick::getInstance()->Joy_CreateBtn(button, value); }

/// A video has ended.
void reqFinish() {
    if (ThirdSdkMgr::s2gab_keyAction) ThirdSdkMgr::s2gab_keyAction->actionOK();
}

const engine::java::Methods kNative{
    {kSdk, "reqLogin", "(Ljava/lang/String;Ljava/lang/String;I)V", reqLogin},
    {kSdk, "setPlatForm", "(I)V", setPlatForm},
    {kSdk, "isrechargeSuccess", "(I)V", &GameScene::isrechargeSuccess},
    {kSdk, "sendUserinfo",
     "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;II"
     "Ljava/lang/String;Ljava/lang/String;)V",
     KXSenderHandler::cardRechargeSubmit_byTencent},
    {kSdk, "finishshare", "(I)V", finishshare},
    {kSdk, "sdkinitfinish", "(I)V", sdkinitfinish},
    {kSdk, "finishgettwodcode", "(I)V", finishgettwodcode},
    {kSdk, "WheelTouch", "(ILjava/lang/String;Ljava/lang/String;)V", WheelTouch},
    {kSdk, "ButtonTouch", "(Ljava/lang/String;Ljava/lang/String;)V", ButtonTouch},
    {kActivity, "logout", "()V", ThirdSdkMgr::logOut},
    {kActivity, "reqFinish", "()V", reqFinish},
};

}  // namespace
