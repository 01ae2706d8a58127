/*
 * Builds a label from a strip of digit pictures, flipped and anchored for screens where y points
 * down, and can centre it on a widget.
 */
#include "Classes/ui/kit/digits.h"

engine::DigitLabel* makeDigits(const DigitFont& font, const std::string& text) {
    engine::DigitLabel* const digits = engine::DigitLabel::create(text, font.file, font.width, font.height, '0');
    digits->setAnchorPoint({0.5f, 0.5f});
    digits->setScaleY(-1);
    return digits;
}

engine::DigitLabel* addDigits(Widget holder, const DigitFont& font, s64 number) {
    if (!holder) return nullptr;
    engine::DigitLabel* const digits = makeDigits(font, std::to_string(number));
    digits->setPosition(holder.middle());
    holder.add(digits);
    return digits;
}
