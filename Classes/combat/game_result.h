#pragma once

#include <string>

/// Whether something may be done, and what to tell the player if not. The text may be empty.
struct GameResult {
    explicit operator bool() const { return flag; }

    bool flag = false;
    std::string text;
};
