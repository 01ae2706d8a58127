#pragma once

#include <string>

namespace engine {

/// The platform's protected place for passwords, by account. A desktop has none, and no password goes into a plain
/// file: here they last as long as the program. GL thread.
void putCredential(const std::string& account, const std::string& password);  // an empty one forgets the old
[[nodiscard]] std::string getCredential(const std::string& account);          // empty when there is none

}  // namespace engine
