/*
 * Times how fast waiting packets are handed out, with plain copying as the yardstick. A loopback
 * server sends the same block of packets for each request; the benchmark waits until the whole
 * block has been delivered and then times only processAllSocketData. The connection must stand
 * before the first request is filed.
 */
#include "Classes/app/data_process.h"

#include <benchmark/benchmark.h>

#include <cstring>
#include <memory>
#include <thread>
#include <vector>

#include "Classes/net/net_package_listener.h"
#include "Classes/net/package_subscription.h"
#include "Classes/net/socket_controller.h"
#include "bench/kxtek/net/loopback.h"
#include "kxtek/net/net_connection.h"
#include "kxtek/net/net_data_cache.h"
#include "kxtek/net/net_data_package.h"

// Pumping 10,000 packets that wait, to a scene and so many panels, beside copying each into a new buffer.

namespace {

constexpr int kPackets = 10'000;
constexpr u16 kSize = 205;
constexpr u16 kCode = 0x1803;

// One block of 10,000 * 205 = 2,050,000 bytes. Each packet starts with its size, then its code at
// offset 2; the rest stays zero.
std::vector<char> allPackets() {
    std::vector<char> bytes(std::size_t{kPackets} * kSize);
    for (int i = 0; i < kPackets; ++i) {
        char* const packet = bytes.data() + std::size_t(i) * kSize;
        ConvertU16ToBytes(kSize, packet);
        ConvertU16ToBytes(kCode, packet + 2);
    }
    return bytes;
}

struct Panel final : NetPackageListener {
    void onReceived(NetDataPackage* package) override { sum += package->popU32(); }
    u32 sum = 0;
};
struct Scene final : DataProcess {
    void processPacket(NetDataPackage* package) override { sum += package->popU32(); }
    u32 sum = 0;
};

void pump(benchmark::State& state) {
    const std::vector<char> packets = allPackets();
    const Loopback server([&packets](int socket) {
        // The first 6 bytes are read apart, once per connection; after them, every full 12 bytes
        // bring one block. A shorter read, as on closing, ends the loop.
        char request[12];
        ::recv(socket, request, 6, MSG_WAITALL);
        while (::recv(socket, request, sizeof request, MSG_WAITALL) == sizeof request)
            for (std::size_t sent = 0; sent < packets.size();)
                sent += static_cast<std::size_t>(::write(socket, packets.data() + sent, packets.size() - sent));
    });
    SocketController::connect("127.0.0.1", server.port(), 0);
    std::vector<Panel> panels(static_cast<std::size_t>(state.range(0)));
    std::vector<std::unique_ptr<PackageSubscription>> subscriptions;
    // The vector of panels doesn't grow from here on, so these pointers stay valid; the
    // subscriptions are destroyed before it.
    for (Panel& panel : panels) subscriptions.emplace_back(new PackageSubscription(&panel, {kCode}));
    Scene scene;
    for (auto _ : state) {
        // Asking the queue instead would keep its lock from the thread that fills it.
        const u64 all = SocketController::conn->getDeliveredBytes() + packets.size();
        // Sent only after the target count was taken: bytes that arrived before the count would be
        // added twice, and the wait below would not end.
        SocketController::fileHead(kCode, NetDataPackage::packWithAutoSize(), true);
        while (SocketController::conn->getDeliveredBytes() < all) std::this_thread::yield();
        // Starts after the wait, so neither the network nor the filling thread's work on this
        // block is in the measured time.
        const auto start = std::chrono::steady_clock::now();
        scene.processAllSocketData();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    // Keeps the sum in use, so that the reading of the packets can't be optimized away.
    benchmark::DoNotOptimize(scene.sum);
    SocketController::closeCurrentConnect();
    state.SetItemsProcessed(state.iterations() * kPackets);
}
// With no panel, one and ten, to show what each further receiver costs.
BENCHMARK(pump)->Arg(0)->Arg(1)->Arg(10)->UseManualTime();

void copyIntoNewBuffers(benchmark::State& state) {
    const std::vector<char> packets = allPackets();
    std::vector<std::unique_ptr<char[]>> copies(kPackets);
    for (auto _ : state) {
        for (std::size_t i = 0; i < copies.size(); ++i) {
            // From the second round on this also frees the buffer of the round before, so the time
            // covers both allocating and freeing.
            copies[i].reset(new char[kSize]);
            std::memcpy(copies[i].get(), packets.data() + i * kSize, kSize);
        }
        benchmark::ClobberMemory();
    }
    state.SetItemsProcessed(state.iterations() * kPackets);
}
BENCHMARK(copyIntoNewBuffers);

}  // namespace
