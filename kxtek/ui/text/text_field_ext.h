#pragma once

#include <functional>
#include <string>

#include "engine/nodes/text_field.h"

/// A keyboard on its way, as a text field is told.
struct KeyboardNotification {
    enum Type { WillShow = 0, WillHide = 2, DidHide = 3 };
    const engine::KeyboardInfo& info;
    Type type;
};

/// The one-line text field with a call for keyboard news. It also takes the text of a native editor.
class CCTextFieldTTFExt : public engine::TextField {
  public:
    // In the pool.
    static CCTextFieldTTFExt* textFieldWithPlaceHolder(const std::string& placeHolder, const std::string& font,
                                                       float size);
    static CCTextFieldTTFExt* textFieldWithPlaceHolder(const std::string& placeHolder, const engine::Size& dimensions,
                                                       engine::HAlign alignment, const std::string& font, float size);

    using NotifyCallBack = std::function<void(const KeyboardNotification&)>;
    void setNotifyCallBack(NotifyCallBack call) { notify_ = std::move(call); }

    void keyboardWillShow(const engine::KeyboardInfo& info) override { notify(info, KeyboardNotification::WillShow); }
    void keyboardWillHide(const engine::KeyboardInfo& info) override { notify(info, KeyboardNotification::WillHide); }
    void keyboardDidHide(const engine::KeyboardInfo& info) override { notify(info, KeyboardNotification::DidHide); }
    void textinputControlWillOk(const char* text, int length) override { resetText(text, length); }
    void textinputControlWillClose(const char*, int) override { detachWithIME(); }

  private:
    void notify(const engine::KeyboardInfo& info, KeyboardNotification::Type type) const;

    NotifyCallBack notify_;
};
