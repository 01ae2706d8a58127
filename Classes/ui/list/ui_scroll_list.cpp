/*
 * Stacks an up button, the list and a down button in a scroll pane, and turns pages on button taps
 * or when the player scrolls past the end. Answers, successful page turns and removed rows lead to
 * updateButton, which lays the stack out anew from the page index and the current heights. The
 * panel has to forward its widget events to onTouchInUE for the buttons to work.
 */
#include "Classes/ui/list/ui_scroll_list.h"

#include <cmath>

#include "kxtek/layout/component.h"
#include "kxtek/ui/panel_container.h"

namespace {

// What stands in the scroll node, by tag.
constexpr int kUp = 1;
constexpr int kList = 2;
constexpr int kDown = 3;

constexpr const char* kUpName = "upbutton";
constexpr const char* kDownName = "downbutton";

/// Makes a button one of the list's.
KXUIEComponent* claimed(KXUIEComponent* button, const char* name, int tag) {
    if (!button) return nullptr;
    button->changeName(name);
    button->setTag(tag);
    button->setEnable(true);
    return button;
}

engine::Point below(const engine::Node& node) {
    return node.getPosition() + engine::Point{0, node.getContentSize().height};
}

}  // namespace

UIScrollList* UIScrollList::node(KXUIScrollNode* scrollNode) {
    auto* const list = engine::autoreleased(new UIScrollList);
    if (scrollNode) scrollNode->setDelegate(list);
    return list;
}

KXUIScrollNode* UIScrollList::scrollNode() const {
    return getScrollNodes().empty() ? nullptr : getScrollNodes().front();
}

// ---- Buttons ----

void UIScrollList::setButtonNode(KXUIEComponent* up, KXUIEComponent* down) {
    upButton_ = claimed(up, kUpName, kUp);
    downButton_ = claimed(down, kDownName, kDown);
}

bool UIScrollList::onTouchInUE(const std::string& widgetName, UIBaseComponent* /*widget*/) {
    if (widgetName == kUpName) prePage(/*select=*/true);
    if (widgetName == kDownName) nextPage(/*select=*/true);
    // Says whose tap it was, not whether a page was turned.
    return widgetName == kUpName || widgetName == kDownName;
}

void UIScrollList::updateButton(bool resetView) {
    KXUIScrollNode* const scroll = scrollNode();
    if (!scroll) return;
    // Stands where it belongs, or not at all.
    const auto put = [scroll](engine::Node* node, bool wanted, engine::Point place) {
        if (!node) return;
        // The button only leaves the pane: upButton_ and downButton_ still hold it, so a later
        // call can add it again.
        if (!wanted) return scroll->removeComponent(node, /*cleanup=*/true);
        node->setPosition(place);
        if (node->getParent() != scroll->getPanContainer()) scroll->addComponent(node);
    };
    const bool up = buttonVisible_ && getPageIndex() > 0;
    // With five pages, index 4 is the last and gets no down button; a page count of 0 gives none
    // either.
    const bool down = buttonVisible_ && getPageMax() != 0 && getPageIndex() != getPageMax() - 1;
    put(upButton_.get(), up, {});
    setTag(kList);
    // The list has to be placed before the down button, whose place is measured from it. An up
    // button 60 high puts the list at y 60, and a list 400 high then puts the down button at 460.
    put(this, true, up && upButton_ ? below(*upButton_) : engine::Point());
    put(downButton_.get(), down, below(*this));
    scroll->resetBounds();
    if (resetView) scroll->setCameraAt(0, 0, /*center=*/false);
}

// ---- Pages ----

void UIScrollList::onRequestSuccess(int count, int startPage, int pageMax, bool reset) {
    UIBufferList::onRequestSuccess(count, startPage, pageMax, reset);
    updateButton(/*resetView=*/true);
}

bool UIScrollList::nextPage(bool select) {
    const engine::Ref<UIScrollList> self(this);
    if (!UIBufferList::nextPage(select)) return false;
    updateButton(/*resetView=*/true);
    return true;
}

bool UIScrollList::prePage(bool select) {
    const engine::Ref<UIScrollList> self(this);
    if (!UIBufferList::prePage(select)) return false;
    updateButton(/*resetView=*/true);
    return true;
}

bool UIScrollList::removeLineNode(int index) {
    const engine::Ref<UIScrollList> self(this);
    const float heightBefore = getContentSize().height;
    if (!removeHeld(index)) return false;
    updateButton(/*resetView=*/false);
    if (KXUIScrollNode* const scroll = scrollNode()) {
        // Moves the view up by what vanished, so the height had to be read before the removal.
        // From 500.6 to 440 the loss is 60 after truncation, and a window at y 200 goes to 140.
        const float gone = std::trunc(heightBefore) - getContentSize().height;
        scroll->setCameraAt(0, std::trunc(scroll->getWindowRect().y - gone), /*center=*/false);
    }
    if (getListLenInBufPage() == 0) reload();
    return true;
}

void UIScrollList::checkScrollNodeBound(KXUIScrollNode* /*scrollNode*/, int edge) {
    // The exchange runs only for edge 1, so other edges don't use up the pull. scrollNodeMove
    // makes the list ready for the next one.
    if (edge == 1 && !std::exchange(pullAnswered_, true)) nextPage(/*select=*/true);
}
