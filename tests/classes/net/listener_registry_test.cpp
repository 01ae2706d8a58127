/*
 * Checks how received packages are handed to listeners by code, for raw packages and for typed
 * messages. PackageSubscription registers a listener for as long as it lives; the last test
 * registers by hand and has to remove by hand. Listeners may be removed while a package is being
 * handed out, and the tests count who still hears it.
 */
#include <gtest/gtest.h>

#include <functional>
#include <optional>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/message.h"
#include "Classes/net/move_request.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "tests/support/received_package.h"

namespace {

struct Listener final : NetPackageListener {
    void onReceived(NetDataPackage* package) override {
        // Reading moves the package's position on, so a listener that hears the first byte shows
        // that the position was set back for it.
        heard.push_back(package->popAnByte());
        if (then) then();
    }
    std::vector<int> heard;
    std::function<void()> then;
};

TEST(ListenerRegistry, GivesEachListenerTheWholeBodyOnce) {
    std::array<Listener, 3> listeners;
    // The code is named twice, yet the listener must hear the package once.
    const PackageSubscription first(&listeners[0], {0x1803, 0x1803});
    const PackageSubscription second(&listeners[1], {0x1803, 0x1805});
    const auto package = receivedPackage(0x1803, 0, "\7\x8");
    package->popAnByte();  // as the scene's own handler does
    KXSenderHandler::checkPackages(package.get());
    EXPECT_EQ(listeners[0].heard, std::vector{7});
    EXPECT_EQ(listeners[1].heard, std::vector{7});
    EXPECT_TRUE(listeners[2].heard.empty());
    // Removing what was never added is allowed, for a known code as well as for one nobody listens
    // to.
    KXSenderHandler::removePackageListener(0x1803, &listeners[2]);
    KXSenderHandler::removePackageListener(0x7777, &listeners[2]);
}

// Panels close one another.
TEST(ListenerRegistry, AListenerMayRemoveItselfAndOthers) {
    std::array<Listener, 4> listeners;  // called in the order of their addresses
    std::array<std::optional<PackageSubscription>, 4> subscriptions;
    for (std::size_t i = 0; i < 4; ++i) subscriptions[i].emplace(&listeners[i], std::initializer_list<u16>{0x1803});
    // Listener 1 removes one that was already called, itself, and one still to come. The last must
    // hear nothing, while listener 3 still gets both packages.
    listeners[1].then = [&] {
        subscriptions[0].reset();
        subscriptions[1].reset();
        subscriptions[2].reset();
    };
    const auto package = receivedPackage(0x1803, 0, "\1");
    KXSenderHandler::checkPackages(package.get());
    KXSenderHandler::checkPackages(package.get());
    EXPECT_EQ(listeners[0].heard.size(), 1u);
    EXPECT_EQ(listeners[1].heard.size(), 1u);
    EXPECT_EQ(listeners[2].heard.size(), 0u);
    EXPECT_EQ(listeners[3].heard.size(), 2u);
}

TEST(ListenerRegistry, ReadsTheTypedMessageForItsListeners) {
    struct Mover final : NetMessageListener {
        void onMessage(AbstractMessage* message) override {
            ++calls;
            const auto* move = dynamic_cast<MoveRequest*>(message);
            ASSERT_TRUE(move);
            EXPECT_EQ(move->getType(), 1);
            EXPECT_EQ(move->unitId, 1u);
            EXPECT_EQ(move->x, 2);
            EXPECT_EQ(move->y, 3);
            // Takes the next listener out in the middle of the round, which is why movers[1]
            // counts no call.
            if (other) KXSenderHandler::removePackageListener(0x2006, other);
        }
        int calls = 0;
        Mover* other = nullptr;
    };
    std::array<Mover, 2> movers;
    movers[0].other = &movers[1];
    for (Mover& mover : movers)
        for (const u16 code : {0x2006, 0x2008}) KXSenderHandler::addPackageListener(code, &mover);
    // The length is given because the body contains zero bytes. It holds the unit id 1 in four
    // bytes, then x = 2 and y = 3 in two each, low byte first.
    const std::string body("\1\0\0\0\2\0\3\0", 8);
    KXSenderHandler::checkPackages(receivedPackage(0x2006, 0, body).get());
    KXSenderHandler::checkPackages(receivedPackage(0x2008, 0, body).get());  // no such record
    EXPECT_EQ(movers[0].calls, 1);
    EXPECT_EQ(movers[1].calls, 0);
    // The movers are locals, so no pointer to them may stay registered. For movers[1] code 0x2006
    // is already gone, and removing it again does no harm.
    for (Mover& mover : movers)
        for (const u16 code : {0x2006, 0x2008}) KXSenderHandler::removePackageListener(code, &mover);
}

}  // namespace
