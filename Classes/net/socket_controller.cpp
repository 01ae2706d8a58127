/*
 * Keeps the game's link to the server and carries packages between the GL thread and the
 * connection's own threads. connect creates the connection and registers three callbacks: sendData
 * opens the link and flushes what waited, receiveData queues what arrives, connResult records the
 * end. Requests pass through fileHead and sendPacket, which writes them or queues them depending
 * on isConnected, and getPackage hands received ones out one at a time. Both sides share two
 * locked queues and a few atomic flags, and the order in which these are written matters. A failed
 * connection is only marked on its thread and is dropped later by the GL thread.
 */
#include "Classes/net/socket_controller.h"

#include <algorithm>
#include <ctime>
#include <deque>
#include <mutex>

#include "Classes/app/main_controller.h"
#include "Classes/net/records/login_codes.h"
#include "Classes/store/login_data.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/platform/cc_platform_config_ext.h"

namespace {

using Package = std::unique_ptr<NetDataPackage>;

constexpr u16 kPing = 0x1100;
constexpr s16 kReceiveHeadLength = 5;
constexpr int kNoNetwork = 8;
constexpr u32 kBadPing = 999;

// The mutex is open to the callers because some must hold it over more than the queue itself, as
// sendPacket does for its look at isConnected.
struct PackageQueue {
    std::mutex mutex;
    std::deque<Package> packages;

    // Swaps the queue for an empty one under the lock. The packages are destroyed by the caller,
    // after the lock is released.
    std::deque<Package> takeAll() {
        const std::lock_guard lock(mutex);
        return std::exchange(packages, {});
    }
};

PackageQueue dataCollection;                  // received
PackageQueue sendDataCollection;              // waiting for the link
// Has no mutex, as only fileHead and sendDelayAllPackages touch it and neither runs on the
// connection's threads.
std::deque<Package> sendDelayDataCollection;  // waiting for sendDelayAllPackages
u32 printedPing = 0;

// Keeps the low 32 bits, which start again from 0 after about 49.7 days. Unsigned subtraction
// still gives the right difference across that point.
u32 pingClock() { return static_cast<u32>(engine::clock::steadyMilliseconds()); }

/// Milliseconds since the ping that this reply echoes. The packet stays unread.
u32 roundTrip(const NetDataPackage* reply) {
    const u32 sent = NetDataPackage::packWithPackage(reply, NetDataPackage::kBodyCopy)->popU32();
    const u32 since = pingClock() - sent;  // right also when the clock has begun anew
    // Takes the shorter way round the u32 range. Sent at 5000 and read at 5080 gives 80; if the
    // clock reads 4990, since is 4294967286 and its negation 10 is taken.
    return std::min(since, 0 - since);
}

}  // namespace

// Below the queues: at exit it goes before them, for its threads still use them.
std::unique_ptr<KXNetConnection> SocketController::conn;

SocketController::~SocketController() {
    isConnected = false;
    closeSocket();
}

void SocketController::connect(const std::string& toHost, int toPort, u32 extra) {
    host = toHost;
    port = toPort;
    // Leaves before the old connection or the queues are touched, though host and port already
    // hold the new values.
    if (CCPlatformConfigExt::getNetworkConnectedType() == CCPlatformConfigExt::kNoNetwork) {
        closeResult = kNoNetwork;
        return;
    }
    auto connection = KXNetConnection::create(host, static_cast<u16>(port));
    dropConnection();
    // Cleared only after the drop, since a callback of the old connection could set it until then.
    isConnectFail = false;
    if (!connection) return;
    // The old connection is gone by now, so nothing of its own can arrive in the emptied queues.
    closeSocket();
    // Must be set before startConnect, because sendData reads it on the connection's thread.
    extraData = extra;
    conn = std::move(connection);
    conn->setRecvPackHeadLength(kReceiveHeadLength);
    conn->setRecvContentLength(NetDataPackage::getPackHeadLength);
    conn->setCallBackFunc(sendData, receiveData, connResult);
    conn->startConnect();
}

void SocketController::reConnect(const std::string& toHost, int toPort, u32 extra) {
    // Closes first even if connect then finds no network; the close result goes to -1 and ends as
    // 8.
    closeCurrentConnect();
    connect(toHost, toPort, extra);
}

// The connection goes first, so no callback can refill the queue or overwrite the -1. Requests
// waiting to be sent stay until a later connect empties them.
void SocketController::closeCurrentConnect() {
    dropConnection();
    dataCollection.takeAll();
    closeResult = -1;
}

void SocketController::dropConnection() {
    if (conn) {
        // Detached before the last sending, so that the end of this connection isn't taken for a
        // failure.
        conn->setCallBackFunc(nullptr, nullptr, nullptr);
        conn->finishSending();  // that the player leaves, for one
    }
    conn.reset();
    isConnected = false;  // last: until its threads are gone a callback may still have set it
}

// Needs a package that isn't null, with its body already filled. Delayed requests are counted too,
// while packages given straight to sendPacket are not.
void SocketController::fileHead(u16 type, Package package, bool sendNow) {
    ++requestCount_;
    package->setType(type);
    package->setPriority(0);
    package->setVersion(2);
    package->setFlag(0);
    package->setId(ownRoleId());
    if (sendNow) {
        sendPacket(std::move(package));
    } else {
        sendDelayDataCollection.push_back(std::move(package));
    }
}

void SocketController::sendPacket(Package package) {
    // Looking at isConnected and queueing are one step under this lock. Otherwise sendData could
    // flush in between, and the package would stay in a queue that nobody empties until the next
    // connection.
    const std::lock_guard lock(sendDataCollection.mutex);
    if (isConnected) {
        package->addToNetWork(conn.get());
    } else {
        sendDataCollection.packages.push_back(std::move(package));
    }
}

void SocketController::sendDelayAllPackages() {
    if (isConnectFail) return dropConnection();
    // The list is emptied before the sending starts. A package can still end up in the waiting
    // queue if the link isn't up yet.
    for (Package& package : std::exchange(sendDelayDataCollection, {})) sendPacket(std::move(package));
}

void SocketController::Ping() {
    Package package = NetDataPackage::packWithAutoSize();
    lastPingTime = pingClock();
    package->pushDataToPack(lastPingTime.load());
    // Cleared before the ping leaves; done afterwards, it could wipe out a quick reply.
    pingAnswered = false;
    fileHead(kPing, std::move(package), /*sendNow=*/true);
}

int SocketController::getCloseResult() {
    const int result = closeResult;  // asked first: what came before the break is in the queue by now
    const std::lock_guard lock(dataCollection.mutex);
    // Only positive results are held back: 2 with packages waiting reads as 0 and as 2 once the
    // queue is empty, while -1 is passed on at once.
    return result > 0 && !dataCollection.packages.empty() ? 0 : result;
}

bool SocketController::hasPackage() {
    const std::lock_guard lock(dataCollection.mutex);
    return canGetPackege && !dataCollection.packages.empty();
}

Package SocketController::getPackage() {
    const bool failed = isConnectFail;  // asked first: what came before the failure is in the queue by now
    {
        const std::lock_guard lock(dataCollection.mutex);
        if (!dataCollection.packages.empty()) {
            // With packages waiting and the pump paused, this returns before the drop below, so a
            // failed connection stays until they have been read.
            if (!canGetPackege) return nullptr;
            Package package = std::move(dataCollection.packages.front());
            dataCollection.packages.pop_front();
            return package;
        }
    }
    // Outside the lock on purpose: dropping waits for the connection's threads, and receiveData
    // may need that mutex to finish.
    if (failed && conn) dropConnection();
    return nullptr;
}

std::vector<Package> SocketController::getPackByType(u16 type) {
    std::vector<Package> copies;
    const std::lock_guard lock(dataCollection.mutex);
    for (const Package& package : dataCollection.packages)
        if (package->getType() == type)
            copies.push_back(NetDataPackage::packWithPackage(package.get(), NetDataPackage::kBodyCopy));
    return copies;
}

std::vector<Package> SocketController::takeWaitingPackages() {
    std::deque<Package> taken = sendDataCollection.takeAll();
    return {std::make_move_iterator(taken.begin()), std::make_move_iterator(taken.end())};
}

// Touches only the queues; ending the connection is the work of dropConnection.
void SocketController::closeSocket() {
    dataCollection.takeAll();
    sendDataCollection.takeAll();
}

// On the connection's threads.

void SocketController::sendData(KXNetConnection* connection) {
    closeResult = 0;
    // Two zero bytes, then the extra value from the third byte on.
    char opener[6] = {};
    ConvertU32ToBytes(extraData, opener + 2);
    connection->sendDataToHost(opener, sizeof opener);
    // The same lock as in sendPacket: a request goes out either here or there, and never before this.
    const std::lock_guard lock(sendDataCollection.mutex);
    for (const Package& package : sendDataCollection.packages) package->addToNetWork(connection);
    sendDataCollection.packages.clear();
    // Set while the lock is still held and after the flush, so a sendPacket that was waiting
    // writes its package behind the older ones.
    isConnected = true;
}

void SocketController::receiveData(KXNetConnection* connection) {
    Package package = NetDataPackage::packWithMemNode(connection->getRecvNode());
    if (!package) return;
    package->receivedAt = engine::clock::steadyMilliseconds();
    if (package->getType() == kPingReply && package->getResult() == 0) {
        // A reply within the same millisecond counts as 1, because 0 means that the figure has
        // been shown already. The reply is queued below like any other packet.
        m_uPingOffsetTime = std::max(roundTrip(package.get()), 1u);
        pingAnswered = true;
    }
    const std::lock_guard lock(dataCollection.mutex);
    dataCollection.packages.push_back(std::move(package));
}

// Runs on a thread of the connection, so it only leaves marks and getPackage does the dropping.
// isConnectFail comes last: whoever sees it finds the close result in place. A code of 0 keeps the
// earlier result.
void SocketController::connResult(int code) {
    engine::logInfo("this is a connection result:%d", code);
    isConnected = false;
    if (code != 0) closeResult = code;
    isConnectFail = true;
}

void SocketController::printPingInfo(std::FILE* file, const NetDataPackage* package) {
    static int line = 0;
    if (package->getType() != kPingReply) return;
    // Measured at the time of this call, so it includes the time the reply spent in the queue,
    // unlike the figure from receiveData.
    printedPing = roundTrip(package);
    const std::time_t now = engine::clock::wallSeconds();
    std::tm local;
    localtime_r(&now, &local);
    const std::string name = conn ? conn->getHostName() : "";
    // A round trip of 999 is still unmarked; from 1000 on the map id is added.
    const std::string bad = printedPing <= kBadPing ? "" : "-[BAD-MapId:" + std::to_string(store().mapId) + "]";
    for (std::FILE* to : {file, stdout})
        std::fprintf(to, "%-5d %-2d:%-2d:%-2d Ping-[%-20s]-[%ums]%s\n", ++line, local.tm_hour, local.tm_min,
                     local.tm_sec, name.c_str(), printedPing, bad.c_str());
    std::fflush(file);
}

u32 SocketController::getPingReplyTime() { return printedPing; }
