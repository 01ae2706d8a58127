#pragma once

#include <string>

#include "engine/nodes/ime.h"
#include "engine/nodes/label.h"

namespace engine {

class TextField;

/// Asked about everything that happens to a text field: true forbids it.
class TextFieldDelegate {
  public:
    virtual bool onTextFieldAttachWithIME(TextField*) { return false; }
    virtual bool onTextFieldDetachWithIME(TextField*) { return false; }
    /// A return key comes as "\n"; allowed, it ends the input.
    virtual bool onTextFieldInsertText(TextField*, const char* /*text*/, int /*length*/) { return false; }
    virtual bool onTextFieldResetText(TextField*, const char* /*text*/, int /*length*/) { return false; }
    virtual bool onTextFieldDeleteBackward(TextField*, const char* /*deleted*/, int /*length*/) { return false; }
    /// An at sign was typed into the empty field while its switch was on.
    virtual void callGetAtListener() {}

  protected:
    ~TextFieldDelegate() = default;
};

/// One line that the player types. The string is the typed text; what is drawn may be the placeholder or asterisks.
/// It takes no touches: whoever owns it attaches it to the input method.
class TextField : public Label, public ImeDelegate {
  public:
    TextField() = default;
    static TextField* textFieldWithPlaceHolder(const std::string& placeHolder, const std::string& font, float size);
    static TextField* textFieldWithPlaceHolder(const std::string& placeHolder, const Size& dimensions, HAlign alignment,
                                               const std::string& font, float size);
    /// Also changes the look of a field in use: text, colours, limits and delegate stay.
    void initWithPlaceHolder(const std::string& placeHolder, const std::string& font, float size);
    void initWithPlaceHolder(const std::string& placeHolder, const Size& dimensions, HAlign alignment,
                             const std::string& font, float size);

    void setDelegate(TextFieldDelegate* delegate) { fieldDelegate_ = delegate; }  // not owned
    [[nodiscard]] TextFieldDelegate* getDelegate() const { return fieldDelegate_; }

    /// Not cut to the maximum length: that holds for typing.
    void setString(const std::string& text) override;
    const std::string& getString() const override { return typed_; }
    virtual void setPlaceHolder(const std::string& text);
    [[nodiscard]] const std::string& getPlaceHolder() const { return placeHolder_; }
    void setColor(const Color3& color) override;  // of the typed text
    const Color3& getColor() const override { return textColor_; }

    [[nodiscard]] int getCharCount() const;                         // UTF-8 characters, not bytes
    void setMaxLength(int characters) { maxLength_ = characters; }  // below 0: no limit, as at start
    void setMaskMode(bool on);                                      // one asterisk a character, for passwords
    [[nodiscard]] bool isMaskMode() const { return masked_; }
    void setKeyboardType(int type) { keyboardType_ = type; }  // for a native keyboard, as it is
    /// On: an at sign typed into the empty field is not text but a call.
    void setAtListenerState(bool on) { atListener_ = on; }

    bool attachWithIME() override;
    bool detachWithIME() override;
    bool canAttachWithIME() override;
    bool canDetachWithIME() override;
    void insertText(const char* text, int length) override;
    void resetText(const char* text, int length) override;
    void deleteBackward() override;
    const char* getContentText() override { return typed_.c_str(); }
    void setComposition(const std::string& text) override;
    bool isPassword() override { return masked_; }
    int keyboardType() override { return keyboardType_; }
    Rect caretRect() const override;

  private:
    void showText();
    bool mayInsert(const std::string& text);

    std::string typed_;
    std::string composition_;
    std::string placeHolder_;
    Color3 textColor_;
    Color3 placeHolderColor_{127, 127, 127};
    TextFieldDelegate* fieldDelegate_ = nullptr;
    int maxLength_ = -1;
    int keyboardType_ = 0;
    bool masked_ = false;
    bool atListener_ = false;
};

}  // namespace engine
