/*
 * Enters the game on a map without a game scene and checks that packets flow and that 4.5 seconds
 * bring exactly one request, 1100.
 */
#include "Classes/store/user_data.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/net/sent_requests.h"

namespace {

using EmptyMapSceneTest = LaunchedGame;

TEST_F(EmptyMapSceneTest, ThePlayerStaysConnectedWhereThereIsNoGameYet) {
    MainController::userData->mapName = "Lake";
    controller.changeScene(GAMESTATE_GAME);
    frames(1);
    EXPECT_TRUE(SocketController::canGetPackege);
    // Throws away what was sent on entering, so that only the requests of the next nine frames
    // count.
    takeRequests();
    frames(9, 0.5f);
    EXPECT_EQ(takeRequests(), "1100 ");
}

}  // namespace
