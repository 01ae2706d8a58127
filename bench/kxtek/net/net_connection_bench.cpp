/*
 * Compares KXNetConnection with blocking socket calls for a stream of packets and for a ping-pong,
 * and also measures a burst of requests and the processor time of an idle connection. The far side
 * is a function on a Loopback thread: it streams, echoes or counts bytes. The connection's
 * callbacks report to the global arrivals under its mutex, while the benchmark's thread sleeps in
 * connectTo or waitFor until enough has come. As arrivals is shared, only one connection at a time
 * may report to it.
 */
#include "kxtek/net/net_connection.h"

#include <benchmark/benchmark.h>

#include <condition_variable>
#include <ctime>
#include <vector>

#include "bench/kxtek/net/loopback.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"

// The game-server connection, beside plain blocking reads and writes on the same kind of socket.

namespace {

// An upper limit, since a stream holds whole packets only: at 60,000 bytes 279 of them fit,
// 16,740,000 bytes in all.
constexpr std::size_t kStream = 16 << 20;

// The size written at the front counts the whole packet, head included. It must fit in 16 bits,
// and it must not be zero, or the loop would never end.
std::string packetsOf(std::size_t size) {
    std::string packet(size, 'x');
    ConvertU16ToBytes(static_cast<u16>(size), packet.data());
    std::string all;
    while (all.size() + size <= kStream) all += packet;
    return all;
}

/// Writes the stream once for every byte it gets.
std::function<void(int)> streamer(const std::string& stream) {
    // Holds the stream by reference, so the string must outlive the server's thread. Callers
    // declare it before the Loopback, whose destructor joins that thread first.
    return [&stream](int socket) {
        char go;
        while (::read(socket, &go, 1) == 1)
            for (std::size_t at = 0; at < stream.size();) {
                // Offers at most 64 KiB at a time and goes on from wherever the last write
                // stopped.
                const ssize_t count =
                    ::write(socket, stream.data() + at, std::min(stream.size() - at, std::size_t{1} << 16));
                if (count <= 0) return;
                at += static_cast<std::size_t>(count);
            }
    };
}

/// Counts what the connection's threads tell.
struct Arrivals {
    // Guards the fields below once a connection is running.
    std::mutex mutex;
    std::condition_variable changed;
    std::size_t count = 0;
    std::size_t wanted = 0;
    bool connected = false;

    // Packets may come before the wait begins; the condition then holds at once and no signal is
    // needed. The count starts again from zero on return, so the next round must not be asked for
    // earlier.
    void waitFor(std::size_t packets) {
        std::unique_lock lock(mutex);
        wanted = packets;
        changed.wait(lock, [&] { return count >= wanted; });
        count = 0;
    }
} arrivals;

std::unique_ptr<KXNetConnection> connectTo(u16 port) {
    // Reset before the new connection exists, so its callbacks cannot be overwritten by it.
    arrivals.connected = false;
    arrivals.count = 0;
    auto connection = KXNetConnection::create("127.0.0.1", port);
    // The first 5 bytes of a packet are its head, and getPackHeadLength works out from them how
    // much follows.
    connection->setRecvPackHeadLength(5);
    connection->setRecvContentLength(NetDataPackage::getPackHeadLength);
    connection->setCallBackFunc(
        [](KXNetConnection*) {
            const std::lock_guard lock(arrivals.mutex);
            arrivals.connected = true;
            arrivals.changed.notify_all();
        },
        [](KXNetConnection* from) {
            // Each packet is wrapped and released here, as a receiver would do, so that cost is
            // part of the measurement. It happens before the lock is taken, to hold the mutex
            // briefly.
            const auto package = NetDataPackage::packWithMemNode(from->getRecvNode());
            benchmark::DoNotOptimize(package->getType());
            const std::lock_guard lock(arrivals.mutex);
            // Signals only when the count hits the wanted number. With 16-byte packets the waiting
            // thread is woken once a round instead of up to 1,048,576 times.
            if (++arrivals.count == arrivals.wanted) arrivals.changed.notify_all();
        },
        nullptr);
    connection->startConnect();
    // There is no time limit: without a server that accepts, this would wait for good.
    std::unique_lock lock(arrivals.mutex);
    arrivals.changed.wait(lock, [] { return arrivals.connected; });
    return connection;
}

void receivePackets(benchmark::State& state) {
    const auto size = static_cast<std::size_t>(state.range(0));
    const std::string stream = packetsOf(size);
    const Loopback server(streamer(stream));
    const auto connection = connectTo(server.port());
    for (auto _ : state) {
        // One byte asks the streamer for the whole stream once.
        connection->sendDataToHost("!", 1);
        arrivals.waitFor(stream.size() / size);
    }
    state.SetItemsProcessed(state.iterations() * static_cast<s64>(stream.size() / size));
    state.SetBytesProcessed(state.iterations() * static_cast<s64>(stream.size()));
}
BENCHMARK(receivePackets)->Arg(16)->Arg(200)->Arg(60'000)->UseRealTime();

/// Head and body with a call each, into a buffer that stays.
void receiveWithBlockingReads(benchmark::State& state) {
    const auto size = static_cast<std::size_t>(state.range(0));
    const std::string stream = packetsOf(size);
    Loopback server(streamer(stream));
    const int socket = server.connect();
    std::vector<char> packet(size);
    for (auto _ : state) {
        if (::write(socket, "!", 1) != 1) break;
        // MSG_WAITALL blocks until the asked number of bytes is there, so a packet costs exactly
        // two calls while the link holds. The size must be at least the 5 bytes of the head.
        for (std::size_t i = 0; i < stream.size() / size; ++i) {
            ::recv(socket, packet.data(), 5, MSG_WAITALL);
            ::recv(socket, packet.data() + 5, size - 5, MSG_WAITALL);
        }
    }
    ::close(socket);
    state.SetItemsProcessed(state.iterations() * static_cast<s64>(stream.size() / size));
    state.SetBytesProcessed(state.iterations() * static_cast<s64>(stream.size()));
}
BENCHMARK(receiveWithBlockingReads)->Arg(16)->Arg(200)->Arg(60'000)->UseRealTime();

void pingPong(benchmark::State& state) {
    const std::string packet = packetsOf(16).substr(0, 16);
    const Loopback server(echo);
    const auto connection = connectTo(server.port());
    // A single packet is under way at any time, so this measures the delay of a round trip and not
    // throughput.
    for (auto _ : state) {
        connection->sendDataToHost(packet.data(), 16);
        arrivals.waitFor(1);
    }
}
BENCHMARK(pingPong)->UseRealTime();

void pingPongWithBlockingCalls(benchmark::State& state) {
    Loopback server(echo);
    const int socket = server.connect();
    // The echo does not look at the bytes, so no head is needed here.
    char packet[16] = {};
    for (auto _ : state)
        if (::write(socket, packet, 16) != 16 || ::recv(socket, packet, 16, MSG_WAITALL) != 16) break;
    ::close(socket);
}
BENCHMARK(pingPongWithBlockingCalls)->UseRealTime();

/// Many requests at once, as they go out when the link comes up.
void sendRequests(benchmark::State& state) {
    constexpr int kCount = 10'000;
    const std::string end = packetsOf(16).substr(0, 16);
    // Answers with one packet when a round of requests is complete, which is what waitFor(1) below
    // waits for.
    const Loopback server([&](int socket) {
        char bytes[1 << 16];
        for (std::size_t come = 0; true;) {
            const ssize_t count = ::read(socket, bytes, sizeof bytes);
            if (count <= 0) return;
            come += static_cast<std::size_t>(count);
            // Takes each request as 20 bytes on the wire, so a round is 200,000 bytes. The total
            // runs on and is tested by remainder: the second answer goes out at 400,000. Should a
            // request's size change, the 20 must change with it, or the answer may never come.
            if (come % (kCount * 20) == 0 && ::write(socket, end.data(), 16) != 16) return;
        }
    });
    const auto connection = connectTo(server.port());
    for (auto _ : state) {
        for (int i = 0; i < kCount; ++i) {
            const auto package = NetDataPackage::packWithAutoSize();
            package->setType(0x1100);
            package->pushDataToPack(u64{5});
            package->addToNetWork(connection.get());
        }
        arrivals.waitFor(1);
    }
    state.SetItemsProcessed(state.iterations() * kCount);
}
BENCHMARK(sendRequests)->UseRealTime();

// Covers all threads of the process, so the connection's own threads are included. Only the
// difference between two calls means anything.
double processorSeconds() {
    timespec used;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) * 1e-9;
}

/// The share of a processor that the threads take while nothing happens.
void measureRest(benchmark::State& state, KXNetConnection& connection) {
    for (auto _ : state) {
        const double before = processorSeconds();
        std::this_thread::sleep_for(std::chrono::seconds(3));
        // 0.03 seconds of work during the 3 seconds of sleep come out as 1 percent. Several busy
        // threads can push the figure above 100.
        state.counters["processor_percent"] = (processorSeconds() - before) / 3 * 100;
    }
    // Ends the connection, so that an echo at the other end stops reading and its thread can be
    // joined.
    connection.closeNetWork();
}

void restWhileConnected(benchmark::State& state) {
    const Loopback server(echo);
    measureRest(state, *connectTo(server.port()));
}
BENCHMARK(restWhileConnected)->Iterations(1)->UseRealTime();

void restWhileConnecting(benchmark::State& state) {
    // Does not go through connectTo, which would wait forever for a connection that never comes
    // up.
    const auto connection = KXNetConnection::create("127.0.0.1", 9);  // nobody there: an attempt a second
    connection->setConnectTimeOut(1000);
    connection->startConnect();
    measureRest(state, *connection);
}
BENCHMARK(restWhileConnecting)->Iterations(1)->UseRealTime();

}  // namespace
