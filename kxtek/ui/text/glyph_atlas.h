#pragma once

#include <compare>
#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/base/string_convert.h"
#include "kxtek/graphics/color.h"
#include "kxtek/ui/text/shelf_packer.h"

class GlyphPage;
struct TextAttribute;

/// What makes two pictures of one character differ. Plain characters are kept in white and take their colour when they
/// are drawn, so all colours share them.
struct GlyphStyle {
    /// `outline` as labels count it: four make a pixel.
    GlyphStyle(const TextAttribute& attribute, int outline, const Color& outlineColor);
    friend auto operator<=>(const GlyphStyle&, const GlyphStyle&) = default;

    std::string image;  // a picture file; the rest doesn't count then
    std::string face;
    int size = 0;
    int outline = 0;
    u32 color = 0xFFFFFFFF;  // ARGB
    u32 outlineColor = 0;
};

/// One character as texts show it, or a picture in place of one. Each text that shows it holds it.
class Glyph : public engine::Object {
  public:
    // The room that it takes in a line, in pixels.
    [[nodiscard]] int width() const { return width_; }
    [[nodiscard]] int height() const { return height_; }

    /// Draws it with the top left of its room at the point. Pictures and outlined characters have their own colours and
    /// take only the alpha.
    void draw(float x, float y, const Color& color, bool antialias) const;

  private:
    friend class GlyphAtlas;

    int width_ = 0;
    int height_ = 0;
    // What isn't clear of the picture: where it lies in the room, and where on the page.
    int left_ = 0;
    int top_ = 0;
    ShelfPacker::Place place_;
    GlyphPage* page_ = nullptr;  // null for a blank
    bool hasColors_ = false;
};

/// The glyphs of all texts, in few textures: a line of text is one batch. Those that no text shows any more stay until
/// their room is needed. GL thread.
class GlyphAtlas {
  public:
    static GlyphAtlas& get();

    /// Sets the glyph of each character from `start` up to `end`. Line feeds have none, and what can't be drawn has
    /// none: there the entry stays as it was.
    void find(const KXString& text, int start, int end, const GlyphStyle& style,
              std::vector<engine::Ref<Glyph>>& glyphs);
    /// Frees what no text shows.
    void removeUnused();

    [[nodiscard]] std::size_t glyphCount() const;
    [[nodiscard]] std::size_t textureCount() const { return pages_.size(); }

  private:
    friend class GlyphPage;
    GlyphAtlas();
    ~GlyphAtlas() = delete;
    [[nodiscard]] engine::Ref<Glyph> make(const GlyphStyle& style, char32_t character);
    void place(Glyph& glyph, int width, int height);
    /// Draws all pictures of a page anew.
    void paint(const GlyphPage& page, u8* pixels) const;

    std::map<GlyphStyle, std::unordered_map<char32_t, engine::Ref<Glyph>>> glyphs_;
    std::vector<std::unique_ptr<GlyphPage>> pages_;
};
