/*
 * Serves the notice file over HTTP from the test and checks what the login makes of it. ask enters
 * the notice state and takes the request, answer sends a response and runs frames until a layer
 * shows, and file wraps JSON into the ini form that the game reads. The tests then see whether the
 * board or the menu appears, how notices fold, and what happens if the answer is late, long or
 * missing.
 */
#include "Classes/login/n_notice_board.h"

#include "Classes/script/play_cg_scene.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "kxtek/ui/scroll_node.h"
#include "tests/classes/login/login_test.h"
#include "tests/classes/net/linked_server.h"

namespace {

constexpr char kTwo[] = R"({"type":1,"isAndroidShow":true,"afficheList":[
    {"index":1,"title":"Feast & dance","title_color":"ffff0000","title_Size":22,"content":"<a>Tonight</a>"},
    {"title":"Mill","content":"<a>It turns again</a>"}]})";

/// The test answers the board's request.
class NoticeBoardTest : public LoginTest {
  protected:
    NoticeBoardTest() {
        PlayCGScene::isTheFirstTimes(true);  // the opening film comes before the login
        PublicConst::getInstance()->isReadNotice = true;
        PublicConst::getInstance()->noticeAddress = "http://127.0.0.1:" + std::to_string(server.port()) + "/";
    }
    ~NoticeBoardTest() override {
        // This body runs before the server member is destroyed, so the client goes while its peer
        // is still there. The switch is global and is turned off for the tests that follow.
        PublicConst::getInstance()->isReadNotice = false;
        NHttpClient::destroyInstance();
    }

    void ask() {
        goTo(LOGIN_STATE_NOTICE);
        EXPECT_EQ(shown(), "") << "nothing is shown before the answer";
        server.accept();
        EXPECT_TRUE(server.receiveUntil("\r\n\r\n").starts_with("GET /notice.ini "));
    }
    void answer(const std::string& body, const char* status = "200 OK") {
        server.send("HTTP/1.1 " + std::string(status) +
                    "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
        // Any layer will do as the sign, because ask has checked that none is shown before the
        // answer.
        EXPECT_TRUE(comesTrue([&] {
            frames(1);
            return !shown().empty();
        }));
    }
    static std::string file(std::string notices) {
        // A value in an ini file ends with its line, so the JSON has to stand on one. The
        // parameter is a copy and may be changed.
        std::erase(notices, '\n');
        return "[main]\ntype = 1\ntxt = " + notices + "\n";
    }

    LoopbackPeer server;
};

TEST_F(NoticeBoardTest, OnlyWhatIsMeantForThePlayerStopsTheLogin) {
    const struct {
        std::string body;
        const char* layers;
        const char* status = "200 OK";
    } kCases[] = {
        {file(kTwo), "notices "},
        {file(R"({"type":0})"), "menu "},
        {file(R"({"type":1,"isAndroidShow":1})"), "notices "},
        {file(R"({"type":1,"isAndroidShow":0})"), "menu "},
        {file(R"({"type":1,"isAndroidShow":false})"), "menu "},
        {file(R"({"type":2,"isAndroidShow":false})"), "menu "},
        {file(R"({"type":7,"isAndroidShow":true})"), "menu "},
        {file(R"({"type":"1","isAndroidShow":true})"), "menu "},
        {file("[1,2]"), "menu "},
        {file("no notices"), "menu "},
        {"", "menu "},
        {"gone", "menu ", "404 Not Found"},
    };
    // The board needs the number 1 or 2 as its type and true or 1 for isAndroidShow. A type given
    // as text, JSON of another shape, an empty file and a 404 count as no notice, and the login
    // goes on. A hidden notice of type 2 must not end the game either.
    for (const auto& c : kCases) {
        ask();
        answer(c.body, c.status);
        EXPECT_EQ(shown(), c.layers) << c.body;
        EXPECT_FALSE(director.isEnded());
    }
}

TEST_F(NoticeBoardTest, TheSignStaysUntilTheAnswer) {
    ask();
    frames(19 * 60);
    EXPECT_TRUE(KXTopMessage::getInstance()->getIsNetWaitting());
    answer("");
    EXPECT_FALSE(KXTopMessage::getInstance()->getIsNetWaitting());
}

TEST_F(NoticeBoardTest, TheLoginGoesOnWhenTheSignHasRunOut) {
    ask();
    // The sign gives up within 41 s, and the menu comes although the request has had no answer.
    frames(41, 1);
    EXPECT_EQ(shown(), "menu ");
}

TEST_F(NoticeBoardTest, AFloodOfNoticesEndsWithTheHundredth) {
    // The empty notice in front lets the other 300 each begin with a comma. That makes 301, of
    // which the column takes 100.
    std::string notices = R"({"type":1,"isAndroidShow":true,"afficheList":[{})";
    for (int i = 0; i < 300; ++i) notices += R"(,{"title":"Mill"})";
    ask();
    answer(file(notices + "]}"));
    auto* const column = dynamic_cast<UIEScrollPanExt*>(widget("huadong"))->getUIScrollView();
    EXPECT_EQ(column->getComponents().size(), 100u);
}

TEST_F(NoticeBoardTest, AllNoticesShowAndFold) {
    ask();
    answer(file(kTwo));
    const auto& blocks = dynamic_cast<UIEScrollPanExt*>(widget("huadong"))->getUIScrollView()->getComponents();
    ASSERT_EQ(blocks.size(), 2u);
    const auto* const first = static_cast<const KXUIEComponent*>(blocks[0].get());
    const auto* const second = static_cast<const KXUIEComponent*>(blocks[1].get());
    const KXUIEComponent* const title = first->findChild("biaoti_0", true);
    const KXUIEComponent* const content = first->findChild("neirong", true);
    const float below = static_cast<float>(title->getHeigh() + content->getHeigh());
    EXPECT_EQ(second->getPositionY(), below);

    tap(*title);
    // Folding hides the content at once, and the second notice then slides up to the height of the
    // title. Unfolding goes the other way round, first the slide and then the content, so that the
    // two don't overlap.
    EXPECT_FALSE(content->isVisible());
    frames(15);
    EXPECT_EQ(second->getPositionY(), title->getHeigh());
    tap(*title);
    EXPECT_FALSE(content->isVisible()) << "it waits until there is room";
    frames(15);
    EXPECT_TRUE(content->isVisible());
    EXPECT_EQ(second->getPositionY(), below);
}

TEST_F(NoticeBoardTest, ALongNoticeArrivesWhole) {
    std::string notices = kTwo;
    // A text cut short would be broken JSON, and that leads to the menu. The board appearing
    // therefore shows that the end has arrived too.
    notices.replace(notices.find("Tonight"), 7, std::string(100'000, 'x'));
    ask();
    answer(file(notices));
    EXPECT_EQ(shown(), "notices ");
}

TEST_F(NoticeBoardTest, EachButtonLeadsOn) {
    const struct {
        const char* button;
        bool logsIn;
    } kCases[] = {{"close", false}, {"but2", true}};
    for (const auto& c : kCases) {
        ask();
        answer(file(kTwo));
        // Without this, a connection from before could pass for one that the button has opened.
        SocketController::closeCurrentConnect();
        press(c.button);
        frames(1);
        EXPECT_EQ(shown(), "menu ");
        EXPECT_EQ(SocketController::conn != nullptr, c.logsIn) << c.button;
    }
}

TEST_F(NoticeBoardTest, TheLastNoticeEndsTheGame) {
    ask();
    answer(file(R"({"type":2,"isAndroidShow":true,"afficheList":[{"title":"Closed"}]})"));
    press("close");
    EXPECT_TRUE(director.isEnded());
}

TEST_F(NoticeBoardTest, ABoardThatGoesHearsNothingMore) {
    ask();
    // The request is still open when the scene goes. The ten frames after the late answer give a
    // callback to the departed board the chance to show itself.
    controller.changeScene(GAMESTATE_LOADING);
    frames(1);
    server.send("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nlate");
    frames(10);
    EXPECT_FALSE(N_LoginScene::getInstance());
}

}  // namespace
