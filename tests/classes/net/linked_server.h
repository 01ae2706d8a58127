/*
 * Links a real SocketController to a peer on the loopback address, so that tests can send it
 * packets and wait for what it makes of them. A test calls connect() first, sends bytes built by
 * packetOf() through peer, and collects the result with nextPackage(). Waiting is done by polling.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <string>
#include <thread>

#include "Classes/net/socket_controller.h"
#include "engine/java/device.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"
#include "tests/support/loopback_peer.h"

template <class Condition>
[[nodiscard]] bool comesTrue(const Condition& condition) {
    // Gives up after 60,000 pauses of 1 ms, at least a minute. The condition is asked once more at
    // the end, so it must stay true once it has been.
    for (int i = 0; i < 60'000 && !condition(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return condition();
}

/// A packet as the game server sends it.
inline std::string packetOf(u16 code, u8 result, const std::string& body) {
    // The header has five bytes: length, code and result. Filling them with the result leaves it
    // in the fifth. The length includes the header, so a body of 8 bytes gives 13.
    std::string packet(5, static_cast<char>(result));
    ConvertU16ToBytes(static_cast<u16>(5 + body.size()), packet.data());
    ConvertU16ToBytes(code, packet.data() + 2);
    return packet + body;
}

/// A game server played by the test, and the controller that connects to it.
class LinkedServer : public testing::Test {
  protected:
    ~LinkedServer() override {
        SocketController::closeCurrentConnect();
        // These settings are static and would otherwise reach the next test.
        SocketController::canGetPackege = true;
        engine::java::setNetwork(engine::java::Network::Wifi);
    }

    void connect(u32 extra = 0) {
        SocketController::reConnect("127.0.0.1", peer.port(), extra);
        peer.accept();
        // The controller's first six bytes are taken off here, so a test reads just what follows
        // them.
        peer.receive(6);
        ASSERT_TRUE(comesTrue([] { return SocketController::isConnected.load(); }));
    }
    std::unique_ptr<NetDataPackage> nextPackage() {
        std::unique_ptr<NetDataPackage> package;
        // A package already held must be asked for first: comesTrue() calls this again after
        // success, and another getPackage() would replace it.
        EXPECT_TRUE(comesTrue([&] { return package || (package = SocketController::getPackage()); }));
        return package;
    }

    LoopbackPeer peer;
    SocketController controller;
};
