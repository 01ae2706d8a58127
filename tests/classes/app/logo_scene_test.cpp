/*
 * Shows the logo scene for a number of channels and checks, second by second, which picture is up
 * and when the version scene follows.
 */
#include "Classes/app/logo_scene.h"

#include "Classes/app/scene_of_state.h"
#include "Classes/settings/public_const.h"
#include "tests/classes/app/launched_game.h"

namespace {

using LogoSceneTest = LaunchedGame;

TEST_F(LogoSceneTest, ShowsEachChannelItsPicturesForItsTime) {
    constexpr int kChannelPicture = 12;
    const SceneOfState next(GAMESTATE_VERSION, &engine::Scene::create);
    const struct {
        s16 channel;
        int splash;   // seconds with the channel's own picture
        int seconds;  // in all
    } kCases[] = {{0, 0, 3}, {1, 0, 3}, {2, 0, 2}, {33, 0, 3}, {23, 0, 4}, {37, 0, 4}, {69, 0, 4}, {57, 3, 5}};
    for (const auto& [channel, splash, seconds] : kCases) {
        PublicConst::getInstance()->setCocode(channel);
        // These values are static and left over from the case before, which ended in the version
        // state, so each case must reset them.
        LogoScene::sdkFinish = false;
        MainController::gameState = 0;
        engine::Scene* const scene = LogoScene::scene();
        director.replaceScene(scene);
        frames(1);
        const engine::Node& logo = *scene->getChildren().front();
        // Each check comes before its second runs. Channel 57 has its own picture at 1, 2 and 3,
        // none at 4 and 5, and the state changes after the fifth second.
        for (int passed = 1; passed <= seconds; ++passed) {
            EXPECT_EQ(MainController::gameState, 0) << channel << " after " << passed - 1;
            EXPECT_EQ(logo.getChildByTag(kChannelPicture) != nullptr, passed <= splash) << channel << " at " << passed;
            EXPECT_EQ(logo.getChildren().size(), 1u);
            frames(1, 1);
        }
        EXPECT_EQ(MainController::gameState, GAMESTATE_VERSION) << channel;
    }
    // The channel outlasts the scene, so the usual 1 is put back.
    PublicConst::getInstance()->setCocode(1);
}

}  // namespace
