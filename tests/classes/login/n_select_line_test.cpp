/*
 * Drives the login step that waits for packet 0x2003 and checks where its result byte leads: into
 * the game, to another layer, into a queue, or back to the menu. The fixture enters
 * LOGIN_STATE_LINE in its constructor, which already sends request 2002. Tests that look at later
 * requests therefore first call takeRequests(), which hands out what was sent and empties the
 * list. A reply is played with receive(), frames() lets the scene act on it, and the checks read
 * layers, widgets and box texts.
 */
#include "Classes/login/n_select_line.h"

#include "Classes/store/resource_data.h"
#include "engine/java/device.h"
#include "tests/classes/login/login_test.h"

namespace {

class SelectLineTest : public LoginTest {
  protected:
    SelectLineTest() { goTo(LOGIN_STATE_LINE); }
    // World y of the widget's own origin. Here y grows upwards, so the smaller of two results
    // belongs to the lower widget.
    static float heightOf(const std::string& name) { return widget(name)->convertToWorldSpace({0, 0}).y; }
};

TEST_F(SelectLineTest, TheRolesDecideWhereTheLoginGoesOn) {
    EXPECT_EQ(takeRequests(), "2002 ");
    const struct {
        const char* wire;
        u8 result;
        bool preview;
        const char* layers;
    } kCases[] = {
        {"4=0 4=6 s=x 1=0 2=101 1=2 1=3", 0, false, "creation "},
        {"4=9 4=6 s=Ann 1=1 2=101", 0, false, ""},
        {"4=9 4=6 s=Ann 1=1 2=101", 0, true, "preview "},
        {"4=9 4=6", 5, true, "preview "},
        {"4=0 4=6", 5, false, "creation "},
    };
    for (const auto& c : kCases) {
        // The switch has to be set before the reply comes in: the second and third cases have the
        // same wire and result and differ in this flag alone.
        login->SetPreCreateData({.previewOn = c.preview});
        goTo(LOGIN_STATE_LINE);
        receive(0x2003, c.wire, c.result);
        frames(1);
        EXPECT_EQ(shown(), c.layers) << c.wire;
        EXPECT_EQ(login->getDate().lineId, 6);
        EXPECT_EQ(MainController::loginData->roleId, login->getDate().roleId);
        EXPECT_EQ(MainController::loginData->lineId, 6u) << "a broken link is mended on the same line";
    }
    // These match the closing 1=2 1=3 of the first case; the later replies carry no such fields
    // and must leave both values standing.
    EXPECT_EQ(login->nationMode, 2);
    EXPECT_EQ(login->nation, 3);
}

TEST_F(SelectLineTest, TheQueueShowsWhatAPlayerCanGrasp) {
    // Minutes are whole ones, held between 1 and 999: 119 s gives 1, 120 s gives 2, and 60000 / 60
    // = 1000 is shown as 999. 4294967237 is 2^32 - 59, which is -59 as a signed 32-bit number, and
    // must show 1. The place is capped at 999 too.
    const struct {
        long long position, seconds;
        const char *place, *minutes;
    } kCases[] = {
        {3, 0, "3", "1"},   {3, 59, "3", "1"},      {3, 4294967237, "3", "1"},   {1, 60, "1", "1"},
        {1, 119, "1", "1"}, {999, 120, "999", "2"}, {1000, 59940, "999", "999"}, {4294967295, 60000, "999", "999"},
    };
    for (const auto& c : kCases) {
        receive(0x2003, "4=" + std::to_string(c.position) + " 4=" + std::to_string(c.seconds), 4);
        EXPECT_EQ(textOf("num1"), c.place);
        EXPECT_EQ(textOf("num2"), c.minutes) << c.seconds;
    }
    const auto& surfaces = KXUIEditDecode::getInstance()->getAllSurface();
    // Eight queue replies have come by now, yet the screen may have been loaded just once: later
    // replies refill it.
    EXPECT_EQ(std::count_if(surfaces.begin(), surfaces.end(), ScreenNodeFinder("pelk_denglu/ui_paidui_1.gui.xml")), 1);

    takeRequests();
    press("but1");
    EXPECT_EQ(takeRequests(), "2029 ");
    // Here the menu is looked for after the answer 0x202A and a frame, while after a refusal it
    // stands there right after the press.
    receive(0x202A);
    frames(1);
    EXPECT_EQ(shown(), "menu ");
    goTo(LOGIN_STATE_LINE);
    EXPECT_FALSE(widget("num1")) << "the next login begins without the queue";
}

// Also with a result that has no text of its own.
TEST_F(SelectLineTest, ARefusalLeadsBackToTheMenu) {
    // Results 7 and 255 share text 68 of table 6, the one also expected when no reply comes at
    // all.
    const struct {
        u8 result;
        int table, text;
    } kCases[] = {{1, 27, 5}, {2, 27, 6}, {3, 27, 4}, {7, 6, 68}, {255, 6, 68}};
    for (const auto& c : kCases) {
        goTo(LOGIN_STATE_LINE);
        receive(0x2003, "", c.result);
        EXPECT_EQ(boxText(), TextParse::getString(c.table, c.text)) << int{c.result};
        EXPECT_LT(heightOf("msgbox_centerbtn"), heightOf("title")) << "it stands upright";
        takeRequests();
        press("msgbox_centerbtn");
        EXPECT_EQ(takeRequests(), "2029 ");
        EXPECT_EQ(shown(), "menu ");
        EXPECT_FALSE(KXTopMessage::getInstance()->getIsNetWaitting()) << "who is in no queue may get no answer";
        // The answer comes after the menu is already up, and the next round must still be able to
        // start a login.
        receive(0x202A);
    }
}

TEST_F(SelectLineTest, WhoHasAskedTwiceEntersOnce) {
    takeRequests();
    std::string sent;
    for (int i = 0; i < 2; ++i) {
        receive(0x2003, "4=9 4=6 s=Ann 1=1 2=101");
        frames(1);
        sent += takeRequests();
    }
    // Both replies would let the player in, but the second must not send 2006 again; the waiting
    // sign stays on for the one entry.
    EXPECT_EQ(sent, "2006 ");
    EXPECT_EQ(KXTopMessage::getInstance()->getIsNetWaitting(), true);
}

TEST_F(SelectLineTest, AnUnreadRefusalDoesntLieOverTheNextLogin) {
    receive(0x2003, "", 1);
    SocketController::setCloseResult(2);  // the server hangs up
    frames(2);
    // The refusal and the lost connection together must cost the player one press, with no second
    // box left for the next login.
    press("msgbox_centerbtn");
    EXPECT_EQ(shown(), "menu ");
    goTo(LOGIN_STATE_LINE);
    receive(0x2003, "4=3 4=60", 4);
    EXPECT_EQ(textOf("num1"), "3");
    EXPECT_EQ(boxText(), "");
}

TEST_F(SelectLineTest, WithoutAnAnswerThePlayerAsksAgain) {
    // 31 frames of one second each outlast the time the login waits for its reply.
    frames(31, 1);
    EXPECT_EQ(boxText(), TextParse::getString(6, 68));
    takeRequests();
    press("msgbox_centerbtn");
    // The order counts: the old login is left with 2029 before 2002 asks anew.
    EXPECT_EQ(takeRequests(), "2029 2002 ");
    EXPECT_EQ(KXTopMessage::msgId, 0x2003);
}

TEST_F(SelectLineTest, AMapWithoutItsPicturesIsLoadedFirst) {
    // The store is shared by the whole program, so the last line of the test enters res80 again
    // with true for the tests that follow.
    ResourceData::getInstnce()->addResourceData({.resDir = "res80"}, false);
    const struct {
        engine::java::Network network;
        bool asks;
    } kCases[] = {{engine::java::Network::Mobile, true}, {engine::java::Network::Wifi, false}};
    // On mobile data the player is asked and stays in the login scene. Wi-Fi goes straight to the
    // download, and comes last because it leaves that scene.
    for (const auto& [network, asks] : kCases) {
        engine::java::setNetwork(network);
        goTo(LOGIN_STATE_LINE);
        receive(0x2003, "4=9 4=6 s=Ann 1=1 2=201");
        EXPECT_EQ(boxText(), asks ? TextParse::getString(6, 1000) : "");
        EXPECT_EQ(controller.getSceneIndex(), asks ? GAMESTATE_LOGIN : GAMESTATE_PART_DOWNLOAD);
    }
    ResourceData::getInstnce()->addResourceData({.resDir = "res80"}, true);
}

}  // namespace
