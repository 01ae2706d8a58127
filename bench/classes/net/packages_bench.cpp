/*
 * Times the game's network code in stages, each beside a bare counterpart. `buildRequests` and
 * `handToListeners` stay in memory and are to be read against `copyBytes`; `requestsAndAnswers`
 * sends requests over a loopback connection and collects them as they come back, against
 * `plainEcho`. Each counts its requests, packets or round trips as items, so the rates can be
 * compared although an iteration holds different numbers of them.
 */
#include <benchmark/benchmark.h>

#include <cstring>
#include <memory>
#include <vector>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/socket_controller.h"
#include "bench/kxtek/net/loopback.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"

// Building requests and handing packets to listeners, beside copying the same bytes; and both with a connection between
// them, beside a plain echo.

namespace {

constexpr u32 kBody = 200;

void buildRequests(benchmark::State& state) {
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) KXSenderHandler::userMove(1, 2, 3, 4, 5, 6, 7);
        // Takes out what was built, or the waiting requests would grow with each iteration.
        benchmark::DoNotOptimize(SocketController::takeWaitingPackages());
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(buildRequests);

struct Panel final : NetPackageListener {
    void onReceived(NetDataPackage* package) override {
        // Reads the whole body, 200 / 4 = 50 numbers.
        for (u32 i = 0; i < kBody / 4; ++i) sum += package->popU32();
    }
    u32 sum = 0;
};

void handToListeners(benchmark::State& state) {
    // The packet is put together by hand: 2 bytes for the length 205, 2 for the code, then 201
    // marked as used, which are the last byte of the head and the body. So 2 + 2 + 201 = 205, of
    // which the head is 5.
    NetDataCache* node = NetDataCache::memNodeWithSize(5 + kBody);
    node->pushNodeData(static_cast<u16>(5 + kBody));
    node->pushNodeData(static_cast<u16>(0x1803));
    node->pushUsedInfo(1 + kBody);
    node->setHeadLength(5);
    const auto package = NetDataPackage::packWithMemNode(node);
    // At full size before anything subscribes, because the subscriptions are given the panels'
    // addresses. Declared first, the panels also outlive them.
    std::vector<Panel> panels(static_cast<std::size_t>(state.range(0)));
    std::vector<std::unique_ptr<PackageSubscription>> subscriptions;
    for (Panel& panel : panels) subscriptions.emplace_back(new PackageSubscription(&panel, {0x1803}));
    for (auto _ : state) KXSenderHandler::checkPackages(package.get());
    for (const Panel& panel : panels) benchmark::DoNotOptimize(panel.sum);
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(handToListeners)->Arg(0)->Arg(1)->Arg(20);

void copyBytes(benchmark::State& state) {
    std::vector<char> from(kBody), to(kBody);
    // One copy of a body for each listener that it is compared with.
    for (auto _ : state)
        for (s64 i = 0; i < state.range(0); ++i) {
            std::memcpy(to.data(), from.data(), kBody);
            benchmark::DoNotOptimize(to.data());
            benchmark::ClobberMemory();
        }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(copyBytes)->Arg(1)->Arg(20);

constexpr int kRoundTrips = 1000;
constexpr std::size_t kMoveSize = 12 + 11;

/// Requests out and, from an echo, back through the pump; so many at a time.
void requestsAndAnswers(benchmark::State& state) {
    const Loopback server([](int socket) {
        char opener[6];
        // The first 6 bytes of a connection are swallowed; echoed, they would come back ahead of
        // the answers.
        if (::recv(socket, opener, sizeof opener, MSG_WAITALL) == sizeof opener) echo(socket);
    });
    const auto atOnce = static_cast<int>(state.range(0));
    SocketController::connect("127.0.0.1", server.port(), 0);
    for (auto _ : state)
        for (int sent = 0; sent < kRoundTrips; sent += atOnce) {
            for (int i = 0; i < atOnce; ++i) KXSenderHandler::userMove(1, 2, 3, 4, 5, 6, 7);
            // Waits for the whole batch before the next one, so at most `atOnce` requests are
            // under way: 1000 turns of one, or one turn of 1000.
            for (int come = 0; come < atOnce; std::this_thread::yield())
                while (SocketController::getPackage()) ++come;
        }
    SocketController::closeCurrentConnect();
    state.SetItemsProcessed(state.iterations() * kRoundTrips);
}
// By real time, as the processor time of this thread leaves out the waiting for the other end.
BENCHMARK(requestsAndAnswers)->Arg(1)->Arg(kRoundTrips)->UseRealTime();

void plainEcho(benchmark::State& state) {
    Loopback server(echo);
    const int socket = server.connect();
    // As many bytes as the batch has moves: 23 for one, 23000 for 1000.
    std::vector<char> bytes(kMoveSize * static_cast<std::size_t>(state.range(0)));
    for (auto _ : state)
        for (s64 sent = 0; sent < kRoundTrips; sent += state.range(0))
            if (::write(socket, bytes.data(), bytes.size()) < 0 ||
                ::recv(socket, bytes.data(), bytes.size(), MSG_WAITALL) <= 0)
                return state.SkipWithError("closed");
    ::close(socket);
    state.SetItemsProcessed(state.iterations() * kRoundTrips);
}
BENCHMARK(plainEcho)->Arg(1)->Arg(kRoundTrips)->UseRealTime();

}  // namespace
