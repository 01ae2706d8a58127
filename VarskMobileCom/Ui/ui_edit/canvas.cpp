/*
 * Shows a text inside a canvas, either wrapped in a box or as one line, and passes touches on to
 * the reporting helpers. Each kind of text has a child tag of its own, so the two can be there
 * together. A setter first looks for the label under its tag and merely changes the string if it
 * may; otherwise it builds a label and adds it under that tag for the next call to find. The short
 * setters try that reuse and fall back on the long ones with fixed looks.
 */
#include "VarskMobileCom/Ui/ui_edit/canvas.h"

#include "engine/nodes/label.h"

namespace {

constexpr int kLineTag = 5;
constexpr int kTextTag = 6;
constexpr const char* kFont = "Helvetica-Bold";
constexpr int kSize = 16;
constexpr engine::Color3 kWhite{255, 255, 255};
constexpr engine::Color3 kGold{0xEF, 0xD4, 0xAA};

// Multiplies channel by channel on a scale of 255, so white gives the tint itself and black stays
// black. The division rounds down: 128 against 239 is 30592 / 255, which gives 119.
engine::Color3 tinted(const engine::Color3& color, const engine::Color3& tint) {
    const auto channel = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
    return {channel(color.r, tint.r), channel(color.g, tint.g), channel(color.b, tint.b)};
}

/// Gives the text to the label that is there. With `replace`, or without one, there is none afterwards: false.
bool showInPresent(engine::Node& canvas, int tag, const std::string& text, bool replace) {
    // A child with this tag that is not a label counts as none, and it is left in place.
    auto* const label = dynamic_cast<engine::Label*>(canvas.getChildByTag(tag));
    if (label && replace) canvas.removeChild(label);
    if (!label || replace) return false;
    label->setString(text);
    return true;
}

}  // namespace

void KXUICanvasExt::setCanvasAsTextBox(bool replace, const std::string& text, const engine::Color3& color,
                                       bool coloured, engine::HAlign /*alignment*/, int /*size*/,
                                       const std::string& /*font*/) {
    if (showInPresent(*this, kTextTag, text, replace)) return;
    engine::TextStyle style;
    style.font = kFont;
    style.size = kSize;
    style.box = getContentSize();
    style.vAlign = engine::VAlign::Center;
    engine::Label* const label = engine::Label::create(text, style);
    label->setColor(coloured ? tinted(kGold, color) : color);
    // Anchored at the middle of its left edge, the box starts 3 units in and is centred on half
    // the canvas height.
    label->setAnchorPoint({0, 0.5f});
    label->setPosition({3, static_cast<float>(getHeigh() / 2)});
    // Touch positions on these widgets grow downwards, so the label is turned over to stand
    // upright.
    label->setScaleY(-1);
    addChild(label, 0, kTextTag);
}

void KXUICanvasExt::setCanvasAsTextBox(const std::string& text, bool coloured) {
    if (!showInPresent(*this, kTextTag, text, /*replace=*/false))
        setCanvasAsTextBox(/*replace=*/true, text, kWhite, coloured, engine::HAlign::Left, kSize, kFont);
}

void KXUICanvasExt::setCanvasAsLabel(bool replace, const std::string& text, const engine::Color3& color, bool /*flag*/,
                                     int size, const std::string& font) {
    if (showInPresent(*this, kLineTag, text, replace)) return;
    engine::Label* const label = engine::Label::create(text, font, static_cast<float>(size));
    label->setColor(color);
    label->setPosition({static_cast<float>(getWidth() / 2), static_cast<float>(getHeigh() / 2)});
    label->setScaleY(-1);
    addChild(label, 1, kLineTag);
}

void KXUICanvasExt::setCanvasAsLabel(const std::string& text, bool flag) {
    if (!showInPresent(*this, kLineTag, text, /*replace=*/false))
        setCanvasAsLabel(/*replace=*/true, text, kWhite, flag, kSize, kFont);
}

// ---- Touches ----

void KXUICanvasExt::onTouchBegan(const UETouchEvent* event) {
    KXUICanvas::onTouchBegan(event);
    reportTouch(this, WidgetTouch::Began, event);
}

// Unlike began and ended, a move does not go through the base class first.
void KXUICanvasExt::onTouchMoved(const UETouchEvent* event) { reportMove(event); }

void KXUICanvasExt::onTouchEnded(const UETouchEvent* event) {
    KXUICanvas::onTouchEnded(event);
    reportTouch(this, WidgetTouch::Ended, event);
}
