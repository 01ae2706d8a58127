/*
 * Waits by polling, on the calling thread, for what other threads do. finishWork() goes in two
 * stages, first tasks and transfers, then the socket's queue, and reports the link so that the
 * other side can be compared with it. receiveAll() is the way back. A link that is down ends the
 * waits for it, as nothing more will come.
 */
#include "tests/journeys/program/lock_step.h"

#include <netinet/in.h>
#include <sys/socket.h>

#include <chrono>
#include <stdexcept>
#include <thread>

#include "Classes/net/socket_controller.h"
#include "engine/java/tasks.h"
#include "kxtek/net/http_client.h"
#include "kxtek/net/net_connection.h"

namespace {

void waitFor(const char* what, const auto& isDone) {
    using namespace std::chrono_literals;
    // The steady clock isn't moved by changes of the system's time.
    const auto limit = std::chrono::steady_clock::now() + 2min;
    while (!isDone()) {
        if (std::chrono::steady_clock::now() > limit)
            throw std::runtime_error(std::string("waited in vain for ") + what);
        std::this_thread::sleep_for(100us);
    }
}

bool isLinkDown() { return !SocketController::conn || SocketController::hasConnectionFailed(); }

}  // namespace

Json::Value finishWork() {
    // Comes before the wait for the queue, because finished tasks may still add requests to it.
    waitFor("tasks and transfers", [] {
        // Asks without creating a client; where there is none, no transfer can be running.
        NHttpClient* const http = NHttpClient::getInstance(false);
        return engine::java::areTasksDone() && (!http || http->isIdle());
    });
    waitFor("the requests to leave", [] {
        // An empty queue counts only once the link is connected.
        return isLinkDown() || (SocketController::isConnected && SocketController::conn->getWirteBufQueueSize() == 0);
    });
    if (isLinkDown()) return {};
    sockaddr_in address{};
    socklen_t size = sizeof address;
    if (getsockname(SocketController::conn->getSocketFD(), reinterpret_cast<sockaddr*>(&address), &size) != 0) {
        // The socket has no address any more, so the game must notice the end before null is
        // answered.
        waitFor("the link's end", isLinkDown);
        return {};
    }
    Json::Value link;
    // The port comes in network byte order: on a little-endian machine 8080 would otherwise read
    // as 36895.
    link["port"] = ntohs(address.sin_port);
    link["sent"] = Json::UInt64{SocketController::conn->getOwnSendBytes()};
    return link;
}

void receiveAll(const Json::Value& link) {
    const bool closed = link["closed"].asBool();
    const Json::UInt64 bytes = link["bytes"].asUInt64();
    waitFor("the server's bytes",
            [=] { return isLinkDown() || (!closed && SocketController::conn->getDeliveredBytes() >= bytes); });
}
