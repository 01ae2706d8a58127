/*
 * Drives SocketController against a peer inside the test that plays the server. Outgoing requests
 * are checked byte by byte on the peer's side; incoming packets are built with packetOf and taken
 * out again through getPackage. The link, the queue and the ping times are static members shared
 * by the tests, so a test that changes loginData, canGetPackege or the ping offset puts it back
 * before it ends.
 */
#include "Classes/net/socket_controller.h"

#include <gtest/gtest.h>

#include <thread>

#include "Classes/app/main_controller.h"
#include "Classes/store/login_data.h"
#include "engine/java/device.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_package.h"
#include "tests/classes/net/linked_server.h"

namespace {

using SocketControllerTest = LinkedServer;

// With true the request goes out at once, or waits for a link that is still being made. With false
// it would stay back until sendDelayAllPackages.
void request(u16 code) { SocketController::fileHead(code, NetDataPackage::packWithAutoSize(), true); }

TEST_F(SocketControllerTest, SendsTheOpenerThenWhatWaitedForTheLink) {
    LoginData login;
    login.roleId = 0x01020304;
    MainController::loginData = &login;
    request(0x1111);  // made before the connect: dropped by it
    SocketController::connect("127.0.0.1", peer.port(), 0xA1B2C3D4);
    for (const u16 code : {0x2002, 0x2006, 0x200E}) request(code);
    peer.accept();
    // The opener is two zero bytes and then the number given to connect, low byte first:
    // 0xA1B2C3D4 arrives as D4 C3 B2 A1. The length 6 is given because the text has zeros in it.
    EXPECT_EQ(peer.receive(6), std::string("\0\0\xD4\xC3\xB2\xA1", 6));
    // Twelve bytes per request, which is also the 0x0C in front. The code 0x2002 comes as 02 20
    // and the role 0x01020304 as 04 03 02 01.
    for (const char code : {'\x02', '\x06', '\x0E'})
        EXPECT_EQ(peer.receive(12), std::string("\x0C\0\2\0", 4) + code + std::string("\x20\4\3\2\1\0\0", 7));
    EXPECT_EQ(SocketController::getCloseResult(), 0);
    // The pointer leads to a local, so it must be cleared before login goes out of scope.
    MainController::loginData = nullptr;
}

TEST_F(SocketControllerTest, KeepsDeferredRequestsUntilAsked) {
    connect();
    SocketController::fileHead(0x2002, NetDataPackage::packWithAutoSize(), false);
    request(0x2006);
    SocketController::sendDelayAllPackages();
    // Byte 4 is the low byte of the code: 0x2006 overtakes 0x2002, although it was made later.
    for (const char code : {'\x06', '\x02'}) EXPECT_EQ(peer.receive(12)[4], code);
}

TEST_F(SocketControllerTest, HoldsPacketsBackWhileTheSceneChanges) {
    connect();
    SocketController::canGetPackege = false;
    peer.send(packetOf(0x1803, 0, "a") + packetOf(0x1805, 0, "b") + packetOf(0x1803, 0, "c"));
    // The second 0x1803 is the last packet sent, so once both are there the 0x1805 between them
    // has come too.
    ASSERT_TRUE(comesTrue([] { return SocketController::getPackByType(0x1803).size() == 2; }));
    // This 'c' is expected again from nextPackage below, so a look at the queue must not use up
    // the body of the packet.
    EXPECT_EQ(SocketController::getPackByType(0x1803).back()->popAnByte(), 'c');
    EXPECT_TRUE(SocketController::getPackByType(0x9001).empty());
    EXPECT_EQ(SocketController::getPackage(), nullptr);
    SocketController::canGetPackege = true;
    for (const char body : {'a', 'b', 'c'}) EXPECT_EQ(nextPackage()->popAnByte(), body);
}

TEST_F(SocketControllerTest, GivesOutTheLastPacketsBeforeItTellsOfTheEndAndTheFailedConnectionGoes) {
    for (const std::size_t chunk : {1u, 3u, 7u, 4096u}) {
        connect();
        peer.sendInChunks(packetOf(0x1803, 0, "a") + packetOf(0x1803, 0, "b"), chunk);
        peer.close();
        // The failure is known while both packets still wait. The close result stays 0 until they
        // have been handed out, so that a caller who polls it does not stop too early.
        ASSERT_TRUE(comesTrue([] { return SocketController::hasConnectionFailed(); }));
        EXPECT_FALSE(SocketController::isConnected);
        for (const char body : {'a', 'b'}) {
            EXPECT_EQ(SocketController::getCloseResult(), 0) << "in chunks of " << chunk;
            EXPECT_EQ(nextPackage()->popAnByte(), body);
        }
        EXPECT_EQ(SocketController::getCloseResult(), 2) << "in chunks of " << chunk;
        EXPECT_NE(SocketController::conn, nullptr);
        // The call that finds the queue empty is the one that lets the connection go.
        EXPECT_EQ(SocketController::getPackage(), nullptr);
        EXPECT_EQ(SocketController::conn, nullptr);
        request(0x2002);  // waits for the next link
        EXPECT_EQ(SocketController::takeWaitingPackages().size(), 1u);
    }
}

TEST_F(SocketControllerTest, WithoutANetworkOnlyTheCloseResultChanges) {
    connect();
    engine::java::setNetwork(engine::java::Network::None);
    SocketController::connect("127.0.0.1", peer.port(), 0);
    EXPECT_EQ(SocketController::getCloseResult(), 8);
    EXPECT_TRUE(SocketController::isConnected);
    // Unlike connect, which left the old link standing, reConnect gives it up even though no new
    // one can be made.
    SocketController::reConnect("127.0.0.1", peer.port(), 0);
    EXPECT_EQ(SocketController::conn, nullptr);
    EXPECT_EQ(SocketController::getCloseResult(), 8);
}

TEST_F(SocketControllerTest, MeasuresTheRoundTrip) {
    connect();
    SocketController::Ping();
    // A ping has 12 bytes of head and 4 of body. The body is the time of sending, which the answer
    // carries back.
    const std::string sentTime = peer.receive(16).substr(12);
    EXPECT_FALSE(SocketController::pingAnswered);
    peer.send(packetOf(0x1101, 1, sentTime));  // refused
    EXPECT_EQ(nextPackage()->getResult(), 1);
    EXPECT_EQ(SocketController::m_uPingOffsetTime, 0u);
    EXPECT_FALSE(SocketController::pingAnswered);
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // the processor's clock would stand still here
    peer.send(packetOf(0x1101, 0, sentTime));
    EXPECT_EQ(nextPackage()->popU32(), SocketController::lastPingTime);
    EXPECT_GE(SocketController::m_uPingOffsetTime, 20u);
    EXPECT_TRUE(SocketController::pingAnswered);
    SocketController::m_uPingOffsetTime = 0;
}

}  // namespace
