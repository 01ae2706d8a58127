/*
 * Moves the characters of a text up and down along a sine wave. The base class makes the labels
 * and sets their x; update changes only their y, and runs only between startAction and
 * finishAction. Afterwards the characters stay at the height they had last.
 */
#include "Classes/ui/text/cc_label_dynamic_sin.h"

#include <cmath>
#include <numbers>

CCLabelDynamicSin* CCLabelDynamicSin::labelWithStr(const std::string& text, float spacing, float amplitude,
                                                   float angularSpeed, const std::string& fontName, float fontSize,
                                                   bool packed) {
    auto* const label = engine::autoreleased(new CCLabelDynamicSin);
    return label->initWitStr(text, spacing, amplitude, angularSpeed, fontName, fontSize, packed) ? label : nullptr;
}

bool CCLabelDynamicSin::initWitStr(const std::string& text, float spacing, float amplitude, float angularSpeed,
                                   const std::string& fontName, float fontSize, bool packed) {
    amplitude_ = amplitude;
    angularSpeed_ = angularSpeed;
    // These five arguments pick the base's function, which makes the labels.
    return initWitStr(text, spacing, fontName, fontSize, packed);
}

void CCLabelDynamicSin::update(float) {
    constexpr double kPeriod = 2 * std::numbers::pi;
    // Reduced to one period while still a double: at 1.7 billion seconds neighbouring floats lie
    // 128 apart, and the wave would stand still.
    const auto phase = static_cast<float>(std::fmod(getSystemTimeInSeconds() * angularSpeed_, kPeriod));
    const float last = static_cast<float>(getChildrenCount()) - 1;
    float i = 0;
    eachChild([&](engine::Node* label) {
        // Five characters are a quarter period apart, so the first and the last are at the same
        // height. A single character would divide 0 by 0 and gets the bare phase.
        const float angle = phase + (last > 0 ? static_cast<float>(kPeriod) * i++ / last : 0);
        label->setPosition({label->getPosition().x, amplitude_ * std::sin(angle)});
    });
}
