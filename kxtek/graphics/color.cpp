/*
 * Converts straight float channels to and from integers, one byte each, with alpha in the top byte
 * of the packed form.
 */
#include "kxtek/graphics/color.h"

void Color::setARGB(u32 argb) {
    const auto channel = [argb](int shift) { return static_cast<float>(argb >> shift & 0xFF) / 255.0f; };
    set(channel(16), channel(8), channel(0), channel(24));
}

u32 Color::toARGB() const {
    // Expects 0..1, as a larger value would run into the next channel's bits.
    const auto channel = [](float value, int shift) { return static_cast<u32>(value * 255.0f) << shift; };
    return channel(a, 24) | channel(r, 16) | channel(g, 8) | channel(b, 0);
}

engine::Color3 Color::toRGB() const {
    const auto channel = [](float value) { return static_cast<u8>(value * 255.0f); };
    return {channel(r), channel(g), channel(b)};
}
