#pragma once

#include "Classes/ui/text/text_input_area_ui.h"

class KXUIScrollNode;

/// A text area for long texts: it fills a scroll node and grows with its text. A tap opens the keyboard, a drag
/// scrolls, and whoever types sees the caret.
class ComboxTextInputArea : public TextInputAreaUI {
  public:
    /// The new area, in the scroll node.
    static ComboxTextInputArea* node(int width, int height, KXUIScrollNode* scroll);

    void setString(const std::string& text) override;
    void insertText(const char* text, int length) override;
    void deleteBackward() override;
    void textinputControlWillOk(const char* text, int length) override;

    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void onTouchEnded(const UETouchEvent* event) override;
    void onFocused() override {}
    void onLostFocus() override;

  private:
    ComboxTextInputArea(int width, int height, KXUIScrollNode* scroll);
    void show(float y);
    void showCaret() { show(caret().y); }

    KXUIScrollNode* scrollNode_;  // holds the area
    bool touchBeginning_ = false;
};
