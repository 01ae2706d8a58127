#pragma once

#include <string>

/// The numbered text tables: every text that the player reads. A table is read when its first text is asked for and
/// stays until release(). GL thread.
class TextParse {
  public:
    /// A text that its table doesn't have reads " null text table:id", so that it is seen on screen. Placeholders are
    /// for kxStringFormat.
    [[nodiscard]] static std::string getString(int table, int id);
    [[nodiscard]] static bool hasString(int table, int id);
    static void release();
};
