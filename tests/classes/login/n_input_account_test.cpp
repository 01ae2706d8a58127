/*
 * Drives the account form of the login scene, then the login through a platform's own accounts.
 * The first fixture fills the form's two fields, presses its button and follows the values into
 * the login's data, MainController::loginData and a later scene. The second builds the scene anew
 * for a chosen channel, while a Java method made by the test notes each way to log in that the
 * game asks for. After a scene change, login and the layers have to be fetched again.
 */
#include "Classes/login/n_input_account.h"

#include "Classes/device/third_sdk_mgr.h"
#include "Classes/ui/text/text_input_ui.h"
#include "engine/java/java_side.h"
#include "tests/classes/login/login_test.h"
#include "tests/classes/own_package.h"

namespace {

class InputAccountTest : public LoginTest {
  protected:
    N_InputAccount& account = *layer<N_InputAccount>();
};

// Five characters fail, six pass, and sixty are not too many. The last text is seven bytes long,
// so it fails for its bytes beyond ASCII and not for its length.
TEST_F(InputAccountTest, TakesLettersAndDigitsOnly) {
    const struct {
        std::string text;
        bool correct;
    } kCases[] = {{"", false},
                  {"abc12", false},
                  {"abc123", true},
                  {"ABC123", true},
                  {"abc_123", false},
                  {"abc 123", false},
                  {std::string(60, 'a'), true},
                  {"abc12\xC3\xA9", false}};
    for (const auto& c : kCases) EXPECT_EQ(N_InputAccount::isCorrectInput(c.text), c.correct) << c.text;
}

TEST_F(InputAccountTest, MarksWhatIsWrong) {
    const auto marks = [](const char* canvas) { return widget(canvas)->getChildrenCount(); };
    const struct {
        const char* text;
        bool hint;
        std::size_t marked;
    } kCases[] = {{"", true, 0}, {"ab", false, 1}, {"abc123", false, 0}, {"a b", false, 1}, {"", true, 0}};
    // The rows share one layer, so each also shows that the row before has left nothing behind:
    // the mark of "ab" is gone at "abc123", and the hints return with the last empty text.
    for (const auto& c : kCases) {
        account.getMFuserName()->setString(c.text);
        account.getMFpassWord()->setString(c.text);
        account.showCheckAccount();
        account.showCheckPass();
        EXPECT_EQ(widget("text1") != nullptr, c.hint) << c.text;
        EXPECT_EQ(widget("text2") != nullptr, c.hint) << c.text;
        for (const char* const canvas : {"tt1", "tt2", "tt3", "tt4"}) EXPECT_EQ(marks(canvas), c.marked) << c.text;
    }
}

TEST_F(InputAccountTest, TheConfirmedAccountGoesToTheLogin) {
    account.getMFuserName()->setString("player01");
    account.getMFpassWord()->setString("secret1");
    press("button3");
    // Checked before a frame runs: the press itself has to store the values, and the frame below
    // then brings the menu.
    EXPECT_EQ(login->getDate().account, "player01");
    EXPECT_EQ(login->getDate().password, "secret1");
    EXPECT_EQ(MainController::loginData->uid, "player01");
    EXPECT_EQ(MainController::loginData->token, "secret1");
    frames(1);
    EXPECT_EQ(shown(), "menu ");
}

TEST_F(InputAccountTest, WhatWasTypedOutlivesTheSceneAndNotTheLastAccountsPassword) {
    LoginData last;
    last.account = "ann";
    last.password = "hers";
    last.serverName = "Lotus";
    // Gives the new scene an older account to read from storage; "hers" must not end up beside
    // player02.
    last.save();
    account.getMFuserName()->setString("player02");
    account.getMFpassWord()->setString("secret2");
    press("button3");
    controller.changeScene(GAMESTATE_LOADING);  // as for a download
    frames(1);
    controller.changeScene(GAMESTATE_LOGIN);
    frames(2);
    login = N_LoginScene::getInstance();
    EXPECT_EQ(login->getDate().password, "secret2");
    EXPECT_EQ(MainController::loginData->serverName, "Lotus") << "the rest is read as before";
    auto& input = *layer<N_InputAccount>();
    EXPECT_EQ(input.getMFuserName()->getString(), "player02");
    EXPECT_EQ(input.getMFpassWord()->getString(), "secret2");
}

TEST_F(InputAccountTest, TheLastLoginIsFilledIn) {
    MainController::loginData->account = "ann";
    MainController::loginData->password = "secret2";
    goTo(LOGIN_STATE_SDK);
    EXPECT_EQ(account.getMFuserName()->getString(), "ann");
    EXPECT_EQ(account.getMFpassWord()->getString(), "secret2");
}

/// A build for a platform that has accounts of its own.
class SdkLoginTest : public LoginTest {
  protected:
    // The base fixture has opened a login scene before this body runs, so enter has to build
    // another one that works with this package.
    SdkLoginTest() {
        std::map<std::string, std::string> files{{"system.ini", "[FLAG]\nflag = 1\n"}};
        for (const char* const name :
             {"txt/login.yq", "pelkui/res/ui/common.xml", "pelkui/res/ui/login.xml", "pelkui/res/ui/login.png",
              "pelkui/pelk_denglu/ui_denglu_tx.gui.xml", "pelkui/pelk_denglu/ui_denglu_2.gui.xml",
              "pelkui/pelk_denglu/ui_denglu_1.gui.xml", "load/effect/loading_man.xml", "load/effect/loading_man.png"})
            files[name] = places.packaged(name);
        openPackageWith(places, files);
    }
    ~SdkLoginTest() override { PublicConst::getInstance()->setCocode(1); }

    void enter(s16 channel) {
        // Set before the scene changes, because a channel such as 5 asks the platform as soon as
        // the login is entered.
        PublicConst::getInstance()->setCocode(channel);
        controller.changeScene(GAMESTATE_LOADING);
        frames(1);
        controller.changeScene(GAMESTATE_LOGIN);
        frames(2);
        login = N_LoginScene::getInstance();
    }

    std::string asked;  // ways to log in
    // Declared after asked and so destroyed before it, as the lambda writes to that string.
    const engine::java::Methods sdk{
        {"com/pelk4/vRm/pelkRm", "loginSDKRM", "(I)V", [this](int way) { asked += std::to_string(way) + " "; }}};
};

TEST_F(SdkLoginTest, ThePlatformIsAskedAtOnceUnlessThereAreSeveralWays) {
    enter(5);
    EXPECT_EQ(std::exchange(asked, ""), "2 ");
    enter(57);
    EXPECT_EQ(asked, "");
    for (const char* const button : {"weixin", "qq", "youke"}) press(button);
    EXPECT_EQ(asked, "4 5 3 ");
}

TEST_F(SdkLoginTest, TheButtonWorksAgainAfterItsLock) {
    enter(5);
    // Drops the request made on entry, which doesn't lock the button. Of the next two presses one
    // gets through; 31 frames of 0.1 s then make 3.1 s.
    asked.clear();
    press("but1");
    press("but1");
    EXPECT_EQ(asked, "2 ");
    frames(31, 0.1f);  // three seconds
    press("but1");
    EXPECT_EQ(asked, "2 2 ");
}

TEST_F(SdkLoginTest, TheUserOfThePlatformGoesToTheLogin) {
    // An empty uid that comes with a token is passed on like any other.
    for (const std::string uid : {"user7", ""}) {
        enter(5);
        ThirdSdkMgr::s2gb_login->loginSdk(uid, "token7", "", 7);
        EXPECT_EQ(MainController::loginData->uid, uid);
        EXPECT_EQ(MainController::loginData->token, "token7");
        EXPECT_EQ(login->getDate().uid, uid);
        EXPECT_EQ(login->getDate().checkKey, "token7");
        EXPECT_EQ(PublicConst::getInstance()->getCocode(), 7);
        frames(2);
        EXPECT_EQ(shown(), "menu ");
    }
}

TEST_F(SdkLoginTest, ARenewedTokenOrNoOtherAccountLeavesThePlayerWhereHeIs) {
    enter(5);
    const auto answer = [](const char* uid, const char* token) {
        engine::java::callVoid("com/pelk4/vRm/pelkRm", "reqLogin", "(Ljava/lang/String;Ljava/lang/String;I)V", uid,
                               token, 5);
    };
    answer("ann", "first");
    frames(2);
    goTo(LOGIN_STATE_LINE);
    // The same uid with a new token replaces just the token. The empty answer after it changes
    // nothing, so "second" is still there below, whereas another uid leads back to the menu.
    answer("ann", "second");
    answer("", "");
    frames(2);
    EXPECT_EQ(shown(), "line ");
    EXPECT_EQ(MainController::loginData->token, "second");
    answer("bo", "his");
    frames(2);
    EXPECT_EQ(shown(), "menu ");
    EXPECT_EQ(MainController::loginData->uid, "bo");
}

}  // namespace
