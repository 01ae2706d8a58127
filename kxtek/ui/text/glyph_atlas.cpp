#include "kxtek/ui/text/glyph_atlas.h"

#include <algorithm>

#include "engine/gl/image.h"
#include "kxtek/texture/texture_2d_ext.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "kxtek/ui/text/text_attribute.h"

namespace {

constexpr int kPageSide = 1024;
constexpr int kFrame = 1;  // clear pixels around each picture: scaled or shifted by a fraction they don't mix
constexpr int kPlainSize = 12;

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

struct Box {
    int left, top, width, height;
};

/// What isn't clear.
Box inkOf(const engine::Image& picture) {
    int left = picture.width(), right = 0, top = picture.height(), bottom = 0;
    const u8* alpha = picture.pixels() + 3;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x, alpha += 4) {
            if (*alpha == 0) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    return {left, top, std::max(0, right - left), std::max(0, bottom - top)};
}

/// Into a picture whose rows are `rowLength` pixels long. What the source doesn't have stays clear.
void copyPiece(const engine::Image& from, const Box& piece, u8* to, int rowLength) {
    const int width = std::min(piece.width, from.width() - piece.left);
    const int height = std::min(piece.height, from.height() - piece.top);
    for (int y = 0; y < height && width > 0; ++y, to += std::ptrdiff_t{4} * rowLength)
        std::copy_n(from.pixels() + std::ptrdiff_t{4} * ((piece.top + y) * from.width() + piece.left), 4 * width, to);
}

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
        std::vector<u8> pixels(std::size_t{4} * width_ * height_);
        GlyphAtlas::get().paint(*this, pixels.data());
        texture->initWithData(pixels.data(), engine::PixelFormat::RGBA8888, width_, height_,
                              {static_cast<float>(width_), static_cast<float>(height_)});
        return true;
    }

    void write(const ShelfPacker::Place& place, const u8* pixels) {
        texture_.updateData(pixels, place.x, place.y, place.width, place.height);
    }

    void draw(const ShelfPacker::Place& place, float x, float y, const Color& color, bool antialias) {
        texture_.reload();  // it may have been unloaded to save memory
        if (antialias != antialias_) setAntialias(antialias);
        const auto width = static_cast<float>(place.width);
        const auto height = static_cast<float>(place.height);
        const float vertices[] = {x, y, x + width, y, x, y + height, x + width, y + height};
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
        on ? texture_.setAntiAliasTexParameters() : texture_.setAliasTexParameters();
    }

    ShelfPacker places_;
    int width_;
    int height_;
    bool antialias_ = true;
    CCTexture2DExt texture_{engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE};
};

GlyphStyle::GlyphStyle(const TextAttribute& attribute, int outlineWidth, const Color& borderColor)
    : image(attribute.img) {
    if (!image.empty()) return;
    face = attribute.face;
    size = attribute.size >= 1 ? static_cast<int>(std::min(attribute.size, 256.0f)) : kPlainSize;
    if (outlineWidth <= 0 || borderColor.toARGB() >> 24 == 0) return;
    outline = outlineWidth;
    outlineColor = borderColor.toARGB();
    color = attribute.color.toARGB();
}

void Glyph::draw(float x, float y, const Color& color, bool antialias) const {
    if (!page_) return;
    const Color white(1, 1, 1, color.a);
    page_->draw(place_, x + static_cast<float>(left_ - kFrame), y + static_cast<float>(top_ - kFrame),
                hasColors_ ? white : color, antialias);
}

GlyphAtlas::GlyphAtlas() = default;

GlyphAtlas& GlyphAtlas::get() {
    static auto* const atlas = new GlyphAtlas;  // texts die until the very end
    return *atlas;
}

void GlyphAtlas::find(const KXString& text, int start, int end, const GlyphStyle& style,
                      std::vector<engine::Ref<Glyph>>& glyphs) {
    const bool isImage = !style.image.empty();
    auto& known = glyphs_[style];
    for (auto i = static_cast<std::size_t>(start); i < static_cast<std::size_t>(end); ++i) {
        if (text[i] == U'\n' && !isImage) continue;
        // While a glyph is made its entry keeps the set from being removed.
        const auto [entry, isNew] = known.try_emplace(isImage ? U'\0' : text[i]);
        if (isNew) entry->second = make(style, entry->first);
        glyphs[i] = entry->second;
        if (entry->second) continue;
        known.erase(entry);
        if (isImage) return;  // the file won't come for the next character either
    }
}

engine::Ref<Glyph> GlyphAtlas::make(const GlyphStyle& style, char32_t character) {
    const auto picture = pictureOf(style, character);
    if (!picture) return nullptr;
    auto glyph = engine::Ref<Glyph>::adopt(new Glyph);
    glyph->width_ = picture->width();
    glyph->height_ = picture->height();
    glyph->hasColors_ = style.outline > 0 || !style.image.empty();
    const Box ink = inkOf(*picture);
    if (ink.width == 0) return glyph;
    glyph->left_ = ink.left;
    glyph->top_ = ink.top;
    place(*glyph, ink.width + 2 * kFrame, ink.height + 2 * kFrame);
    std::vector<u8> pixels(std::size_t{4} * glyph->place_.width * glyph->place_.height);
    copyPiece(*picture, ink, pixels.data() + std::ptrdiff_t{4} * kFrame * (glyph->place_.width + 1),
              glyph->place_.width);
    glyph->page_->write(glyph->place_, pixels.data());
    return glyph;
}

void GlyphAtlas::place(Glyph& glyph, int width, int height) {
    for (const bool isSecondTry : {false, true}) {
        if (isSecondTry) removeUnused();
        for (const auto& page : pages_) {
            const auto place = page->take(width, height);
            if (!place) continue;
            glyph.place_ = *place;
            glyph.page_ = page.get();
            return;
        }
    }
    pages_.push_back(std::make_unique<GlyphPage>(std::max(width, kPageSide), std::max(height, kPageSide)));
    glyph.page_ = pages_.back().get();
    glyph.place_ = *glyph.page_->take(width, height);
}

void GlyphAtlas::paint(const GlyphPage& page, u8* pixels) const {
    for (const auto& [style, known] : glyphs_) {
        for (const auto& [character, glyph] : known) {
            if (!glyph || glyph->page_ != &page) continue;
            const auto picture = pictureOf(style, character);
            if (!picture) continue;
            const ShelfPacker::Place& place = glyph->place_;
            const Box ink{glyph->left_, glyph->top_, place.width - 2 * kFrame, place.height - 2 * kFrame};
            const std::ptrdiff_t corner = std::ptrdiff_t{place.y + kFrame} * page.width() + place.x + kFrame;
            copyPiece(*picture, ink, pixels + 4 * corner, page.width());
        }
    }
}

void GlyphAtlas::removeUnused() {
    for (auto set = glyphs_.begin(); set != glyphs_.end();) {
        std::erase_if(set->second, [](const auto& entry) {
            const engine::Ref<Glyph>& glyph = entry.second;
            if (!glyph || glyph->retainCount() > 1) return false;
            if (glyph->page_) glyph->page_->giveBack(glyph->place_);
            return true;
        });
        set = set->second.empty() ? glyphs_.erase(set) : std::next(set);
    }
    std::erase_if(pages_, [](const auto& page) { return page->isEmpty(); });
}

std::size_t GlyphAtlas::glyphCount() const {
    std::size_t count = 0;
    for (const auto& [style, known] : glyphs_) count += known.size();
    return count;
}
