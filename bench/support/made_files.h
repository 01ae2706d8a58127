#pragma once

#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <string>

/// The bytes of a value as the game's files have them.
template <class Value>
std::string raw(Value value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}
inline std::string text(const std::string& value) { return raw(static_cast<std::uint16_t>(value.size())) + value; }

/// A folder that is gone with this object.
class ScratchFolder {
  public:
    ScratchFolder() {
        char pattern[] = "/tmp/pelk-bench-XXXXXX";
        path_ = std::string(mkdtemp(pattern)) + "/";
    }
    ~ScratchFolder() { std::filesystem::remove_all(path_); }
    ScratchFolder(const ScratchFolder&) = delete;
    ScratchFolder& operator=(const ScratchFolder&) = delete;
    [[nodiscard]] const std::string& path() const { return path_; }

  private:
    std::string path_;
};
