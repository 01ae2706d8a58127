// What the app's Java side calls. It does so on the GL thread, except for the logout.

#include "Classes/app/game_scene.h"
#include "Classes/app/public_const.h"
#include "Classes/app/third_sdk_mgr.h"
#include "Classes/hud/joy_stick.h"
#include "Classes/net/kx_sender_handler.h"
#include "engine/java/java_side.h"

using Text = const std::string&;

extern "C" {

// ---- com.pelk4.vRm.pelkRm, the platform's SDK ----

void Java_com_pelk4_vRm_pelkRm_reqLogin(Text uid, Text token, int platformId) {
    if (ThirdSdkMgr::s2gb_login) ThirdSdkMgr::s2gb_login->loginSdk(uid, token, "", platformId);
}

void Java_com_pelk4_vRm_pelkRm_setPlatForm(int platformId) {
    PublicConst::getInstance()->setCocode(static_cast<s16>(platformId));
}

void Java_com_pelk4_vRm_pelkRm_isrechargeSuccess(int result) {
    if (GameScene* const game = GameScene::getInstance()) game->isrechargeSuccess(result);
}

void Java_com_pelk4_vRm_pelkRm_sendUserinfo(Text text1, Text text2, Text text3, Text text4, Text text5, int value1,
                                            int value2, Text text6, Text text7) {
    KXSenderHandler::cardRechargeSubmit_byTencent(text1, text2, text3, text4, text5, value1, static_cast<u16>(value2),
                                                  text6, text7);
}

void Java_com_pelk4_vRm_pelkRm_finishshare(int ok) {
    if (ok == 1) KXSenderHandler::shareGameIsOk(1);
}

void Java_com_pelk4_vRm_pelkRm_sdkinitfinish(int kind) {
    constexpr int kExit = 2;
    GameScene* const game = GameScene::getInstance();
    if (kind == kExit && game) game->openExitPopNode();
}

void Java_com_pelk4_vRm_pelkRm_finishgettwodcode(int value) {
    if (ThirdSdkMgr::s2gb_2d) ThirdSdkMgr::s2gb_2d->FinishTwoDCodeSdk(value);
}

void Java_com_pelk4_vRm_pelkRm_WheelTouch(int axis, Text x, Text y) {
    if (JoyStick* const gamepad = JoyStick::getInstance()) gamepad->Joy_CreateAxis(axis, x, y);
}

void Java_com_pelk4_vRm_pelkRm_ButtonTouch(Text button, Text value) {
    if (JoyStick* const gamepad = JoyStick::getInstance()) gamepad->Joy_CreateBtn(button, value);
}

// ---- com.pelk.Pelk, the activity ----

void Java_com_pelk_Pelk_logout() { ThirdSdkMgr::logOut(); }

/// A video has ended.
void Java_com_pelk_Pelk_reqFinish() {
    if (ThirdSdkMgr::s2gab_keyAction) ThirdSdkMgr::s2gab_keyAction->actionOK();
}

}  // extern "C"

namespace {

constexpr char kSdk[] = "com/pelk4/vRm/pelkRm";
constexpr char kActivity[] = "com/pelk/Pelk";

const engine::java::Methods kNative{
    {kSdk, "reqLogin", "(Ljava/lang/String;Ljava/lang/String;I)V", Java_com_pelk4_vRm_pelkRm_reqLogin},
    {kSdk, "setPlatForm", "(I)V", Java_com_pelk4_vRm_pelkRm_setPlatForm},
    {kSdk, "isrechargeSuccess", "(I)V", Java_com_pelk4_vRm_pelkRm_isrechargeSuccess},
    {kSdk, "sendUserinfo",
     "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;II"
     "Ljava/lang/String;Ljava/lang/String;)V",
     Java_com_pelk4_vRm_pelkRm_sendUserinfo},
    {kSdk, "finishshare", "(I)V", Java_com_pelk4_vRm_pelkRm_finishshare},
    {kSdk, "sdkinitfinish", "(I)V", Java_com_pelk4_vRm_pelkRm_sdkinitfinish},
    {kSdk, "finishgettwodcode", "(I)V", Java_com_pelk4_vRm_pelkRm_finishgettwodcode},
    {kSdk, "WheelTouch", "(ILjava/lang/String;Ljava/lang/String;)V", Java_com_pelk4_vRm_pelkRm_WheelTouch},
    {kSdk, "ButtonTouch", "(Ljava/lang/String;Ljava/lang/String;)V", Java_com_pelk4_vRm_pelkRm_ButtonTouch},
    {kActivity, "logout", "()V", Java_com_pelk_Pelk_logout},
    {kActivity, "reqFinish", "()V", Java_com_pelk_Pelk_reqFinish},
};

}  // namespace
