/*
 * Shows a content node and swaps it for a selected or an effect node by switching visibility. A
 * touch that begins inside starts a press; moving too far, a cancel or the end of the touch closes
 * it through endPress. Only a press still open when the finger lifts inside counts as a tap, which
 * selects the item, calls its handler and fires its action, in this order.
 */
#include "Classes/ui/list/ui_list_base_item.h"

#include <cmath>

#include "engine/base/log.h"

UIListBaseItem* UIListBaseItem::getListItem(engine::Node* node, const engine::Point& pro, bool noFlip) {
    auto* const item = engine::autoreleased(new UIListBaseItem);
    item->initNode(node, pro, noFlip);
    return item;
}

void UIListBaseItem::initNode(engine::Node* node, const engine::Point& pro, bool noFlip) {
    // init() reads the content, pro_ and noFlip_, so they are set before it runs.
    contentNode_ = node ? node : engine::Node::create();
    pro_ = pro;
    noFlip_ = noFlip;
    init();
}

bool UIListBaseItem::init() {
    setClipBounds(false);
    // The item is as large as its content until setTouchSize gives it another size.
    setContentSize(contentNode_->getContentSize());
    contentNode_->setAnchorPoint(pro_);
    contentNode_->setPosition({getContentSize().width / 2, getContentSize().height / 2});
    if (!noFlip_) contentNode_->setScaleY(-1);
    addChild(contentNode_.get());
    return true;
}

/// Whole points keep texts sharp.
engine::Point UIListBaseItem::proPosition() const {
    const engine::Size& size = getContentSize();
    // What is turned over stands on its anchor from the other side.
    return {std::trunc(size.width * pro_.x), std::trunc(size.height * (noFlip_ ? pro_.y : 1 - pro_.y))};
}

void UIListBaseItem::setTouchSize(const engine::Size& size) {
    // Fractions are cut off, and both sides have to fit into 16 bits. The size goes first, since
    // proPosition() works from it.
    setSize(static_cast<u16>(size.width), static_cast<u16>(size.height));
    contentNode_->setPosition(proPosition());
}

void UIListBaseItem::setSelectedNode(engine::Node* node, bool keepContent, int offsetX, int offsetY) {
    keepContentWhenSelected_ = keepContent;
    selectedOffset_ = {static_cast<float>(offsetX), static_cast<float>(offsetY)};
    addHidden(selectedNode_, node);
}

void UIListBaseItem::setEffectNode(engine::Node* node) { addHidden(effectNode_, node); }

void UIListBaseItem::addHidden(engine::Ref<engine::Node>& place, engine::Node* node) {
    // The former node leaves the item before its reference is overwritten.
    if (place) place->removeFromParent();
    place = node;
    if (!node) return;
    node->setVisible(false);
    addChild(node);
}

void UIListBaseItem::setSelected(bool selected, bool withEffect) {
    if (selectedNode_) {
        selectedNode_->setVisible(selected);
        // Placed anew at each call, so a size or share that changed since then counts.
        selectedNode_->setPosition(selectedOffset_ + proPosition());
        showContent(selected);
    }
    // Comes last, as the listener it calls may remove the item.
    UIListItem::setSelected(selected, withEffect);
}

void UIListBaseItem::showContent(bool itemSelected) {
    // The content hides only when the item is selected, has a node to show instead, and isn't told
    // to keep the content.
    contentNode_->setVisible(!itemSelected || !selectedNode_ || keepContentWhenSelected_);
}

// ---- Touches ----

void UIListBaseItem::onTouchBegan(const UETouchEvent* event) {
    if (!includeBounds(event->localPoint.x, event->localPoint.y)) return;
    engine::logDebug("touch ok");
    touchDown_ = true;
    // Kept in world space: in a list that scrolls with the finger, the point within the item would
    // hardly change.
    touchStartWorld_ = convertToWorldSpace(event->localPoint);
    if (!effectNode_) return;
    effectNode_->setVisible(true);
    effectNode_->setAnchorPoint(contentNode_->getAnchorPoint());
    if (!noFlip_) effectNode_->setScaleY(-1);
    effectNode_->setPosition(selectedOffset_ + proPosition());
    contentNode_->setVisible(false);
}

void UIListBaseItem::onTouchMoved(const UETouchEvent* event) {
    constexpr float kTolerance = 21;
    const engine::Point way = convertToWorldSpace(event->localPoint) - touchStartWorld_;
    // Each axis counts by itself: a way of (20, 20) is still a tap, one of (21, 0) is not.
    if (std::abs(way.x) >= kTolerance || std::abs(way.y) >= kTolerance) endPress();
}

void UIListBaseItem::onTouchEnded(const UETouchEvent* event) {
    // Worked out before endPress(), which clears touchDown_.
    const bool tapped = touchDown_ && includeBounds(event->localPoint.x, event->localPoint.y);
    endPress();
    if (!tapped) return;
    // Stored before the selection, so that whoever hears of it can already read the point.
    setItemTouchPoint(event->localPoint);
    setSelected(true, /*withEffect=*/true);
    activate();
    doAction();
}

void UIListBaseItem::endPress() {
    // Does its work once per press: after a move has ended it, the end of the touch finds
    // touchDown_ false and changes nothing.
    if (!std::exchange(touchDown_, false) || !effectNode_) return;
    effectNode_->setVisible(false);
    showContent(selected());
}
