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
/// Also writes every line to this file, which is emptied first. False when it can't be opened.
bool setLogFile(const std::string& path);

/// Hears every line that is written, on the thread that wrote it. One at a time; an empty one stops it. Returns the
/// one before, for whoever wants to pass the lines on and to put it back.
using LogListener = std::function<void(LogLevel, const std::string& line)>;
LogListener setLogListener(LogListener listener);

}  // namespace engine
