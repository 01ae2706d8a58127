/*
 * Keeps a text area as tall as its text inside a scroll node, with the camera on the place being
 * edited. Edits go to the base class first and then through show, which measures, resizes and
 * scrolls in that order. A touch counts as a tap only if the scroll node isn't moving when it
 * ends.
 */
#include "Classes/ui/text/combox_text_input_area.h"

#include <algorithm>

#include "kxtek/base/saturate.h"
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
    show(0);
}

void ComboxTextInputArea::insertText(const char* text, int length) {
    const engine::HeldFamily family(this);
    TextInputAreaUI::insertText(text, length);
    showCaret();
}

void ComboxTextInputArea::deleteBackward() {
    const engine::HeldFamily family(this);
    TextInputAreaUI::deleteBackward();
    showCaret();
}

void ComboxTextInputArea::textinputControlWillOk(const char* text, int length) {
    // setString tells no listener, so it is told here, and last, as it may close the panel.
    setString({text, static_cast<std::size_t>(length)});
    if (inputListener) inputListener->textChange();
}

/// Fits the area to its text, and scrolls to this place in it.
void ComboxTextInputArea::show(float y) {
    const KXRect end = caret();  // behind a line feed it stands below the text
    const float textHeight = std::max(getTextLayer()->getContentHeight(), end.y + end.height);
    // At least as high as the view: in a view of 200, a text of 150 gives 200, and a caret that
    // ends at 230 gives 230. The bounds must follow the new size before the camera moves.
    setSize(scrollNode_->getWidth(), saturated<u16>(std::max(textHeight, scrollNode_->getContentSize().height)));
    scrollNode_->resetBounds();
    scrollNode_->setCameraAt(0, y, /*center=*/false);
}

// ---- Touches ----

engine::Node* ComboxTextInputArea::on_ccTouchBegan(engine::Touch* touch) {
    // onLostFocus ignores a loss of focus while this is set, so beginning a drag doesn't end the
    // typing.
    touchBeginning_ = true;
    engine::Node* const holder = TextInputAreaUI::on_ccTouchBegan(touch);
    touchBeginning_ = false;
    return holder;
}

void ComboxTextInputArea::onTouchEnded(const UETouchEvent*) {
    if (scrollNode_->getMoving()) return;
    // This class's own onFocused is empty, so the base one is called by name, once the touch
    // proves to be a tap.
    TextInputAreaUI::onFocused();
    showCaret();
}

void ComboxTextInputArea::onLostFocus() {
    if (!touchBeginning_) TextInputAreaUI::onLostFocus();
}
