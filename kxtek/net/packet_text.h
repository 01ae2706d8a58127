#pragma once

#include <ostream>
#include <string>
#include <string_view>
#include <utility>

/// A text as a packet has it. It doesn't tell who wrote it, and so it is no string: a reader names a type that does,
/// and this turns into it.
class PacketText {
  public:
    PacketText() = default;
    explicit PacketText(std::string bytes) : bytes_(std::move(bytes)) {}

    [[nodiscard]] const std::string& bytes() const { return bytes_; }
    [[nodiscard]] bool empty() const { return bytes_.empty(); }

    friend bool operator==(const PacketText& text, std::string_view bytes) { return text.bytes_ == bytes; }
    friend std::ostream& operator<<(std::ostream& out, const PacketText& text) { return out << text.bytes_; }

  private:
    std::string bytes_;
};
