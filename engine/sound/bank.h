#pragma once

#include <string>
#include <vector>

namespace engine::sound {

enum class ActionKind { Play, Stop, Mute, Unmute, Pause, Resume };

struct BankAction {
    ActionKind kind;
    std::string sound;  // a file for Play, else the beginning of the names that are meant
    bool repeats = false;
    bool streamed = false;  // "music": decoded while it plays
};

struct BankEvent {
    std::string name;
    std::vector<BankAction> actions;
};

/// Reads the text of a bank; see sound.h for its form. A line that can't be read is left out, with a line in the log.
[[nodiscard]] std::vector<BankEvent> parseBank(const std::string& text, const std::string& bankName);

}  // namespace engine::sound
