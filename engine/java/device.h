#pragma once

#include <cstdint>
#include <optional>
#include <string>

/// What stands behind the classes KXHelper and KXAssetsHelp of "com/pelk/engine": device figures and actions.
namespace engine::java {

enum class Network { Wifi = 1, Mobile = 2, None = 3 };

// For tests and for trying things out.
void setNetwork(Network network);                          // Wi-Fi at start
void setFreeSpace(std::optional<std::int64_t> kilobytes);  // nothing: what the writable folder's disk really has

/// Shows a page in the user's browser. Only http and https; anything else is refused with a log line. False then.
bool openWebAddress(const std::string& address);

/// For the host, once, before the application launches: tells the native method nativeCheckSDCard where files may be
/// written. Does nothing while no layer above has defined that method.
void reportStorage();

}  // namespace engine::java
