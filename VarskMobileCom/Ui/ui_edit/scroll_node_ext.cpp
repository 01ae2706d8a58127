/*
 * Passes a list's touches on to a listener and turns a touch on a page button into a call for the
 * former or next page. The touch handlers run the base class first, then report the way from
 * touchOrigin_, which onTouchBegan sets. Callbacks must be in place before the buttons are made,
 * and the begin button before the items that stand below it.
 */
#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"

#include "VarskMobileCom/Ui/ui_edit/panel_container_ext.h"
#include "engine/nodes/label.h"

PanelContainer* UIScrollNodeExt::createPanelContainer() { return engine::autoreleased(new PanelContainerExt); }

// ---- Touches ----

void UIScrollNodeExt::onTouchBegan(const UETouchEvent* event) {
    KXUIScrollNode::onTouchBegan(event);
    touchOrigin_ = event->localPoint;
    if (touchListener_) touchListener_->scrollViewOnTouchBegan(this);
}

void UIScrollNodeExt::onTouchMoved(const UETouchEvent* event) {
    KXUIScrollNode::onTouchMoved(event);
    if (touchListener_) touchListener_->scrollViewOnTouchMoved(this, event->localPoint - touchOrigin_);
}

void UIScrollNodeExt::onTouchEnded(const UETouchEvent* event) {
    KXUIScrollNode::onTouchEnded(event);
    setOffet(event->localPoint - touchOrigin_);
}

void UIScrollNodeExt::setOffet(const KXPoint& way) {
    if (touchListener_) touchListener_->scrollViewOnTouchEnded(this, way);
}

// The base class finds the touched item first; only then can it be compared with the two buttons.
// The callback may remove items or let go of the target, so both are held before it runs.
// Forgetting the touched child afterwards keeps the rest of the touch from going to the button.
engine::Node* UIScrollNodeExt::on_ccTouchBegan(engine::Touch* touch) {
    const engine::HeldFamily family(this);
    engine::Node* const taker = KXUIScrollNode::on_ccTouchBegan(touch);
    const engine::Node* const item = taker ? getTouchedChild() : nullptr;
    if (!item) return taker;
    const PageCallBack callBack = item == beginButton_.get() ? pageUpCallBack_
                                  : item == endButton_.get() ? pageDownCallBack_
                                                             : nullptr;
    if (!callBack) return taker;
    const engine::Ref<engine::Object> target(pageButtonTarget_);
    (pageButtonTarget_->*callBack)(this);
    forgetTouchedChild();
    return taker;
}

// ---- Page buttons ----

void UIScrollNodeExt::setBeginButton(const std::string& text, float y) {
    if (pageUpCallBack_) beginButton_ = addPageButton(text, y, /*atBegin=*/true);
}

void UIScrollNodeExt::setEndButton(const std::string& text, float y) {
    if (pageDownCallBack_) endButton_ = addPageButton(text, y, /*atBegin=*/false);
}

engine::Ref<UIBaseComponent> UIScrollNodeExt::addPageButton(const std::string& text, float y, bool atBegin) {
    constexpr u16 kHeight = 50;
    auto button = engine::Ref<UIBaseComponent>::adopt(new UIBaseComponent(getWidth(), kHeight));
    button->setEnable(true);
    button->setPosition(0, y);
    engine::Label* const label = engine::Label::create(text, "Helvetica-Bold", 30);
    label->setColor({0, 255, 0});
    label->setUnderline(0x00FF00);
    label->setScaleY(-1);
    const float height = label->getContentSize().height;
    label->setPosition({static_cast<float>(getWidth()) / 2, atBegin ? kHeight - height / 2 : kHeight / 2.0f});
    button->addChild(label);
    // The override in this class would push the button down by the height of a begin button that
    // is already there, so the base class is called directly.
    KXUIScrollNode::addComponent(button.get());
    return button;
}

void UIScrollNodeExt::resetPageButton() {
    // Each member is null before its button is removed, while `gone` keeps the button alive until
    // the removal is done.
    for (engine::Ref<UIBaseComponent>* const button : {&beginButton_, &endButton_})
        if (const engine::Ref<UIBaseComponent> gone = std::exchange(*button, nullptr))
            removeComponent(gone.get(), /*cleanup=*/true);
}

void UIScrollNodeExt::addComponent(engine::Node* item) {
    // With a begin button 50 high, an item meant for y 10 lands at 60. Items added before the
    // button aren't moved.
    if (beginButton_) item->setPosition(item->getPosition() + engine::Point{0, beginButton_->getContentSize().height});
    KXUIScrollNode::addComponent(item);
}

void UIScrollNodeExt::removeAllComponent(bool cleanup) {
    // Cleared first, so that items added afterwards aren't shifted for a button that is gone.
    beginButton_ = endButton_ = nullptr;
    KXUIScrollNode::removeAllComponent(cleanup);
}

void UIScrollNodeExt::setPageViewRect(const KXRect& page, float scale) {
    // A page 300 wide at scale 1.5 takes 200 of the window.
    setPageRect({page.x, page.y, page.width / scale, page.height / scale});
    pageViewScale_ = scale;
}
