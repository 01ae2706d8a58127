/*
 * Drives the HTTP controller against a loopback peer that plays the servers, so that the requests
 * it sends and the packets it hands back are checked over a real connection. The fixture writes
 * the two ini files that point the controller at the peer and only then builds it. A test makes a
 * request, serves it with answer() and then polls nextPacket() for the result, in that order. The
 * network kind, the close result and the HTTP client outlive a single test, so the destructor
 * resets them.
 */
#include "Classes/net/pelk_http_controller_json.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "Classes/net/socket_controller.h"
#include "engine/files/package.h"
#include "engine/java/device.h"
#include "engine/java/java_side.h"
#include "tests/support/loopback_peer.h"
#include "tests/support/places.h"

namespace {

using Controller = PelkHttpController_Json;

/// Without an app package "res://" names plain files: those of a scratch folder.
class HttpController : public testing::Test {
  protected:
    // The initialisers of package and startedIn ran before this body, so they hold the package
    // path and working folder from before the changes made here.
    HttpController() {
        engine::AppPackage::close();
        engine::setWritableFolder(folder.path());
        std::filesystem::current_path(folder.path());
        std::filesystem::create_directory("config");
        const std::string port = std::to_string(peer.port());
        // Each stream is a temporary that closes at the end of its statement, so both files are
        // complete when the controller is built below. The key 30aa shows up again in the
        // encrypted passwords of the forms.
        std::ofstream("system.ini") << "[IP]\naddress=127.0.0.1/account\nport=" << port << "\n[RSA]\nkey=30aa\n";
        std::ofstream("config/config.ini")
            << "[back]\naddress=127.0.0.1/back/\nport=" << port << "\n[IP]\nlogin=http://127.0.0.1/login\n";
        controller.emplace();
    }
    ~HttpController() override {
        controller.reset();
        NHttpClient::destroyInstance();
        // Members are destroyed after this body, so the process has left the scratch folder by the
        // time its object goes.
        std::filesystem::current_path(startedIn);
        if (!package.empty()) engine::AppPackage::open(package);
        engine::java::setNetwork(engine::java::Network::Wifi);
        SocketController::setCloseResult(-1);
    }

    /// Plays the server for one request; gives its first line, or the form that was posted.
    std::string answer(const std::string& status, const std::string& body) {
        peer.accept();
        const std::string head = peer.receiveUntil("\r\n\r\n");
        // A request without this header, such as a GET, has no form to wait for. 16 is the length
        // of "Content-Length: ", and stoul stops at the line end behind the digits.
        const std::size_t length = head.find("Content-Length: ");
        const std::string form = length == std::string::npos ? "" : peer.receive(std::stoul(head.substr(length + 16)));
        peer.send("HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
        // "POST /login HTTP/1.1" is cut to "POST /login", and the form follows after one space.
        const std::string line = head.substr(0, head.find(" HTTP"));
        return form.empty() ? line : line + " " + form;
    }
    PelkHttpResponsetPacket nextPacket() {
        // Polls up to 60,000 times with at least 1 ms between tries, so a lost answer costs about
        // a minute and gives an empty packet instead of a hang.
        for (int i = 0; i < 60'000; ++i) {
            if (const auto packet = controller->getResponcePacket()) return *packet;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return {};
    }

    const std::string package = engine::AppPackage::path();
    const std::filesystem::path startedIn = std::filesystem::current_path();
    ScratchFolder folder;
    LoopbackPeer peer;
    std::optional<Controller> controller;
};

TEST_F(HttpController, AsksTheFallbackOnce) {
    SocketController::setCloseResult(-1);
    // Both rounds refuse the first address. The first round lets the fallback succeed, which
    // yields a packet, and the second refuses that too, which ends in the close result 8 checked
    // after the loop.
    for (const std::string backStatus : {"200 OK", "404 Not Found"}) {
        controller->requestVerifyConfig("http://127.0.0.1/version.ini", peer.port());
        EXPECT_EQ(answer("404 Not Found", ""), "GET /version.ini");
        // One refusal isn't yet a failure for the scene, as the fallback is still to be asked.
        EXPECT_EQ(SocketController::getCloseResult(), -1);
        EXPECT_EQ(answer(backStatus, "[v]"), "GET /back/version.ini");
        if (backStatus != "200 OK") continue;
        const PelkHttpResponsetPacket packet = nextPacket();
        EXPECT_EQ(packet.requestId, Controller::kBackVersionConfig);
        EXPECT_EQ(packet.text, "[v]");
    }
    controller->requestSpecificConfig("http://127.0.0.1/other.ini", peer.port());
    answer("200 OK", "");
    EXPECT_EQ(nextPacket().text, "");  // by now the failed fallback has told the scene
    EXPECT_EQ(SocketController::getCloseResult(), 8);
}

TEST_F(HttpController, WithoutANetworkTheWaitingSceneIsTold) {
    engine::java::setNetwork(engine::java::Network::None);
    // Every lambda has a type of its own. The unary plus turns each into a plain function pointer,
    // so the braced list has one element type.
    for (void (*ask)(Controller&) : {
             +[](Controller& c) { c.requestVerifyConfig("http://127.0.0.1/", 1); },
             +[](Controller& c) { c.requestSpecificConfig("http://127.0.0.1/", 1); },
             +[](Controller& c) { c.checkAccount(1, "ann"); },
         }) {
        SocketController::setCloseResult(-1);
        ask(*controller);
        EXPECT_EQ(SocketController::getCloseResult(), 8);
    }
    // The controller gave up before it needed a client, so none of the three calls left an
    // instance behind.
    EXPECT_EQ(NHttpClient::getInstance(false), nullptr);
}

TEST_F(HttpController, FillsTheAccountServicesForms) {
    const char* kHelper = "com/pelk/engine/KXHelper";
    const engine::java::Methods device{
        {kHelper, "getLocalMacAddress", "()Ljava/lang/String;", [] { return std::string("me"); }},
        {kHelper, "RSAEnCrypto", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;",
         [](const std::string& text, const std::string& exponent, const std::string& key) {
             // "pw" becomes "<pw6553730aa>": the text, the exponent 65537 and the key 30aa from
             // system.ini. The empty result for "unfit" plays a failed encryption.
             return text == "unfit" ? "" : "<" + text + exponent + key + ">";
         }},
    };
    // The number arguments differ within a call, so a swap would show: 1, 2, 3, 4, 5 in
    // loginServer must land in appid, channel, logintype, ostype and version. Reserved and
    // non-ASCII characters are percent-encoded, as in a%26b%3Dc for "a&b=c", and the login with
    // empty password, expansion and SDK version omits those fields.
    const struct {
        std::function<void(Controller&)> ask;
        int id;
        const char* form;
    } kCases[] = {
        {[](Controller& c) { c.loginServer_json("a&b=c", "secret"); }, 2,
         "/login account=a%26b%3Dc&password=5eb65d433a752f20d1da4eb86c784c8a&channel=2&device_type=windows&"
         "imei=android-me&ip=192.168.0.1&mac=mac&game_id=5012&os_type=ios"},
        {[](Controller& c) { c.loginServer("ann", "", 1, 2, 3, 4, 5, "", ""); }, 2,
         "/account appid=1&type=2&channel=2&ostype=4&logintype=3&username=ann&version=5&mac=android-me"},
        {[](Controller& c) { c.loginServer("ann", "pw", 1, 2, 3, 4, 5, "x", "7"); }, 2,
         "/account appid=1&type=2&channel=2&ostype=4&logintype=3&username=ann&version=5&password=<pw6553730aa>&"
         "expansion=x&sdkversion=7&mac=android-me"},
        {[](Controller& c) { c.accountRegist("安", "pw", 1, 2, 3, 4); }, 3,
         "/account appid=1&type=1&channel=2&ostype=4&logintype=3&username=%E5%AE%89&password=<pw6553730aa>&"
         "mac=android-me"},
        {[](Controller& c) { c.refreshServerList(1, 5, "ann"); }, 4,
         "/account appid=1&type=101&version=5&username=ann"},
        {[](Controller& c) { c.checkAccount(1, "ann"); }, 5, "/account appid=1&type=15&username=ann"},
        {[](Controller& c) { c.checkPWD(1, "pw"); }, 6, "/account appid=1&type=16&password=pw"},
        {[](Controller& c) { c.getPasswordBack(1, "0123"); }, 7, "/account appid=1&type=26&msisdn=0123"},
        {[](Controller& c) { c.changePassword(1, "ann", "a", "b"); }, 8,
         "/account appid=1&type=3&username=ann&oldpwd=<a6553730aa>&newpwd=<b6553730aa>"},
        {[](Controller& c) { c.getBindingCode(1, "ann", "pw", "0123"); }, 9,
         "/account appid=1&type=22&username=ann&password=<pw6553730aa>&msisdn=0123"},
        {[](Controller& c) { c.bindingMobile(1, "ann", "pw", "99"); }, 16,
         "/account appid=1&type=23&username=ann&password=<pw6553730aa>&verificationcode=99"},
        {[](Controller& c) { c.getDisBindingCode(1, "ann", "pw", "0123"); }, 17,
         "/account appid=1&type=24&username=ann&password=<pw6553730aa>&msisdn=0123"},
        {[](Controller& c) { c.disBindingMobile(1, "ann", "pw", "99"); }, 18,
         "/account appid=1&type=25&username=ann&password=<pw6553730aa>&verificationcode=99"},
    };
    struct Listener final : PelkHTTPPackageListener {
        void onReceived(const PelkHttpResponsetPacket& packet) override { heard.push_back(packet.requestId); }
        std::vector<int> heard;
    } listener;
    controller->addPelkHTTPPackageListener(4, &listener);
    // If it did leave, the first row below would receive this form instead of its own.
    controller->changePassword(1, "ann", "a", "unfit");  // can't be encrypted, never leaves
    for (const auto& row : kCases) {
        row.ask(*controller);
        EXPECT_EQ(answer("200 OK", "ok"), std::string("POST ") + row.form);
        const PelkHttpResponsetPacket packet = nextPacket();
        EXPECT_EQ(packet.requestId, row.id) << row.form;
        // Passing on every packet shows that the listener hears only the id it was added for: of
        // all the rows just refreshServerList has id 4.
        controller->checkPackages(packet);
    }
    EXPECT_EQ(listener.heard, std::vector{4});
    // The listener is a local of this test while the controller lives on in the fixture, so it's
    // taken out before it goes out of scope.
    controller->removePelkHTTPPackageListener(4, &listener);
}

TEST_F(HttpController, WritesDownTheDefaultAccountHost) {
    // Replaces the fixture's file by one without an [IP] section. A new controller must add the
    // default port and keep the flag, and the spaces around "=" show that the file was written
    // anew.
    std::ofstream("system.ini") << "[FLAG]\nflag=1\n";
    const Controller fresh;
    std::ifstream saved(folder.path() + "system.ini");
    const std::string text((std::istreambuf_iterator<char>(saved)), {});
    EXPECT_NE(text.find("port = 18701"), std::string::npos) << text;
    EXPECT_NE(text.find("flag = 1"), std::string::npos) << text;
}

}  // namespace
