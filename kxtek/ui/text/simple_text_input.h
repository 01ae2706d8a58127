#pragma once

#include <string>

#include "kxtek/ui/base_component.h"
#include "kxtek/ui/text/ime_listener.h"
#include "kxtek/ui/text/text_field_ext.h"

/// One line that the player types: a component around a text field. The focus opens the keyboard and its loss closes
/// it. The text blinks while it is typed.
class SimpleTextInput : public UIBaseComponent, public engine::TextFieldDelegate {
  public:
    /// 100 x 100 at first; the field stands in the middle.
    SimpleTextInput(const std::string& placeHolder, const std::string& fontName, int fontSize);
    ~SimpleTextInput() override;

    [[nodiscard]] std::string getText() const { return field_->getString(); }
    /// Lives as long as the input. Colour, password mode and the like are set there.
    [[nodiscard]] CCTextFieldTTFExt* getTextField() const { return field_.get(); }
    virtual void setMaxCharCount(u16 count);
    /// On: an at sign typed into the empty input calls the listeners and closes the keyboard.
    void setAtListenerState(bool on) { field_->setAtListenerState(on); }

    // Not owned; told of the keyboard and of the at sign.
    virtual void addIMEListener(IMEListener* listener) { listeners_.addIMEListener(listener); }
    virtual void removeIMEListener(IMEListener* listener) { listeners_.removeIMEListener(listener); }

    void onEnter() override;
    /// Of a text that is too long it shows the end.
    void visit() override;
    void onFocused() override { field_->attachWithIME(); }
    void onLostFocus() override { field_->detachWithIME(); }

    bool onTextFieldAttachWithIME(engine::TextField* field) override;
    bool onTextFieldDetachWithIME(engine::TextField* field) override;
    bool onTextFieldInsertText(engine::TextField* field, const char* text, int length) override;
    bool onTextFieldDeleteBackward(engine::TextField* field, const char* deleted, int length) override;
    void callGetAtListener() override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] virtual u16 getMaxCharCount() const { return maxCharCount_; }

  private:
    void notifyCallBack(const KeyboardNotification& notification);
    void placeField();
    void setBlinking(bool on);

    IMEListenerDispatcher listeners_;
    engine::Ref<CCTextFieldTTFExt> field_;
    engine::Ref<engine::Action> blink_;
    u16 maxCharCount_ = 65535;
    bool blinking_ = false;
    bool overflows_ = false;
    bool attached_ = false;
};
