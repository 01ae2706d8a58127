#pragma once

#include <string>

#include "kxtek/ui/text/simple_text_input_area.h"

/// Hears what the player does in a text area. It may close the area's panel.
class TextInputUIListener {
  public:
    virtual void textChange() {}        // the area has the new text
    virtual void doDeleteBackward() {}  // in an empty area

  protected:
    ~TextInputUIListener() = default;
};

/// The lines that players type in panels.
class TextInputAreaUI : public SimpleTextInputArea {
  public:
    static TextInputAreaUI* node(int width, int height);  // in the pool

    /// Not owned; null for none.
    TextInputUIListener* inputListener = nullptr;

    void setStyle(const Color& color, const std::string& fontName, int fontSize, TextAnchor anchor);
    void setTextSize(int characters) { SetMaxCount(characters); }  // the most there can be; -1 for no limit
    [[nodiscard]] int getTextSize() { return getTextLayer()->getTextLength(); }  // how many there are
    /// What is too long is cut. The listener isn't told.
    virtual void setString(const std::string& text);
    [[nodiscard]] std::string getString() { return getTextLayer()->getText().toString(); }

    void insertText(const char* text, int length) override;
    void resetText(const char* text, int length) override;
    void deleteBackward() override;

    // Only kept: nothing in the game calls this.
    void setPoint(int, int) {}

  protected:
    using SimpleTextInputArea::SimpleTextInputArea;
};
