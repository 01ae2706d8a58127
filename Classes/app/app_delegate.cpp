/*
 * Starts the game, carries it through pauses and shuts it down. The launch readies sound, shop
 * channel and view before it runs the first scene, because that scene is built at once and finds
 * them in place. Afterwards the engine drives the rest through onFrame and the background and
 * foreground calls. The state lives in singletons and in statics of MainController; the sound
 * system serves until applicationWillTerminate destroys it.
 */
#include "Classes/app/app_delegate.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/chat/voice/record_voice_ui.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/hud/panels/joy_stick.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "engine/base/log.h"
#include "engine/lua/lua_engine.h"
#include "engine/run/director.h"
#include "kxtek/base/strings.h"
#include "kxtek/files/ini.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/texture/engine_hooks.h"

namespace {

constexpr engine::Size kDesign{960, 640};
constexpr float kLongestByWidth = 1.5f;  // width by height
constexpr int kScaleMode = 2;
constexpr double kFrameInterval = 1.0 / 60;

/// Which shop's SDK the game came with, if any.
void chooseChannel() {
    IniSimpleToolA system;
    system.LoadFile("res://system.ini");
    if (system.GetLongValue("FLAG", "flag", 0) == 1)
        ThirdSdkMgr::sdkInit();
    else
        PublicConst::getInstance()->setCocode(1);
}

void readSourceRevision() {
    IniSimpleToolA file;
    // LoadFile answers 0 for success. Without the file the revision reads "null"; with a file that
    // lacks the entry it reads "0", so the two cases can be told apart.
    const bool exists = file.LoadFile("res://config/svnVersion.ini") == 0;
    PublicConst::getInstance()->setSVN(exists ? file.GetValue("SVN", "time", "0") : "null");
}

/// Before the first login there is nobody to log out, and the login would lack what the start-up still learns.
bool isStarting() {
    constexpr int kLogo = 0;
    constexpr int kStart[] = {kLogo, GAMESTATE_VERSION, GAMESTATE_CG, GAMESTATE_UPDATE, GAMESTATE_DOWNLOAD};
    return std::ranges::count(kStart, MainController::gameState) != 0;
}

std::string debugLine() {
    const PublicConst& memory = *PublicConst::getInstance();
    return "info me : free=" + intToString(memory.getFreeMemory()) + "m self=" + intToString(memory.getOnusedMemory()) +
           "m Scale=" + floatToString(GameWorld::scaleValue) +
           "time=" + intToString(static_cast<int>(MainController::getDurationFromLaunch()));
}

}  // namespace

AppDelegate::AppDelegate() { installKxtekHooks(); }

engine::Size AppDelegate::viewSizeFor(const engine::Size& screen) {
    // A screen of 1024 x 768 (1.33) keeps the width of 960 and gets a height of 768 / (1024 / 960)
    // = 720. At exactly 1.5 both formulas give 960 x 640.
    if (screen.width / screen.height <= kLongestByWidth)
        return {kDesign.width, screen.height / (screen.width / kDesign.width)};
    // A screen of 1920 x 1080 (1.78) keeps the height of 640 and gets a width of 1920 / (1080 /
    // 640), about 1138.
    return {screen.width / (screen.height / kDesign.height), kDesign.height};
}

bool AppDelegate::applicationDidFinishLaunching() {
    engine::Director& director = engine::Director::get();
    GameSoundSystem::getInstance()->Initial();
    director.setGamepadListener(JoyStick::getInstance());
    chooseChannel();
    director.setSoundListener(GameSoundSystem::getInstance());

    const engine::Size view = viewSizeFor(director.getUISize());
    engine::logInfo("viewW=%f,viewH=%f", view.width, view.height);
    director.setViewPort(view, kScaleMode, 1);
    director.setAnimationInterval(kFrameInterval);
    director.setProjection(engine::Director::Projection::TwoD);

    // Passed as a function, so that each call reads the figure of that moment and not the one at
    // launch.
    YQResourceManager::getInstance()->setFreeMemory([] { return PublicConst::getInstance()->getFreeMemory(); });
    director.runWithScene(MainController::getInstance()->init());
    // The clock starts after the first scene has been built, so durations from launch leave out
    // the time that init() took. Reconnection measures its longest run with it.
    MainController::setLaunchTime();
    readSourceRevision();
    director.setDisplayDebugInfo(true);
    director.setDisplayStats(false);
    KXUtilExt::getInstance()->excuteLuaFile("lua//main.lua");
    return true;
}

/// What would wait for a frame is done first: the phone may end the game without another one.
void AppDelegate::applicationDidEnterBackground() {
    if (User* const hero = running::hero()) hero->pause();
    RecordVoiceUI::cancelRecording();
    MainController::doSaveData();
    engine::Director::get().pause();
    setLowMemory(true);
    GameSoundSystem::getInstance()->pauseAll();
}

void AppDelegate::applicationWillEnterForeground() {
    engine::Director::get().resume();
    GameSoundSystem::getInstance()->resumeAll();
}

void AppDelegate::onFrame() {
    // The exchange comes first and reads and clears the request in one step. A request made during
    // the start-up is therefore dropped, not kept for later.
    if (MainController::m_bIsLogOut.exchange(false) && !isStarting()) MainController::getInstance()->goToLoginScreen();
    engine::Director& director = engine::Director::get();
    // The text is put together only while the statistics are on display; the launch switches them
    // off.
    if (director.isDisplayStats()) director.setDebugInfo(debugLine());
    GameSoundSystem::getInstance()->update();
}

void AppDelegate::applicationWillTerminate() {
    MainController::getInstance()->AppOnExit();
    GameSoundSystem::destroy();
}
