/*
 * Here the tests play the platform's part: they register their own playVideo and stopCG for the
 * Java side and call reqFinish themselves when a film should end. What the game asks for gathers
 * in one text, which is emptied when it is read, so each check sees just the requests since the
 * last one. The opening film is followed through its scene and the numbered films through a node
 * and its listener, also when a film can't start or its node goes early.
 */
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/script/play_cg_scene.h"
#include "Classes/script/show_only_server.h"
#include "engine/java/java_side.h"
#include "tests/classes/app/launched_game.h"
#include "tests/support/expect_log.h"

namespace {

namespace java = engine::java;
constexpr char kActivity[] = "com/pelk/Pelk";
constexpr char kPlays[] = "(Ljava/lang/String;ZZ)V";

/// A platform that plays what it is asked to until the test says that a film is over.
struct Films : LaunchedGame {
    // Members are built before this body runs, so the platform's methods are already registered in
    // the first frame.
    Films() { frames(1); }
    static void tellEnd() { java::callVoid(kActivity, "reqFinish", "()V"); }
    std::string take() { return std::exchange(played, {}); }

    // Declared before the methods that write to it, and therefore destroyed after them.
    std::string played;
    const java::Methods player{{kActivity, "playVideo", kPlays,
                                [this](const std::string& file, bool first, bool second) {
                                    // Each request ends with a semicolon, so one comparison checks
                                    // the requests, their order and their number.
                                    played += file + (first ? " true" : " false") + (second ? " true;" : " false;");
                                }},
                               {kActivity, "stopCG", "()V", [this] { played += "stop;"; }}};
};

// Notes a touch that reaches it but doesn't claim it.
struct Below : engine::Node {
    Node* on_ccTouchBegan(engine::Touch*) override {
        touched = true;
        return nullptr;
    }
    bool touched = false;
};

TEST_F(Films, OpenTheGameAndLeadToTheUpdate) {
    // The second pass meets what the first one left behind: the first start offers no skipping,
    // the second does.
    for (const bool firstStart : {true, false}) {
        EXPECT_EQ(PlayCGScene::isTheFirstTimes(false), firstStart);
        controller.changeScene(GAMESTATE_CG);
        frames(1);
        auto* const scene = dynamic_cast<PlayCGScene*>(director.getRunningScene());
        ASSERT_TRUE(scene);
        EXPECT_EQ(scene->getFlagCanSkip(), !firstStart);
        EXPECT_EQ(take(), "cg true false;");
        // A hundred frames without a report must not end the film.
        frames(100);
        EXPECT_EQ(MainController::gameState, GAMESTATE_CG);
    }
    EXPECT_EQ(places.read("Pelk/firstplay.dat"), "1");

    Below* const below = engine::autoreleased(new Below);
    director.getRunningScene()->addChild(below);
    director.touches().touchDown(0, {10, 10});
    director.touches().touchUp(0, {10, 10});
    EXPECT_FALSE(below->touched) << "the film has all touches";

    tellEnd();
    EXPECT_EQ(MainController::gameState, GAMESTATE_UPDATE);
    tellEnd();  // nobody hears it any more
}

TEST_F(Films, ThatCantStartAreOverInTheNextFrame) {
    // With a null handler playVideo can't be carried out. The error line is announced before the
    // scene changes, because the call comes in a later frame.
    const java::Methods none{{kActivity, "playVideo", kPlays, nullptr}};
    expectErrorLine("playVideo");
    controller.changeScene(GAMESTATE_CG);
    frames(1);
    EXPECT_EQ(MainController::gameState, GAMESTATE_CG);
    frames(1);
    EXPECT_EQ(MainController::gameState, GAMESTATE_UPDATE);
}

struct Audience final : ShowOnlyServerListner {
    void ShowOnlyServerCallBack(ShowOnlyServer*) override { ++told; }
    int told = 0;
};

TEST_F(Films, OfTheRunningGameAreReportedTwice) {
    // Film 2 starts at once, the first report changes nothing, and the second brings the stop and
    // tells the listener. Film 0 leads on to film 1, so it takes four reports.
    const struct {
        int number;
        std::vector<std::string> played;  // at once, and after each report
    } kCases[] = {
        {2, {"anim/server/2 false false;", "", "stop;"}},
        {1, {"anim/server/1 false false;", "", "stop;"}},
        {0, {"anim/server/0 false false;", "", "anim/server/1 false false;", "", "stop;"}},
    };
    for (const auto& c : kCases) {
        Audience audience;
        engine::Node* const films = ShowOnlyServer::create(&audience, c.number);
        director.getRunningScene()->addChild(films);
        EXPECT_EQ(take(), c.played[0]);
        // The listener is checked before each report, so being told too early fails as well.
        for (std::size_t i = 1; i < c.played.size(); ++i) {
            EXPECT_EQ(audience.told, 0);
            tellEnd();
            EXPECT_EQ(take(), c.played[i]) << c.number;
        }
        EXPECT_EQ(audience.told, 1);
        EXPECT_EQ(ThirdSdkMgr::s2gab_keyAction, nullptr) << "the listener may register again";
        films->removeFromParent();
    }
}

TEST_F(Films, EndWithTheirPlayer) {
    Audience audience;
    engine::Node* const films = ShowOnlyServer::create(&audience, 2);
    director.getRunningScene()->addChild(films);
    // Drops the request to play, so that the next take() holds the stop alone.
    take();
    films->removeFromParent();
    frames(1);
    EXPECT_EQ(take(), "stop;");
    // Two reports would have ended film 2, but its node is gone and the listener must not be
    // called.
    tellEnd();
    tellEnd();
    EXPECT_EQ(audience.told, 0);

    const java::Methods none{{kActivity, "playVideo", kPlays, nullptr}};
    expectErrorLine("playVideo");
    director.getRunningScene()->addChild(ShowOnlyServer::create(&audience, 1));
    frames(1);
    EXPECT_EQ(audience.told, 1) << "it couldn't start";
}

}  // namespace
