#pragma once

#include <cstddef>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/base/object.h"
#include "kxtek/base/int_types.h"
#include "kxtek/base/string_convert.h"
#include "kxtek/ui/text/glyph_drawing.h"
#include "kxtek/ui/text/shelf_packer.h"

class GlyphPage;

/// One character as texts show it, or a picture in place of one. Each text that shows it holds it.
class Glyph : public engine::Object {
  public:
    // The room that it takes in a line, in pixels.
    [[nodiscard]] int width() const { return width_; }
    [[nodiscard]] int height() const { return height_; }

    /// Draws it with the top left of its room at the point. The colour is that of plain characters; pictures and
    /// outlined ones have their own.
    void draw(float x, float y, const Color& color, float opacity, bool antialias) const;

  private:
    friend class GlyphAtlas;

    int width_ = 0;
    int height_ = 0;
    // What isn't clear of it: where it lies in that room, and where on the page.
    int left_ = 0;
    int top_ = 0;
    ShelfPacker::Place place_;
    GlyphPage* page_ = nullptr;  // null for a blank
    bool colored_ = false;
};

/// The glyphs of all texts, in few textures: a line of text is one batch. Those that no text shows any more stay until
/// their room is needed. GL thread.
class GlyphAtlas {
  public:
    static GlyphAtlas& get();

    /// Sets the glyph of each character from `start` up to `end`. Line feeds have none, and what can't be drawn has
    /// none: there the entry stays as it was. New glyphs are paid from the budget, and none is made when that is spent.
    void find(const KXString& text, int start, int end, const GlyphStyle& style,
              std::vector<engine::Ref<Glyph>>& glyphs, s64& budget);
    /// In pixels, for one text: three thousand different characters of the usual size.
    static constexpr s64 kBudgetOfText = 2 << 20;
    /// Of 2 MB each. Large glyphs lie only on the first half of them, so they can't crowd out the rest.
    static constexpr std::size_t kMostPages = 32;
    /// Frees what no text shows.
    void removeUnused();

    // Only kept: nothing in the game calls these.
    [[nodiscard]] std::size_t glyphCount() const;
    [[nodiscard]] std::size_t textureCount() const { return pages_.size(); }

  private:
    friend class GlyphPage;
    GlyphAtlas();
    ~GlyphAtlas() = delete;
    [[nodiscard]] engine::Ref<Glyph> make(const GlyphStyle& style, char32_t character);
    [[nodiscard]] bool place(Glyph& glyph, int width, int height);
    void paint(const GlyphPage& page, u8* pixels) const;

    std::map<GlyphStyle, std::unordered_map<char32_t, engine::Ref<Glyph>>> glyphs_;
    std::vector<std::unique_ptr<GlyphPage>> pages_;
    int madeSinceCleaning_ = 0;
};
