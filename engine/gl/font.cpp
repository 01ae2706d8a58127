/*
 * Turns a font key and a pixel size into a Font, which draws characters as coverage on demand. A
 * key goes through fontconfig to a file, FreeType opens that file for all its sizes, and each pair
 * of face and size has one Font that caches its glyphs. Since the sizes share one FT_Face, a Font
 * must activate its own before it loads a character. Faces and Fonts stay for good; trim empties
 * just the glyph caches.
 */
#include "engine/gl/font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <memory>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_SIZES_H

#include "engine/base/log.h"

namespace engine {
namespace {

constexpr std::size_t kMostGlyphBytes = 8 << 20;
// Map entries and coverage of all fonts together: glyph adds to it, trim compares and resets it.
std::size_t glyphBytes = 0;

FT_Library library() {
    static const FT_Library opened = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return opened;
}

struct FaceFile {
    std::string path;
    int index = 0;
    friend auto operator<=>(const FaceFile&, const FaceFile&) = default;
};

FaceFile bestFace(const std::string& key) {
    [[maybe_unused]] static const int registered = std::atexit(FcFini);  // or the leak check finds its caches
    // Only a pattern that holds a Chinese character finds a face that has them.
    FcCharSet* const wanted = FcCharSetCreate();
    FcCharSetAddChar(wanted, 0x4E2D);
    FcPattern* const pattern = FcPatternCreate();
    FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<const FcChar8*>(key.c_str()));
    FcPatternAddCharSet(pattern, FC_CHARSET, wanted);
    FcPatternAddBool(pattern, FC_SCALABLE, FcTrue);
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    FcResult result = FcResultNoMatch;
    FcPattern* const match = FcFontMatch(nullptr, pattern, &result);
    FaceFile face;
    FcChar8* path = nullptr;
    if (match && FcPatternGetString(match, FC_FILE, 0, &path) == FcResultMatch) {
        // The string belongs to `match`, so it is copied before the pattern is destroyed.
        face.path = reinterpret_cast<const char*>(path);
        FcPatternGetInteger(match, FC_INDEX, 0, &face.index);
    }
    if (match) FcPatternDestroy(match);
    FcPatternDestroy(pattern);
    FcCharSetDestroy(wanted);
    return face;
}

/// A font file, open for all its sizes.
struct Face {
    std::string key;  // the first one that found it
    FT_Face opened = nullptr;
};

/// Markup may ask for any number of names, and each search takes a millisecond: the later ones get the first face.
const Face& faceFor(const std::string& key) {
    constexpr std::size_t kMostKeys = 64;
    static auto& byFile = *new std::map<FaceFile, Face>;
    static auto& byKey = *new std::map<std::string, const Face*>;
    static const Face* first = nullptr;
    if (const auto known = byKey.find(key); known != byKey.end()) return *known->second;
    // `first` is set by now, since earlier keys passed through the lines below. The new name isn't
    // stored.
    if (byKey.size() == kMostKeys) return *first;
    const FaceFile file = bestFace(key);
    // Keys that lead to one file share its Face and the name of the first key. A file that fails
    // to open stays in the map with a null face, so it is tried and logged once.
    const auto [entry, isNew] = byFile.try_emplace(file, Face{key});
    if (isNew && FT_New_Face(library(), file.path.c_str(), file.index, &entry->second.opened) != 0)
        logError("font: no usable face for %s", key.c_str());
    if (!first) first = &entry->second;
    return *(byKey[key] = &entry->second);
}

using Fonts = std::map<std::pair<FT_Face, int>, std::unique_ptr<Font>>;
Fonts& fonts() {
    static auto* const all = new Fonts;
    return *all;
}

// Half a pixel goes up: 95 gives 127 >> 6 = 1, and 96 gives 128 >> 6 = 2.
constexpr int rounded(FT_Pos sixtyFourths) { return static_cast<int>((sixtyFourths + 32) >> 6); }

}  // namespace

Font* Font::find(const std::string& key, int pixelSize) {
    const FT_Face face = faceFor(key).opened;
    if (!face) return nullptr;
    std::unique_ptr<Font>& font = fonts()[{face, pixelSize}];
    if (!font) font.reset(new Font(face, pixelSize));
    return font.get();
}

const std::string& Font::commonKey(const std::string& key) { return faceFor(key).key; }

void Font::trim() {
    if (glyphBytes < kMostGlyphBytes) return;
    for (const auto& entry : fonts()) entry.second->glyphs_.clear();
    glyphBytes = 0;
}

Font::Font(FT_Face face, int pixelSize) : face_(face) {
    FT_New_Size(face, &size_);
    // FT_Set_Pixel_Sizes and face->size work on the active size, so the new one must be active
    // first.
    FT_Activate_Size(size_);
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelSize));
    const FT_Size_Metrics& metrics = face->size->metrics;
    ascent_ = rounded(metrics.ascender);
    lineHeight_ = ascent_ + rounded(-metrics.descender);
    const FT_Pos thickness = FT_MulFix(face->underline_thickness, metrics.y_scale);
    // FreeType gives the middle of the line, negative below the baseline. With -128 and a
    // thickness of 64 this is 128 - 32 = 96, so the upper edge lies 2 pixels down.
    underline_ = rounded(-FT_MulFix(face->underline_position, metrics.y_scale) - thickness / 2);
    underlineThickness_ = std::max(1, rounded(thickness));
}

Font::~Font() { FT_Done_Size(size_); }

const Glyph& Font::glyph(char32_t character, int outline) {
    // The outline fills the upper half of the key and the character the lower, so each width has
    // its own entry. Failed glyphs are kept too.
    const auto [entry, isNew] = glyphs_.try_emplace(std::uint64_t(outline) << 32 | character);
    if (isNew) {
        entry->second = render(character, outline);
        glyphBytes += sizeof(*entry) + entry->second.coverage.size();
    }
    return entry->second;
}

// Returns an empty glyph when loading fails, and one with just its advance when a later step does.
Glyph Font::render(char32_t character, int outline) const {
    Glyph glyph;
    FT_Activate_Size(size_);
    // Outlines only: a face's ready-made bitmaps can't grow.
    if (FT_Load_Char(face_, character, FT_LOAD_NO_BITMAP) != 0) return glyph;
    glyph.advance = rounded(face_->glyph->advance.x);
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(face_->glyph, &shape) != 0) return glyph;
    // Growing the letter takes a fifth of the time that a stroke around it would.
    if (outline > 0 && shape->format == FT_GLYPH_FORMAT_OUTLINE) {
        FT_Outline* const edge = &reinterpret_cast<FT_OutlineGlyph>(shape)->outline;
        // From quarters to 64ths of a pixel: 6 gives 96, which is 1.5 pixels. Emboldening by twice
        // that grows the shape to the right and up; the shift back spreads the growth over all
        // sides.
        const FT_Pos radius = outline * 64 / 4;
        FT_Outline_Embolden(edge, 2 * radius);
        FT_Outline_Translate(edge, -radius, -radius);
    }
    // On success this frees the outline and puts the bitmap in `shape`; on failure `shape` stays.
    // Either way one FT_Done_Glyph is due.
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* const drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
        glyph.left = drawn->left;
        glyph.top = drawn->top;
        glyph.width = static_cast<int>(drawn->bitmap.width);
        glyph.height = static_cast<int>(drawn->bitmap.rows);
        for (int y = 0; y < glyph.height; ++y) {
            const std::uint8_t* const row = drawn->bitmap.buffer + std::ptrdiff_t(y) * drawn->bitmap.pitch;
            glyph.coverage.insert(glyph.coverage.end(), row, row + glyph.width);
        }
    }
    FT_Done_Glyph(shape);
    return glyph;
}

}  // namespace engine
