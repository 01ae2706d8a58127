/*
 * Checks how a scene's data pump hands out what the network has brought. Packets come over a real
 * loopback connection and wait in the socket controller, while HTTP replies are put straight into
 * the HTTP controller. One call of `processAllData` passes them to the scene and to the listeners,
 * and all of these write to one string, so that its text shows both who heard what and in which
 * order.
 */
#include "Classes/app/data_process.h"

#include <functional>

#include "Classes/app/main_controller.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/pelk_http_controller_json.h"
#include "kxtek/net/http_response.h"
#include "kxtek/net/net_connection.h"
#include "tests/classes/net/linked_server.h"

namespace {

struct Listener final : NetPackageListener, PelkHTTPPackageListener {
    explicit Listener(std::string& heard) : heard(heard) {}
    void onReceived(NetDataPackage* packet) override { heard += packet->popAnByte(); }
    void onReceived(const PelkHttpResponsetPacket& packet) override { heard += packet.text; }
    std::string& heard;
};

// Writes "scene " before what it hears, which tells it apart from the panel. `onPacket` runs
// inside the handling of a packet, so a test can change the scene in the middle of the pump.
struct Pumping final : DataProcess {
    explicit Pumping(std::string& heard) : heard(heard) {}
    void processPacket(NetDataPackage* packet) override {
        heard += std::string("scene ") + static_cast<char>(packet->popAnByte());
        if (onPacket) onPacket();
    }
    void processHttpPacket(const PelkHttpResponsetPacket& packet) override { heard += "scene " + packet.text; }
    std::string& heard;
    std::function<void()> onPacket;
};

class PacketPump : public LinkedServer {
  protected:
    /// Returns when all of them wait for the pump.
    void receive(const std::string& bodies) {
        std::string packets;
        // One packet for each letter, with the letter as its whole body; "ab" becomes two packets
        // of one byte.
        for (const char body : bodies) packets += packetOf(0x1803, 0, {body});
        peer.send(packets);
        // The packets arrive in their own time, so the test must wait; pumping earlier could find
        // only some of them.
        ASSERT_TRUE(comesTrue([&] { return SocketController::getPackByType(0x1803).size() == bodies.size(); }));
    }
    static void receiveReply(const std::string& text) {
        auto request = std::make_unique<SimpleHttpRequest>();
        // The user data of the request tells the controller which kind of reply this is, and so
        // which listeners get it.
        request->setUserData(PelkHttpController_Json::kServerList);
        auto* const response = new SimpleHttpResponse(std::move(request));
        response->addResponseData(text.data(), text.size());
        response->setSuccess(true);
        static_cast<NHttpListener*>(PelkHttpController_Json::getInstance())->httpComplete(response);
        response->release();
    }

    std::string heard;
    Pumping scene{heard};
    Listener panel{heard};
    // Declared after the panel, so it is destroyed first and never points to a panel that is gone.
    PackageSubscription subscription{&panel, {0x1803}};
};

// The scene and the panel both read the byte "a" from the same packet, so the second reader must
// start at the beginning again. This gives "scene a" and then "a" for each packet, with the
// replies after the packets.
TEST_F(PacketPump, TellsTheSceneAndThenThePanels) {
    auto* const http = PelkHttpController_Json::getInstance();
    http->addPelkHTTPPackageListener(PelkHttpController_Json::kServerList, &panel);
    connect();
    receive("ab");
    receiveReply("x");
    receiveReply("y");
    scene.processAllData();
    EXPECT_EQ(heard, "scene aascene bbscene xxscene yy");
    // The HTTP controller outlives the panel, which must therefore be taken off the list.
    http->removePelkHTTPPackageListener(PelkHttpController_Json::kServerList, &panel);
}

// The scene change comes while "a" is handled. The panel still hears "a", but "b" and "c" stay in
// the queue. Another scene gets nothing either until `finishChange` lets packets through, and then
// it hears both in their order.
TEST_F(PacketPump, LeavesTheRestToTheNextScene) {
    connect();
    receive("abc");
    receiveReply("x");
    scene.onPacket = [] { MainController::getInstance()->changeScene(GAMESTATE(0)); };
    scene.processAllData();
    EXPECT_EQ(heard, "scene aascene x") << "replies don't wait";

    heard.clear();
    Pumping next(heard);
    next.processAllData();
    EXPECT_EQ(heard, "");
    MainController::getInstance()->finishChange();
    next.processAllData();
    EXPECT_EQ(heard, "scene bbscene cc");
}

// The close alone doesn't drop the connection object; pumping an empty queue does, and it may take
// more than one call.
TEST_F(PacketPump, LetsABrokenConnectionGoWhenNothingIsLeft) {
    connect();
    peer.close();
    ASSERT_TRUE(comesTrue([] { return SocketController::getCloseResult() > 0; }));
    EXPECT_TRUE(comesTrue([&] {
        scene.processAllData();
        return !SocketController::conn;
    }));
    EXPECT_EQ(heard, "");
}

}  // namespace
