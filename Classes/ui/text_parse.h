#pragma once

#include <string>

/// The numbered text tables: every text that the player reads.
class TextParse {
  public:
    /// A text that its table doesn't have reads " null text table:id".
    [[nodiscard]] static std::string getString(int table, int id);
};
