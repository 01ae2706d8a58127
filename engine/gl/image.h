#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

enum class HAlign { Left, Center, Right };
enum class VAlign { Top, Center, Bottom };

/// Colours are 0xAARRGGBB; a zero alpha byte in the colour of text or underline means opaque, so 0xRRGGBB works too.
/// `outline` is the value that labels pass around: a quarter of it is the width in pixels. There is none when it is 0
/// or when its colour has no alpha. `underline` 0 draws none.
struct TextStyle {
    std::string font;  // a key such as "Arial" or "song"; every key finds a face that covers Chinese
    float size = 20;
    Size box;  // 0 in a direction: as large as the text
    HAlign hAlign = HAlign::Center;
    VAlign vAlign = VAlign::Top;
    std::uint32_t color = 0xFFFFFFFF;
    int outline = 0;
    std::uint32_t outlineColor = 0xFF000000;
    std::uint32_t underline = 0;
};

/// A decoded picture: 4 bytes a pixel (R, G, B, A), premultiplied, rows from the top.
class Image : public Object {
  public:
    enum class Format { Png, Jpeg };

    Image(int width, int height);  // transparent

    // New images with count 1: Ref::adopt or delete them. Null when it fails; no log line here, the caller
    // knows the name of the file.
    [[nodiscard]] static Image* decode(const std::uint8_t* data, std::size_t size, Format format);
    /// Text breaks at line feeds and, with a box width, between words or Chinese characters. Null when there is nothing
    /// to show. GL thread, like measureText.
    [[nodiscard]] static Image* fromText(const std::string& utf8, const TextStyle& style);

    /// False when the file can't be written.
    bool savePng(const std::string& path) const;

    [[nodiscard]] int width() const { return width_; }
    [[nodiscard]] int height() const { return height_; }
    /// Whether the source had an alpha channel.
    [[nodiscard]] bool hasAlpha() const { return hasAlpha_; }
    void setHasAlpha(bool has) { hasAlpha_ = has; }
    [[nodiscard]] const std::uint8_t* pixels() const { return pixels_.data(); }
    [[nodiscard]] std::uint8_t* pixels() { return pixels_.data(); }

  private:
    int width_;
    int height_;
    bool hasAlpha_ = true;
    std::vector<std::uint8_t> pixels_;
};

/// Size of the text as Image::fromText would make it, without drawing it.
[[nodiscard]] Size measureText(const std::string& utf8, const TextStyle& style);

}  // namespace engine
