/*
 * Passes edits on to SimpleTextInputArea and then tells the listener, if there is one. The
 * listener comes last in each method, since it may close the panel that holds the area.
 */
#include "Classes/ui/text/text_input_area_ui.h"

TextInputAreaUI* TextInputAreaUI::node(int width, int height) {
    return engine::autoreleased(new TextInputAreaUI(width, height));
}

void TextInputAreaUI::setStyle(const Color& color, const std::string& fontName, int fontSize, TextAnchor anchor) {
    getTextLayer()->setAnchor(anchor);
    setTextStyle({color, static_cast<float>(fontSize), fontName, "", "", ""});
}

void TextInputAreaUI::setString(const std::string& text) {
    // Named with its class to get past the override below, which would tell the listener.
    SimpleTextInputArea::resetText(text.data(), static_cast<int>(text.size()));
}

void TextInputAreaUI::insertText(const char* text, int length) {
    SimpleTextInputArea::insertText(text, length);
    if (inputListener) inputListener->textChange();
}

void TextInputAreaUI::resetText(const char* text, int length) {
    SimpleTextInputArea::resetText(text, length);
    if (inputListener) inputListener->textChange();
}

void TextInputAreaUI::deleteBackward() {
    // Asked before deleting: taking the last character is still a change of text, and only the
    // next press counts as one in an empty area.
    if (getTextSize() > 0) {
        SimpleTextInputArea::deleteBackward();
        if (inputListener) inputListener->textChange();
    } else if (inputListener) {
        inputListener->doDeleteBackward();
    }
}
