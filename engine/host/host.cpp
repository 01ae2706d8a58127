#include "engine/host/host.h"

#include <malloc.h>

#include <array>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <memory>
#include <optional>
#include <string>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/gl_thread.h"
#include "engine/base/log.h"
#include "engine/files/package.h"
#include "engine/host/script.h"
#include "engine/host/window.h"
#include "engine/java/device.h"
#include "engine/java/tasks.h"
#include "engine/run/application.h"
#include "engine/run/director.h"

namespace engine {
namespace {

constexpr long kScriptSeed = 1;
constexpr int kMostPlayers = 9;
constexpr std::chrono::milliseconds kMinimisedPause{200};

constexpr char kHelp[] = R"(usage: %s [OPTION]...

  --size WxH       of the window, in pixels; 960x640 unless given
  --package FILE   the app package; pelk.apk beside the program unless given
  --data FOLDER    where the program writes its files and its log; the user's own folders unless given
  --offscreen      draw into memory, as it does without a display
  --script FILE    timed input in the player's place, see engine/host/script.h
  --help

The mouse is a finger, and its wheel pinches. Esc is the back key, and Ctrl+V pastes.
A controller is the gamepad, and so are these keys: the arrows steer, Space attacks, Q W E R use skills,
Tab aims at the next monster and T at the next enemy player. The arrows need "Walk with the joystick" in the settings.
While you type, Tab goes to the next field, and Esc ends it.

Warnings and errors show here; the whole log is ~/.local/state/pelk/pelk.log. A second player on this machine
has pelk-2.log and files of his own.
)";

struct Options {
    std::string package;
    std::string data;
    std::string script;
    int width = 960;
    int height = 640;
    bool offscreen = false;
    bool help = false;
};

std::optional<Options> readOptions(int argc, char** argv) {
    Options options;
    options.package = std::filesystem::path(argv[0]).replace_filename("pelk.apk");
    for (int i = 1; i < argc; ++i) {
        const std::string name = argv[i];
        const char* const value = i + 1 < argc ? argv[i + 1] : nullptr;
        if (name == "--offscreen" || name == "--help") {
            (name == "--help" ? options.help : options.offscreen) = true;
            continue;
        }
        if (!value) return std::nullopt;
        ++i;
        if (name == "--package")
            options.package = value;
        else if (name == "--data")
            options.data = value;
        else if (name == "--script")
            options.script = value;
        else if (name != "--size" || std::sscanf(value, "%dx%d", &options.width, &options.height) != 2)
            return std::nullopt;
    }
    if (options.width <= 0 || options.height <= 0) return std::nullopt;
    return options;
}

/// The folder of things that may be lost, such as logs.
std::filesystem::path stateFolder() {
    if (const char* const set = std::getenv("XDG_STATE_HOME"); set && *set) return std::filesystem::path(set) / "pelk";
    const char* const home = std::getenv("HOME");
    return std::filesystem::path(home ? home : "/tmp") / ".local/state/pelk";
}

void preparePlaces(const Options& options) {
    const std::filesystem::path logFolder = options.data.empty() ? stateFolder() : std::filesystem::path(options.data);
    if (!options.data.empty()) setWritableFolder(options.data);
    std::error_code error;
    std::filesystem::create_directories(logFolder, error);
    // Whoever has a log has the files that go with it: two players don't download into one folder.
    for (int player = 1; player <= kMostPlayers; ++player) {
        const std::string suffix = player == 1 ? "" : "-" + std::to_string(player);
        if (!setLogFile(logFolder / ("pelk" + suffix + ".log"))) continue;
        if (player > 1 && options.data.empty())
            setWritableFolder(std::filesystem::path(writableFolder()).parent_path().string() + suffix);
        return;
    }
    logWarning("can't write a log in %s", logFolder.c_str());
}

/// Starts frames at the director's interval.
class FrameClock {
  public:
    using Clock = std::chrono::steady_clock;

    /// Waits until the next frame is due. Returns the seconds since the one before.
    float waitForFrame() {
        std::this_thread::sleep_until(due_);
        const Clock::time_point now = Clock::now();
        const float passed = std::chrono::duration<float>(now - last_).count();
        last_ = now;
        // A late frame delays the later ones: they don't crowd to make up for it.
        const auto interval = std::chrono::duration<double>(Director::get().getAnimationInterval());
        due_ = std::max(due_ + std::chrono::duration_cast<Clock::duration>(interval), now);
        return passed;
    }

  private:
    Clock::time_point last_ = Clock::now();
    Clock::time_point due_ = last_;
};

void runFrames(Window& window, Script* script) {
    Director& director = Director::get();
    FrameClock frames;
    while (!director.isEnded()) {
        float passed = 0;
        if (!script && window.isMinimised()) std::this_thread::sleep_for(kMinimisedPause);
        if (!script || script->isWaiting()) passed = frames.waitForFrame();
        if (script) passed = static_cast<float>(director.getAnimationInterval());
        window.handleEvents();
        if (script) script->beforeFrame();
        if (!window.isMinimised()) director.mainLoop(passed);
        if (script) script->afterDrawing();
        if (!window.isMinimised()) window.show();
    }
}

/// Pictures come and go whole. If their memory were handed back each time, the system would have to map and clear as
/// many new pages for the next one, which can cost more than decoding it. False when another allocator stands in, as a
/// sanitizer's does.
bool keepMemory() { return mallopt(M_TRIM_THRESHOLD, 256 << 20) && mallopt(M_MMAP_THRESHOLD, 32 << 20); }

/// What the first hour of play takes is mapped beside the first frames. Else each panel that opens and each player who
/// comes into view would wait for his pages.
std::future<void> mapMemoryAhead() {
    constexpr std::size_t kPage = 4096;
    constexpr std::size_t kBlock = 16 << 20;  // above M_MMAP_THRESHOLD it would be handed back
    std::array<volatile char*, 4> blocks{};
    // Not in that thread, which has a heap of its own.
    for (auto& block : blocks) block = static_cast<volatile char*>(std::malloc(kBlock));
    return std::async(std::launch::async, [blocks] {
        for (volatile char* const block : blocks) {
            for (std::size_t at = 0; block && at < kBlock; at += kPage) block[at] = 0;
            std::free(const_cast<char*>(block));
        }
    });
}

}  // namespace

int runHost(int argc, char** argv, Application& application, const Pilot& pilot) {
    const bool keepsMemory = keepMemory();
    const std::optional<Options> options = readOptions(argc, argv);
    if (!options || options->help) {
        std::fprintf(options ? stdout : stderr, kHelp, argv[0]);
        return options ? EXIT_SUCCESS : EXIT_FAILURE;
    }
    const bool repeats = pilot || !options->script.empty();
    if (!repeats) setTerminalLevel(LogLevel::Warning);
    claimGLThread();
    const AutoreleasePool pool;
    preparePlaces(*options);
    srand48(repeats ? kScriptSeed : clock::wallSeconds());
    // Its index is read while the window opens.
    std::future<bool> package =
        std::async(std::launch::async, [&options] { return AppPackage::open(options->package); });

    Window window(application);
    if (!window.open(options->width, options->height, options->offscreen) || !package.get()) return EXIT_FAILURE;
    std::unique_ptr<Script> script;
    if (!options->script.empty()) {
        script = Script::load(options->script, window);
        if (!script) return EXIT_FAILURE;
    }

    java::reportStorage();
    bool well = application.applicationDidFinishLaunching();
    const std::future<void> memory = keepsMemory ? mapMemoryAhead() : std::future<void>();
    if (well && pilot)
        well = pilot(window);
    else if (well)
        runFrames(window, script.get());
    Director::get().releaseScenes();
    application.applicationWillTerminate();
    java::finishTasks();
    dropPostedWork();
    return well && !(script && script->hasFailed()) ? EXIT_SUCCESS : EXIT_FAILURE;
}

}  // namespace engine
