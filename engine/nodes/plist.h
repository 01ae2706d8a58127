#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

/// One value of a property list: a dictionary, or the text of anything else ("true" and "false" for switches).
class Plist {
  public:
    struct Entry;

    /// Reads the file's outermost dictionary through readFile. Nothing, with one line in the log, when it has none.
    [[nodiscard]] static std::optional<Plist> read(const std::string& file);

    [[nodiscard]] const std::string& text() const { return text_; }
    [[nodiscard]] const std::vector<Entry>& entries() const { return entries_; }
    [[nodiscard]] const Plist* find(const std::string& key) const;  // null when missing
    /// The entry's text, or an empty one.
    [[nodiscard]] const std::string& text(const std::string& key) const;
    /// The entry's number; the fallback when it is missing or none.
    [[nodiscard]] float number(const std::string& key, float fallback = 0) const;

  private:
    struct Reader;
    std::string text_;
    std::vector<Entry> entries_;
};

struct Plist::Entry {
    std::string key;
    Plist value;
};

}  // namespace engine
