/*
 * Two of the benchmarks build a Game, which launches the application without painting, then start
 * a scene change through MainController and call arrive(), which runs the director's frames until
 * the state given to Game is reached. The login is led by two loopback servers with fixed replies:
 * what the entrance answers contains the port of the gateway. The loading scene takes its map and
 * monsters from userData, which has to be filled before the change. The two yardsticks do without
 * Game and use sockets and the package directly.
 */
#include <benchmark/benchmark.h>
#include <minizip/unzip.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <map>
#include <string>

#include "Classes/app/app_delegate.h"
#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/net/socket_controller.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/user_data.h"
#include "bench/kxtek/net/loopback.h"
#include "bench/support/inflated.h"
#include "engine/files/package.h"
#include "engine/gl/witness.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/resource/resource_manager.h"

// The way into the world, in frames that follow each other at once and paint nothing: the login beside a bare echo with
// as many connections and round trips, and the loading scene beside reading and inflating its files.

namespace {

using Seconds = std::chrono::duration<double>;
constexpr u16 kLoadedMap = 1;
const std::vector<u16> kLoadedMonsters{1005, 1006};

/// From its launch to its end. One of its states leads to an empty scene: that is where the measuring stops.
class Game {
  public:
    // The body runs when all members are built, so the empty scene is in place before the
    // application launches, and by then the writable folder is set and painting is off as well.
    // The folder lies beside the package, since only the file name in its path is replaced.
    explicit Game(GAMESTATE last) : last_(last), empty_(last, &engine::Scene::create) {
        engine::setWritableFolder(std::filesystem::path(PELK_PACKAGE).replace_filename("entering_bench"));
        engine::gl::painting = false;
        application_.applicationDidFinishLaunching();
    }
    // Scenes go before the application ends, and both before the members are destroyed. The two
    // flags are global and outlive this object, so they are set to true for whatever runs next in
    // the process.
    ~Game() {
        engine::Director::get().releaseScenes();
        application_.applicationWillTerminate();
        engine::gl::painting = SocketController::canGetPackege = true;
    }

    /// Returns its seconds.
    static double frame() {
        const auto start = std::chrono::steady_clock::now();
        // The loop gets a fixed step, whatever the frame really took, so what the game is told
        // doesn't depend on the machine's speed. Only the returned seconds come from the clock.
        engine::Director::get().mainLoop(0.001f);
        return Seconds(std::chrono::steady_clock::now() - start).count();
    }
    /// Runs frames until it is there, and returns the longest one's seconds. One that hangs ends the benchmarks, since
    /// its server would wait for ever.
    double arrive() const {
        double longest = 0;
        const auto start = std::chrono::steady_clock::now();
        // The state is tested before the first frame, so the result is 0 if it has already been
        // reached.
        while (MainController::getInstance()->getSceneIndex() != last_) {
            longest = std::max(longest, frame());
            // The limit counts from the call, not from the last frame. quick_exit runs no
            // destructors, so none of them can block here on a server that is still waiting.
            if (Seconds(std::chrono::steady_clock::now() - start).count() > 60) std::quick_exit(1);
        }
        return longest;
    }

  private:
    AppDelegate application_;
    const GAMESTATE last_;
    const SceneOfState empty_;
};

// ---- The login ----

template <class Number>
std::string onWire(Number number) {
    // Copies the bytes as they lie in memory: the byte order is the machine's, and the argument's
    // type decides the width. onWire(6) gives four bytes, onWire(u16{1}) two.
    return {reinterpret_cast<const char*>(&number), sizeof number};
}
// The length counts the text alone, neither itself nor the closing byte: "Ann" has length 3 and
// takes six bytes.
std::string wireText(const std::string& text) { return onWire(static_cast<u16>(text.size())) + text + "\x45"; }
// The length counts the whole message: two bytes for itself, two for the code, one zero byte, then
// the body. So a reply without a body is 5 bytes long and says 5.
std::string reply(u16 code, const std::string& body = "") {
    return onWire(static_cast<u16>(5 + body.size())) + onWire(code) + '\0' + body;
}

// Serves one connection until the client closes it. The first two bytes of a request are its full
// length, themselves included, so request[0] - 2 bytes remain to be read. The code is the third
// u16, at bytes 4 and 5. A request with an unknown code gets no answer, and the loop goes on.
void answer(int socket, const std::map<u16, std::string>& replies) {
    u16 request[4096];
    ::recv(socket, request, 6, MSG_WAITALL);  // the opener
    while (::recv(socket, request, 2, MSG_WAITALL) == 2 &&
           ::recv(socket, request + 1, request[0] - 2u, MSG_WAITALL) > 0)
        if (const auto known = replies.find(request[2]); known != replies.end())
            ::send(socket, known->second.data(), known->second.size(), MSG_NOSIGNAL);
}

void login(benchmark::State& state) {
    // The loading state leads to the empty scene here, so the measuring ends where the login hands
    // over and no loading is part of it.
    const Game game(GAMESTATE_LOADING);
    for (auto _ : state) {
        state.PauseTiming();
        // The gateway is built before the entrance, whose reply needs its port, and is therefore
        // destroyed after it.
        const Loopback gateway([](int socket) {
            // A value may hold several messages: 0x2006 is answered by two replies that are joined
            // and sent at once.
            answer(socket,
                   {{0x200E, reply(0x200F)},
                    {0x2002, reply(0x2003, onWire(1001) + onWire(6) + wireText("Ann") + '\0' + onWire(u16{101}))},
                    {0x2006, reply(0x2007, wireText("") + onWire(1001) + wireText("Ann") + onWire(u16{1})) +
                                 reply(0x9001, std::string(200, 0))}});
        });
        const Loopback entrance([&gateway](int socket) {
            answer(socket, {{0x1002, reply(0x1005, wireText("") + wireText("ann") + wireText("127.0.0.1") +
                                                       onWire(gateway.port()) + wireText("key") + onWire(7))}});
        });
        PublicConst::getInstance()->loginAddress = "127.0.0.1";
        PublicConst::getInstance()->setLoginPort(entrance.port());
        MainController::getInstance()->changeScene(GAMESTATE_LOGIN);
        // These frames let the scene change happen off the clock, before the login scene is told
        // its state.
        for (int i = 0; i < 2; ++i) Game::frame();
        state.ResumeTiming();
        N_LoginScene::isLoginGame = true;  // as the button does it
        N_LoginScene::getInstance()->setState(LOGIN_STATE_MENU);
        game.arrive();
        state.PauseTiming();
        // answer() leaves its loop when the client closes, so this has to come before the servers
        // are destroyed at the end of the pass.
        MainController::closeConnect();
        state.ResumeTiming();
    }
}
BENCHMARK(login)->Iterations(10)->UseRealTime()->Unit(benchmark::kMillisecond);

void loginAsEchoes(benchmark::State& state) {
    for (auto _ : state) {
        // One round trip stands for the entrance, three for the gateway: as many as the requests
        // that their tables in login() answer.
        for (const int roundTrips : {1, 3}) {
            Loopback server(echo);
            const int socket = server.connect();
            char bytes[64] = {};
            for (int i = 0; i < roundTrips; ++i) {
                ::send(socket, bytes, sizeof bytes, 0);
                ::recv(socket, bytes, sizeof bytes, MSG_WAITALL);
            }
            ::close(socket);
        }
    }
}
BENCHMARK(loginAsEchoes)->UseRealTime()->Unit(benchmark::kMillisecond);

// ---- The loading scene ----

void loading(benchmark::State& state) {
    const Game game(GAMESTATE_GAME);
    MainController::userData->mapResId = kLoadedMap;
    MainController::userData->monsterPreloadResIds = kLoadedMonsters;
    double longest = 0;
    for (auto _ : state) {
        MainController::getInstance()->changeScene(GAMESTATE_LOADING);
        // Each pass overwrites the value, so the counter belongs to the last one.
        longest = game.arrive();
    }
    state.counters["longest frame, ms"] = longest * 1000;
    state.counters["textures, MB"] = static_cast<double>(YQResourceManager::getInstance(true)->getMemSize()) / 1e6;
}
BENCHMARK(loading)->Iterations(5)->UseRealTime()->Unit(benchmark::kMillisecond);

// Picks the package's entries by folder. The folder names repeat the ids in kLoadedMap and
// kLoadedMonsters, so these have to change together, or the yardstick reads other files than the
// scene.
std::vector<std::string> filesOfLoading() {
    std::vector<std::string> names;
    const unzFile zip = unzOpen64(PELK_PACKAGE);
    for (int more = unzGoToFirstFile(zip); more == UNZ_OK; more = unzGoToNextFile(zip)) {
        // One byte more than the call may fill, and all zero, so that even a name cut at 255 bytes
        // is terminated.
        char entry[256] = {};
        unz_file_info info;
        unzGetCurrentFileInfo(zip, &info, entry, sizeof entry - 1, nullptr, 0, nullptr, 0);
        for (const char* const part : {"/scene_000001/", "/actor_001005/", "/actor_001006/"})
            if (std::strstr(entry, part)) names.emplace_back(entry + std::strlen("assets/"));
    }
    unzClose(zip);
    return names;
}

void loadingAsReadAndInflate(benchmark::State& state) {
    const std::vector<std::string> names = filesOfLoading();
    // 32 MiB, allocated once before the timing, so that the loop pays for reading and inflating
    // but not for memory. All the files are read, and the PNGs are inflated too.
    std::vector<std::uint8_t> pixels(32 << 20);
    for (auto _ : state)
        for (const std::string& name : names)
            if (const auto file = engine::AppPackage::read(name); file && name.ends_with(".png"))
                benchmark::DoNotOptimize(inflated(*file, pixels));
}
BENCHMARK(loadingAsReadAndInflate)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
