/*
 * Turns printf-style calls into whole lines for standard error, an optional file and an optional
 * listener. The level check comes before any formatting. A line that passes is formatted without a
 * lock, then written under one mutex, so that lines of different threads don't mix. The setters
 * for file and listener take the same mutex, and the two levels are atomic.
 */
#include "engine/base/log.h"

#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <cstdarg>
#include <cstdio>
#include <ctime>
#include <memory>
#include <mutex>

#include "engine/base/clock.h"

namespace engine {
namespace {

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};

struct Sinks {
    std::mutex mutex;
    std::unique_ptr<std::FILE, CloseFile> file;
    std::shared_ptr<LogListener> listener;
};

std::atomic<LogLevel> lowestLevel{LogLevel::Info};
std::atomic<LogLevel> terminalLevel{LogLevel::Debug};

// Never destroyed: threads and static objects log until the very end.
Sinks& sinks() {
    static Sinks* const all = new Sinks;
    return *all;
}

std::string formatted(const char* format, va_list arguments) {
    char buffer[512];
    va_list again;
    // The first vsnprintf uses up its va_list, so the second pass needs a copy made beforehand.
    va_copy(again, arguments);
    const int length = std::vsnprintf(buffer, sizeof buffer, format, arguments);
    std::string text;
    if (length < 0) {
        text = format;
    } else if (static_cast<std::size_t>(length) < sizeof buffer) {
        // 511 characters still fit with their terminator; at 512 the last one was cut, and the
        // text is formatted again.
        text.assign(buffer, static_cast<std::size_t>(length));
    } else {
        // The extra place is for the terminator that vsnprintf writes; pop_back takes it off
        // again.
        text.resize(static_cast<std::size_t>(length) + 1);
        std::vsnprintf(text.data(), text.size(), format, again);
        text.pop_back();
    }
    va_end(again);
    return text;
}

void writeTime(std::FILE* file) {
    const std::int64_t now = clock::wallMilliseconds();
    const std::time_t seconds = now / 1000;
    std::tm local{};
    localtime_r(&seconds, &local);
    std::fprintf(file, "%02d:%02d:%02d.%03d ", local.tm_hour, local.tm_min, local.tm_sec, static_cast<int>(now % 1000));
}

void write(LogLevel level, const char* format, va_list arguments) {
    // Indexed by level, so the order must follow LogLevel.
    static constexpr const char* kMarks[] = {"D ", "I ", "W ", "E "};
    const std::string line = formatted(format, arguments);
    std::shared_ptr<LogListener> listener;
    {
        const std::lock_guard lock(sinks().mutex);
        // This level holds back the terminal only; the file and the listener still get the line.
        if (level >= terminalLevel) std::fprintf(stderr, "%s%s\n", kMarks[static_cast<int>(level)], line.c_str());
        if (std::FILE* file = sinks().file.get()) {
            writeTime(file);
            std::fprintf(file, "%s%s\n", kMarks[static_cast<int>(level)], line.c_str());
            // Flushed line by line, so that a crash doesn't lose the last ones.
            std::fflush(file);
        }
        // The copy keeps the listener alive if another thread replaces it during the call.
        listener = sinks().listener;
    }
    if (listener) (*listener)(level, line);  // outside the lock: a listener may log
}

}  // namespace

#define ENGINE_LOG_FUNCTION(name, level)                                 \
    void name(const char* format, ...) {                                 \
        if (level < lowestLevel.load(std::memory_order_relaxed)) return; \
        va_list arguments;                                               \
        va_start(arguments, format);                                     \
        write(level, format, arguments);                                 \
        va_end(arguments);                                               \
    }

ENGINE_LOG_FUNCTION(logDebug, LogLevel::Debug)
ENGINE_LOG_FUNCTION(logInfo, LogLevel::Info)
ENGINE_LOG_FUNCTION(logWarning, LogLevel::Warning)
ENGINE_LOG_FUNCTION(logError, LogLevel::Error)
#undef ENGINE_LOG_FUNCTION

void setLogLevel(LogLevel lowest) { lowestLevel = lowest; }

void setTerminalLevel(LogLevel lowest) { terminalLevel = lowest; }

bool setLogFile(const std::string& path) {
    const std::lock_guard lock(sinks().mutex);
    sinks().file = nullptr;  // its lock goes first: it may be the same file
    // Append mode leaves the contents alone until the lock is won; "w" would empty a file that
    // another process is logging into.
    std::unique_ptr<std::FILE, CloseFile> file(std::fopen(path.c_str(), "ae"));
    // The order matters: open, lock, and only then empty. After a failure no file is logged to,
    // since the former one is already closed.
    if (!file || flock(fileno(file.get()), LOCK_EX | LOCK_NB) != 0 || ftruncate(fileno(file.get()), 0) != 0)
        return false;
    sinks().file = std::move(file);
    return true;
}

LogListener setLogListener(LogListener listener) {
    auto shared = listener ? std::make_shared<LogListener>(std::move(listener)) : nullptr;
    {
        const std::lock_guard lock(sinks().mutex);
        sinks().listener.swap(shared);
    }
    // After the swap this is the former listener. It is copied, not moved, because another thread
    // may still be calling it.
    return shared ? *shared : LogListener();
}

}  // namespace engine
