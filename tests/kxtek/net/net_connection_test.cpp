/*
 * Drives a connection against a peer on the loopback address and checks how it frames packets,
 * sends, reports failures and links up again. The callbacks capture nothing, so they reach the
 * running test through the global events, which the fixture points at its own record. They write
 * there under a mutex, and the tests wait on the same record with a time limit. The usual order is
 * to set the connection up, start it, let the peer accept and wait until the connect is told.
 */
#include "kxtek/net/net_connection.h"

#include <gtest/gtest.h>

#include <condition_variable>
#include <mutex>

#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"
#include "tests/support/loopback_peer.h"

namespace {

using Node = engine::Ref<NetDataCache>;

// The first two bytes hold the size of the whole packet, low byte first, and replace the filling
// there: packetOf(300) is 2C 01 and then 298 fillings. The size must lie between 2 and 0xFFFF, or
// it fits neither the string nor the field.
std::string packetOf(std::size_t size, char filling = 'x') {
    std::string packet(size, filling);
    ConvertU16ToBytes(static_cast<u16>(size), packet.data());
    return packet;
}

/// What the connection told, for the test to wait for.
struct Events {
    std::mutex mutex;
    std::condition_variable changed;
    int connects = 0;
    std::vector<int> failures;
    std::vector<Node> nodes;

    template <class Change>
    void tell(const Change& change) {
        const std::lock_guard lock(mutex);
        change();
        changed.notify_all();
    }
    template <class Condition>
    void waitFor(const Condition& condition) {
        // The condition runs with the mutex held, so it may read the fields directly but must not
        // call tell() or waitFor(), which would lock again. A timeout is recorded as a failure and
        // the test goes on.
        std::unique_lock lock(mutex);
        EXPECT_TRUE(changed.wait_for(lock, std::chrono::seconds(60), condition));
    }
} * events;

class NetConnection : public testing::Test {
  public:
    NetConnection() { events = &told; }
    // The stall limit is static and one test lowers it to 1, so it is set again here for the tests
    // that follow.
    ~NetConnection() override { ConnectionManage::setStallTimeOut(30); }

    void create() {
        connection = KXNetConnection::create("127.0.0.1", peer.port());
        connection->setRecvPackHeadLength(5);
        connection->setRecvContentLength(NetDataPackage::getPackHeadLength);
        connection->setCallBackFunc(
            [](KXNetConnection*) { events->tell([] { ++events->connects; }); },
            [](KXNetConnection* from) {
                // adopt() takes over the reference that getRecvNode() hands out, so the node lives
                // on in the vector after the callback returns.
                events->tell([&] { events->nodes.push_back(Node::adopt(from->getRecvNode())); });
            },
            [](int code) { events->tell([&] { events->failures.push_back(code); }); });
    }
    void connect() {
        create();
        connection->startConnect();
        peer.accept();
        // Waits for exactly one connect, so a test that calls this repeatedly must set the count
        // back to 0 first.
        told.waitFor([&] { return told.connects == 1; });
    }
    void sendText(const std::string& text) { connection->sendDataToHost(text.data(), static_cast<u32>(text.size())); }
    Node nodeAt(std::size_t index) {
        Node node;
        // The node is copied inside the condition, under the lock, because a callback may grow the
        // vector and move its elements at the same time.
        told.waitFor([&] { return told.nodes.size() > index && (node = told.nodes[index]); });
        return node;
    }
    std::string packetAt(std::size_t index) {
        const Node node = nodeAt(index);
        return {node->getHead(), node->getUsedSize()};
    }

    Events told;
    LoopbackPeer peer;
    // Declared last and so destroyed first: a late callback still finds told, and the peer
    // outlives the link.
    std::unique_ptr<KXNetConnection> connection;
};

TEST_F(NetConnection, TakesTheHostFromAnAddress) {
    const struct {
        const char* address;
        const char* host;
    } kCases[] = {
        {"http://game.example/list", "game.example"},
        {"secure://game.example", "game.example"},
        {"game.example", "game.example"},
        {"game.example/a://b", "b"},
        {"", ""},
    };
    for (const auto& row : kCases) EXPECT_EQ(KXNetConnection::create(row.address, 1)->getHostName(), row.host);
}

TEST_F(NetConnection, FramesPacketsWhereverTheStreamIsCut) {
    connect();
    std::string stream;
    // The sizes cover a packet that is nothing but its head, 5, and the largest that the length
    // field can state, 0xFFFF.
    const std::vector<std::string> packets{packetOf(5), packetOf(6, 'a'), packetOf(10000, 'b'), packetOf(0xFFFF, 'c'),
                                           packetOf(300, 'd')};
    for (const std::string& packet : packets) stream += packet;
    std::size_t seen = 0;
    // The stream has 75,846 bytes. Chunks of 7 bring the first packet together with two bytes of
    // the next head, and 1 << 20 passes all five packets in one call. The nodes are never cleared,
    // so seen runs on to 25.
    for (const std::size_t chunk : {1u, 3u, 7u, 4096u, 1u << 20}) {
        // One byte a call is slow, and the first 12,000 bytes hold every case.
        for (std::size_t at = 0; at < stream.size(); at += at < 12'000 ? chunk : 4096)
            peer.send(stream.substr(at, at < 12'000 ? chunk : 4096));
        for (const std::string& packet : packets) EXPECT_EQ(packetAt(seen++), packet) << "in chunks of " << chunk;
    }
    EXPECT_EQ(connection->getRecvNodeHistrory(), seen);
}

TEST_F(NetConnection, ALengthBelowTheHeadsMeansTheHeadAlone) {
    connect();
    // The length 3 is less than the five bytes of the head. The node then holds those five, and
    // the next packet starts right behind them. The explicit 5 keeps the zeros in the string.
    peer.send(std::string("\3\0\1\2\0", 5) + packetOf(7));
    EXPECT_EQ(packetAt(0).size(), 5u);
    EXPECT_EQ(packetAt(1).size(), 7u);
}

TEST_F(NetConnection, SplitsWhatIsLargerThanTheLargestNode) {
    create();
    connection->setMaxRecvSize(4000);
    connection->startConnect();
    peer.accept();
    peer.send(packetOf(10000) + packetOf(4000));
    // 10000 bytes come as 4000, 4000 and 2000, and just the first part carries the head. A packet
    // of exactly 4000 still fits one node, so it is both last and whole.
    const struct {
        u32 size;
        int headLength;
        bool last;
        bool whole;
    } kParts[] = {{4000, 5, false, false}, {4000, 0, false, false}, {2000, 0, true, false}, {4000, 5, true, true}};
    for (std::size_t i = 0; i < std::size(kParts); ++i) {
        const Node node = nodeAt(i);
        EXPECT_EQ(node->getUsedSize(), kParts[i].size);
        // Ids count the parts of one packet: 0, 1, 2, and then 0 again for the next.
        EXPECT_EQ(node->getId(), i % 3);
        EXPECT_EQ(node->getHeadLength(), kParts[i].headLength);
        EXPECT_EQ(node->getIsLastNode(), kParts[i].last);
        EXPECT_EQ(node->getIsFullCache(), kParts[i].whole);
    }
}

TEST_F(NetConnection, SendsInOrderWhatWasQueuedBeforeTheLink) {
    create();
    std::string expected;
    // The texts grow from 0 to 2990 dots and come to 451,690 bytes, all queued before there is a
    // link.
    for (int i = 0; i < 300; ++i) {
        const std::string text = "request " + std::to_string(i) + std::string(static_cast<std::size_t>(i) * 10, '.');
        sendText(text);
        expected += text;
    }
    sendText("");  // nothing to send holds nobody up
    connection->startConnect();
    peer.accept();
    EXPECT_EQ(peer.receive(expected.size()), expected);
    sendText("end");
    EXPECT_EQ(peer.receive(3), "end");
}

TEST_F(NetConnection, SaysGoodbyeBeforeItIsClosed) {
    connect();
    for (int i = 0; i < 1000; ++i) sendText("bye");
    // One call may leave something in the queue, hence the loop; its limit of 100 keeps a stuck
    // queue from hanging the test.
    for (int i = 0; i < 100 && connection->getWirteBufQueueSize() > 0; ++i) connection->finishSending();
    connection.reset();
    // Asks for more than was sent, to show that the stream ends after 1000 times three bytes.
    EXPECT_EQ(peer.receive(4000).size(), 3000u);
}

TEST_F(NetConnection, TellsWhyItFailed) {
    ConnectionManage::setStallTimeOut(1);
    // A close by the peer gives 2 even within a packet. A reset gives 7, and so does a packet that
    // stays incomplete, be it one byte of the head or 8 bytes of 9. Output of 16 MiB that the peer
    // doesn't take gives 4.
    const struct {
        const char* what;
        void (*act)(NetConnection&);
        int code;
    } kCases[] = {
        {"closed", [](NetConnection& test) { test.peer.close(); }, 2},
        {"closed in mid-packet", [](NetConnection& test) { test.peer.send("\x9"), test.peer.close(); }, 2},
        {"reset", [](NetConnection& test) { test.peer.reset(); }, 7},
        {"still in the head", [](NetConnection& test) { test.peer.send("\x9"); }, 7},
        {"still in mid-packet", [](NetConnection& test) { test.peer.send(packetOf(9).substr(0, 8)); }, 7},
        {"never reads", [](NetConnection& test) { test.sendText(std::string(16 << 20, 'x')); }, 4},
    };
    for (const auto& row : kCases) {
        // No connection exists between two rounds, so the record can be cleared without the lock.
        told.connects = 0;
        told.failures.clear();
        connect();
        row.act(*this);
        told.waitFor([&] { return !told.failures.empty(); });
        EXPECT_EQ(told.failures.front(), row.code) << row.what;
        connection.reset();
    }
    EXPECT_TRUE(told.nodes.empty());
}

TEST_F(NetConnection, GivesUpOnARefusingHostAfterTheTimeOut) {
    create();
    // The port must be read by create() before the peer stops listening on it.
    peer.stopListening();
    connection->setConnectTimeOut(1);
    connection->startConnect();
    told.waitFor([&] { return !told.failures.empty(); });
    EXPECT_EQ(told.failures, std::vector{1});
    EXPECT_EQ(connection->getSocketFD(), -1);
}

// The system may go on trying for minutes; the calling thread doesn't wait for that.
TEST_F(NetConnection, CanBeStartedAgainAndDeletedInTheMiddleOfAnAttempt) {
    peer.fallSilent();
    create();
    const auto begin = std::chrono::steady_clock::now();
    connection->startConnect();
    connection->startConnect();
    connection.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(15));
    EXPECT_EQ(told.connects, 0);
    EXPECT_TRUE(told.failures.empty());
}

TEST_F(NetConnection, StartsAgainFromItsOwnCallback) {
    connect();
    // Static, so that the failure callback can use it without a capture.
    static KXNetConnection* again;
    again = connection.get();
    connection->setCallBackFunc([](KXNetConnection*) { events->tell([] { ++events->connects; }); }, nullptr,
                                [](int) { again->startConnect(); });
    // connect() has already counted 1, so the three new links are numbers 2 to 4.
    for (int i = 2; i < 5; ++i) {
        peer.close();
        peer.accept();
        told.waitFor([&] { return told.connects == i; });
        sendText("hello");
        EXPECT_EQ(peer.receive(5), "hello");
    }
}

TEST_F(NetConnection, MakesABrokenLinkAnewWhenAskedTo) {
    create();
    connection->setExcepConncetCount(2, false);
    connection->startConnect();
    peer.accept();
    told.waitFor([&] { return told.connects == 1; });
    // Had the connection kept these 50 bytes, it would take the next packet for the rest of the
    // hundred.
    peer.send(packetOf(100).substr(0, 50));
    peer.reset();
    peer.accept();
    told.waitFor([&] { return told.connects == 2; });
    peer.send(packetOf(20));  // the half packet is forgotten
    EXPECT_EQ(packetAt(0), packetOf(20));
    EXPECT_EQ(connection->getCurExcepConncetCount(), 0);
    // Listening ends before the link does, so that the new attempts find nobody. The failure is
    // then told as 3, not as the 2 of a plain close.
    peer.stopListening();
    peer.close();
    told.waitFor([&] { return !told.failures.empty(); });
    EXPECT_EQ(told.failures, std::vector{3});
    EXPECT_EQ(connection->getConnectHistory(), 2);
}

TEST_F(NetConnection, TellsAListenerWhenThereAreNoCallbacks) {
    struct Listener final : NetWorkListener {
        void netConnected(KXNetConnection*) override {
            events->tell([] { ++events->connects; });
        }
        void netFailed(KXNetConnection*, int code) override {
            events->tell([&] { events->failures.push_back(code); });
        }
        void netReceived(KXNetConnection* from) override {
            events->tell([&] { events->nodes.push_back(Node::adopt(from->getRecvNode())); });
        }
        u32 netContentLength(const char* head) override { return NetDataPackage::getPackHeadLength(head); }
    } listener;
    connection = KXNetConnection::create("127.0.0.1", peer.port());
    connection->setRecvPackHeadLength(5);
    connection->setListener(&listener);
    connection->startConnect();
    peer.accept();
    peer.send(packetOf(50));
    EXPECT_EQ(packetAt(0), packetOf(50));
    peer.close();
    told.waitFor([&] { return !told.failures.empty(); });
    EXPECT_EQ(told.connects, 1);
    // The listener is a local of this test and the connection a member of the fixture, so the
    // connection has to go first.
    connection.reset();
}

}  // namespace
