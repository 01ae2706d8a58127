/*
 * Wraps one engine::Label, made when the layout is read; before that, setText(), setTextColor()
 * and setTextAnchor() do nothing and getText() is empty. Each new text also moves the underline,
 * which draw() paints by itself. The countdown is a scheduled step that rewrites the text through
 * setText() and calls complete() at the chosen moments. Its time is to be set before the first
 * step, which at 0 ends it at once.
 */
#include "kxtek/layout/label.h"

#include <algorithm>

#include "engine/nodes/label.h"
#include "engine/run/director.h"
#include "kxtek/base/string_format.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/layout/edit.h"
#include "kxtek/layout/reader.h"

engine::TextStyle twoColourText(const std::string& font, int size, const Color& text, const Color& outline) {
    engine::TextStyle style;
    style.font = font;
    style.size = static_cast<float>(size);
    style.color = text.toARGB();
    style.outline = 8;
    style.outlineColor = outline.toARGB();
    return style;
}

KXUILabel::KXUILabel() {
    setEnableChildren(false);
    setSupportNativeAlpha(true);
}
KXUILabel::~KXUILabel() = default;

void KXUILabel::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    std::string text;
    Color textColor, borderColor;
    KXFont font;
    bool antialias = false;
    read("text", text);
    read("textColor", textColor);
    read("textBorderColor", borderColor);
    read("textFont", font);
    read("enable_antialiasing", antialias);
    // The font brings a size of its own, which textFontSize replaces from 10 up.
    const int size = read.fontSize("textFontSize", font.getSize());

    label_ = engine::Label::create(text, twoColourText(font.getName(), size, textColor, borderColor));
    addLabel(label_.get(), read.labelAnchor(), antialias);
    placeUnderLine();
    setEnable(false);
    setEnableChildren(false);
}

bool KXUILabel::verifyNode(const engine::Node* node) const { return node == label_.get(); }

// ---- Text ----

void KXUILabel::setText(const std::string& text) {
    if (!label_) return;
    label_->setString(text);
    placeUnderLine();
}

std::string KXUILabel::getText() const { return label_ ? label_->getString() : std::string(); }

void KXUILabel::setTextColor(const Color& color) {
    if (label_) label_->setColor(color.toRGB());
}

void KXUILabel::setTextAnchor(KXImgAnchor anchor) {
    if (label_) KXUIEdit::reSetAnchorWithImageAnchor(anchor, label_.get(), this);
}

void KXUILabel::setUnderLine(const Color& color) {
    underLine_ = true;
    underLineColor_ = color;
}

// Needs label_. The line is centred at the widget's full height: in a widget 100 wide, a text of
// 40 gets a line from x = 30 to 70.
void KXUILabel::placeUnderLine() {
    const engine::Size& size = getContentSize();
    const float width = label_->getContentSize().width;
    underLineStart_ = {(size.width - width) / 2, size.height};
    underLineEnd_ = {underLineStart_.x + width, size.height};
}

void KXUILabel::draw() {
    KXUIEComponent::draw();
    if (!underLine_) return;
    KXGraphics* const graphics = KXGraphics::getInstance();
    graphics->setColor(underLineColor_);
    graphics->drawLine(underLineStart_.x, underLineStart_.y, underLineEnd_.x, underLineEnd_.y);
}

// ---- Countdown ----

void KXUILabel::setCountdownTxt(const std::string& prefix, const std::string& longSuffix,
                                const std::string& shortSuffix) {
    countdownPrefix_ = prefix;
    countdownLongSuffix_ = longSuffix;
    countdownShortSuffix_ = shortSuffix;
}

void KXUILabel::setNeedCallBack(bool callAt30, bool callAtEnd) {
    callBackAt30_ = callAt30;
    callBackAtEnd_ = callAtEnd;
}

void KXUILabel::setCountdown() {
    // The scheduler's own form: the time runs on while the panel is out of sight.
    engine::Director::get().scheduler().schedule(this, &KXUILabel::Countdown, 1, /*paused=*/false);
}

void KXUILabel::Countdown(float) {
    // Whoever is called may close the panel, or begin anew.
    const engine::Ref<KXUILabel> self(this);
    // Held like the label itself, so that the target lives to the end of this step even if a
    // callback drops it.
    const engine::Ref<engine::Object> target(completeTarget_);
    // The step after the one that showed 0 ends the countdown.
    if (countdownTime_ < 1) {
        // Comes before the call, so that a countdown begun anew in the callback isn't stopped
        // again.
        unschedule(&KXUILabel::Countdown);
        if (callBackAtEnd_) complete();
    }
    countdownTime_ = std::max(countdownTime_ - 1, 0);
    const bool last30 = countdownTime_ <= 30;
    // With 90 set, the first step leaves 89 and shows 89 / 60 + 1 = 2 with the long suffix; 31
    // leaves 30 and shows 30 with the short one.
    setText(kxStringFormat("{0%s}{1%d}{2%s}", countdownPrefix_, last30 ? countdownTime_ : countdownTime_ / 60 + 1,
                           last30 ? countdownShortSuffix_ : countdownLongSuffix_));
    // The flag is cleared before the call: later steps don't repeat it, and the callback may set
    // it again.
    if (last30 && std::exchange(callBackAt30_, false)) complete();
}

void KXUILabel::complete() {
    if (completeTarget_ && completeFunc_) (completeTarget_->*completeFunc_)(this);
}
