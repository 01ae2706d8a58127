/*
 * Builds picture buttons and lays a text node over them, which setText replaces whole instead of
 * changing it.
 */
#include "Classes/ui/list/ui_text_button.h"

#include "Classes/ui/text/kx_text_show.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/sprite.h"

UITextButton::~UITextButton() = default;

UITextButton* UITextButton::around(engine::Node* picture) {
    auto* const button = engine::autoreleased(new UITextButton);
    // The button is in the pool already, so one that fails here is freed without further steps.
    return button->createButtonWithCCNode(picture, nullptr) ? button : nullptr;
}

UITextButton* UITextButton::buttonWithSpriteFrameName(const std::string& frame) {
    return around(UIResourcesManage::spriteWithFrameName(frame));
}

UITextButton* UITextButton::buttonWithFile(const std::string& path) {
    return around(UIResourcesManage::spriteWithFile(path));
}

void UITextButton::setText(const std::string& text, int colour) {
    if (textNode_) textNode_->removeFromParent();
    textNode_ = nullptr;
    if (text.empty()) return;
    textNode_ = KXTextShow::node(getWidth(), 0, Color(0, 0, 0, 1));
    textNode_->setText(text, colour, TEXT_ANCHOR_CENTER);
    // Centred in height, which depends on the text set above: 20 high in a button 60 high gives y
    // 20.
    textNode_->setPosition(0, (getContentSize().height - textNode_->getContentSize().height) / 2);
    addChild(textNode_.get());
}
