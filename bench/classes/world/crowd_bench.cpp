// The whole game on a crowded map: its frame beside the same quads in plain GL, the frames in which a hundred players
// come into view, and their moves from the socket to their units beside a bare read of the same bytes.
#include <chrono>

#include "Classes/app/game_scene.h"
#include "Classes/map/tiles.h"
#include "Classes/net/socket_controller.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/actors/monster.h"
#include "Classes/units/actors/npc.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/appearances.h"
#include "Classes/world/game_world.h"
#include "Classes/world/unit_bodies.h"
#include "bench/classes/measured_game.h"
#include "bench/classes/world/gl_recording.h"
#include "bench/kxtek/net/loopback.h"
#include "bench/support/allocations.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"
#include "tests/classes/net/records/wire_text.h"

namespace {

constexpr int kWalkers = 100;
// The walkers have the roles 100 to 199. BareMoveReader subtracts this number to get a queue's
// index.
constexpr u32 kFirstRole = 100;
// placeOf spreads units over the columns 34 to 60 and the rows 21 to 36. As 7 shares no factor
// with 27, nor 5 with 16, a place comes back only after 27 * 16 = 432 numbers, so the 300 units of
// fillMeadow stand on a tile each. Number 10 gets column 34 + 70 % 27 = 50 and row 21 + 50 % 16 =
// 23.
constexpr int kMiddleX = 47;  // tiles of the sample's meadow
constexpr int kMiddleY = 27;

GameWorld& world() { return *GameScene::getInstance()->getGameWorld(); }

/// All of them on the screen.
KXPoint placeOf(int number) { return tileCentre(kMiddleX - 13 + number * 7 % 27, kMiddleY - 6 + number * 5 % 16); }

/// His looks, as the server tells them before he comes.
u32 introducePlayer(int number) {
    constexpr u16 kClothes[] = {1, 101, 201, 301};
    const u32 role = kFirstRole + static_cast<u32>(number);
    PlayerInfo& looks = world().part<Appearances>().players[role];
    looks.name = "Guest " + std::to_string(role);
    looks.serverTag = "S1";
    looks.gender = number % 2;
    // Gender changes with each number, the weapon with every second and the clothes with every
    // sixth, so 2 * 3 * 4 = 24 different looks come before one is repeated. Number 17 has gender
    // 1, weapon 17 / 2 % 3 + 1 = 3 and clothes 201.
    looks.equipment[PlayerSprite::kWeapon] = looks.slotKinds[PlayerSprite::kWeapon] = number / 2 % 3 + 1;
    looks.equipment[PlayerSprite::kClothes] = kClothes[number / 6 % 4];
    return role;
}

// Stores the looks under the role first, then adds a unit whose key is the same role. The place is
// passed on in pixels, unlike the heads of NPCs and monsters, which hold tiles.
void addPlayer(int number) {
    const u32 role = introducePlayer(number);
    PlayerBody body;
    body.key = role;
    body.hp = body.maxHp = body.relation = 1;
    const KXPoint place = placeOf(number);
    playerAdd(
        world(),
        {EntityId::createFromType(EntityId::kPlayer) | role, static_cast<u16>(place.x), static_cast<u16>(place.y)},
        body);
}

/// All that is ours, the quads too: their draws don't reach the driver.
void builtFrame() {
    // Only glDrawElements is held back; other GL calls still reach the driver. The mode must go
    // back to Pass afterwards, or later frames would draw nothing.
    GLRecording::draws = GLRecording::Draws::Drop;
    engine::Director::get().mainLoop(1 / 60.0f);
    GLRecording::draws = GLRecording::Draws::Pass;
}

/// The players walk to and fro, and turn every second. Once before each frame.
void steerWalkers() {
    // Lives on between calls, so the walk goes on in step from the warm-up frames through all the
    // measured ones.
    static int frame = 0;
    // Each walker gets one order in 60 frames, which spreads the orders out: two in each of the
    // first 40 frames, one in each of the other 20. Frame 75 steers walkers 15 and 75, and as 75 /
    // 60 is odd, they turn to 210 degrees. The players must be in the world already, since the
    // pointer is used as it comes.
    for (int i = frame % 60; i < kWalkers; i += 60) {
        const u32 role = kFirstRole + static_cast<u32>(i);
        // 30 and 210 degrees are opposite ways, so the walkers come back instead of leaving the
        // screen.
        const s16 degree = frame / 60 % 2 == 0 ? 30 : 210;
        world().addPlayerMove(ActPack::kWalk, world().getPlayerFromRoleId(role)->getPosition(), degree == 30 ? 0 : 2,
                              role, 100, degree);
    }
    ++frame;
}

/// 100 players, 150 monsters and 50 NPCs, all with their names.
void fillMeadow() {
    for (int i = 0; i < kWalkers; ++i) addPlayer(i);
    Appearances& looks = world().part<Appearances>();
    for (u32 i = 0; i < 200; ++i) {
        // Goes on from the numbers that the players used, so no NPC or monster shares a tile with
        // a player's starting place.
        const KXPoint place = placeOf(kWalkers + static_cast<int>(i));
        // The ids 1 to 200 run through both kinds of unit. A monster's id gets its type further
        // down, before monsterAdd.
        UnitHead head{i + 1, static_cast<u16>(tileOfPixel(place.x)), static_cast<u16>(tileOfPixel(place.y))};
        if (i < 50) {
            looks.npcs[i] = {i, 0, static_cast<u16>(3001 + i % 10), 100, "Villager " + std::to_string(i), ""};
            npcAdd(world(), head, i, 1)->setShowName(true);
            continue;
        }
        // Three entries serve all 150 monsters: each pass writes the same values again, and
        // body.key picks the entry. It has to be there before monsterAdd.
        looks.monsters[i % 3] = {i % 3, 0, 0, "Beast " + std::to_string(i % 3), 0, static_cast<u16>(1005 + i % 3),
                                 100,   ""};
        EntityId::setType(head.id, EntityId::kMonster);
        MonsterBody body;
        body.key = i % 3;
        body.hp = body.maxHp = 1;
        body.alwaysShowName = true;
        monsterAdd(world(), head, body);
    }
}

// ---- The frame ----

void crowdedFrame() {
    steerWalkers();
    builtFrame();
}

/// For work that other threads have a share in.
template <class Work>
double wallMicrosecondsOf(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
}

Figures measureCrowd() {
    constexpr int kFrames = 600;
    fillMeadow();
    // Ten seconds of the game at 60 frames a second, before anything is counted, so that what is
    // made once in the first frames stays out of the figures.
    for (int i = 0; i < kFrames; ++i) crowdedFrame();
    const std::size_t before = allocations();
    const double built = meanMicroseconds(kFrames, crowdedFrame);
    const auto allocated = static_cast<double>(allocations() - before);
    // Waits for the GL commands given so far, so that they don't run on into the first timing of
    // the comparison.
    glFinish();

    // Steering comes before the clock starts; only the painted frame is timed.
    const auto ours = [] {
        steerWalkers();
        return wallMicrosecondsOf(paintedFrame);
    };
    // Paints a frame in Record mode, where the draws still reach the driver too, and starts the
    // clock only for the replay. The list is cleared first, so it holds one paintedFrame's draws.
    // The glFinish puts GL's own work into the time.
    const auto plainGL = [] {
        GLRecording::recorded.clear();
        GLRecording::draws = GLRecording::Draws::Record;
        paintedFrame();
        GLRecording::draws = GLRecording::Draws::Pass;
        return wallMicrosecondsOf([] {
            GLRecording::replay();
            glFinish();
        });
    };
    Figures figures{{"update_and_build_us", built}, {"allocations_a_frame", allocated / kFrames}};
    compare(40, ours, plainGL).addTo(figures, "whole_frame");
    // The list still holds what plainGL recorded last, so this counts the draws of that one frame.
    figures["draws"] = static_cast<double>(GLRecording::recorded.size());
    return figures;
}

// ---- Messages ----

constexpr std::size_t kGreeting = 6;  // what the client sends first

/// Answers each request of twelve bytes with all of `bytes`, after so many bytes of greeting.
std::function<void(int)> answerWith(std::string bytes, std::size_t greeting) {
    // The handler keeps its own copy of the bytes, so it doesn't depend on the caller's string.
    // The greeting is read into the request's buffer and so may have twelve bytes at most.
    return [bytes = std::move(bytes), greeting](int socket) {
        char request[12];
        if (greeting > 0) ::recv(socket, request, greeting, MSG_WAITALL);
        // MSG_WAITALL waits for a full request; a shorter result means that the connection has
        // ended or failed, and the loop stops. MSG_NOSIGNAL keeps a send to a closed connection
        // from raising SIGPIPE.
        while (::recv(socket, request, sizeof request, MSG_WAITALL) == sizeof request)
            ::send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    };
}

// ---- Arrivals ----

std::string wordOf(std::size_t bytes, u64 value) { return {reinterpret_cast<const char*>(&value), bytes}; }

/// All of them, as the server tells that they have come into view.
std::string arrivals() {
    constexpr u16 kSpriteAppears = 0x9006;
    // Two bytes of length, two of code and one more. The length in front counts these five as well
    // as the unit.
    constexpr std::size_t kHead = 5;
    std::string all;
    for (int i = 0; i < kWalkers; ++i) {
        // Runs while the bytes are being put together, so all the looks are known before the first
        // packet is sent.
        const u32 role = introducePlayer(i);
        const KXPoint place = placeOf(i);
        // wordOf takes the first bytes of a u64 as they lie in memory, which are its low ones on a
        // little-endian machine: wordOf(2, 0x9006) gives 06 90. It can't take more than eight.
        const std::string unit = wordOf(8, EntityId::createFromType(EntityId::kPlayer) | role) +
                                 wordOf(2, static_cast<u64>(place.x)) + wordOf(2, static_cast<u64>(place.y)) +
                                 wordOf(5, 0) + wordOf(4, role) +
                                 WireText(
                                     "1=5 2=0 4=50 4=60 4=0 4=0 2=0 1=1 1=0 2=0 1=0 1=0 1=0 s=Guild 1=0 4=0 1=0 "
                                     "1=0 s 1=0")
                                     .bytes;
        all += wordOf(2, kHead + unit.size()) + wordOf(2, kSpriteAppears) + wordOf(1, 0) + unit;
    }
    return all;
}

/// The scene lets eight of them in a frame.
Figures measureArrivals() {
    const Loopback server(answerWith(arrivals(), kGreeting));
    SocketController::connect("127.0.0.1", server.port(), 0);
    // The server sends nothing until it has the greeting and a request of twelve bytes.
    SocketController::fileHead(0, NetDataPackage::packWithAutoSize(), true);
    const Player* last = nullptr;
    double longest = 0;
    // Role 199 is the last in the stream, so the loop ends once it is in the world. At eight a
    // frame that takes 13 frames or more, and the slowest is kept.
    for (; !last; last = world().getPlayerFromRoleId(kFirstRole + kWalkers - 1))
        longest = std::max(longest, microsecondsOf(builtFrame));
    SocketController::closeCurrentConnect();
    return {{"longest_frame_us", longest}};
}

// ---- Moves ----

constexpr int kMoves = 10'000;
constexpr u16 kPlayerMoves = 0x9111;

#pragma pack(push, 1)
// Packed, it takes 18 bytes; with the usual alignment it would take 24, and the fields would no
// longer lie where the stream has them. The length counts the whole packet, itself included.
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

// The roles take turns, so each player gets 100 of the 10,000 moves and the very last one goes to
// role 199.
std::string moves() {
    std::vector<MoveOnWire> moves(kMoves);
    for (std::size_t i = 0; i < moves.size(); ++i) moves[i].roleId = kFirstRole + static_cast<u32>(i % kWalkers);
    return {reinterpret_cast<const char*>(moves.data()), moves.size() * sizeof(MoveOnWire)};
}

// Waits until role 199 has its 100 moves; as it comes last in each turn, the others have theirs by
// then. No frame is run meanwhile, so the lists only fill up. Yielding gives other threads time to
// bring in the bytes.
void receiveMoves() {
    const Player& last = *world().getPlayerFromRoleId(kFirstRole + kWalkers - 1);
    SocketController::fileHead(kPlayerMoves, NetDataPackage::packWithAutoSize(), true);
    for (; last.actList.size() < kMoves / kWalkers; std::this_thread::yield())
        GameScene::getInstance()->processAllSocketData();
    // The next round counts from empty lists. With the old moves left in, its loop would end
    // before anything had arrived.
    for (u32 i = 0; i < kWalkers; ++i) world().getPlayerFromRoleId(kFirstRole + i)->removeActList();
}

// Reads the same stream from a server of its own, which expects no greeting, and sorts the moves
// into one queue for each role. The destructor closes the socket while server_ still exists, so
// the answering loop sees the end of the stream.
class BareMoveReader {
  public:
    ~BareMoveReader() { ::close(socket_); }

    /// With a read for each packet.
    void receive() {
        // The server looks only at the length of a request, so zeros will do.
        const char request[12] = {};
        ::send(socket_, request, sizeof request, 0);
        for (int i = 0; i < kMoves; ++i) {
            MoveOnWire move;
            ::recv(socket_, &move, sizeof move, MSG_WAITALL);
            queues_[(move.roleId - kFirstRole) % kWalkers].push_back(
                {.kind = static_cast<s8>(move.type),
                 .point = {static_cast<float>(move.x), static_cast<float>(move.y)},
                 .direction = move.direction,
                 .speed = static_cast<s16>(move.speed),
                 .degree = move.degree});
        }
        // Makes the compiler treat the queues as read, so that it can't leave out filling them.
        // Clearing keeps their memory, and later rounds push without allocating.
        benchmark::ClobberMemory();
        for (auto& queue : queues_) queue.clear();
    }

  private:
    // Must stand before socket_: members are initialised in this order, and the connection needs
    // the server.
    Loopback server_{answerWith(moves(), 0)};
    const int socket_ = server_.connect();
    std::vector<std::vector<ActPack>> queues_{kWalkers};
};

Figures measureMoves() {
    for (int i = 0; i < kWalkers; ++i) addPlayer(i);
    const Loopback server(answerWith(moves(), kGreeting));
    SocketController::connect("127.0.0.1", server.port(), 0);
    BareMoveReader bare;
    Figures figures;
    compare(
        50, [] { return wallMicrosecondsOf(receiveMoves); },
        [&] { return wallMicrosecondsOf([&] { bare.receive(); }); })
        .addTo(figures, "by_packet");
    SocketController::closeCurrentConnect();
    return figures;
}

const MeasuredGame kCrowd("crowdedMap", measureCrowd);
const MeasuredGame kArrivals("hundredPlayersAppear", measureArrivals);
const MeasuredGame kMovesToUnits("movesToTheirUnits", measureMoves);

}  // namespace
