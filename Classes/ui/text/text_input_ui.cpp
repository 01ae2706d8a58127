/*
 * Wraps a text field for panels: node builds it in the pool and gives it its size, and setStyle
 * may afterwards replace the placeholder, font, alignment and colour of the same field.
 */
#include "Classes/ui/text/text_input_ui.h"

#include "kxtek/base/saturate.h"
#include "kxtek/ui/base_rect.h"

TextInputUI::TextInputUI(const std::string& hint) : SimpleTextInput(hint, "Helvetica-Bold", 22) {}

TextInputUI* TextInputUI::node(const std::string& hint, const engine::Size& size) {
    auto* const input = engine::autoreleased(new TextInputUI(hint));
    input->initUI(size);
    return input;
}

void TextInputUI::initUI(const engine::Size& size) {
    setBaseRect(nullptr);
    setSize(saturated<u16>(size.width), saturated<u16>(size.height));
}

void TextInputUI::setStyle(const engine::Color3& color, const std::string& fontName, int fontSize,
                           engine::HAlign alignment, const std::string& placeholder) {
    // The field is laid out in the current content size, so initUI must have run before.
    getTextField()->initWithPlaceHolder(placeholder, getContentSize(), alignment, fontName,
                                        static_cast<float>(fontSize));
    getTextField()->setColor(color);
}
