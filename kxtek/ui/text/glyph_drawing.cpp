/*
 * Turns one character, or the picture file that stands for it, into premultiplied RGBA pixels plus
 * the numbers needed to place them. A GlyphStyle is the comparable key of such a drawing. The
 * GlyphDrawing constructor sends plain styles straight to the font's coverage and coloured ones
 * through a picture made by the texture manager. Both ways end in makeRoom(), which has to size
 * the buffer before inkRow() may point into it. Outlined characters then get their room in the
 * line corrected.
 */
#include "kxtek/ui/text/glyph_drawing.h"

#include <algorithm>

#include "engine/gl/font.h"
#include "engine/gl/image.h"
#include "kxtek/base/string_convert.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "kxtek/ui/text/text_attribute.h"

namespace {

engine::Ref<engine::Image> pictureOf(const GlyphStyle& style, char32_t character) {
    KXTexture2DManager* const textures = KXTexture2DManager::getInstance();
    if (!style.image.empty()) return textures->createCCImage(style.image);
    engine::TextStyle text;
    text.font = style.face;
    text.size = static_cast<float>(style.size);
    text.hAlign = engine::HAlign::Left;
    text.color = style.color;
    text.outline = style.outline;
    text.outlineColor = style.outlineColor;
    return textures->createCCImage(StringConvert::kXToUTF8String(KXString(1, character)), text);
}

// Covers the ink as well as the advance, also where the ink starts left of the pen. With left -2,
// width 10 and advance 7 it is max(8, 7) + 2 = 10.
int roomOf(const engine::Glyph& glyph) {
    return std::max(glyph.left + glyph.width, glyph.advance) - std::min(0, glyph.left);
}

}  // namespace

GlyphStyle::GlyphStyle(const TextAttribute& attribute, int outlineWidth, const Color& borderColor)
    : image(attribute.img) {
    constexpr int kPlainSize = 12;
    if (!image.empty()) return;
    face = engine::Font::commonKey(attribute.face);
    size = attribute.size >= 1 ? static_cast<int>(std::min(attribute.size, 256.0f)) : kPlainSize;
    // Without a visible outline the colour stays 0, so plain styles that differ in nothing else
    // compare equal. An outline whose alpha is 0 counts as none.
    if (outlineWidth <= 0 || borderColor.toARGB() >> 24 == 0) return;
    outline = outlineWidth;
    outlineColor = borderColor.toARGB();
    color = attribute.color.toARGB();
}

GlyphDrawing::GlyphDrawing(const GlyphStyle& style, char32_t character) {
    if (!style.isColored())
        drawPlain(style, character);
    else if (const auto picture = pictureOf(style, character))
        take(*picture);
    // Picture files never get here, as their style leaves the constructor before an outline is
    // set.
    if (style.outline > 0) closeUp(style, character);
}

/// An outline takes no room in the line, as in a label: the character stands where a plain one would.
void GlyphDrawing::closeUp(const GlyphStyle& style, char32_t character) {
    engine::Font* const font = engine::Font::find(style.face, style.size);
    if (!font || width == 0) return;
    const int plain = roomOf(font->glyph(character));
    // Half of the surplus goes to each side: a picture 14 wide for a character of 10 moves 2 to
    // the left and then counts as 10.
    left -= (width - plain) / 2;
    width = plain;
}

/// The same as a white text of one character, without the way through a picture.
void GlyphDrawing::drawPlain(const GlyphStyle& style, char32_t character) {
    engine::Font::trim();
    engine::Font* const font = engine::Font::find(style.face, style.size);
    if (!font || character == U'\r') return;
    const engine::Glyph& glyph = font->glyph(character);
    const int start = std::min(0, glyph.left);
    width = roomOf(glyph);
    height = font->lineHeight();
    makeRoom(glyph.left - start, font->ascent() - glyph.top, glyph.width, glyph.height);
    const u8* coverage = glyph.coverage.data();
    for (int y = 0; y < glyph.height; ++y) {
        u8* pixel = inkRow(y);
        // White premultiplied by its coverage has the same value in all four channels.
        for (int x = 0; x < glyph.width; ++x, pixel += 4) std::fill_n(pixel, 4, *coverage++);
    }
}

void GlyphDrawing::take(const engine::Image& picture) {
    width = picture.width();
    height = picture.height();
    // These start inside out. A picture that is clear all over leaves first at width and last at
    // -1, so makeRoom() gets a width of 0 or less and the copying loop doesn't run.
    int first = width, last = -1, upper = height, lower = -1;
    const u8* alpha = picture.pixels() + 3;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x, alpha += 4) {
            if (*alpha == 0) continue;
            first = std::min(first, x);
            last = std::max(last, x);
            upper = std::min(upper, y);
            lower = y;
        }
    }
    makeRoom(first, upper, last + 1 - first, lower + 1 - upper);
    for (int y = upper; y <= lower; ++y)
        std::copy_n(picture.pixels() + std::ptrdiff_t{4} * (y * width + first), 4 * (last + 1 - first),
                    inkRow(y - upper));
}

void GlyphDrawing::makeRoom(int inkLeft, int inkTop, int inkWidth, int inkHeight) {
    // A blank keeps its width and height in the line but gets no columns and no pixels.
    if (inkWidth <= 0 || inkHeight <= 0) return;
    left = inkLeft - kFrame;
    top = inkTop - kFrame;
    columns = inkWidth + 2 * kFrame;
    rows = inkHeight + 2 * kFrame;
    pixels.resize(std::size_t{4} * columns * rows);
}

// Row y of the ink, past the frame above it and at its left. Only valid after makeRoom() has made
// a buffer.
u8* GlyphDrawing::inkRow(int y) { return pixels.data() + std::ptrdiff_t{4} * ((y + kFrame) * columns + kFrame); }
