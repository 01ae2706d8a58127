/*
 * Lays out UTF-8 text and paints it into an image. layOut() finds the font, breaks the text into
 * lines and settles the size in pixels; measureText() reports that size and Image::fromText()
 * paints the same layout, so the two agree. Painting lays glyph coverage down through a Brush:
 * outlines of all letters, then the letters, then the underlines.
 */
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "engine/base/utf8.h"
#include "engine/gl/font.h"
#include "engine/gl/image.h"

namespace engine {
namespace {

constexpr int kLargestSide = 4096;  // the rest of a longer text is cut off
constexpr int kThinOutline = 3;     // inside a thicker one, letters are made bolder: else they drown in it

/// Lines may break on both sides of these: Chinese characters, kana, full-width signs.
constexpr bool standsAlone(char32_t character) { return character >= 0x2E80; }

struct Line {
    std::u32string text;
    // Negative when a glyph reaches left of its pen: ink from -2 to 30 makes a width of 32.
    int left = 0;  // of the ink, from the first pen; 0 or less
    int right = 0;
    [[nodiscard]] int width() const { return right - left; }
};

struct Layout {
    // Null when no font is found. Width and height are then 0, and fromText() returns before it
    // uses the font.
    Font* font = nullptr;
    std::vector<Line> lines;
    int margin = 0;   // for the outline, on every side
    int outline = 0;  // in quarters of a pixel
    int width = 0;
    int height = 0;
};

class LineBreaker {
  public:
    LineBreaker(Layout& layout, int widest) : layout_(layout), widest_(widest) {}

    // Fills each line as far as it goes. With widest 50 and every advance 10, "ab cdef" overflows
    // at e; the last break place is before c, so "ab" becomes a line, c and d move down with the
    // pen at 20, and e follows them.
    void breakUp(const std::u32string& text) {
        std::size_t start = 0;
        std::size_t breakAt = 0;  // where the line may end, if it is beyond its start
        int pen = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char32_t character = text[i];
            if (character == U'\n') {
                addLine(text, start, i);
                start = i + 1;
                pen = 0;
                continue;
            }
            const int advance = layout_.font->glyph(character).advance;
            if (i > start && (standsAlone(character) || standsAlone(text[i - 1]) || text[i - 1] == U' ')) breakAt = i;
            // A blank never starts a new line: it may hang over the edge and is trimmed later.
            // With i > start each line gets at least one character, so a box narrower than a glyph
            // can't stop progress.
            if (widest_ > 0 && pen + advance > widest_ && character != U' ' && i > start) {
                // A break place at or before the start belongs to an earlier line; then the word
                // itself is cut before this character.
                const std::size_t end = breakAt > start ? breakAt : i;
                addLine(text, start, end);
                start = end;
                pen = 0;
                for (std::size_t k = start; k < i; ++k) pen += layout_.font->glyph(text[k]).advance;
            }
            pen += advance;
        }
        // Runs even when nothing is left, so text that ends in a line feed has an empty last line.
        addLine(text, start, text.size());
    }

  private:
    void addLine(const std::u32string& text, std::size_t start, std::size_t end) {
        Line line{text.substr(start, end - start)};
        // Blanks where a line was broken must not move a centred one.
        if (widest_ > 0) line.text.erase(line.text.find_last_not_of(U' ') + 1);
        int pen = 0;
        for (const char32_t character : line.text) {
            const Glyph& glyph = layout_.font->glyph(character);
            line.left = std::min(line.left, pen + glyph.left);
            // The advance counts as well as the ink, so a glyph without ink still widens the line.
            line.right = std::max({line.right, pen + glyph.left + glyph.width, pen + glyph.advance});
            pen += glyph.advance;
        }
        layout_.lines.push_back(std::move(line));
    }

    Layout& layout_;
    int widest_;
};

Layout layOut(const std::string& utf8, const TextStyle& style) {
    Font::trim();
    Layout layout;
    layout.font = Font::find(style.font, std::clamp(static_cast<int>(std::lround(style.size)), 1, 256));
    if (!layout.font) return layout;
    if (style.outline > 0 && style.outlineColor >> 24) layout.outline = std::min(style.outline, 64);
    // Rounds up to whole pixels: an outline of 5 quarters needs a margin of 2.
    layout.margin = (layout.outline + 3) / 4;

    const int boxWidth = static_cast<int>(std::ceil(std::clamp(style.box.width, 0.0f, float(kLargestSide))));
    const int boxHeight = static_cast<int>(std::ceil(std::clamp(style.box.height, 0.0f, float(kLargestSide))));
    // Empty text has no lines and takes no line height; without a box the size is 0 and fromText()
    // gives null.
    if (utf8.empty()) {
        layout.width = boxWidth;
        layout.height = boxHeight;
        return layout;
    }
    std::u32string text = utf8::decoded(utf8);
    // Windows line ends thus break a line once and leave no glyph behind.
    text.erase(std::remove(text.begin(), text.end(), U'\r'), text.end());
    // A width of 0 means no wrapping. The lower limit of 1 keeps a box that is all margin from
    // being taken for that.
    LineBreaker(layout, boxWidth ? std::max(1, boxWidth - 2 * layout.margin) : 0).breakUp(text);

    for (const Line& line : layout.lines) layout.width = std::max(layout.width, line.width());
    layout.width = boxWidth ? boxWidth : std::min(layout.width + 2 * layout.margin, kLargestSide);
    const int textHeight = static_cast<int>(layout.lines.size()) * layout.font->lineHeight() + 2 * layout.margin;
    layout.height = boxHeight ? boxHeight : std::min(textHeight, kLargestSide);
    return layout;
}

/// Draws one straight 0xAARRGGBB colour over a premultiplied picture.
class Brush {
  public:
    Brush(Image& image, std::uint32_t color) : image_(image) {
        const unsigned alpha = color >> 24;
        // In the byte order of the picture: red, green, blue, alpha. The last entry is 255, so the
        // same formula yields the alpha itself: for alpha 128 at full coverage, 255 * 128 * 255 /
        // 65025 = 128.
        const unsigned channels[] = {color >> 16 & 255, color >> 8 & 255, color & 255, 255};
        for (unsigned coverage = 0; coverage < 256; ++coverage)
            for (int i = 0; i < 4; ++i)
                shades_[coverage][i] = static_cast<std::uint8_t>(channels[i] * alpha * coverage / (255 * 255));
    }

    void draw(const Glyph& glyph, int x, int baseline) {
        const int left = x + glyph.left;
        const int top = baseline - glyph.top;
        // Both loops visit only what lies inside the image. A glyph whose top is at -3 starts with
        // its row 3.
        for (int row = std::max(0, -top); row < std::min(glyph.height, image_.height() - top); ++row) {
            const std::uint8_t* const coverage = glyph.coverage.data() + std::ptrdiff_t(row) * glyph.width;
            const std::ptrdiff_t first = std::ptrdiff_t(top + row) * image_.width() + left;
            for (int column = std::max(0, -left); column < std::min(glyph.width, image_.width() - left); ++column)
                cover(image_.pixels() + (first + column) * 4, coverage[column]);
        }
    }

    void fill(int x, int y, int width, int height) {
        // A rectangle is drawn as a fully covered glyph, which gives it the same clipping and
        // blending. Its top is -y because draw() subtracts it from the baseline 0.
        const Glyph block{x, -y, width, height, 0, std::vector<std::uint8_t>(std::size_t(width) * height, 255)};
        draw(block, 0, 0);
    }

  private:
    void cover(std::uint8_t* pixel, std::uint8_t coverage) const {
        if (coverage == 0) return;
        const auto& shade = shades_[coverage];
        // On an empty pixel, or under an opaque shade, blending would give the shade itself.
        if (pixel[3] == 0 || shade[3] == 255) {
            std::copy_n(shade, 4, pixel);
            return;
        }
        // Adding 127 rounds the division to the nearest value. Alpha 128 over an opaque pixel
        // gives 128 + (255 * 127 + 127) / 255 = 255, so opaque stays opaque.
        for (int i = 0; i < 4; ++i)
            pixel[i] = static_cast<std::uint8_t>(shade[i] + (pixel[i] * (255 - shade[3]) + 127) / 255);
    }

    Image& image_;
    std::uint8_t shades_[256][4];  // the colour, premultiplied, at each coverage
};

// A colour written without alpha counts as opaque: 0x00FF0000 becomes 0xFFFF0000.
constexpr std::uint32_t opaqueUnlessStated(std::uint32_t color) { return color >> 24 ? color : color | 0xFF000000; }

/// The pen's start for a line.
int startOf(const Line& line, const Layout& layout, HAlign align) {
    const int room = layout.width - 2 * layout.margin - line.width();
    const int shift = align == HAlign::Left ? 0 : align == HAlign::Right ? room : room / 2;
    return layout.margin + std::max(0, shift) - line.left;
}

}  // namespace

Size measureText(const std::string& utf8, const TextStyle& style) {
    const Layout layout = layOut(utf8, style);
    return {static_cast<float>(layout.width), static_cast<float>(layout.height)};
}

Image* Image::fromText(const std::string& utf8, const TextStyle& style) {
    const Layout layout = layOut(utf8, style);
    if (layout.width == 0 || layout.height == 0) return nullptr;
    auto* const image = new Image(layout.width, layout.height);
    const int lineHeight = layout.font->lineHeight();
    // Negative when the lines are taller than the box; the shift is then 0 and the bottom is cut
    // off.
    const int room = layout.height - 2 * layout.margin - static_cast<int>(layout.lines.size()) * lineHeight;
    const int shift = style.vAlign == VAlign::Top ? 0 : style.vAlign == VAlign::Bottom ? room : room / 2;
    const int firstBaseline = layout.margin + std::max(0, shift) + layout.font->ascent();

    const auto drawAll = [&](std::uint32_t color, int outline) {
        Brush brush(*image, color);
        int baseline = firstBaseline;
        for (const Line& line : layout.lines) {
            int pen = startOf(line, layout, style.hAlign);
            for (const char32_t character : line.text) {
                brush.draw(layout.font->glyph(character, outline), pen, baseline);
                // The pen moves by the plain glyph's advance in both passes, so letters land
                // exactly inside their outlines.
                pen += layout.font->glyph(character).advance;
            }
            baseline += lineHeight;
        }
    };
    // All outlines first: a letter's outline must not lie on its neighbour.
    if (layout.outline) drawAll(style.outlineColor, layout.outline);
    drawAll(opaqueUnlessStated(style.color), layout.outline > kThinOutline ? 1 : 0);

    // The underline is a colour, and 0 means there is none.
    if (style.underline) {
        Brush brush(*image, opaqueUnlessStated(style.underline));
        int y = firstBaseline + layout.font->underline();
        for (const Line& line : layout.lines) {
            brush.fill(startOf(line, layout, style.hAlign) + line.left, y, line.width(),
                       layout.font->underlineThickness());
            y += lineHeight;
        }
    }
    return image;
}

}  // namespace engine
