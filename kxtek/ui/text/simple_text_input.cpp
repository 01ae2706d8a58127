/*
 * Wraps a text field as a component: it places the field, lets it blink while there is typed text,
 * and passes the keyboard's coming and going to the stage and the listeners. The field reports
 * through its delegate calls and through keyboard notices, and both lead to the same detach step.
 * attached_ says whether the notices concern this input, and blinking_ mirrors whether blink_
 * runs.
 */
#include "kxtek/ui/text/simple_text_input.h"

#include <cmath>

#include "engine/run/action.h"
#include "kxtek/ui/stage.h"

// Every listener may close the panel that the input stands in: what tells them holds the input.

SimpleTextInput::SimpleTextInput(const std::string& placeHolder, const std::string& fontName, int fontSize)
    : UIBaseComponent(100, 100),
      field_(CCTextFieldTTFExt::textFieldWithPlaceHolder(placeHolder, fontName, static_cast<float>(fontSize))),
      blink_(engine::repeatForever(engine::sequence({engine::fadeOut(0.25f), engine::fadeIn(0.25f)}))) {
    field_->setNotifyCallBack([this](const KeyboardNotification& news) { notifyCallBack(news); });
    field_->setDelegate(this);
    field_->setScaleY(-1);
    placeField();
    addChild(field_.get());
}

SimpleTextInput::~SimpleTextInput() {
    // The field's ways back into this object are cut before it detaches, so no callback reaches an
    // input that is being destroyed.
    field_->setNotifyCallBack({});
    field_->setDelegate(nullptr);
    field_->detachWithIME();
}

void SimpleTextInput::onEnter() {
    UIBaseComponent::onEnter();
    placeField();
    // It also resets blinking_; left true, it would make the next setBlinking(true) do nothing.
    if (!blink_->getTarget()) setBlinking(false);  // the removal ended it, maybe when the text was faint
}

void SimpleTextInput::placeField() {
    const int x = getWidth() / 2, y = getHeigh() / 2;  // whole pixels keep the text sharp
    field_->setPosition({static_cast<float>(x), static_cast<float>(y)});
}

void SimpleTextInput::visit() {
    constexpr float kMargin = 6;
    const float excess = field_->getContentSize().width - getWidth();
    // Only a change between fitting and overflowing switches the clipping and puts the field back
    // in the middle.
    if (overflows_ != (excess > 0)) {
        overflows_ = !overflows_;
        setClipBounds(overflows_);
        placeField();
    }
    // Done on each visit, as the text may have grown. In an input 100 wide, a field of 140 has an
    // excess of 40 and goes to 30 - 6 = 24 instead of 50.
    if (overflows_) field_->setPosition({std::floor((getWidth() - excess) / 2 - kMargin), field_->getPosition().y});
    UIBaseComponent::visit();
}

void SimpleTextInput::setMaxCharCount(u16 count) {
    maxCharCount_ = count;
    field_->setMaxLength(count);
}

void SimpleTextInput::setBlinking(bool on) {
    if (on == blinking_) return;
    blinking_ = on;
    if (on) {
        field_->runAction(blink_.get());
    } else {
        field_->stopAction(blink_.get());
        // The action may stop halfway through a fade.
        field_->setOpacity(255);
    }
}

bool SimpleTextInput::onTextFieldAttachWithIME(engine::TextField*) {
    const engine::Ref<SimpleTextInput> self(this);
    attached_ = true;
    listeners_.attachWithIME(this);
    return false;
}

bool SimpleTextInput::onTextFieldDetachWithIME(engine::TextField*) {
    const engine::Ref<SimpleTextInput> self(this);
    // Cleared before anyone is told, so a notice that the keyboard hides, arriving meanwhile,
    // doesn't detach a second time.
    attached_ = false;
    setBlinking(false);
    if (UIStage* const stage = getUIStage()) stage->stopIMEInput(this);
    listeners_.detachWithIME(this);
    return false;
}

bool SimpleTextInput::onTextFieldInsertText(engine::TextField*, const char* text, int length) {
    setBlinking(true);
    // True when the field is full, except for a lone line feed, which passes at any length.
    return std::string_view(text, static_cast<std::size_t>(length)) != "\n" && field_->getCharCount() >= maxCharCount_;
}

bool SimpleTextInput::onTextFieldDeleteBackward(engine::TextField*, const char*, int length) {
    // The deleted piece is as long as the whole string, so nothing will be left to blink.
    const bool empties = static_cast<std::size_t>(length) == field_->getString().size();
    if (empties) setBlinking(false);
    return false;
}

void SimpleTextInput::callGetAtListener() {
    const engine::Ref<SimpleTextInput> self(this);
    listeners_.callAtListenerWithIME(this);
}

void SimpleTextInput::notifyCallBack(const KeyboardNotification& news) {
    if (!attached_) return;
    // The listeners may let go of the input here; after a hiding notice no member is touched any
    // more.
    if (news.type == KeyboardNotification::WillHide) onTextFieldDetachWithIME(field_.get());
    if (news.type != KeyboardNotification::WillShow) return;
    if (UIStage* const stage = getUIStage()) stage->startIMEInput(this, news.info);
}
