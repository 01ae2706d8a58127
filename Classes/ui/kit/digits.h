#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"
#include "engine/nodes/digit_label.h"

/// A strip with the pictures of 0 to 9, and a digit's size in pixels.
struct DigitFont {
    const char* file;
    int width;
    int height;
};

/// In the pool, upright where y points down, and anchored at its middle.
[[nodiscard]] engine::DigitLabel* makeDigits(const DigitFont& font, const std::string& text = "");
/// The number on the widget's middle; the label is the widget's. Null without a widget.
engine::DigitLabel* addDigits(Widget holder, const DigitFont& font, s64 number);
