#pragma once

#include "engine/gl/primitives.h"
#include "kxtek/base/int_types.h"

/// Straight channels r, g, b, a in 0..1; opaque white at start.
struct Color : engine::Color4F {
    Color() = default;
    Color(float red, float green, float blue, float alpha) : Color4F{red, green, blue, alpha} {}

    void set(float red, float green, float blue, float alpha) { *this = {red, green, blue, alpha}; }
    void setARGB(u32 argb);
    // Channels are cut, not rounded.
    [[nodiscard]] u32 toARGB() const;
    [[nodiscard]] engine::Color3 toRGB() const;
};
