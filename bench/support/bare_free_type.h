#pragma once

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H

/// The yardstick of everything that shows text: the face that the engine takes for "Arial", to be used without it.
/// Lives as long as the process.
inline FT_Face openBareFace(int pixelSize) {
    FcPattern* const pattern = FcNameParse(reinterpret_cast<const FcChar8*>("Arial:lang=zh-cn"));
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    FcResult result;
    FcPattern* const match = FcFontMatch(nullptr, pattern, &result);
    FcChar8* file = nullptr;
    int index = 0;
    FcPatternGetString(match, FC_FILE, 0, &file);
    FcPatternGetInteger(match, FC_INDEX, 0, &index);
    FT_Library library;
    FT_Init_FreeType(&library);
    FT_Face face;
    FT_New_Face(library, reinterpret_cast<const char*>(file), index, &face);
    FcPatternDestroy(match);
    FcPatternDestroy(pattern);
    FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelSize));
    return face;
}
