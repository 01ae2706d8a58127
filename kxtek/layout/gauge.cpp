/*
 * Keeps a value between two ends and draws upLayout_ after the label's own rendering, along as
 * much of the width or height as the value's share of the range. Parsing ends in setRange(), which
 * sorts the ends and clamps the value, so render() finds them in order. A change of value doesn't
 * touch the label's text.
 */
#include "kxtek/layout/gauge.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_rect.h"

KXGauge::KXGauge() = default;
KXGauge::~KXGauge() = default;

void KXGauge::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUILabel::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    read("custom_layout_up", upLayout_);
    read("gaugeMax", max_);
    read("gaugeMin", min_);
    read("gaugeValue", value_);
    renderOrientation_ = stringToRenderOrientation(read.text("render_orientation"));
    setRange(min_, max_);
}

// The index in kNames is the code that the switch in render() goes by, so both keep the same
// order.
int KXGauge::stringToRenderOrientation(const std::string& text) {
    constexpr std::string_view kNames[] = {"LEFT_2_RIGHT", "RIGTH_2_LEFT", "TOP_2_BOTTOM", "BOTTOM_2_TOP"};
    const auto* const found = std::find(std::begin(kNames), std::end(kNames), text);
    return found == std::end(kNames) ? 0 : static_cast<int>(found - kNames);
}

void KXGauge::setRange(float a, float b) {
    min_ = std::min(a, b);
    max_ = std::max(a, b);
    setValue(value_);
}

void KXGauge::setValue(float value) { value_ = std::clamp(value, min_, max_); }

// Whole percent, rounded down: 50 between 1 and 100 is 49 / 99, which gives 49.
int KXGauge::getPercent() const {
    const float share = (value_ - min_) / (max_ - min_);
    return share > 0 ? static_cast<int>(share * 100) : 0;  // without a range it is no number
}

void KXGauge::render(KXGraphics* graphics) {
    KXUILabel::render(graphics);
    const int percent = getPercent();
    if (!upLayout_ || percent <= 0) return;
    const float width = getWidth(), height = getHeigh();
    // At 49 percent a width of 200 gives 98; orientation 1 then starts at x = 102 and ends at the
    // right edge.
    const float across = width * static_cast<float>(percent) / 100, down = height * static_cast<float>(percent) / 100;
    switch (renderOrientation_) {
        case 0:
            return upLayout_->render(graphics, 0, 0, across, height);
        case 1:
            return upLayout_->render(graphics, width - across, 0, across, height);
        case 2:
            return upLayout_->render(graphics, 0, 0, width, down);
        default:
            return upLayout_->render(graphics, 0, height - down, width, down);
    }
}
