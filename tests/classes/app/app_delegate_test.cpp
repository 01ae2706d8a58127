/*
 * Runs the application object through launch, background, foreground, logout and end, and checks
 * what each step leaves in the global objects. Most tests start from a game that has just
 * launched, drive the main loop by hand and then read the state of `MainController`, the director
 * and the settings. Where a test asks whether a setting was saved, it deletes the settings object
 * first, so that the answer can't come from memory.
 */
#include "Classes/app/app_delegate.h"

#include <filesystem>

#include "Classes/device/game_sound_system.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "engine/java/java_side.h"
#include "engine/lua/lua_engine.h"
#include "engine/nodes/layer.h"
#include "engine/sound/sound.h"
#include "tests/classes/app/launched_game.h"
#include "tests/support/expect_log.h"

namespace {

using AppDelegateTest = LaunchedGame;

// The view keeps the screen's shape and covers at least 960 x 640. For 1280 x 720 the height
// becomes 640 and the width 1280 * 640 / 720 = 1137.78; for 1024 x 768 the width becomes 960 and
// the height 720.
TEST(AppDelegate, FitsTheDesignToTheScreen) {
    const struct {
        engine::Size screen, view;
    } kCases[] = {{{1280, 720}, {1137.7778f, 640}}, {{1024, 768}, {960, 720}}, {{960, 640}, {960, 640}}};
    for (const auto& [screen, view] : kCases) {
        EXPECT_FLOAT_EQ(AppDelegate::viewSizeFor(screen).width, view.width) << screen.width;
        EXPECT_FLOAT_EQ(AppDelegate::viewSizeFor(screen).height, view.height) << screen.width;
    }
}

TEST_F(AppDelegateTest, LaunchesWithTheSettingsAndScriptsOfThePackage) {
    EXPECT_EQ(PublicConst::getInstance()->getCocode(), 1);
    EXPECT_EQ(PublicConst::getInstance()->getSVN(), "sample");
    EXPECT_EQ(engine::LuaEngine::defaultEngine()->executeFunction_("scriptVersion"), 1);
    EXPECT_EQ(MainController::getDurationFromLaunch(), 0);
    EXPECT_EQ(director.getSoundListener(), GameSoundSystem::getInstance());
}

// The second round shows that a pause can be entered and left again.
TEST_F(AppDelegateTest, RestsInTheBackground) {
    for (int i = 0; i < 2; ++i) {
        application.applicationDidEnterBackground();
        EXPECT_TRUE(director.isPaused());
        application.applicationWillEnterForeground();
        EXPECT_FALSE(director.isPaused());
        EXPECT_TRUE(application.isLowMemory());
    }
}

TEST_F(AppDelegateTest, KeepsTheSettingsOfAGameThatEndsInTheBackground) {
    GameSetData::getInstance()->setFriend(false);
    application.applicationDidEnterBackground();
    GameSetData::deleteObject();
    EXPECT_FALSE(GameSetData::getInstance()->getFriend());
    application.applicationWillEnterForeground();
}

// A logout during the start-up, at state 0, is dropped and not kept for later. After that, two
// logouts in one frame lead to one change, made by the next frame, and the frame after it must not
// build the login scene again.
TEST_F(AppDelegateTest, GoesToTheLoginOnceInTheFrameAfterALogout) {
    const auto logOut = [] { EXPECT_TRUE(engine::java::callVoid("com/pelk/Pelk", "logout", "()V")); };
    frames(1);
    logOut();
    frames(1);
    EXPECT_EQ(MainController::gameState, 0) << "the start-up goes on";
    controller.changeScene(GAMESTATE_LOADING);
    frames(1);
    EXPECT_EQ(MainController::gameState, GAMESTATE_LOADING) << "that logout is over";
    for (int i = 0; i < 2; ++i) logOut();
    EXPECT_EQ(MainController::gameState, GAMESTATE_LOADING);
    frames(1);
    EXPECT_EQ(MainController::gameState, GAMESTATE_LOGIN);
    EXPECT_TRUE(MainController::clearFlag);
    const engine::Scene* const login = director.getRunningScene();
    frames(1);
    EXPECT_EQ(director.getRunningScene(), login);
}

TEST_F(AppDelegateTest, EndsWithTheSettingsSavedAndNothingLeft) {
    // While energy is saved the quality comes from the player's data, which must still be there.
    MainController::userData->autoECActive = true;
    GameSetData::getInstance()->setFriend(false);
    end();
    EXPECT_EQ(MainController::userData, nullptr);
    EXPECT_EQ(MainController::loginData, nullptr);
    EXPECT_FALSE(GameSetData::getInstance()->getFriend());
    // The second launch must work on what the first has left; it also makes the player's data
    // again, so the fixture ends this game too.
    GameSetData::deleteObject();
    application.applicationDidFinishLaunching();
    frames(2);
}

}  // namespace
