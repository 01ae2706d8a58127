/*
 * Passes the host's keyboard events to the one delegate that holds the input method, and drops
 * them when nobody does. Holding the input method and having the keyboard open are separate
 * states: attaching and detaching change only the first, setKeyboardState only the second.
 */
#include "engine/nodes/ime.h"

namespace engine {

ImeDelegate::~ImeDelegate() {
    ImeDispatcher& ime = ImeDispatcher::get();
    // Written directly instead of through detachWithIME, so canDetachWithIME has no say and no
    // pointer to a dead delegate remains.
    if (ime.delegate_ == this) ime.delegate_ = nullptr;
    ime.setKeyboardState(false, this, "", /*multiLine=*/false);
}

bool ImeDelegate::attachWithIME() {
    ImeDispatcher& ime = ImeDispatcher::get();
    if (ime.delegate_ == this) return true;
    // The holder leaves before this object is asked, so a refusal on the next line leaves nobody
    // attached.
    if (ime.delegate_ && !ime.delegate_->detachWithIME()) return false;
    if (!canAttachWithIME()) return false;
    ime.delegate_ = this;
    return true;
}

bool ImeDelegate::detachWithIME() {
    ImeDispatcher& ime = ImeDispatcher::get();
    if (ime.delegate_ != this || !canDetachWithIME()) return false;
    // Checked again because canDetachWithIME is virtual and may itself have changed the holder.
    if (ime.delegate_ == this) ime.delegate_ = nullptr;
    return true;
}

ImeDispatcher& ImeDispatcher::get() {
    static auto* const dispatcher = new ImeDispatcher;  // delegates die until the very end
    return *dispatcher;
}

void ImeDispatcher::setKeyboardState(bool open, ImeDelegate* delegate, const std::string& text, bool multiLine) {
    if (open)
        keyboard_ = {delegate, text, multiLine};
    else if (keyboard_.delegate == delegate)
        keyboard_ = {};
}

void ImeDispatcher::insertText(const std::string& text) {
    if (delegate_) delegate_->insertText(text.c_str(), static_cast<int>(text.size()));
}

void ImeDispatcher::deleteBackward() {
    if (delegate_) delegate_->deleteBackward();
}

void ImeDispatcher::setComposition(const std::string& text) {
    if (delegate_) delegate_->setComposition(text);
}

void ImeDispatcher::keyboardWillShow(const KeyboardInfo& info) {
    if (delegate_) delegate_->keyboardWillShow(info);
}

void ImeDispatcher::keyboardWillHide(const KeyboardInfo& info) {
    if (delegate_) delegate_->keyboardWillHide(info);
}

void ImeDispatcher::keyboardDidHide(const KeyboardInfo& info) {
    if (delegate_) delegate_->keyboardDidHide(info);
}

Rect ImeDispatcher::caretRect() const { return delegate_ ? delegate_->caretRect() : Rect(); }

}  // namespace engine
