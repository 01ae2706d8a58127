#pragma once

#include <string>

#include "kxtek/graphics/color.h"

/// How characters look, what stands in their place, and what a tap on them means. A field with the value given here
/// isn't set: it leaves what lies below it.
struct TextAttribute {
    TextAttribute() = default;
    TextAttribute(const Color& textColor, float fontSize, const std::string& fontFace, const std::string& imageFile,
                  const std::string& sprite, const std::string& linkData)
        : color(textColor), size(fontSize), face(fontFace), img(imageFile), spr(sprite), link(linkData) {}

    Color color{0, 0, 0, 0};  // alpha 0
    float size = 0;           // pixels
    std::string face;
    std::string img;  // a picture file, drawn in place of each character
    std::string spr;  // carried along, never drawn
    std::string link;

    /// Lays the fields that are set in `other` over these. Its link replaces this one or is appended to it.
    void combine(const TextAttribute& other, bool replaceLink);
    [[nodiscard]] static TextAttribute combine(const TextAttribute& below, const TextAttribute& above);
    friend bool operator==(const TextAttribute&, const TextAttribute&) = default;

    // Only kept: nothing in the game calls this.
    /// Whether any field is set.
    [[nodiscard]] bool isValid() const;
};
