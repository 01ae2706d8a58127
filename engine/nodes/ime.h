#pragma once

#include <string>

#include "engine/base/geometry.h"

namespace engine {

/// Where an on-screen keyboard covers the view, in world points; empty for a real one.
struct KeyboardInfo {
    Rect area;
    float duration = 0;  // of its movement, in seconds
};

/// Takes what the player types while it holds the input method; one object at a time does. Texts are UTF-8.
class ImeDelegate {
  public:
    /// Takes the input method; its present holder leaves it first. False when one of the two refuses.
    virtual bool attachWithIME();
    /// False when this object doesn't hold the input method or refuses.
    virtual bool detachWithIME();

    virtual void keyboardWillShow(const KeyboardInfo&) {}
    virtual void keyboardWillHide(const KeyboardInfo&) {}
    virtual void keyboardDidHide(const KeyboardInfo&) {}
    // A native editor was left, with its whole text.
    virtual void textinputControlWillOk(const char* /*text*/, int /*length*/) {}
    virtual void textinputControlWillClose(const char* /*text*/, int /*length*/) {}
    virtual void textinputControlWillCancel(const char* /*text*/, int /*length*/) {}
    virtual int returnKeyType() { return 9; }
    virtual bool isPassword() { return false; }
    virtual int keyboardType() { return 0; }

    virtual bool canAttachWithIME() { return true; }
    virtual bool canDetachWithIME() { return true; }
    virtual void insertText(const char* /*text*/, int /*length*/) {}  // the return key is "\n"
    virtual void resetText(const char* /*text*/, int /*length*/) {}
    virtual void deleteBackward() {}
    virtual const char* getContentText() { return ""; }
    /// What is being composed and not yet typed; empty at its end.
    virtual void setComposition(const std::string& /*text*/) {}
    /// Where the next character goes, in world points: the candidates are shown there.
    [[nodiscard]] virtual Rect caretRect() const { return {}; }

  protected:
    ImeDelegate() = default;
    ~ImeDelegate();  // gives the input method up without a question
};

/// Stands between the host's keyboard and the object that holds the input method. GL thread.
class ImeDispatcher {
  public:
    static ImeDispatcher& get();

    [[nodiscard]] ImeDelegate* delegate() const { return delegate_; }  // null when nobody types

    /// Shows or hides the keyboard for a delegate. A native editor starts with the text; the return key ends a text
    /// of one line. Closing does nothing when the keyboard has been opened for another one since.
    void setKeyboardState(bool open, ImeDelegate* delegate, const std::string& text, bool multiLine);
    struct Keyboard {
        ImeDelegate* delegate = nullptr;  // null: closed
        std::string text;
        bool multiLine = false;
    };
    [[nodiscard]] const Keyboard& keyboard() const { return keyboard_; }

    // For the host: what the player does. It starts and ends its text input as isKeyboardOpen() says, once a frame.
    [[nodiscard]] bool isKeyboardOpen() const { return keyboard_.delegate != nullptr; }
    void insertText(const std::string& text);
    void deleteBackward();
    void setComposition(const std::string& text);
    void keyboardWillShow(const KeyboardInfo& info);
    void keyboardWillHide(const KeyboardInfo& info);
    void keyboardDidHide(const KeyboardInfo& info);
    [[nodiscard]] Rect caretRect() const;
    /// The tab key. Set by whoever knows which fields belong together; null at first.
    static inline void (*goToNextField)() = nullptr;

  private:
    friend class ImeDelegate;
    ImeDelegate* delegate_ = nullptr;
    Keyboard keyboard_;
};

}  // namespace engine
