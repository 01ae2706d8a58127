/*
 * Checks the changes between scenes and the other jobs of the main controller: the connection, the
 * player's data and the reaction to damaged resources. `changeScene` mostly just notes the wish
 * and holds the packets back; the next frame makes the scene, and `finishChange` lets the packets
 * through again. The tests put empty or failing scenes in the place of real ones to see both ways.
 * Much of the state is static, so several tests set it by hand or put it back.
 */
#include "Classes/app/main_controller.h"

#include "Classes/app/scene_of_state.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "engine/gl/image_file.h"
#include "engine/nodes/layer.h"
#include "kxtek/files/load_data.h"
#include "tests/classes/app/launched_game.h"
#include "tests/support/expect_log.h"

namespace {

using engine::Scene;

class MainControllerTest : public LaunchedGame {
  protected:
    // The first frame makes the logo scene the running one, so each test starts from a known
    // scene.
    MainControllerTest() { frames(1); }

    const SceneOfState game_{GAMESTATE_GAME, &Scene::create};
};

// The change waits for the next frame, so the caller isn't destroyed under its own feet. Packets
// stay held even when the new scene runs, until `finishChange` is called, so none is handled by a
// scene that isn't ready.
TEST_F(MainControllerTest, HoldsThePacketsUntilTheNextSceneHasEntered) {
    const Scene* const logo = director.getRunningScene();
    controller.changeScene(GAMESTATE_GAME);
    EXPECT_EQ(director.getRunningScene(), logo) << "the caller goes on in its scene";
    frames(1);
    EXPECT_NE(director.getRunningScene(), logo);
    EXPECT_FALSE(SocketController::canGetPackege);
    controller.finishChange();
    EXPECT_TRUE(SocketController::canGetPackege);
}

// Such a number is noted as the scene index, but no scene comes and `gameState` stays 0. The
// packets are then held for good, so each round has to start with `finishChange`.
TEST_F(MainControllerTest, AnswersANumberThatIsNoStateWithHeldPacketsOnly) {
    const Scene* const running = director.getRunningScene();
    for (const int state : {0, 6, 10}) {
        controller.finishChange();
        controller.changeScene(static_cast<GAMESTATE>(state));
        frames(1);
        EXPECT_EQ(director.getRunningScene(), running) << state;
        EXPECT_EQ(controller.getSceneIndex(), state);
        EXPECT_EQ(MainController::gameState, 0);
        EXPECT_FALSE(SocketController::canGetPackege);
    }
}

// The same login scene stays in place and goes back to asking for the account. The role, the
// server and the connection key of the last session are cleared. As no new scene enters, the
// packets have to be let through by the change itself.
TEST_F(MainControllerTest, ResetsARunningLoginSceneInPlaceOfReplacingIt) {
    controller.changeScene(GAMESTATE_LOGIN);
    frames(1);
    N_LoginScene* const login = N_LoginScene::getInstance();
    ASSERT_TRUE(login);
    EXPECT_EQ(director.getRunningScene(), login);
    // Moves the scene on from its first state, so that the reset has something to undo.
    login->setState(LOGIN_STATE_MENU);
    MainController::loginData->roleId = MainController::loginData->serverId = 7;
    MainController::loginData->connectionKey = 8;
    controller.changeScene(GAMESTATE_LOGIN);
    frames(1);
    EXPECT_EQ(director.getRunningScene(), login);
    EXPECT_FALSE(login->get_Loginmenu()) << "it asks for the account again";
    EXPECT_TRUE(MainController::clearFlag);
    EXPECT_TRUE(SocketController::canGetPackege);
    EXPECT_EQ(MainController::loginData->roleId, 0u);
    EXPECT_EQ(MainController::loginData->serverId, 0u);
    EXPECT_EQ(MainController::loginData->connectionKey, 0u);
}

// No scene will enter and call `finishChange`, so the failed change must let the packets through
// itself and leave the state at 0.
TEST_F(MainControllerTest, KeepsTheRunningSceneWhenTheNextCantBeMade) {
    const SceneOfState broken(GAMESTATE_GAME, [] { return nullptr; });
    const Scene* const running = director.getRunningScene();
    expectErrorLine("no way to the game scene");
    controller.changeScene(GAMESTATE_GAME);
    frames(1);
    EXPECT_EQ(director.getRunningScene(), running);
    EXPECT_EQ(MainController::gameState, 0);
    EXPECT_TRUE(SocketController::canGetPackege);
}

// No frame runs here: the missing film is noticed within `changeScene`, which goes on to the
// update at once.
TEST_F(MainControllerTest, GoesOnToTheUpdateWithoutTheOpeningFilm) {
    const SceneOfState broken(GAMESTATE_CG, [] { return nullptr; });
    const SceneOfState update(GAMESTATE_UPDATE, &Scene::create);
    expectErrorLine("no way to the cg scene");
    controller.changeScene(GAMESTATE_CG);
    EXPECT_EQ(MainController::gameState, GAMESTATE_UPDATE);
}

// The level is lost and the flag kept, with both values of the flag tried, so that a fixed default
// can't pass.
TEST_F(MainControllerTest, KeepsOneFlagWhenThePlayersDataIsMadeAnew) {
    for (const bool animated : {false, true}) {
        MainController::userData->setShouChongIconAnim(animated);
        MainController::userData->level = 7;
        controller.refreshUserData();
        EXPECT_EQ(MainController::userData->getShouChongIconAnim(), animated);
        EXPECT_NE(MainController::userData->level, 7);
    }
}

// A second `netConnect` keeps the connection but reads the address again, which replaces the port
// 1 set here. `resetNetWork` leaves a connection alone that counts as connected. With login type 2
// `reConnectLoginServer` opens none; with type 1 it does.
TEST_F(MainControllerTest, ConnectsOnlyWhereItIsNeeded) {
    LoginData& login = *MainController::loginData;
    MainController::netConnect();
    const auto* const connection = SocketController::conn.get();
    EXPECT_TRUE(connection);
    EXPECT_EQ(login.host, "127.0.0.1");
    EXPECT_EQ(login.port, 21542);
    login.port = 1;
    MainController::netConnect();
    EXPECT_EQ(SocketController::conn.get(), connection);
    EXPECT_EQ(login.port, 21542) << "the address is read again";

    SocketController::isConnected = true;
    MainController::resetNetWork();
    EXPECT_EQ(SocketController::conn.get(), connection);
    SocketController::isConnected = false;

    MainController::closeConnect();
    PublicConst::getInstance()->setLoginType(2);
    MainController::reConnectLoginServer();
    EXPECT_FALSE(SocketController::conn);
    PublicConst::getInstance()->setLoginType(1);
    MainController::reConnectLoginServer();
    EXPECT_TRUE(SocketController::conn);
}

// Without the package there is no address to read, so the usual port is used and also written to
// the player's own `system.ini`.
TEST_F(MainControllerTest, WritesTheUsualAddressWhereThereIsNone) {
    engine::AppPackage::close();
    MainController::checkConnAddress();
    EXPECT_EQ(MainController::loginData->port, 21542);
    EXPECT_NE(places.read("Pelk/system.ini").find("port = 21542"), std::string::npos);
}

// Deleting the version record is what makes the resources be checked again. Its path depends on
// the root: with none it lies under `res`, with "packs" it is just `version.dat`.
TEST_F(MainControllerTest, HasTheResourcesCheckedAgainAfterABrokenTexture) {
    for (const char* const root : {"", "packs"}) {
        FileControl::setRootPath(root);
        const std::string record = *root ? "version.dat" : "res/version.dat";
        FileControl::saveDataToFile(record, "1", 1, true);
        MainController::textureException("a.png");
        EXPECT_FALSE(FileControl::isFileOrDirExist(record, FileControl::kWritable)) << record;
    }
}

// The `SOURCE` section records which packs have been verified, and removing it has them checked
// again. That happens only if the check is switched on and the picture belongs to a loaded pack:
// "x" lies in `small.patch`, while the other two names don't. The frame after each report gives
// the reaction time to happen before the file is read.
TEST_F(MainControllerTest, HasThePacksCheckedAgainWhenAPictureInOneIsDamaged) {
    places.write("Pelk/sourcemdata.ini", "[SOURCE]\na.patch = true\n[DIGEST]\na.patch = 0f\n");
    places.write("Pelk/small.patch", FilePlaces::packaged("res/small.patch"));
    ASSERT_TRUE(loadFileSystem("small.patch"));
    const auto isVerified = [this] { return places.read("Pelk/sourcemdata.ini").find("SOURCE") != std::string::npos; };
    PublicConst::getInstance()->setSourchCheck(false);
    MainController::textureException("x");
    EXPECT_TRUE(isVerified()) << "nobody would check them";
    PublicConst::getInstance()->setSourchCheck(true);
    for (const char* const picture : {"res://x", "elsewhere.png"}) engine::onDamagedPicture(picture);
    frames(1);
    EXPECT_TRUE(isVerified()) << "they come from no pack";
    engine::onDamagedPicture("x");
    frames(1);
    EXPECT_FALSE(isVerified());
    PublicConst::getInstance()->setSourchCheck(false);
}

}  // namespace
