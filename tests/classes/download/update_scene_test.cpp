#include "Classes/download/update_scene.h"

#include "Classes/net/pelk_http_controller_json.h"
#include "Classes/settings/public_const.h"
#include "VarskMobileCom/Ui/ui_edit/simple_message_box.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/java/java_side.h"
#include "engine/nodes/label.h"
#include "kxtek/layout/component.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/download/file_server.h"
#include "tests/support/received_package.h"

namespace {

// The tags tell the boxes apart and have to agree with those that UpdateScene gives them.
constexpr int kForced = 0;
constexpr int kOptional = 1;
constexpr int kServerError = 2;
constexpr int kFailure = 3;

/// The scene alone: its first request, for the version configuration, goes nowhere.
struct UpdateSceneTest : LaunchedGame {
    UpdateSceneTest() {
        // The order matters. The network is off while the scene comes up, so its first request
        // can't leave. The close result is then reset, because a leftover one would bring up the
        // failure box, and the network returns for the tests.
        engine::java::setNetwork(engine::java::Network::None);
        controller.changeScene(GAMESTATE_UPDATE);
        frames(1);
        SocketController::setCloseResult(-1);
        engine::java::setNetwork(engine::java::Network::Wifi);
        scene = UpdateScene::getInstance();
        constants.setUpdateVer(100);
        constants.setCocode(1);
    }
    // The singleton outlives the fixture, and a test may have left another channel in it.
    ~UpdateSceneTest() override { constants.setCocode(1); }

    /// The tag of the box that is shown, or -1.
    [[nodiscard]] int box() const {
        // A closed box may still be among the children, so those that are closing don't count as
        // shown.
        for (const auto& child : scene->getChildren())
            if (const auto* const surface = dynamic_cast<TopUIEditNode*>(child.get()))
                if (!surface->getClose()) return surface->getTag();
        return -1;
    }
    // Needs an open box. The frames afterwards let the scene act on the touch before a test looks
    // again.
    void press(const std::string& button) {
        auto* const surface = dynamic_cast<TopUIEditNode*>(scene->getChildByTag(box()));
        ASSERT_TRUE(surface);
        scene->onTouchInUE(surface, surface->getUINode(button));
        frames(2);
    }
    // The installed version is forced to update when it is below base and merely invited when it
    // is below top. The space behind the login address is deliberate: it must not end up in the
    // stored address.
    static std::string configuration(int base, int top) {
        return "[serveradd]\naddress= 10.0.0.1 "
               "\nport=7\n[sourceadd]\naddress=http://10.0.0.2/\nport=8\n[version]\nbase=" +
               std::to_string(base) + "\ntop=" + std::to_string(top) + "\n[updateadd]\naddress=http://new\n";
    }

    UpdateScene* scene = nullptr;
    PublicConst& constants = *PublicConst::getInstance();
};

// With version 100, a matching number under [verify] leads to /v/, one under [test] to /t/, and
// anything else to /n/; if both match, [verify] wins. Channel 5 asks for 5_all.ini and channel 1
// for 1_all.ini, but channel 2 for the plain name.
TEST_F(UpdateSceneTest, ChoosesTheConfigurationOfItsVersionAndChannel) {
    FileServer server;
    const std::string port = "\nport=" + std::to_string(server.port()) + "\n";
    const auto sources = [&](int verify, int test) {
        return "[normal]\naddress=127.0.0.1/n/all.ini" + port + "[verify]\naddress=127.0.0.1/v/all.ini" + port +
               "version=" + std::to_string(verify) + "\n[test]\naddress=127.0.0.1/t/all.ini" + port +
               "androidv=" + std::to_string(test) + "\n";
    };
    const struct {
        s16 channel;
        std::string text;
        std::string asked;
    } kCases[] = {
        {2, sources(0, 0), "/n/all.ini"},   {5, sources(0, 0), "/n/5_all.ini"},     {2, sources(100, 0), "/v/all.ini"},
        {2, sources(0, 100), "/t/all.ini"}, {1, sources(100, 100), "/v/1_all.ini"},
    };
    for (const auto& c : kCases) {
        constants.setCocode(c.channel);
        scene->parserConfigAddress(c.text);
        // The server hands back the path that was asked for; the empty answer brings no
        // configuration along.
        EXPECT_EQ(server.answer(""), c.asked);
    }
    EXPECT_TRUE(constants.getSourchCheck()) << "unless the configuration says no";
    scene->parserConfigAddress(sources(0, 0) + "[gameset]\nsourcecheck=false\nifly=true\n");
    // The request is answered here too, so that it doesn't stay open.
    server.answer("");
    EXPECT_FALSE(constants.getSourchCheck());
    EXPECT_TRUE(constants.getTranslate());
}

TEST_F(UpdateSceneTest, AsksForANewPackageWhereOneIsNeeded) {
    std::string installed;
    // Each call appends its address and a space, so a second installation would show up as a
    // longer text.
    const engine::java::Methods updater{{"com/pelk/tools/KXUpdate", "updateApk", "(Ljava/lang/String;)V",
                                         [&installed](const std::string& url) { installed += url + " "; }}};
    // A web page in place of the configuration must lead to no box, and the bracketed name of the
    // missing entry must not be stored as an address.
    scene->parserAllConfig("<html>Welcome to our hotel</html>");
    EXPECT_NE(constants.resourceAddress, "[sourceadd-address]");
    EXPECT_EQ(box(), -1) << "nothing has arrived";

    scene->parserAllConfig(configuration(0, 0));
    EXPECT_EQ(box(), -1);
    EXPECT_EQ(constants.loginAddress, "10.0.0.1");
    EXPECT_EQ(constants.getLoginPort(), 7);
    EXPECT_EQ(constants.resourceAddress, "http://10.0.0.2/");
    EXPECT_EQ(constants.getResourcePort(), 8);

    // Version 100 is not below base 100 but is below top 101, so the box is optional. Its left
    // button starts the installation and leaves the box open; the right one closes it and the game
    // goes on.
    scene->parserAllConfig(configuration(100, 101));
    EXPECT_EQ(box(), kOptional);
    press("msgbox_leftbtn");
    EXPECT_EQ(installed, "http://new ");
    EXPECT_EQ(box(), kOptional) << "the player may come back without the new version";
    press("msgbox_rightbtn");
    EXPECT_EQ(box(), -1);
    EXPECT_FALSE(director.isEnded());

    // Now 100 is below base 101, and even after the installation was started the box doesn't give
    // way.
    scene->parserAllConfig(configuration(101, 101));
    EXPECT_EQ(box(), kForced);
    press("msgbox_leftbtn");
    EXPECT_EQ(box(), kForced);
}

TEST_F(UpdateSceneTest, FollowsTheGameServersDecision) {
    // A string on the wire is a length of two bytes, low byte first, then the text and a closing
    // 0x45: "url" becomes 3, 0, u, r, l, 0x45. The high byte is fixed at zero, so a text may have
    // at most 255 bytes.
    const auto text = [](const std::string& value) {
        return std::string{static_cast<char>(value.size()), '\0'} + value + '\x45';
    };
    const auto decide = [&](u16 code, u8 result, const std::string& body) {
        scene->processPacket(receivedPackage(code, result, body).get());
        const int shown = box();
        // The box is cleared after each packet, so that the next answer can't be mistaken for this
        // one.
        SimpleMessageBox::cleanMessageBox();
        frames(2);
        return shown;
    };
    // Another packet code is ignored. With 0x1042 and result 0 the last byte decides: 1 forces, 2
    // invites and 3 shows nothing. A result other than 0 carries a message instead.
    EXPECT_EQ(decide(0x2003, 0, text("url") + '\1'), -1);
    EXPECT_EQ(decide(0x1042, 0, text("url") + '\1'), kForced);
    EXPECT_EQ(decide(0x1042, 0, text("url") + '\2'), kOptional);
    EXPECT_EQ(decide(0x1042, 0, text("url") + '\3'), -1);
    EXPECT_EQ(decide(0x1042, 9, text("closed today")), kServerError);
}

TEST_F(UpdateSceneTest, TellsWhenNothingArrives) {
    frames(31, 1);
    EXPECT_EQ(box(), kFailure);
    SimpleMessageBox::cleanMessageBox();
    frames(2);
    // A closed connection shows the failure in the next frame, without the long wait. The result
    // is set back to -1 as it is consumed, so one closing isn't reported twice.
    SocketController::setCloseResult(8);
    frames(1);
    EXPECT_EQ(box(), kFailure);
    EXPECT_EQ(SocketController::getCloseResult(), -1);
}

TEST_F(UpdateSceneTest, SaysAtOnceWhichFolderCantBeWritten) {
    // A plain file takes the folder's name, so that creating anything below it fails with the
    // system's "Not a directory".
    places.write("Pelk/res", "a file where the folder has to be");
    scene->parserAllConfig(configuration(0, 0));
    frames(4, 1);
    // The frames run inside the condition, because the scene needs them to get as far as the box.
    EXPECT_TRUE(waitUntil([&] {
        frames(1);
        return box() == kFailure;
    }));
    const engine::Node* const content =
        dynamic_cast<TopUIEditNode*>(scene->getChildByTag(kFailure))->getUINode("neikuang");
    const auto* const text = dynamic_cast<const engine::Label*>(content->getChildren().front().get());
    ASSERT_TRUE(text);
    EXPECT_EQ(text->getString(), places.path() + "Pelk/: Not a directory");
}

TEST_F(UpdateSceneTest, RemembersTheVersionThatWasStarted) {
    EXPECT_FALSE(UpdateScene::checkVersion());
    places.write("Pelk/notes.txt", "old");
    places.write("Pelk/res.txt", "kept");
    UpdateScene::cleanFileLogic();
    // Version 100 is 0x64, stored in four bytes with the lowest first. The length is given because
    // the zeros would otherwise end the string.
    EXPECT_EQ(places.read("Pelk/version.dat"), std::string("\x64\0\0\0", 4));
    EXPECT_EQ(places.read("Pelk/notes.txt"), "");
    EXPECT_EQ(places.read("Pelk/res.txt"), "kept");
    // The version on the disk is now the running one, so a second call must leave new files alone.
    places.write("Pelk/notes.txt", "new");
    UpdateScene::cleanFileLogic();
    EXPECT_EQ(places.read("Pelk/notes.txt"), "new");
}

}  // namespace
