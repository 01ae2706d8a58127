/*
 * Draws each pair of style and character once into shared textures and gives texts references to
 * the result. find() looks a glyph up or has make() draw it, place() finds it room on a page, and
 * write() uploads the pixels. The reference count tells what is in use: a glyph that only glyphs_
 * holds may go when removeUnused() runs. Glyphs point to their page without owning it, so a page
 * is dropped only when no glyph has room on it. Pages keep no pixels in memory; paint() draws them
 * anew from the keys of glyphs_.
 */
#include "kxtek/ui/text/glyph_atlas.h"

#include <algorithm>

#include "kxtek/texture/texture_2d_ext.h"

namespace {
constexpr int kPageWidth = 1024;
constexpr int kPageHeight = 512;               // the frame that begins a larger one would be felt
constexpr int kLargestSmallGlyph = 64 * 64;    // pixels
constexpr int kLeastCost = 256;                // of a blank or a missing picture
constexpr int kGlyphsBetweenCleanings = 8192;  // blanks fill no page
}  // namespace

/// A texture that many pictures share.
class GlyphPage : public KXTexture2DListener {
  public:
    GlyphPage(int width, int height) : places_(width, height), width_(width), height_(height) {
        texture_.initWithLoader(this);
    }

    std::optional<ShelfPacker::Place> take(int width, int height) { return places_.take(width, height); }
    void giveBack(const ShelfPacker::Place& place) { places_.giveBack(place); }
    [[nodiscard]] bool isEmpty() const { return places_.isEmpty(); }
    [[nodiscard]] int width() const { return width_; }

    bool onContentReload(CCTexture2DExt* texture) override {
        // Each glyph comes with a clear frame: what lies between them needs no pixels.
        std::vector<u8> pixels;
        if (!isEmpty()) {
            // Four bytes a pixel, 2 MB for a page of 1024 by 512. resize sets them to zero, so
            // whatever paint() leaves out stays clear.
            pixels.resize(std::size_t{4} * width_ * height_);
            GlyphAtlas::get().paint(*this, pixels.data());
        }
        texture->initWithData(pixels.empty() ? nullptr : pixels.data(), engine::PixelFormat::RGBA8888, width_, height_,
                              {static_cast<float>(width_), static_cast<float>(height_)});
        return true;
    }

    void write(const ShelfPacker::Place& place, const u8* pixels) {
        texture_.updateData(pixels, place.x, place.y, place.width, place.height);
    }

    void draw(const ShelfPacker::Place& place, float x, float y, const Color& color, bool antialias) {
        texture_.reload();  // it may have been unloaded to save memory
        // The filter belongs to the whole texture, not to a glyph, so it is set again only when
        // the wish differs from the last one.
        if (antialias != antialias_) setAntialias(antialias);
        const auto width = static_cast<float>(place.width);
        const auto height = static_cast<float>(place.height);
        const float vertices[] = {x, y, x + width, y, x, y + height, x + width, y + height};
        // Places become fractions of the page: x 256 and width 32 on a page 1024 wide give 0.25 to
        // 0.28125. The corners come in the same order as in `vertices`.
        const float left = static_cast<float>(place.x) / width_;
        const float top = static_cast<float>(place.y) / height_;
        const float right = left + width / width_;
        const float bottom = top + height / height_;
        const float texCoords[] = {left, top, right, top, left, bottom, right, bottom};
        const float channels[] = {color.r, color.g, color.b, color.a};
        texture_.drawQuard(vertices, texCoords, channels);
    }

  private:
    void setAntialias(bool on) {
        antialias_ = on;
        if (on)
            texture_.setAntiAliasTexParameters();
        else
            texture_.setAliasTexParameters();
    }

    ShelfPacker places_;
    int width_;
    int height_;
    bool antialias_ = true;
    CCTexture2DExt texture_{engine::PixelFormat::RGBA8888, /*antiAlias=*/true, GL_CLAMP_TO_EDGE};
};

void Glyph::draw(float x, float y, const Color& color, float opacity, bool antialias) const {
    if (!page_) return;
    // White leaves the glyph's own colours as they are, so only the opacity counts for it, not the
    // alpha of `color`.
    const Color tint = colored_ ? Color(1, 1, 1, opacity) : Color(color.r, color.g, color.b, color.a * opacity);
    page_->draw(place_, x + static_cast<float>(left_), y + static_cast<float>(top_), tint, antialias);
}

GlyphAtlas::GlyphAtlas() = default;

GlyphAtlas& GlyphAtlas::get() {
    static auto* const atlas = new GlyphAtlas;  // texts die until the very end
    return *atlas;
}

void GlyphAtlas::find(const KXString& text, int start, int end, const GlyphStyle& style,
                      std::vector<engine::Ref<Glyph>>& glyphs, s64& budget) {
    // Must come before `known` is taken, since cleaning erases sets that have become empty.
    if (madeSinceCleaning_ > kGlyphsBetweenCleanings) removeUnused();
    const bool isImage = !style.image.empty();
    auto& known = glyphs_[style];
    for (auto i = static_cast<std::size_t>(start); i < static_cast<std::size_t>(end); ++i) {
        if (text[i] == U'\n' && !isImage) continue;
        // While a glyph is made its entry keeps the set from being removed.
        const auto [entry, isNew] = known.try_emplace(isImage ? U'\0' : text[i]);
        if (isNew) ++madeSinceCleaning_;
        // Only new glyphs cost anything. The budget is tested before the drawing, so the last one
        // may overdraw it: with 100 left, a glyph of 20 by 20 is still made and leaves -300. One
        // of 10 by 10 costs 256, not 100.
        if (isNew && budget > 0) {
            entry->second = make(style, entry->first);
            budget -= std::max(kLeastCost, entry->second ? entry->second->width() * entry->second->height() : 0);
        }
        glyphs[i] = entry->second;
        if (entry->second) continue;
        // No empty entry stays behind, so a later call with a fresh budget tries this character
        // again.
        known.erase(entry);
        if (isImage) return;  // the file won't come for the next character either
    }
}

engine::Ref<Glyph> GlyphAtlas::make(const GlyphStyle& style, char32_t character) {
    const GlyphDrawing drawing(style, character);
    if (drawing.width == 0) return nullptr;
    auto glyph = engine::Ref<Glyph>::adopt(new Glyph);
    glyph->width_ = drawing.width;
    glyph->height_ = drawing.height;
    glyph->left_ = drawing.left;
    glyph->top_ = drawing.top;
    glyph->colored_ = style.isColored();
    // A blank has no columns and needs no page. If place() fails, the glyph still goes out with
    // its width and height, so the line keeps its room and draw() does nothing.
    if (drawing.columns > 0 && place(*glyph, drawing.columns, drawing.rows))
        glyph->page_->write(glyph->place_, drawing.pixels.data());
    return glyph;
}

/// False when all pages are full of what is shown: the glyph stays a blank then.
bool GlyphAtlas::place(Glyph& glyph, int width, int height) {
    // A glyph of 64 by 64 still counts as small; one of 64 by 65 has only the first 16 pages to go
    // to.
    const std::size_t pages = width * height > kLargestSmallGlyph ? kMostPages / 2 : kMostPages;
    const auto placeOn = [&](GlyphPage& page) {
        const auto place = page.take(width, height);
        if (!place) return false;
        glyph.place_ = *place;
        glyph.page_ = &page;
        return true;
    };
    // The pages at hand are tried first, then once more after a cleaning, and only then is a new
    // one opened. The size of pages_ is read each time because the cleaning may drop some.
    for (const bool isSecondTry : {false, true}) {
        if (isSecondTry) removeUnused();
        for (std::size_t i = 0; i < std::min(pages, pages_.size()); ++i)
            if (placeOn(*pages_[i])) return true;
    }
    if (pages_.size() >= pages) return false;
    // A glyph larger than a usual page gets one that fits: 1500 by 40 makes a page of 1500 by 512.
    pages_.push_back(std::make_unique<GlyphPage>(std::max(width, kPageWidth), std::max(height, kPageHeight)));
    return placeOn(*pages_.back());
}

/// Draws everything anew that lies on the page.
void GlyphAtlas::paint(const GlyphPage& page, u8* pixels) const {
    for (const auto& [style, known] : glyphs_) {
        for (const auto& [character, glyph] : known) {
            if (!glyph || glyph->page_ != &page) continue;
            const GlyphDrawing drawing(style, character);
            const ShelfPacker::Place& place = glyph->place_;
            if (drawing.columns != place.width || drawing.rows != place.height) continue;  // another file by now
            // Copied row by row, since the page is wider than the glyph. On a page 1024 wide, row
            // 1 of a glyph at (10, 2) begins at byte 4 * (3 * 1024 + 10) = 12328.
            for (int y = 0; y < place.height; ++y)
                std::copy_n(drawing.pixels.data() + std::ptrdiff_t{4} * y * place.width, 4 * place.width,
                            pixels + std::ptrdiff_t{4} * ((place.y + y) * page.width() + place.x));
        }
    }
}

void GlyphAtlas::removeUnused() {
    madeSinceCleaning_ = 0;
    for (auto set = glyphs_.begin(); set != glyphs_.end();) {
        std::erase_if(set->second, [](const auto& entry) {
            const engine::Ref<Glyph>& glyph = entry.second;
            // A count of one is the reference in this map, so more means that somebody else holds
            // the glyph. An entry without a glyph is one that find() is just filling.
            if (!glyph || glyph->retainCount() > 1) return false;
            // Before the entry goes, for the glyph alone knows its place and doesn't give it back
            // when it dies.
            if (glyph->page_) glyph->page_->giveBack(glyph->place_);
            return true;
        });
        set = set->second.empty() ? glyphs_.erase(set) : std::next(set);
    }
    // Comes after the loop, which is what empties pages. No glyph points to an empty one any more.
    std::erase_if(pages_, [](const auto& page) { return page->isEmpty(); });
}

std::size_t GlyphAtlas::glyphCount() const {
    std::size_t count = 0;
    for (const auto& [style, known] : glyphs_) count += known.size();
    return count;
}
