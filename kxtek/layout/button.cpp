/*
 * Shows a button in its normal, pressed or disabled form and lets touches change it. onTouchBegan
 * starts a press; onTouchMoved follows it and either cancels it or tells the listener;
 * onTouchEnded and on_ccTouchForceCancel both end it through endPress. They share touchPressed_,
 * which selects the label's text when it changes, and the frame and picture whenever render runs.
 * The text is a child node, so render doesn't draw it.
 */
#include "kxtek/layout/button.h"

#include "engine/nodes/label.h"
#include "engine/run/director.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/layout/edit.h"
#include "kxtek/layout/label.h"
#include "kxtek/layout/reader.h"
#include "kxtek/layout/ui_sound.h"
#include "kxtek/ui/base_image.h"
#include "kxtek/ui/base_rect.h"

namespace {

constexpr int kPressPictureTag = 1001;
constexpr int kClickSound = 100;  // of buttons without one

template <class T>
void give(T* out, T value) {
    if (out) *out = value;
}

}  // namespace

KXUIButton::KXUIButton() { setSupportNativeAlpha(true); }
KXUIButton::~KXUIButton() = default;

void KXUIButton::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    read("layout_down", baseDown_);
    read("disable_layout", disableLayout_);
    read("imageAnchor", look_.imageAnchor);
    read("imageOffsetX", look_.imageOffsetX);
    read("imageOffsetY", look_.imageOffsetY);
    read("imageAtlasDown", "imageTextDown", imgTextDown_);
    read("imageAtlasUp", "imageTextUp", imgTextUp_);
    read("text", look_.text);
    read("textDown", downText_);
    read("text_anchor", look_.textAnchor);
    read("text_offset_x", look_.textOffsetX);
    read("text_offset_y", look_.textOffsetY);
    read("textBorderColor", look_.textBorderColor);
    read("unfocusTextColor", look_.unfocusTextColor);
    read("textFont", look_.font);
    read("enable_antialiasing", look_.enableAntialiasing);
    // This anchor places the label. look_.textAnchor is only reported, by getText and getDownText.
    labelAnchor_ = read.labelAnchor();

    engine::Label* const label =
        engine::Label::create(look_.text, look_.font.getName(), static_cast<float>(look_.font.getSize()));
    label->setColor(look_.unfocusTextColor.toRGB());
    setLabel(label, labelAnchor_);
    // Needs the label that setLabel has just stored, as setTextAnchor does nothing without one.
    setTextOffet(static_cast<float>(look_.textOffsetX), static_cast<float>(look_.textOffsetY));
}

// Keeps the label when clearUnUEChirdren removes the children that aren't widgets.
bool KXUIButton::verifyNode(const engine::Node* node) const { return node == label_.get(); }

// ---- Text and pictures ----

void KXUIButton::setLabel(engine::Label* label, KXImgAnchor anchor) {
    // The old label has to leave the button first, or both texts would show.
    if (label_) label_->removeFromParent();
    label_ = label;
    addLabel(label, anchor, look_.enableAntialiasing);
}

void KXUIButton::setText(const std::string& text) {
    look_.text = text;
    if (label_) label_->setString(text);
}

void KXUIButton::setDownText(const std::string& text) {
    downText_ = text;
    // Outside a press the text is only stored, and setTouchPressed shows it later. An empty one
    // leaves the label as it is until the press ends.
    if (label_ && touchPressed_ && !text.empty()) label_->setString(text);
}

std::string KXUIButton::getText(KXImgAnchor* anchor, int* dx, int* dy) const {
    give(anchor, look_.textAnchor);
    give(dx, look_.textOffsetX);
    give(dy, look_.textOffsetY);
    return look_.text;
}

std::string KXUIButton::getDownText(KXImgAnchor* anchor, int* dx, int* dy) const {
    getText(anchor, dx, dy);
    return downText_;
}

void KXUIButton::setTextOffet(float dx, float dy) { setTextAnchor(labelAnchor_, dx, dy); }

void KXUIButton::setTextAnchor(KXImgAnchor anchor, float dx, float dy) {
    if (!label_) return;
    // Starts from the anchor's place each time, so the offsets of repeated calls don't add up.
    KXUIEdit::reSetAnchorWithImageAnchor(anchor, label_.get(), this);
    label_->setPosition(label_->getPosition() + engine::Point{dx, dy});
}

UIBaseImage* KXUIButton::getImgTextUp(KXImgAnchor* anchor, int* dx, int* dy) const {
    give(anchor, look_.imageAnchor);
    give(dx, look_.imageOffsetX);
    give(dy, look_.imageOffsetY);
    return imgTextUp_.get();
}

UIBaseImage* KXUIButton::getImgTextDown(KXImgAnchor* anchor, int* dx, int* dy) const {
    getImgTextUp(anchor, dx, dy);
    return imgTextDown_.get();
}

void KXUIButton::setImgTextUp(std::unique_ptr<UIBaseImage> image) { imgTextUp_ = std::move(image); }
void KXUIButton::setImgTextDown(std::unique_ptr<UIBaseImage> image) { imgTextDown_ = std::move(image); }
void KXUIButton::setBaseDown(std::unique_ptr<UIBaseRect> frame) { baseDown_ = std::move(frame); }

void KXUIButton::setTouchPressed(bool pressed) {
    // endPress and onExit may both end the same press; the second call then leaves the label
    // alone.
    if (pressed == touchPressed_) return;
    touchPressed_ = pressed;
    if (label_) label_->setString(pressed && !downText_.empty() ? downText_ : look_.text);
}

void KXUIButton::copyTo(engine::Node* target) const {
    if (auto* const copy = dynamic_cast<KXUIButton*>(target)) {
        copy->look_ = look_;
        // Each button owns its pictures and frames, so the copy gets its own. Where this button
        // has none, the copy keeps what it had.
        if (imgTextUp_) copy->imgTextUp_ = imgTextUp_->copy();
        if (imgTextDown_) copy->imgTextDown_ = imgTextDown_->copy();
        if (baseDown_) copy->baseDown_ = baseDown_->copy();

        engine::TextStyle style =
            twoColourText(look_.font.getName(), look_.font.getSize(), look_.unfocusTextColor, look_.textBorderColor);
        style.box = getContentSize();
        style.vAlign = engine::VAlign::Center;
        // The size has to be set before setLabel, which anchors the label to the copy. The text
        // box is as large as the button, so C_C makes the two coincide.
        copy->setSize(getWidth(), getHeigh());
        copy->setLabel(engine::Label::create(look_.text, style), C_C);
    }
    copyNode(target);
}

// ---- Presses ----

void KXUIButton::onTouchBegan(const UETouchEvent* event) {
    if (getBtnTouchEffect()) {
        if (getEnableBtnDownScale()) shrink();
        if (pressPicture_.lay(*this, getLayerRect(), kPressPictureTag)) pressPicture_.shrink();
    }
    setTouchPressed(true);
    // A press starts inside. onTouchMoved compares with this and reports changes only.
    touchIn_ = true;
    if (buttonOutEndListener_) buttonOutEndListener_->buttonBeginInside(getName(), event);
}

bool KXUIButton::isInside(const UETouchEvent& event) const {
    // The button may be shrunk now. Measuring at rest keeps its edges from moving inwards under
    // the finger.
    const KXPoint touch = touchAtRest(event);
    if (includeBounds(touch.x, touch.y)) return true;
    // With a height of 50 and judgeOffsetY_ at 20, a y of 69 counts as inside and 70 doesn't;
    // below 0 the limit is -20, also excluded.
    return touch.y < 0 ? touch.y > -judgeOffsetY_ : touch.y < getHeigh() + judgeOffsetY_;
}

void KXUIButton::onTouchMoved(const UETouchEvent* event) {
    const bool inside = isInside(*event);
    // In this mode the listener isn't told of moves: leaving the button ends the press.
    if (cancelOpen_) {
        if (!inside) cancelTouch();
        return;
    }
    if (!buttonOutEndListener_ || inside == touchIn_) return;
    touchIn_ = inside;
    if (inside)
        buttonOutEndListener_->buttonBeginInside(getName(), event);
    else
        buttonOutEndListener_->buttonBeginOutside(getName(), event);
}

void KXUIButton::onTouchEnded(const UETouchEvent*) {
    endPress();
    playUISound(getSoundIn() >= 1 ? getSoundIn() : kClickSound);
    engine::Director::get().touches().skipTouchEffect();
}

void KXUIButton::on_ccTouchForceCancel() {
    endPress();
    KXUIEComponent::on_ccTouchForceCancel();
}

void KXUIButton::endPress() {
    setTouchPressed(false);
    growBack();
    pressPicture_.springAway();
}

void KXUIButton::onExit() {
    // No time is left for an animation, so the picture goes at once; the base class puts the scale
    // back.
    pressPicture_.remove();
    setTouchPressed(false);
    KXUIEComponent::onExit();
}

// ---- Drawing ----

void KXUIButton::render(KXGraphics* graphics) {
    const float width = getWidth(), height = getHeigh();
    // A disabled button with its own disabled frame shows that even during a press; without one
    // the pressed form wins.
    if (touchPressed_ && (isEnable() || !disableLayout_)) {
        if (baseDown_) baseDown_->render(graphics, 0, 0, width, height);
        return renderPicture(graphics, imgTextDown_.get());
    }
    UIBaseRect* const frame = !isEnable() && disableLayout_ ? disableLayout_.get() : getLayerRect();
    if (frame) frame->render(graphics, 0, 0, width, height);
    if (isEnable()) return renderPicture(graphics, imgTextUp_.get());
    const float opacity = graphics->getOpacity();
    graphics->setDrawColor(0.5f, 0.5f, 0.5f, opacity);
    renderPicture(graphics, imgTextUp_.get());
    // Back to white, or what is drawn next could be darkened too. The frame was drawn before the
    // grey was set, so only the picture has it.
    graphics->setDrawColor(1, 1, 1, opacity);
}

void KXUIButton::renderPicture(KXGraphics* graphics, const UIBaseImage* image) const {
    if (!image) return;
    image->renderAnchor(graphics, static_cast<float>(look_.imageOffsetX), static_cast<float>(look_.imageOffsetY),
                        getWidth(), getHeigh(), look_.imageAnchor);
}
