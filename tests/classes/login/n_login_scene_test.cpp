/*
 * Follows the login scene through its states and through the packets and losses that push it from
 * one to the next. A test sets a state or hands over a packet, runs frames, and compares the
 * layers shown, the text of the box and the codes of the requests sent. Much of what is checked
 * outlives a scene, such as the close result, the saved login, the sprites' interval and the
 * clock, so several tests also check that it is used up or put back.
 */
#include "Classes/login/n_login_scene.h"

#include "engine/base/clock.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/classes/login/login_test.h"

namespace {

using LoginSceneTest = LoginTest;

std::string text(int table, int id) { return TextParse::getString(table, id); }

TEST_F(LoginSceneTest, OfSeveralStatesTheLastOneIsActedOnOnce) {
    EXPECT_EQ(shown(), "account ");
    // setState notes the state and a later frame acts on it, so the second call replaces the first
    // before its layer appears. Three frames run, yet one request leaves.
    login->setState(LOGIN_STATE_LINE);
    login->setState(LOGIN_STATE_ENTER);
    frames(3);
    EXPECT_EQ(takeRequests(), "2006 ");
    EXPECT_EQ(shown(), "");
}

TEST_F(LoginSceneTest, WithoutANoticeBoardTheMenuFollows) {
    goTo(LOGIN_STATE_NOTICE);
    EXPECT_EQ(shown(), "account ");
    frames(1);
    EXPECT_EQ(shown(), "menu ");
    EXPECT_FALSE(layer<N_NoticeBoard>());
}

// The reason may be empty.
TEST_F(LoginSceneTest, WhoIsNotLetInLearnsWhyAndCanGoOn) {
    const struct {
        u8 result;
        const char* wire;
        bool preview;
        std::string box, layers, afterOk;
    } kCases[] = {
        {4, "", false, "", "menu ", ""},
        {4, "", true, "", "preview ", ""},
        {9, "s=Banned", false, "Banned", "", "account "},
        {9, "s=Banned", true, "Banned", "preview ", "account "},
        {9, "2=0 1=69", false, text(6, 68), "", "account "},
        {200, "", false, text(6, 68), "", "account "},
    };
    // Result 4 leads on without a box. The other results show the server's reason, or text 68 of
    // table 6 if it is empty or, as with 200, not sent. With the preview on, its layer appears
    // besides the box, but OK leads to the account in either case.
    for (const auto& c : kCases) {
        login->SetPreCreateData({.previewOn = c.preview});
        goTo(LOGIN_STATE_ENTER);
        receive(0x2007, c.wire, c.result);
        EXPECT_EQ(boxText(), c.box);
        EXPECT_EQ(shown(), c.layers) << int{c.result} << c.preview;
        EXPECT_FALSE(KXTopMessage::getInstance()->getIsNetWaitting());
        if (c.box.empty()) continue;
        press("msgbox_centerbtn");
        frames(1);
        EXPECT_EQ(shown(), c.afterOk);
        EXPECT_EQ(boxText(), "");
    }
}

TEST_F(LoginSceneTest, EnteringSavesTheLoginAndLeadsToTheMap) {
    login->setDate({.account = "player01", .password = "secret1", .serverId = 7});
    goTo(LOGIN_STATE_ENTER);
    // The second and third values are the role's number and name. The number, 1001, also names the
    // section of the player's settings.
    receive(0x2007, "s=x 4=1001 s=Rowan 2=3");
    const LoginData& data = *MainController::loginData;
    EXPECT_EQ(data.roleId, 1001u);
    EXPECT_EQ(data.roleName, "Rowan");
    EXPECT_EQ(MainController::userData->settingsSection, "1001");
    // A fresh object shows that the login has reached storage and not just memory.
    LoginData saved;
    saved.load();
    EXPECT_EQ(saved.account, "player01");
    EXPECT_EQ(saved.roleId, 1001u);
    EXPECT_EQ(saved.serverId, 7u);

    takeRequests();
    const auto map = receivedPackage(0x9001, 0, std::string(200, 0));  // all numbers 0, all texts empty
    login->processPacket(map.get());
    EXPECT_EQ(takeRequests(), "2800 2500 6800 ");
    EXPECT_EQ(controller.getSceneIndex(), GAMESTATE_LOADING);
}

TEST_F(LoginSceneTest, TheBackKeyAsksOnceWhetherToQuit) {
    director.keyBack();
    // Adds no second box: a single press on the right button below leaves none.
    director.keyBack();
    frames(1);
    EXPECT_EQ(boxText(), text(6, 62));
    goTo(LOGIN_STATE_MENU);  // the question stays, whatever the server does meanwhile
    EXPECT_EQ(shown(), "menu ");
    press("msgbox_rightbtn");
    EXPECT_EQ(boxText(), "");
    EXPECT_FALSE(director.isEnded());
    director.keyBack();
    frames(1);
    EXPECT_EQ(boxText(), text(6, 62));
}

TEST_F(LoginSceneTest, ALostConnectionStopsEverythingUntilThePlayerHasReadOfIt) {
    const struct {
        int closeResult;
        std::string text;
    } kCases[] = {{1, text(6, 219)}, {2, text(6, 196)}, {4, text(6, 196)}, {7, text(6, 195)}, {8, text(9, 39)}};
    for (const auto& c : kCases) {
        goTo(LOGIN_STATE_LINE);
        KXTopMessage::msgId = -1;
        SocketController::setCloseResult(c.closeResult);
        frames(1);
        EXPECT_EQ(boxText(), c.text) << c.closeResult;
        EXPECT_EQ(shown(), "");
        // Set while the box is open, and not taken up afterwards: OK leads to the menu and not to
        // the creation of a role.
        login->setState(LOGIN_STATE_CREATE);
        frames(3);
        EXPECT_EQ(shown(), "") << "the scene waits";
        press("msgbox_centerbtn");
        EXPECT_EQ(shown(), "menu ");
        EXPECT_EQ(SocketController::getCloseResult(), -1);
    }
}

TEST_F(LoginSceneTest, NobodyHearsOfALinkThatHeDoesntNeed) {
    const struct {
        int state;
        int answer;  // that is waited for
        const char* layers;
        bool told;
    } kCases[] = {
        {LOGIN_STATE_SDK, -1, "account ", false}, {LOGIN_STATE_MENU, -1, "menu ", false},
        {LOGIN_STATE_MENU, 0x1005, "", true},     {LOGIN_STATE_MENU, 0x200F, "", true},
        {LOGIN_STATE_PREVIEW, -1, "", true},
    };
    // In the menu a loss is told while 0x1005 or 0x200F is awaited, in the preview without such a
    // wait. Told or not, it must be used up, which -1 shows, or a later frame would meet it again.
    for (const auto& c : kCases) {
        goTo(c.state);
        if (c.answer > 0) KXTopMessage::getInstance()->setNetWaiting(nullptr, 30, c.answer);
        SocketController::setCloseResult(2);
        frames(2);
        EXPECT_EQ(shown(), c.layers) << c.state << ' ' << c.answer;
        EXPECT_EQ(!boxText().empty(), c.told) << c.state << ' ' << c.answer;
        EXPECT_EQ(SocketController::getCloseResult(), -1);
        if (c.told) press("msgbox_centerbtn");
    }

    controller.changeScene(GAMESTATE_LOADING);
    frames(1);
    SocketController::setCloseResult(2);  // of a map that couldn't be loaded
    controller.changeScene(GAMESTATE_LOGIN);
    frames(2);
    login = N_LoginScene::getInstance();
    EXPECT_EQ(shown(), "account ");
    EXPECT_EQ(boxText(), "");
}

TEST_F(LoginSceneTest, WithoutAMapThePlayerComesBackToTheMenu) {
    const struct {
        std::function<void()> happens;
        std::string text;
    } kCases[] = {
        {[this] { frames(31, 1); }, text(6, 68)},
        {[this] { receive(0x9001, "8=1"); }, text(6, 68)},
    };
    // Either no map comes within 31 s, or a packet comes that holds a single number instead of a
    // map. Both end alike.
    for (const auto& c : kCases) {
        goTo(LOGIN_STATE_ENTER);
        c.happens();
        EXPECT_EQ(boxText(), c.text);
        press("msgbox_centerbtn");
        frames(1);
        EXPECT_EQ(shown(), "menu ");
    }
}

// The file is named after what the player has typed.
TEST_F(LoginSceneTest, TheMarkOfAFirstLoginStaysInItsFolder) {
    const struct {
        const char* uid;
        const char* file;
    } kCases[] = {{"Ann-1_x", "Ann-1_x"}, {"../ann", "%2E%2E%2Fann"}, {"a b.dat", "a%20b%2Edat"}, {"墨", "%E5%A2%A8"}};
    for (const auto& c : kCases) {
        MainController::loginData->uid = c.uid;
        // The first call answers yes and writes the file, which makes the second answer no. In the
        // name, bytes other than letters, digits, - and _ become % and two hex digits. Dots do
        // too, so ".." can't lead to the folder above.
        EXPECT_TRUE(N_LoginScene::isTheFirstTimes()) << c.uid;
        EXPECT_FALSE(N_LoginScene::isTheFirstTimes()) << c.uid;
        EXPECT_EQ(places.read("Pelk/" + std::string(c.file)), "1");
    }
}

TEST_F(LoginSceneTest, ItsSpritesPlayFasterThanThoseOfMaps) {
    EXPECT_FLOAT_EQ(EMapSprite::s_fUpdateTime, 0.03f);
    // The interval is static and shared with the sprites of maps, so the end of the login has to
    // bring back 0.1.
    end();
    EXPECT_FLOAT_EQ(EMapSprite::s_fUpdateTime, 0.1f);
}

TEST_F(LoginSceneTest, AGatewayThatNamesItselfIsCalledAFewTimesOnly) {
    // With the clock stopped, all twenty packets fall into one moment: five are answered and the
    // rest dropped. After 11 s there is room for another. The clock is global, so it has to follow
    // the system again at the end.
    engine::clock::stopAt(0);
    takeRequests();
    std::string sent;
    for (int i = 0; i < 20; ++i) {
        receive(0x202B, "s=127.0.0.1 2=1 s=ticket");
        sent += takeRequests();
    }
    EXPECT_EQ(sent, "202C 202C 202C 202C 202C ");
    engine::clock::advance(11);
    receive(0x202B, "s=127.0.0.1 2=1 s=ticket");
    EXPECT_EQ(takeRequests(), "202C ");
    engine::clock::followSystem();
}

}  // namespace
