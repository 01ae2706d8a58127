#pragma once

#include <string>

#include "engine/nodes/ime.h"
#include "kxtek/ui/base_component.h"
#include "kxtek/ui/text/ime_listener.h"
#include "kxtek/ui/text/text_layer.h"

/// Several lines that the player types, in one style, with a caret behind the last character, which stays in sight. The
/// focus opens the keyboard, or a native editor, and its loss closes it.
class SimpleTextInputArea : public UIBaseComponent, public engine::ImeDelegate {
  public:
    SimpleTextInputArea(int width, int height);
    static SimpleTextInputArea* node(int width, int height);  // in the pool

    void setSize(u16 width, u16 height) override;
    /// Of the text that is there too.
    virtual void setTextStyle(const TextAttribute& style);
    [[nodiscard]] virtual TextLayer* getTextLayer() { return &layer_; }
    /// The most characters that typing leaves; -1, as at start, for no limit.
    virtual void SetMaxCount(int count) { maxCount_ = count; }
    [[nodiscard]] virtual int getMaxCount() const { return maxCount_; }

    // Not owned; told of the keyboard.
    virtual void addIMEListener(IMEListener* listener) { listeners_.addIMEListener(listener); }
    virtual void removeIMEListener(IMEListener* listener) { listeners_.removeIMEListener(listener); }

    void onFocused() override { attachWithIME(); }
    void onLostFocus() override { detachWithIME(); }
    void render(KXGraphics* graphics) override;

    // What the input method calls.
    bool attachWithIME() override;
    bool detachWithIME() override;
    bool canAttachWithIME() override;
    bool canDetachWithIME() override;
    void keyboardWillShow(const engine::KeyboardInfo& info) override;
    void textinputControlWillOk(const char* text, int length) override { resetText(text, length); }
    void textinputControlWillClose(const char*, int) override { detachWithIME(); }
    int returnKeyType() override { return 0; }
    /// Takes what stands before the first line feed, and that one. Text beyond the limit is refused as a whole.
    void insertText(const char* text, int length) override;
    void resetText(const char* text, int length) override;
    void deleteBackward() override;
    /// Valid until the next call.
    const char* getContentText() override;
    [[nodiscard]] engine::Rect caretRect() const override;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] virtual const TextAttribute& getTextAttribute() const { return style_; }

  protected:
    [[nodiscard]] KXRect caret() const;  // in the text

  private:
    [[nodiscard]] float hiddenAbove() const;
    void cutToMaxCount();

    IMEListenerDispatcher listeners_;
    TextLayer layer_;
    TextAttribute style_;
    std::string contentText_;
    float caretPhase_ = 0;
    int maxCount_ = -1;
    bool attached_ = false;
};
