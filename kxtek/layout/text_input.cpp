/*
 * Builds a one-line input field from a layout element and passes reading and enabling on to it.
 * onParseEdit creates the inner field at the widget's full size; before that getText returns an
 * empty string and setEnable reaches only the component itself.
 */
#include "kxtek/layout/text_input.h"

#include "kxtek/layout/edit.h"
#include "kxtek/layout/reader.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/text/simple_text_input.h"

KXUITextInput::KXUITextInput() = default;
KXUITextInput::~KXUITextInput() = default;

void KXUITextInput::onParseEdit(KXUIEdit& edit, const XMLNode& element) {
    KXUIEComponent::onParseEdit(edit, element);
    const LayoutReader read(edit, element);
    std::string placeHolder;
    Color textColor;
    KXFont font = edit.getDefaultFont();
    bool isPassword = false;
    read("Text", placeHolder);
    read("textColor", textColor);
    read("isPassword", isPassword);
    read("is_readonly", isReadonly_);
    // Without a textFont in the layout the edit's default font stays. This comes before the size
    // is read, because the size of the chosen font goes into that call.
    if (!read.text("textFont").empty()) read("textFont", font);
    const int size = read.fontSize("textFontSize", font.getSize());

    textField_ = engine::Ref<SimpleTextInput>::adopt(new SimpleTextInput(placeHolder, font.getName(), size));
    textField_->setBaseRect(nullptr);
    textField_->setSize(getWidth(), getHeigh());
    textField_->setEnable(true);
    textField_->getTextField()->setColor(textColor.toRGB());
    textField_->getTextField()->setMaskMode(isPassword);
    addChild(textField_.get());
}

bool KXUITextInput::verifyNode(const engine::Node* node) const { return node == textField_.get(); }

std::string KXUITextInput::getText() const { return textField_ ? textField_->getText() : std::string(); }

void KXUITextInput::setEnable(bool enable, int priority, bool swallow) {
    KXUIEComponent::setEnable(enable, priority, swallow);
    // The inner field has an enabled state of its own, so the component's call alone would not
    // change it.
    if (textField_) textField_->setEnable(enable, priority, swallow);
}
