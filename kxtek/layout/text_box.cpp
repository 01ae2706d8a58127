/*
 * Builds a scrolling text widget from a layout element: onParseEdit reads the attributes, creates
 * the inner text box and hands the first text to setText, which can also be called later to
 * replace it. Colour, size and face stay in attribute_ after the parse, so a later text looks like
 * the first. Until the layout was read there is no inner box: setText drops its text and getText
 * returns an empty string.
 */
#include "kxtek/layout/text_box.h"

#include "kxtek/layout/edit.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/text/simple_text_box.h"

KXUITextBox::KXUITextBox() = default;
KXUITextBox::~KXUITextBox() = default;

void KXUITextBox::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    constexpr int kMargin = 3;
    constexpr int kOnePixel = 4;  // as TextLayer counts borders
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    std::string text;
    Color borderColor;
    int shadowX = 0, shadowY = 0;
    bool antialias = false;
    read("Text", text);
    read("textColor", attribute_.color);
    read("text_shadow_x", shadowX);
    read("text_shadow_y", shadowY);
    read("text_shadow_dcolor", borderColor);
    read("enable_antialiasing", antialias);
    attribute_.size = static_cast<float>(read.fontSize("text_size", edit.getDefaultFont().getSize()));
    attribute_.face = edit.getDefaultFont().getName();

    // The margin comes off once for each side: a widget 100 wide gets a box of 94, placed at 3.
    textBox_ = SimpleTextBox::node(getWidth() - 2 * kMargin, getHeigh() - 2 * kMargin);
    // Only the offsets 1 and 1 together give a border; 2 and 2, say, set none.
    if (shadowX == 1 && shadowY == 1) textBox_->getTextLayer()->setBorder(kOnePixel, borderColor);
    textBox_->getTextLayer()->setAntialias(antialias);
    textBox_->setEnable(true);
    textBox_->setPosition(kMargin, kMargin);
    // Needs both the new box and the finished attribute_.
    setText(text);
    addChild(textBox_.get());
}

bool KXUITextBox::verifyNode(const engine::Node* node) const { return node == textBox_.get(); }

void KXUITextBox::setText(const std::string& text) {
    if (!textBox_) return;
    textBox_->clearText();
    textBox_->appendText(AttributedString(StringConvert::utf8ToKXString(text), attribute_));
    textBox_->setViewPosY(0);  // the former one may have been dragged away
}

std::string KXUITextBox::getText() const {
    return textBox_ ? textBox_->getTextLayer()->getText().toString() : std::string();
}
