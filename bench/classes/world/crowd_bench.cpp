// The whole game on a crowded map: its frame beside the same quads in plain GL, the frames in which a hundred players
// come into view, and their moves from the socket to their units beside a bare read of the same bytes.
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>

#include "Classes/app/app_delegate.h"
#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/map/tiles.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/login_data.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/monster.h"
#include "Classes/units/npc.h"
#include "Classes/units/player_sprite.h"
#include "Classes/units/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/unit_bodies.h"
#include "bench/classes/world/gl_recording.h"
#include "bench/kxtek/net/loopback.h"
#include "bench/support/allocations.h"
#include "engine/files/package.h"
#include "engine/java/device.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr int kWalkers = 100;
constexpr u32 kFirstRole = 100;
constexpr int kMiddleX = 47;  // tiles of the sample's meadow
constexpr int kMiddleY = 30;

double threadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

/// The game with its HUD and its hero on the meadow, without a server.
class Meadow {
  public:
    Meadow() {
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        const auto folder = std::filesystem::path(PELK_PACKAGE).replace_filename("crowd_bench/");
        std::filesystem::create_directories(folder);
        engine::setWritableFolder(folder);
        engine::java::reportStorage();
        application_.applicationDidFinishLaunching();
        UserData& data = store();
        MainController::loginData->roleId = 1;
        data.unitId = EntityId::createFromType(EntityId::kPlayer) | 1;
        data.name = "Rowan";
        data.level = data.weaponType = 1;
        data.hp = data.maxHp = 100;
        data.mapId = 102;
        data.mapResId = 3;
        data.mapSubKind = 50;
        data.enterTile = {kMiddleX, kMiddleY};
        MainController::getInstance()->changeScene(GAMESTATE_GAME);
        GLRecording::draws = GLRecording::Draws::Drop;
        frames(100);
    }
    ~Meadow() {
        GLRecording::draws = GLRecording::Draws::Pass;
        engine::Director::get().releaseScenes();
        engine::AutoreleasePool::drainInnermost();
        application_.applicationWillTerminate();
        SocketController::closeSocket();
    }

    static GameWorld& world() { return *GameScene::getInstance()->getGameWorld(); }

    void frames(int count) {
        for (int i = 0; i < count; ++i) engine::Director::get().mainLoop(1 / 60.0f);
    }

    /// All of them on the screen.
    static KXPoint placeOf(int number) {
        return tileCentre(kMiddleX - 13 + number * 7 % 27, kMiddleY - 6 + number * 5 % 16);
    }

    static void addPlayer(int number) {
        constexpr u16 kClothes[] = {1, 101, 201, 301};
        const u32 role = kFirstRole + static_cast<u32>(number);
        PlayerInfo& looks = world().part<Appearances>().players[role];
        looks.name = "Guest " + std::to_string(role);
        looks.serverTag = "S1";
        looks.gender = number % 2;
        looks.equipment[PlayerSprite::kWeapon] = looks.slotKinds[PlayerSprite::kWeapon] = number / 2 % 3 + 1;
        looks.equipment[PlayerSprite::kClothes] = kClothes[number / 6 % 4];
        PlayerBody body;
        body.key = role;
        body.hp = body.maxHp = body.relation = 1;
        const KXPoint place = placeOf(number);
        playerAdd(
            world(),
            {EntityId::createFromType(EntityId::kPlayer) | role, static_cast<u16>(place.x), static_cast<u16>(place.y)},
            body);
    }

    /// 100 players, 150 monsters and 50 NPCs, all with their names.
    void fill() {
        for (int i = 0; i < kWalkers; ++i) addPlayer(i);
        Appearances& looks = world().part<Appearances>();
        for (u32 i = 0; i < 200; ++i) {
            const KXPoint place = placeOf(kWalkers + static_cast<int>(i));
            UnitHead head{i + 1, static_cast<u16>(tileOfPixel(place.x)), static_cast<u16>(tileOfPixel(place.y))};
            if (i < 50) {
                looks.npcs[i] = {i, 0, static_cast<u16>(3001 + i % 10), 100, "Villager " + std::to_string(i), ""};
                npcAdd(world(), head, i, 1)->setShowName(true);
                continue;
            }
            looks.monsters[i % 3] = {i % 3, 0, 0, "Beast " + std::to_string(i % 3), 0, static_cast<u16>(1005 + i % 3),
                                     100,   ""};
            EntityId::setType(head.id, EntityId::kMonster);
            MonsterBody body;
            body.key = i % 3;
            body.hp = body.maxHp = 1;
            body.alwaysShowName = true;
            monsterAdd(world(), head, body);
        }
        for (int i = 0; i < 600; ++i) crowdedFrame();
    }

    /// The players walk to and fro, and turn every second.
    void crowdedFrame() {
        for (int i = frame_ % 60; i < kWalkers; i += 60) {
            const u32 role = kFirstRole + static_cast<u32>(i);
            const s16 degree = frame_ / 60 % 2 == 0 ? 30 : 210;
            world().addPlayerMove(ActPack::kWalk, world().getPlayerFromRoleId(role)->getPosition(),
                                  degree == 30 ? 0 : 2, role, 100, degree);
        }
        ++frame_;
        frames(1);
    }

  private:
    AppDelegate application_;
    int frame_ = 0;
};

// ---- The frame ----

/// All that is ours: the draws don't reach the driver.
void crowdUpdateAndBuild(benchmark::State& state) {
    Meadow meadow;
    meadow.fill();
    const std::size_t before = allocations();
    for (auto _ : state) meadow.crowdedFrame();
    state.counters["allocations"] = {static_cast<double>(allocations() - before), benchmark::Counter::kAvgIterations};
}
BENCHMARK(crowdUpdateAndBuild)->Iterations(600)->Unit(benchmark::kMillisecond);

/// Each frame is followed by its yardstick, so both meet the same load of the machine.
void crowdWholeFrame(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    const auto timed = [](const auto& work) {
        const auto start = Clock::now();
        work();
        glFinish();
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    Meadow meadow;
    meadow.fill();
    double ours = 0;
    double plain = 0;
    for (auto _ : state) {
        GLRecording::recorded.clear();
        GLRecording::draws = GLRecording::Draws::Record;
        timed([&] { meadow.crowdedFrame(); });
        plain += timed(GLRecording::replay);
        GLRecording::draws = GLRecording::Draws::Pass;
        const double seconds = timed([&] { meadow.crowdedFrame(); });
        ours += seconds;
        state.SetIterationTime(seconds);
    }
    state.counters["times plain GL"] = ours / plain;
    state.counters["draws"] = static_cast<double>(GLRecording::recorded.size());
}
BENCHMARK(crowdWholeFrame)->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);

/// The longest frame, in CPU time. The scene reads its packets every 0.3 seconds, so they come a third at a time.
void hundredPlayersAppear(benchmark::State& state) {
    for (auto _ : state) {
        Meadow meadow;
        double longest = 0;
        for (int frame = 0, added = 0; frame < 90; ++frame) {
            const double start = threadMilliseconds();
            if (frame % 18 == 0)
                for (const int until = std::min(added + 34, kWalkers); added < until;) Meadow::addPlayer(added++);
            meadow.frames(1);
            longest = std::max(longest, threadMilliseconds() - start);
        }
        state.SetIterationTime(longest / 1e3);
    }
}
BENCHMARK(hundredPlayersAppear)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// ---- Moves ----

constexpr int kMoves = 10'000;
constexpr u16 kPlayerMoves = 0x9111;

#pragma pack(push, 1)
struct MoveOnWire {
    u16 length = sizeof(MoveOnWire);
    u16 code = kPlayerMoves;
    u8 type = ActPack::kWalk;
    u16 x = 1500, y = 900;
    u8 direction = 0;
    u16 speed = 100;
    u32 roleId = 0;
    s16 degree = 30;
};
#pragma pack(pop)

/// Answers each request of twelve bytes with all the moves, after so many bytes of greeting.
std::function<void(int)> moveServer(std::size_t greeting) {
    return [greeting](int socket) {
        std::vector<MoveOnWire> moves(kMoves);
        for (std::size_t i = 0; i < moves.size(); ++i) moves[i].roleId = kFirstRole + static_cast<u32>(i % kWalkers);
        char request[12];
        if (greeting > 0) ::recv(socket, request, greeting, MSG_WAITALL);
        while (::recv(socket, request, sizeof request, MSG_WAITALL) == sizeof request)
            ::send(socket, moves.data(), moves.size() * sizeof(MoveOnWire), MSG_NOSIGNAL);
    };
}

void movesToTheirUnits(benchmark::State& state) {
    Meadow meadow;
    for (int i = 0; i < kWalkers; ++i) Meadow::addPlayer(i);
    const Loopback server(moveServer(6));
    SocketController::connect("127.0.0.1", server.port(), 0);
    const Player& last = *Meadow::world().getPlayerFromRoleId(kFirstRole + kWalkers - 1);
    for (auto _ : state) {
        SocketController::fileHead(kPlayerMoves, NetDataPackage::packWithAutoSize(), true);
        for (; last.actList.size() < kMoves / kWalkers; std::this_thread::yield())
            GameScene::getInstance()->processAllSocketData();
        for (u32 i = 0; i < kWalkers; ++i) Meadow::world().getPlayerFromRoleId(kFirstRole + i)->removeActList();
    }
    SocketController::closeCurrentConnect();
    state.SetItemsProcessed(state.iterations() * kMoves);
}
BENCHMARK(movesToTheirUnits)->UseRealTime()->Iterations(200)->Unit(benchmark::kMicrosecond);

/// A read for each packet, or one for all of them.
void bareReadAndDecode(benchmark::State& state) {
    const bool byPacket = state.range(0) != 0;
    Loopback server(moveServer(0));
    const int socket = server.connect();
    std::vector<MoveOnWire> wire(kMoves);
    std::vector<std::vector<ActPack>> queues(kWalkers);
    const char request[12] = {};
    for (auto _ : state) {
        ::send(socket, request, sizeof request, 0);
        if (!byPacket) ::recv(socket, wire.data(), wire.size() * sizeof(MoveOnWire), MSG_WAITALL);
        for (MoveOnWire& move : wire) {
            if (byPacket) ::recv(socket, &move, sizeof move, MSG_WAITALL);
            queues[(move.roleId - kFirstRole) % kWalkers].push_back(
                {.kind = static_cast<s8>(move.type),
                 .point = {static_cast<float>(move.x), static_cast<float>(move.y)},
                 .direction = move.direction,
                 .speed = static_cast<s16>(move.speed),
                 .degree = move.degree});
        }
        benchmark::ClobberMemory();
        for (auto& queue : queues) queue.clear();
    }
    ::close(socket);
    state.SetItemsProcessed(state.iterations() * kMoves);
}
BENCHMARK(bareReadAndDecode)->ArgName("by_packet")->Arg(1)->Arg(0)->UseRealTime()->Unit(benchmark::kMicrosecond);

}  // namespace
