#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

// FreeType's types, without its headers.
struct FT_FaceRec_;
struct FT_SizeRec_;

namespace engine {

/// One character as coverage (0..255), rows from the top.
struct Glyph {
    int left = 0;  // from the pen to the first column
    int top = 0;   // from the baseline up to the first row
    int width = 0;
    int height = 0;
    int advance = 0;  // to the pen of the next character
    std::vector<std::uint8_t> coverage;
};

/// A face at one size, with the glyphs that were drawn so far. GL thread.
class Font {
  public:
    /// The face of the machine that fits the key best and covers Chinese; null, with a line in the log, when there is
    /// none. Lives as long as the process.
    static Font* find(const std::string& key, int pixelSize);
    /// The same for all keys that find one face.
    [[nodiscard]] static const std::string& commonKey(const std::string& key);
    /// Forgets the glyphs of all fonts when they have become many. Between texts only: it ends references to them.
    static void trim();

    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// `outline` in quarters of a pixel: the character grown by that much on every side.
    const Glyph& glyph(char32_t character, int outline = 0);

    // In pixels; the first two from the baseline.
    [[nodiscard]] int ascent() const { return ascent_; }
    [[nodiscard]] int underline() const { return underline_; }  // down to its upper edge
    [[nodiscard]] int underlineThickness() const { return underlineThickness_; }
    [[nodiscard]] int lineHeight() const { return lineHeight_; }

  private:
    Font(FT_FaceRec_* face, int pixelSize);
    [[nodiscard]] Glyph render(char32_t character, int outline) const;

    FT_FaceRec_* face_;  // shared with its other sizes
    FT_SizeRec_* size_ = nullptr;
    int ascent_;
    int lineHeight_;
    int underline_;
    int underlineThickness_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
};

}  // namespace engine
