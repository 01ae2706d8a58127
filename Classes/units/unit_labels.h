#pragma once

#include <string>

#include "Classes/settings/colours.h"
#include "engine/nodes/label.h"

/// Texts and pictures over a unit's head. The map's y points down, so all of them are flipped.
namespace unit_label {

// Colours, 0xRRGGBB.
constexpr int kGreen = kLeafGreen;
constexpr int kBeige = kParchment;
constexpr int kBlue = kSkyBlue;
constexpr int kRed = kWarningRed;
constexpr int kPink = 0xFF69B4;
constexpr int kYellow = kGoldYellow;

constexpr int kZOrder = 100;

struct Look {
    float size;
    int rgb;
    engine::Point anchor;
    int zOrder = kZOrder;
};

/// An outlined text, not flipped; in the pool.
[[nodiscard]] engine::Label* make(const std::string& text, float size, int rgb);
/// The unit's label with this tag, made if it is missing. It is rendered anew only for another text or colour.
engine::Label* show(engine::Node& unit, int tag, const std::string& text, const Look& look, float y);

/// In the pool; null without its file. Not flipped: for what hangs on a label.
[[nodiscard]] engine::Sprite* picture(const std::string& path, const engine::Point& anchor, const engine::Point& at);
/// A picture on the unit, in place of its child with this tag. Null, and none, without the file.
engine::Sprite* showPicture(engine::Node& unit, int tag, const std::string& path, int zOrder, float y);

}  // namespace unit_label
