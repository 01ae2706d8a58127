/*
 * Keeps typed text, unfinished input and placeholder apart and puts together from them what the
 * label shows. Changes to these, to the colour or to the mask end in showText, so the label's own
 * string is only a picture of the state. Input arrives through the keyboard callbacks, where the
 * delegate is asked first and refuses by answering true. Methods that go on after such a question
 * hold a reference to the field meanwhile.
 */
#include "engine/nodes/text_field.h"

#include <algorithm>

#include "engine/base/utf8.h"

namespace engine {
namespace {

int charactersIn(const std::string& text) { return static_cast<int>(utf8::count(text)); }

}  // namespace

TextField* TextField::textFieldWithPlaceHolder(const std::string& placeHolder, const std::string& font, float size) {
    return textFieldWithPlaceHolder(placeHolder, {}, HAlign::Center, font, size);
}

TextField* TextField::textFieldWithPlaceHolder(const std::string& placeHolder, const Size& dimensions, HAlign alignment,
                                               const std::string& font, float size) {
    auto* const field = autoreleased(new TextField);
    field->initWithPlaceHolder(placeHolder, dimensions, alignment, font, size);
    return field;
}

void TextField::initWithPlaceHolder(const std::string& placeHolder, const std::string& font, float size) {
    initWithPlaceHolder(placeHolder, {}, HAlign::Center, font, size);
}

void TextField::initWithPlaceHolder(const std::string& placeHolder, const Size& dimensions, HAlign alignment,
                                    const std::string& font, float size) {
    TextStyle style;
    style.font = font;
    style.size = size;
    style.box = dimensions;
    style.hAlign = alignment;
    style.vAlign = VAlign::Center;
    setStyle(style);
    setPlaceHolder(placeHolder);
}

// The base class is named in both calls: the field's own setColor and setString come back here and
// would never end.
void TextField::showText() {
    std::string text = typed_ + composition_;
    // One star for a character, not for a byte, so the mask is as long as the text that it hides.
    if (masked_) text.assign(static_cast<std::size_t>(charactersIn(text)), '*');
    Label::setColor(text.empty() ? placeHolderColor_ : textColor_);
    Label::setString(text.empty() ? placeHolder_ : text);
}

// Takes the text as it is; the length limit applies only to what insertText adds.
void TextField::setString(const std::string& text) {
    typed_ = text;
    showText();
}

void TextField::setPlaceHolder(const std::string& text) {
    placeHolder_ = text;
    showText();
}

void TextField::setColor(const Color3& color) {
    textColor_ = color;
    showText();
}

void TextField::setMaskMode(bool on) {
    masked_ = on;
    showText();
}

void TextField::setComposition(const std::string& text) {
    composition_ = text;
    showText();
}

int TextField::getCharCount() const { return charactersIn(typed_); }

// The delegate may close the panel that we stand in, from any of its answers.

bool TextField::attachWithIME() {
    const Ref<TextField> self(this);
    // The keyboard changes only after the base class has agreed; a refusal leaves it as it was.
    if (!ImeDelegate::attachWithIME()) return false;
    ImeDispatcher::get().setKeyboardState(true, this, typed_, /*multiLine=*/false);
    return true;
}

bool TextField::detachWithIME() {
    const Ref<TextField> self(this);
    if (!ImeDelegate::detachWithIME()) return false;
    ImeDispatcher::get().setKeyboardState(false, this, "", /*multiLine=*/false);
    // Unfinished input is dropped, not added to the typed text.
    setComposition("");
    return true;
}

bool TextField::canAttachWithIME() { return !fieldDelegate_ || !fieldDelegate_->onTextFieldAttachWithIME(this); }

bool TextField::canDetachWithIME() { return !fieldDelegate_ || !fieldDelegate_->onTextFieldDetachWithIME(this); }

void TextField::insertText(const char* text, int length) {
    if (length <= 0) return;
    const Ref<TextField> self(this);
    const std::string all(text, static_cast<std::size_t>(length));
    // The arriving text takes the place of the unfinished one, which would otherwise be shown
    // beside it.
    if (!composition_.empty()) setComposition("");
    // An "@" as the very first input goes to the listener in place of the text, and editing ends.
    if (atListener_ && typed_.empty() && all == "@") {
        if (fieldDelegate_) fieldDelegate_->callGetAtListener();
        detachWithIME();
        return;
    }
    // Only the first line counts: "ab\ncd" adds "ab", then the line break asks to end the input,
    // and "cd" is lost.
    const std::size_t lineEnd = all.find('\n');
    const std::string line = all.substr(0, lineEnd);
    if (!line.empty() && mayInsert(line)) {
        // Counted after the delegate's answer, which may have changed the typed text. With a limit
        // of 10 and 8 characters typed, a line of 5 adds its first 2. Text already over the limit
        // gives a negative room, taken as 0. A negative limit means none.
        const int room = maxLength_ < 0 ? charactersIn(line) : maxLength_ - getCharCount();
        setString(typed_ + std::string(utf8::firstCharacters(line, static_cast<std::size_t>(std::max(room, 0)))));
    }
    if (lineEnd != std::string::npos && mayInsert("\n")) detachWithIME();
}

// The delegate sees the whole line, before the limit cuts it.
bool TextField::mayInsert(const std::string& text) {
    return !fieldDelegate_ || !fieldDelegate_->onTextFieldInsertText(this, text.c_str(), static_cast<int>(text.size()));
}

// Replaces the typed text with the first line of the new one. Length 0 clears it, and a negative
// length is ignored.
void TextField::resetText(const char* text, int length) {
    if (length < 0) return;
    const Ref<TextField> self(this);
    if (fieldDelegate_ && fieldDelegate_->onTextFieldResetText(this, text, length)) return;
    const std::string all(text, static_cast<std::size_t>(length));
    setString(all.substr(0, all.find('\n')));
}

void TextField::deleteBackward() {
    if (typed_.empty()) return;
    const Ref<TextField> self(this);
    // Removes a whole character, which can be several bytes. The copy keeps the delegate's pointer
    // good even if its answer changes the typed text, and the start is looked up again afterwards
    // for the same reason.
    const std::string last = typed_.substr(utf8::startOfLastCharacter(typed_));
    if (fieldDelegate_ && fieldDelegate_->onTextFieldDeleteBackward(this, last.c_str(), static_cast<int>(last.size())))
        return;
    setString(typed_.substr(0, utf8::startOfLastCharacter(typed_)));
}

// Works out where the shown text ends, in world coordinates, as a strip one unit wide and as high
// as the box.
Rect TextField::caretRect() const {
    const Size box = getContentSize();
    TextStyle free = getStyle();
    // Without a box the text is measured at its natural width.
    free.box = {};
    const bool placeHolderShown = typed_.empty() && composition_.empty();
    // The label's string has the mask and the unfinished input in it, so the caret follows what is
    // seen. Over a placeholder it stands where typing will begin.
    const float width = placeHolderShown ? 0 : measureText(Label::getString(), free).width;
    const float spare = std::max(box.width - width, 0.0f);
    // In a box 200 wide, text of 60 leaves 140 to spare: the caret stands at 60 when aligned left,
    // at 130 centred and at 200 on the right. Text wider than the box leaves nothing to spare and
    // counts from the left edge.
    const float left = getStyle().hAlign == HAlign::Left ? 0 : getStyle().hAlign == HAlign::Right ? spare : spare / 2;
    return nodeToWorldTransform().apply(Rect(left + width, 0, 1, box.height));
}

}  // namespace engine
