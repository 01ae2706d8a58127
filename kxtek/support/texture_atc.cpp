/*
 * Reads the header of a DDS file and uploads what follows it as one compressed level, without
 * decoding it. initialize must have returned true before createATCTexture may use the fields.
 */
#include "kxtek/support/texture_atc.h"

#include <cstring>

namespace {

// The 4 bytes of the DDS mark and the 124 of its header.
constexpr u32 kHeadSize = 128;

struct Format {
    char code[5];
    GLenum name;
};
constexpr Format kFormats[] = {
    {"ATC ", 0x8C92},  // GL_ATC_RGB_AMD
    {"ATCA", 0x8C93},  // GL_ATC_RGBA_EXPLICIT_ALPHA_AMD
    {"ATCI", 0x87EE},  // GL_ATC_RGBA_INTERPOLATED_ALPHA_AMD
};

// Copied, because the data need not be aligned for u32.
u32 wordAt(const u8* data, int offset) {
    u32 word;
    std::memcpy(&word, data + offset, sizeof word);
    return word;
}

}  // namespace

bool CCTextureATC::initialize(const u8* data, u32 length) {
    if (length <= kHeadSize) return false;
    // DDS puts the height before the width.
    height_ = static_cast<int>(wordAt(data, 12));
    width_ = static_cast<int>(wordAt(data, 16));
    hasAlpha_ = wordAt(data, 80) & 1;
    pixels_ = data + kHeadSize;
    size_ = length - kHeadSize;
    // Cleared first, so that an unknown code does not leave the format of an earlier call.
    format_ = 0;
    for (const Format& format : kFormats)
        if (std::memcmp(data + 84, format.code, 4) == 0) format_ = format.name;
    return format_ != 0 && width_ > 0 && height_ > 0;
}

bool CCTextureATC::createATCTexture(engine::GLTexture& texture) const {
    return texture.uploadCompressed(format_, 0, width_, height_, pixels_, size_);
}
