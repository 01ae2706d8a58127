// The client as journeys play it. It takes the client's options, reads one step a line from its standard input, as
// {"step": name, "args": {...}}, and answers each on the descriptor in PELK_ANSWERS, as {"result" or "failure": ...,
// "problems": [the warnings and errors since the last answer], "microseconds": the processor's time that the step
// took, "sign": whether the sign that the game waits for the server shows}. "receive" and "link" in them are those of
// lock_step.h. It ends with its input.

#include <SDL_clipboard.h>
#include <SDL_events.h>
#include <json/reader.h>
#include <json/writer.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <iostream>
#include <map>
#include <memory>
#include <mutex>
#include <optional>

#include "Classes/app/app_delegate.h"
#include "Classes/net/socket_controller.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/message/server_wait.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/host/host.h"
#include "engine/host/window.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"
#include "kxtek/platform/android_mem_info.h"
#include "tests/journeys/program/lock_step.h"
#include "tests/journeys/program/sight.h"
#include "tests/journeys/program/step.h"

namespace {

engine::Window* window = nullptr;
std::mutex problemsMutex;
Json::Value problems(Json::arrayValue);

void hear(engine::LogLevel level, const std::string& line) {
    if (level < engine::LogLevel::Warning) return;
    const std::lock_guard lock(problemsMutex);
    problems.append(line);
}

Json::Value takeProblems() {
    const std::lock_guard lock(problemsMutex);
    return std::exchange(problems, Json::arrayValue);
}

// ---- Frames ----

/// Texts that a table lacks are looked for in every so many frames, and whenever the journey looks.
constexpr int kFramesBetweenGlances = 8;

Covers covers;  // of the last frame, if it was looked at

const JourneyStep kFrame{
    "frame", [](const Json::Value& args) {
        static int frames = 0;
        engine::clock::advance(args["seconds"].asDouble());
        engine::gl::painting = args.isMember("picture");
        std::optional<Sight> sight;
        const bool glances = args.get("glances", true).asBool() && ++frames % kFramesBetweenGlances == 0;
        if (args["look"].asBool() || glances) sight.emplace();

        window->handleEvents();
        if (!window->isMinimised()) engine::Director::get().mainLoop(args["seconds"].asFloat());
        if (engine::gl::painting) window->savePicture(args["picture"].asString());
        while (!engine::openMessageBoxes().empty()) engine::closeMessageBox();  // the log has them

        Json::Value result;
        if (const std::string text = sight ? sight->missingText() : ""; !text.empty())
            engine::logError("on the screen: %s", text.c_str());
        if (args["look"].asBool()) result["sight"] = sight->report();
        covers = sight ? sight->takeCovers() : Covers();
        result["waiting"] = KXTopMessage::getInstance()->getIsNetWaitting() || SocketController::hasPackage();
        result["ended"] = engine::Director::get().isEnded();
        return result;
    }};

// ---- Fingers and keys ----

void eachNode(const engine::Node* node, const auto& use) {
    if (!node) return;
    use(*node);
    node->eachChild([&](const engine::Node* child) { eachNode(child, use); });
}

engine::Point pixelAt(const Json::Value& place) { return pixelOfPlace({place[0].asFloat(), place[1].asFloat()}); }
engine::Point pixelOf(const Json::Value& args) { return pixelAt(args["at"]); }

/// Answers with the lineage of the node that took the touch.
const JourneyStep kFingerDown{"finger_down", [](const Json::Value& args) {
                                  engine::Director& director = engine::Director::get();
                                  const auto holders = [&director] {
                                      std::vector<const engine::Node*> all;
                                      eachNode(director.getRunningScene(), [&](const engine::Node& node) {
                                          if (director.touches().isHoldingTouch(&node)) all.push_back(&node);
                                      });
                                      return all;
                                  };
                                  const std::vector<const engine::Node*> before =
                                      director.touches().isCurTouchDown() ? holders() : decltype(before){};
                                  window->fingerDown(args["finger"].asInt(), pixelOf(args));
                                  for (const engine::Node* const holder : holders())
                                      if (std::find(before.begin(), before.end(), holder) == before.end())
                                          return Sight::lineageOf(holder);
                                  return Sight::lineageOf(nullptr);
                              }};

/// Whether all these points are hidden by what the last frame drew after this order.
const JourneyStep kIsHidden{"hidden", [](const Json::Value& args) {
                                for (const Json::Value& place : args["points"])
                                    if (!covers.hides(args["order"].asInt(), pixelAt(place))) return Json::Value(false);
                                return Json::Value(true);
                            }};

/// The lineages of all widgets of a name, the hidden ones too.
const JourneyStep kNamed{"named", [](const Json::Value& args) {
                             Json::Value all(Json::arrayValue);
                             const std::string name = args["name"].asString();
                             eachNode(engine::Director::get().getRunningScene(), [&](const engine::Node& node) {
                                 if (Sight::nameOf(node) == name) all.append(Sight::lineageOf(&node));
                             });
                             return all;
                         }};

JourneyStep windowStep(const char* name, void (*act)(const Json::Value& args)) {
    return {name, [act](const Json::Value& args) {
                act(args);
                return Json::Value();
            }};
}

void pressKey(const Json::Value& args) {
    using engine::Key;
    static const std::map<std::string, Key> kKeys{
        {"back", Key::Back}, {"menu", Key::Menu}, {"return", Key::Return}, {"delete", Key::Delete}};
    window->press(kKeys.at(args["name"].asString()));
}

/// A key of the desktop by SDL's name for it, down or up.
void strikeKey(const Json::Value& args) {
    SDL_Event event{.type = args["down"].asBool() ? SDL_KEYDOWN : SDL_KEYUP};
    event.key.keysym.sym = SDL_GetKeyFromName(args["name"].asCString());
    SDL_PushEvent(&event);
}

const JourneyStep kClipboard{"clipboard", [](const Json::Value&) {
                                 const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
                                 return Json::Value(text.get());
                             }};

const JourneyStep kWindowSteps[] = {
    windowStep("finger_move", [](const auto& args) { window->fingerMove(args["finger"].asInt(), pixelOf(args)); }),
    windowStep("finger_up", [](const auto& args) { window->fingerUp(args["finger"].asInt(), pixelOf(args)); }),
    windowStep("wheel", [](const auto& args) { window->turnWheel(pixelOf(args), args["notches"].asFloat()); }),
    windowStep("keyboard", strikeKey),
    windowStep("type", [](const auto& args) { window->type(args["text"].asString()); }),
    windowStep("key", pressKey),
    windowStep("minimise", [](const auto&) { window->minimise(); }),
    windowStep("restore", [](const auto&) { window->restore(); }),
    windowStep("lose_context", [](const auto&) { window->loseContext(); }),
};

// ---- The conversation ----

/// That this thread has worked.
double threadMicroseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e6 + static_cast<double>(now.tv_nsec) / 1e3;
}

Json::Value answerTo(const std::string& line) {
    Json::Value request;
    Json::Reader().parse(line, request);
    Json::Value answer;
    try {
        if (request.isMember("receive")) receiveAll(request["receive"]);
        const double start = threadMicroseconds();
        answer["result"] = JourneyStep::perform(request["step"].asString(), request["args"]);
        answer["microseconds"] = threadMicroseconds() - start;
        answer["link"] = finishWork();
        answer["sign"] = ServerWait::sign() != ServerWait::Sign::None;
    } catch (const std::exception& failure) {
        answer["failure"] = failure.what();
    }
    answer["problems"] = takeProblems();
    return answer;
}

/// The game would count the sanitizer's memory as its own, and late in a long journey undress the other players to
/// save some. Of no process it assumes a steady 100 MiB.
void hideOwnMemory() { AndroidMemInfo::getAndroidMemInfo()->setPID(0); }

bool converse(engine::Window& played) {
    window = &played;
    hideOwnMemory();
    const char* const descriptor = std::getenv("PELK_ANSWERS");
    std::FILE* const answers = descriptor ? fdopen(std::atoi(descriptor), "w") : stdout;
    if (!answers) return false;
    for (std::string line; std::getline(std::cin, line);) {
        std::fputs(Json::FastWriter().write(answerTo(line)).c_str(), answers);
        std::fflush(answers);
    }
    covers = {};
    return true;
}

}  // namespace

int main(int argc, char** argv) {
    const char* const start = std::getenv("PELK_TIME");  // seconds since the epoch
    engine::clock::stopAt(start ? std::atoll(start) : 0);
    engine::setLogListener(hear);
    AppDelegate application;
    const int result = engine::runHost(argc, argv, application, converse);
    engine::setLogListener({});
    for (const Json::Value& line : takeProblems()) std::printf("problem at the end: %s\n", line.asCString());
    return result;
}
