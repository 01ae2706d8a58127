/*
 * Plays the login server and the game server against the menu of the login scene. Some tests talk
 * over a real loopback connection: meet takes the game's greeting and request, and answer sends a
 * packet and runs frames until the game has moved on. The others hand packets over with receive
 * and look at the boxes, layers and data that follow. The connection, the channel and the waiting
 * sign are global, so tests reset them where a later step depends on them.
 */
#include "Classes/login/n_login_menu.h"

#include "engine/java/java_side.h"
#include "tests/classes/login/login_test.h"
#include "tests/classes/net/linked_server.h"

namespace {

/// The login server, and every game server that it names, is the test's own.
class LoginMenuTest : public LoginTest {
  protected:
    LoginMenuTest() {
        PublicConst::getInstance()->loginAddress = "127.0.0.1";
        PublicConst::getInstance()->setLoginPort(peer.port());
        MainController::loginData->uid = "player01";
        MainController::loginData->token = "secret1";
        MainController::loginData->connectionKey = 0x01020304;
        goTo(LOGIN_STATE_MENU);
    }

    static std::string addressOf(const LoopbackPeer& server) {
        return "s=127.0.0.1 2=" + std::to_string(server.port());
    }
    /// The game connects, introduces itself and sends a request, whose body this is.
    std::string meet(u16 code) {
        peer.accept();
        // Two zero bytes, then connectionKey with its lowest byte first: 0x01020304 arrives as 4 3
        // 2 1. The length is given because the text begins with zeros.
        EXPECT_EQ(peer.receive(6), std::string("\0\0\4\3\2\1", 6));
        // The head is 12 bytes long. It starts with the length of the whole packet and has the
        // code at offset 4, so the body is that length less 12.
        const std::string head = peer.receive(12);
        EXPECT_EQ(ConvertBytesToU16(head.data() + 4), code);
        return peer.receive(ConvertBytesToU16(head.data()) - 12u);
    }
    /// Runs the game until it has left this connection for another one, or has shown another layer.
    void answer(u16 code, const std::string& wire, u8 result = 0) {
        // Both are noted before the packet leaves, since the frames below may change either.
        const auto* const connection = SocketController::conn.get();
        const std::string layers = shown();
        peer.send(packetOf(code, result, WireText(wire).bytes));
        EXPECT_TRUE(comesTrue([&] {
            frames(1);
            return SocketController::conn.get() != connection || shown() != layers;
        }));
    }

    LoopbackPeer peer;
};

TEST_F(LoginMenuTest, LogsInThroughEveryServerThatItIsSentTo) {
    // Not empty at first, so that a call with an empty address can be told from no call. The
    // server's last address has a host but port 0.
    std::string codeAddress = "none";
    const engine::java::Methods sdk{{"com/pelk4/vRm/pelkRm", "setHttpURL", "(Ljava/lang/String;I)V",
                                     [&](const std::string& address, int) { codeAddress = address; }}};
    press("but1");
    EXPECT_TRUE(meet(0x1002).starts_with(WireText("s=player01 s=secret1").bytes));
    // Result 15 carries an address alone and makes the game repeat its login there. Result 0 below
    // names the game server together with the account and the key to be shown to it.
    answer(0x1005, addressOf(peer), 15);
    EXPECT_TRUE(meet(0x1002).starts_with(WireText("s=player01 s=secret1").bytes)) << "anew at the other server";
    answer(0x1005, "s=Welcome s=player01x " + addressOf(peer) + " s=key7 4=7 s=Lotus s=code 2=0 1=69");
    EXPECT_EQ(codeAddress, "") << "half an address is none";
    EXPECT_EQ(MainController::loginData->serverId, 7u);
    EXPECT_EQ(MainController::loginData->serverName, "Lotus");
    EXPECT_EQ(PublicConst::getInstance()->account, "player01x");
    EXPECT_EQ(PublicConst::getInstance()->loginKey, "key7");
    EXPECT_EQ(meet(0x200E), WireText("s=player01x s=key7").bytes);
    answer(0x200F, "");
    EXPECT_EQ(shown(), "line ");
    EXPECT_EQ(login->getDate().account, "player01x");
}

// Each of them gets the password.
TEST_F(LoginMenuTest, ServersThatSendAPlayerInCirclesAreGivenUp) {
    press("but1");
    int redirections = 0;
    // Six redirections are followed and the seventh brings the box. The bound of 20 makes the test
    // fail, rather than run on, if no box appears.
    for (; boxText().empty() && redirections < 20; ++redirections) receive(0x1005, addressOf(peer), 15);
    EXPECT_EQ(redirections, 7);
    press("msgbox_centerbtn");
    EXPECT_EQ(shown(), "account ");
}

TEST_F(LoginMenuTest, SaysWhyAPlayerMayNotPlay) {
    const struct {
        u16 code;
        u8 result;
        const char* wire;
        std::string text;
    } kCases[] = {
        {0x1005, 5, "s=Locked", "Locked"},
        {0x1005, 1, "", TextParse::getString(6, 68)},
        {0x200F, 1, "", TextParse::getString(27, 1)},
        {0x200F, 4, "", TextParse::getString(27, 4)},
        {0x200F, 5, "", ""},
    };
    // A refused login shows the server's text or, without one, text 68 of table 6. For 0x200F the
    // result picks the text of table 27, so 4 gives text 4. Result 5 opens no box, and there is no
    // button to press.
    for (const auto& c : kCases) {
        goTo(LOGIN_STATE_MENU);
        receive(c.code, c.wire, c.result);
        EXPECT_EQ(boxText(), c.text) << std::hex << c.code << ' ' << int{c.result};
        if (c.text.empty()) continue;
        press("msgbox_centerbtn");
        EXPECT_EQ(shown(), "account ");
    }
}

TEST_F(LoginMenuTest, WhoIsRefusedReadsWhyAlsoWhenTheServerHangsUp) {
    for (const std::size_t chunk : {1u, 3u, 7u, 4096u}) {
        for (const bool atOnce : {true, false}) {
            goTo(LOGIN_STATE_MENU);
            layer<N_LoginMenu>()->loginServer();
            meet(0x1002);
            peer.sendInChunks(packetOf(0x1005, 5, WireText("s=Locked").bytes), chunk);
            if (atOnce) peer.close();
            EXPECT_TRUE(comesTrue([&] {
                frames(1);
                return !boxText().empty();
            }));
            if (!atOnce) peer.close();
            // The loss has to be noticed first, and five frames then give it time to act. The
            // reason must stay in the box, and no second box may follow when it is closed.
            ASSERT_TRUE(comesTrue([] { return SocketController::hasConnectionFailed(); }));
            frames(5);
            EXPECT_EQ(boxText(), "Locked") << "in chunks of " << chunk << (atOnce ? ", at once" : "");
            press("msgbox_centerbtn");
            EXPECT_EQ(shown(), "account ");
            EXPECT_EQ(boxText(), "");
        }
    }
}

TEST_F(LoginMenuTest, TheEnterButtonIsLockedForSomeSeconds) {
    const auto pressed = [&] {
        const auto* const before = SocketController::conn.get();
        // Takes the waiting sign away, so that it can't be what stops the press.
        KXTopMessage::getInstance()->closeNetWaiting();
        press("but1");
        return SocketController::conn.get() != before;
    };
    EXPECT_TRUE(pressed());
    EXPECT_FALSE(pressed());
    // At 2.0 s the lock still holds and at 3.2 s it is gone, so the refused presses in between
    // don't start it anew.
    frames(20, 0.1f);
    EXPECT_FALSE(pressed());
    frames(12, 0.1f);
    EXPECT_TRUE(pressed());
}

TEST_F(LoginMenuTest, WithoutAnAnswerThePlayerCanTryAgain) {
    press("but1");
    frames(31, 1);
    EXPECT_EQ(boxText(), TextParse::getString(6, 68));
    press("msgbox_centerbtn");
    EXPECT_TRUE(widget("but1"));
}

TEST_F(LoginMenuTest, ThePreviewIsTheServersWish) {
    const struct {
        u8 result;
        const char* wire;
        bool on;
    } kCases[] = {{0, "1=1", true}, {0, "1=0", false}, {0, "1=2", false}, {0, "1=1", true}, {1, "1=1", false}};
    // Value 1 with result 0 turns the preview on. The fourth row does so again, to give the
    // failure in the fifth something to turn off.
    for (const auto& c : kCases) {
        receive(0x104A, c.wire, c.result);
        EXPECT_EQ(login->getPreCreateData().previewOn, c.on) << c.wire;
    }
}

TEST_F(LoginMenuTest, TheServerPromptLogsInByItself) {
    press("fuwuqi");
    std::string counted;
    // The text is read before each frame of one second, so the first reading is 5 and the sixth is
    // 0. The frame after that removes the prompt and connects.
    for (int i = 0; i < 6; ++i) {
        counted += textOf("daojishi") + "|";
        frames(1, 1);
    }
    EXPECT_EQ(counted,
              "You enter in 5 s|You enter in 4 s|You enter in 3 s|You enter in 2 s|You enter in 1 s|You enter in 0 s|");
    EXPECT_FALSE(widget("daojishi"));
    EXPECT_TRUE(SocketController::conn);

    // Back to no connection, so that one opened by a countdown still running after "close" would
    // show; 7 s are enough for it.
    SocketController::closeCurrentConnect();
    KXTopMessage::getInstance()->closeNetWaiting();
    press("fuwuqi");
    EXPECT_EQ(textOf("daojishi"), "You enter in 5 s");
    press("close");
    frames(7, 1);
    EXPECT_FALSE(SocketController::conn);
}

TEST_F(LoginMenuTest, ThePlatformsButtonsStandAtTheEdge) {
    const struct {
        s16 channel;
        bool forum;
    } kCases[] = {{0, true}, {2, true}, {3, false}};
    float forumY = 0;
    for (const auto& c : kCases) {
        PublicConst::getInstance()->setCocode(c.channel);
        engine::Ref<N_LoginMenu> menu(N_LoginMenu::node());
        login->addChild(menu.get());
        EXPECT_EQ(widget("luntan") != nullptr, c.forum) << c.channel;
        const KXUIEComponent* const group = widget("jiaqun");
        EXPECT_EQ(group->getPositionX(), 960 - 30 - 130);
        // Kept from the rows with a forum button, which therefore come first: at channel 3 the
        // group button has to stand at this height.
        if (c.forum) forumY = widget("luntan")->getPositionY();
        EXPECT_EQ(group->getPositionY() == forumY, !c.forum);
        menu->removeFromParent();
        layer<N_LoginMenu>()->setVisible(false);
    }
    PublicConst::getInstance()->setCocode(1);
}

}  // namespace
