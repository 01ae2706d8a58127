/*
 * Checks that saving energy changes the frame quality and the frame interval only for a while, and
 * that state 0 brings back what the player had chosen.
 */
#include "Classes/app/game_scene.h"
#include "engine/run/director.h"
#include "tests/classes/world/player_store.h"

namespace {

using EnergySaving = PlayerStore;

TEST_F(EnergySaving, WakingUpBringsBackThePlayersOwnChoices) {
    GameSetData& settings = *GameSetData::getInstance();
    // Not temporary, so 1 is the player's own choice, which state 1 covers with 2.
    settings.setFrameQuality(1, /*temporary=*/false);
    GameScene::setAutoECState(1);
    EXPECT_EQ(settings.getFrameQuality(), 2);
    GameScene::setAutoECState(2);
    EXPECT_EQ(engine::Director::get().getAnimationInterval(), 0.2);

    GameScene::setAutoECState(0);
    EXPECT_EQ(settings.getFrameQuality(), 1);
    EXPECT_TRUE(settings.isBgSound());
    EXPECT_EQ(engine::Director::get().getAnimationInterval(), 1.0 / 60);
}

}  // namespace
