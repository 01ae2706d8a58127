#include "Classes/ui/text/combox_text_input_area.h"

#include <algorithm>

#include "kxtek/ui/scroll_node.h"

// The listener may close the panel: whatever tells it holds the scroll node too.

ComboxTextInputArea::ComboxTextInputArea(int width, int height, KXUIScrollNode* scroll)
    : TextInputAreaUI(width, height), scrollNode_(scroll) {}

ComboxTextInputArea* ComboxTextInputArea::node(int width, int height, KXUIScrollNode* scroll) {
    auto* const area = engine::autoreleased(new ComboxTextInputArea(width, height, scroll));
    scroll->addComponent(area);
    scroll->setHorizontalScroll(false);
    scroll->setVerticalScroll(true);
    scroll->setElasticity(true);
    scroll->setShowSideBar(false);
    return area;
}

// ---- Text ----

void ComboxTextInputArea::setString(const std::string& text) {
    TextInputAreaUI::setString(text);
    growWithText(0);
}

void ComboxTextInputArea::insertText(const char* text, int length) {
    const engine::HeldFamily family(this);
    TextInputAreaUI::insertText(text, length);
    // After the return key the new line has no height of its own yet.
    const bool newLine = length > 0 && text[0] == '\n';
    TextLayer* const layer = getTextLayer();
    growWithText(newLine ? layer->getHeight() / static_cast<float>(std::max(layer->getLineCount(), 1)) : 0);
}

void ComboxTextInputArea::deleteBackward() {
    const engine::HeldFamily family(this);
    TextInputAreaUI::deleteBackward();
    growWithText(0);
}

void ComboxTextInputArea::textinputControlWillOk(const char* text, int length) {
    setString({text, static_cast<std::size_t>(length)});
    if (inputListener) inputListener->textChange();
}

void ComboxTextInputArea::growWithText(float extra) {
    const float height = std::max(getTextLayer()->getContentHeight(), scrollNode_->getContentSize().height);
    setSize(scrollNode_->getWidth(), static_cast<u16>(height + extra));
    resetBounds();
}

void ComboxTextInputArea::resetBounds() {
    scrollNode_->resetBounds();
    scrollNode_->setCameraAt(getContentSize().width / 2, 0, /*center=*/true);
}

// ---- Touches ----

engine::Node* ComboxTextInputArea::on_ccTouchBegan(engine::Touch* touch) {
    touchBeginning_ = true;
    engine::Node* const holder = TextInputAreaUI::on_ccTouchBegan(touch);
    touchBeginning_ = false;
    return holder;
}

void ComboxTextInputArea::onTouchEnded(const UETouchEvent*) {
    if (scrollNode_->getMoving()) return;
    TextInputAreaUI::onFocused();
    resetBounds();
}

void ComboxTextInputArea::onLostFocus() {
    if (!touchBeginning_) TextInputAreaUI::onLostFocus();
}
