#pragma once

#include <compare>
#include <string>
#include <vector>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/color.h"

namespace engine {
class Image;
}  // namespace engine
struct TextAttribute;

/// What makes two drawings of one character differ. Plain characters are drawn in white and take their colour on the
/// screen, so all colours share them.
struct GlyphStyle {
    /// `outline` as labels count it: four make a pixel.
    GlyphStyle(const TextAttribute& attribute, int outline, const Color& outlineColor);
    friend auto operator<=>(const GlyphStyle&, const GlyphStyle&) = default;
    /// Whether the drawing has its own colours.
    [[nodiscard]] bool isColored() const { return outline > 0 || !image.empty(); }

    std::string image;  // a picture file; the rest doesn't count then
    std::string face;
    int size = 0;
    int outline = 0;
    u32 color = 0;  // ARGB; of outlined characters
    u32 outlineColor = 0;
};

/// A character, or the picture in its place.
struct GlyphDrawing {
    static constexpr int kFrame = 1;

    GlyphDrawing(const GlyphStyle& style, char32_t character);

    // The room that it takes in a line, in pixels. 0 when there is nothing to draw, or no such file.
    int width = 0;
    int height = 0;
    // What isn't clear, and a clear frame around it: there scaled neighbours don't mix. 0 columns for a blank.
    int left = 0;
    int top = 0;
    int columns = 0;
    int rows = 0;
    std::vector<u8> pixels;  // R, G, B, A, premultiplied

  private:
    void drawPlain(const GlyphStyle& style, char32_t character);
    void take(const engine::Image& picture);
    void closeUp(const GlyphStyle& style, char32_t character);
    void makeRoom(int inkLeft, int inkTop, int inkWidth, int inkHeight);
    u8* inkRow(int y);
};
