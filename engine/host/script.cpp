/*
 * Plays a text file of commands against the window, so that a run needs no player. Script::load()
 * has a Reader turn the lines into a queue of steps, and a single bad line refuses the whole
 * script. After that, act() tries the step at the front, one at most for each call, from
 * beforeFrame() or, for pictures, from afterDrawing(). The steps hold plain pointers to the Script
 * and the Window, so both must last as long as steps run.
 */
#include "engine/host/script.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <map>
#include <mutex>
#include <sstream>
#include <vector>

#include "engine/base/log.h"
#include "engine/host/window.h"
#include "engine/java/java_side.h"
#include "engine/run/director.h"

namespace engine {

/// What was logged and not yet asked for.
class Script::LogText {
  public:
    LogText() {
        // Takes the place of the listener that was there and still passes each line on to it. That
        // call comes before the lock, so the mutex is held only while lines_ is touched.
        outer_ = setLogListener([this](LogLevel level, const std::string& line) {
            if (outer_) outer_(level, line);
            const std::lock_guard lock(mutex_);
            lines_.push_back(line);
        });
    }
    // The listener captured this object, so it has to go before the members do.
    ~LogText() { setLogListener(outer_); }

    /// Forgets all lines up to the one that has the text.
    bool take(const std::string& text) {
        const std::lock_guard lock(mutex_);
        for (auto line = lines_.begin(); line != lines_.end(); ++line) {
            if (line->find(text) == std::string::npos) continue;
            // The match goes together with the lines before it, so the next search starts behind
            // it: of a, b, c, taking b leaves c.
            lines_.erase(lines_.begin(), line + 1);
            return true;
        }
        return false;
    }

  private:
    LogListener outer_;
    std::mutex mutex_;
    std::deque<std::string> lines_;
};

/// Turns lines into steps.
class Script::Reader {
  public:
    Reader(Script& script, Window& window) : script_(script), window_(window) {}

    bool read(const std::string& line) {
        std::istringstream words(line);
        std::string command;
        if (!(words >> command) || command[0] == '#') return true;
        const auto known = kCommands.find(command);
        return known != kCommands.end() && (this->*known->second)(words);
    }

  private:
    using Command = bool (Reader::*)(std::istream&);
    static const std::map<std::string, Command> kCommands;

    void add(std::function<void()> act) {
        script_.steps_.push_back({[act = std::move(act)] {
            act();
            return true;
        }});
    }

    bool wait(std::istream& words) {
        int frames = 0;
        if (!(words >> frames) || frames < 0) return false;
        add([] {});
        // Replaces the act of the step just added, because this one has to say false until its
        // count runs out. wait 3 ends in its third frame; wait 0 still takes one frame, as wait 1
        // does.
        script_.steps_.back().act = [frames]() mutable { return --frames <= 0; };
        return true;
    }

    struct Path {
        Point from;
        Point to;
    };
    bool readPath(std::istream& words, Path& path) {
        return static_cast<bool>(words >> path.from.x >> path.from.y >> path.to.x >> path.to.y);
    }

    /// All fingers go down, move for so many frames and lift.
    void addFingers(const std::vector<Path>& paths, int frames) {
        const auto eachFinger = [this, paths](void (Window::*what)(int, Point), float progress) {
            add([window = &window_, paths, what, progress] {
                for (std::size_t i = 0; i < paths.size(); ++i)
                    (window->*what)(static_cast<int>(i), paths[i].from + (paths[i].to - paths[i].from) * progress);
            });
        };
        // drag 100 320 400 320 20 becomes 22 steps: down at x 100, moves to 115, 130 and so on up
        // to 400, then the lift at 400. With 0 frames, as for a tap, the loop adds nothing and the
        // lift comes one frame after the press.
        eachFinger(&Window::fingerDown, 0);
        for (int frame = 1; frame <= frames; ++frame)
            eachFinger(&Window::fingerMove, static_cast<float>(frame) / static_cast<float>(frames));
        eachFinger(&Window::fingerUp, 1);
    }

    bool tap(std::istream& words) {
        Path path;
        if (!(words >> path.from.x >> path.from.y)) return false;
        path.to = path.from;
        addFingers({path}, 0);
        return true;
    }
    bool drag(std::istream& words) {
        Path path;
        int frames = 0;
        if (!readPath(words, path) || !(words >> frames)) return false;
        addFingers({path}, frames);
        return true;
    }
    bool pinch(std::istream& words) {
        Path first;
        Path second;
        int frames = 0;
        if (!readPath(words, first) || !readPath(words, second) || !(words >> frames)) return false;
        addFingers({first, second}, frames);
        return true;
    }

    bool key(std::istream& words) {
        static const std::map<std::string, Key> kKeys{
            {"back", Key::Back}, {"menu", Key::Menu}, {"return", Key::Return}, {"delete", Key::Delete}};
        std::string name;
        words >> name;
        const auto known = kKeys.find(name);
        if (known == kKeys.end()) return false;
        add([window = &window_, which = known->second] { window->press(which); });
        return true;
    }

    // Keeps the spaces between the words and skips only leading ones. At the end of the line, or
    // after a failed read, it gives an empty text.
    static std::string rest(std::istream& words) {
        std::string text;
        std::getline(words >> std::ws, text);
        return text;
    }
    bool text(std::istream& words) {
        add([window = &window_, typed = rest(words)] { window->type(typed); });
        return true;
    }
    bool picture(std::istream& words) {
        const std::string path = rest(words);
        // Not by way of add(), whose steps act before the frame: the flag at the end makes this
        // one wait for afterDrawing().
        script_.steps_.push_back({[script = &script_, window = &window_, path] {
                                      script->failed_ |= !window->savePicture(path);
                                      return true;
                                  },
                                  true});
        return !path.empty();
    }
    bool until(std::istream& words) {
        using Clock = std::chrono::steady_clock;
        double seconds = 0;
        // A word that is no number leaves the stream failed, so rest() gives nothing and the line
        // is refused.
        words >> seconds;
        const std::string text = rest(words);
        // The time starts when the step first acts, not when the file is read; the default time
        // point means not yet started. The log is searched before the clock is asked, so text that
        // is already there ends the step even with 0 seconds.
        script_.steps_.push_back({[script = &script_, seconds, text, start = Clock::time_point()]() mutable {
            if (start == Clock::time_point()) start = Clock::now();
            script->waiting_ = !script->log_->take(text);
            if (!script->waiting_) return true;
            if (Clock::now() - start < std::chrono::duration<double>(seconds)) return false;
            logError("script: \"%s\" never came", text.c_str());
            script->failed_ = true;
            return true;
        }});
        return !text.empty();
    }

    bool callNative(std::istream& words) {
        std::string className;
        std::string method;
        std::string signature;
        words >> className >> method >> signature;
        std::vector<java::Value> arguments;
        // Walks the types between the brackets and takes one word for each: (ILjava/lang/String;)V
        // with 3 abc gives the number 3 and the text abc. A missing word refuses the line.
        for (std::size_t i = 1; i < signature.size() && signature[i] != ')'; ++i) {
            std::string word;
            if (!(words >> word)) return false;
            if (signature[i] == 'L') {
                arguments.emplace_back(word);
                // Goes to the end of the class name. Without a semicolon find() gives npos, which
                // ++i would turn into 0 and so start the walk again; size() ends it.
                i = std::min(signature.find(';', i), signature.size());
            } else {
                arguments.emplace_back(std::int64_t{std::atoll(word.c_str())});
            }
        }
        add([script = &script_, className, method, signature, arguments] {
            script->failed_ |= !java::invoke(className.c_str(), method.c_str(), signature.c_str(), arguments);
        });
        return !signature.empty();
    }

    template <void (Window::*what)()>
    bool windowStep(std::istream&) {
        add([window = &window_] { (window->*what)(); });
        return true;
    }
    bool quit(std::istream&) {
        add([] { Director::get().end(); });
        return true;
    }

    Script& script_;
    Window& window_;
};

const std::map<std::string, Script::Reader::Command> Script::Reader::kCommands{
    {"wait", &Reader::wait},
    {"tap", &Reader::tap},
    {"drag", &Reader::drag},
    {"pinch", &Reader::pinch},
    {"key", &Reader::key},
    {"text", &Reader::text},
    {"picture", &Reader::picture},
    {"until", &Reader::until},
    {"java", &Reader::callNative},
    {"lose-context", &Reader::windowStep<&Window::loseContext>},
    {"minimise", &Reader::windowStep<&Window::minimise>},
    {"restore", &Reader::windowStep<&Window::restore>},
    {"quit", &Reader::quit},
};

Script::Script() : log_(new LogText) {}
Script::~Script() = default;

std::unique_ptr<Script> Script::load(const std::string& path, Window& window) {
    std::ifstream file(path);
    if (!file) {
        logError("can't read the script %s", path.c_str());
        return nullptr;
    }
    std::unique_ptr<Script> script(new Script);
    Reader reader(*script, window);
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        if (reader.read(line)) continue;
        logError("%s:%d: no step: %s", path.c_str(), number, line.c_str());
        return nullptr;
    }
    return script;
}

void Script::beforeFrame() { act(/*onPicture=*/false); }

void Script::afterDrawing() { act(/*onPicture=*/true); }

void Script::act(bool onPicture) {
    if (failed_ || steps_.empty()) {
        Director::get().end();
        return;
    }
    // A step for the other moment of the frame stays in front and holds up those behind it, so the
    // order of the file is kept.
    if (steps_.front().onPicture == onPicture && steps_.front().act()) steps_.pop_front();
}

}  // namespace engine
