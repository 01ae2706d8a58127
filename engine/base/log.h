#pragma once

#include <functional>
#include <string>

namespace engine {

enum class LogLevel { Debug, Info, Warning, Error, Off };

// printf form, from any thread, one line a call without its line end. Text that comes from files, players
// or the network is always an argument, never the format.
void logDebug(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logInfo(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logWarning(const char* format, ...) __attribute__((format(printf, 1, 2)));
void logError(const char* format, ...) __attribute__((format(printf, 1, 2)));

/// Lines below this level cost one comparison. Info at start.
void setLogLevel(LogLevel lowest);
/// Lines below this level don't reach the standard error stream. Debug at start.
void setTerminalLevel(LogLevel lowest);
/// Also writes every line to this file, with the time. It is emptied first. False, and the file untouched, when it
/// can't be opened or another process logs into it.
bool setLogFile(const std::string& path);

/// Hears every line that is written, on the thread that wrote it. One at a time; an empty one stops it. Returns the
/// one before, for whoever wants to pass the lines on and to put it back.
using LogListener = std::function<void(LogLevel, const std::string& line)>;
LogListener setLogListener(LogListener listener);

}  // namespace engine
