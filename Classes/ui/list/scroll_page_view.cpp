/*
 * Puts two scroll panes of the same layout into one clipping canvas and lets them take turns as
 * the shown page. A pull past an end locks the shown list, starts a timer and tells the page
 * listener. The listener fills the hidden list and calls NextPage(), which swaps the panes and
 * slides one in and the other out; giveBack() ends the wait without a page. The hidden list must
 * be filled before NextPage(), as the swap changes which list each getter answers.
 * SetScrollDirection() comes after it, since it hangs the signs on the items of the list now
 * shown.
 */
#include "Classes/ui/list/scroll_page_view.h"

#include <algorithm>
#include <cmath>

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/canvas.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_pan.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"

namespace {

constexpr float kSlideSeconds = 0.5f;
constexpr float kAnswerSeconds = 10;  // as long as the game blocks the screen for an answer
constexpr float kPageButtonHeight = 50;

// The signs that there is more, by tag: on the first item and on the last.
constexpr int kMoreBefore = -100;
constexpr int kMoreAfter = -200;

// Null when the pane's view is of another class. create() checks this once for the given pane; the
// other callers use the answer unchecked.
UIScrollNodeExt* listOf(const UIEScrollPan& pane) { return dynamic_cast<UIScrollNodeExt*>(pane.getUIScrollView()); }

// A sign that is already there is only shown again, so `place` counts just for a new one. It lies
// in the item's own space and moves with the item.
void showSign(engine::Node& item, int tag, engine::Point place) {
    if (engine::Node* const sign = item.getChildByTag(tag)) return sign->setVisible(true);
    engine::Sprite* const sign = UIResourcesManage::spriteWithFile("res://uiimage/2.png");
    if (!sign) return;
    sign->runAction(engine::repeatForever(engine::rotateBy(2, 360)));
    sign->setScale(0.5f);
    sign->setPosition(place);
    item.addChild(sign, 0, tag);
}

void hideSign(const engine::Node& item, int tag) {
    if (engine::Node* const sign = item.getChildByTag(tag)) sign->setVisible(false);
}

}  // namespace

ScrollPageView* ScrollPageView::create(UIEScrollPan* pane) {
    if (!pane || !pane->getParent() || !listOf(*pane)) return nullptr;
    return engine::autoreleased(new ScrollPageView(*pane));
}

// currentPane_ holds the pane from the start, so it survives being taken out of its old parent.
// The canvas is made from the pane before that pane moves to 0, 0, and the second pane after it.
// This node becomes a child of the canvas and so lives as long as the canvas keeps it.
ScrollPageView::ScrollPageView(UIEScrollPan& pane)
    : currentPane_(&pane), nextPane_(engine::Ref<UIEScrollPan>::adopt(new UIEScrollPanExt)) {
    const auto canvas = engine::Ref<KXUICanvasExt>::adopt(new KXUICanvasExt);
    pane.copyTo(canvas.get());
    pane.getParent()->addChild(canvas.get());
    pane.removeFromParent(/*cleanup=*/false);
    pane.setPosition(0, 0);
    canvas->addChild(&pane);
    pane.copyTo(nextPane_.get());
    nextPane_->setVisible(false);
    canvas->addChild(nextPane_.get());
    canvas->setClipBounds(true);
    for (UIScrollNodeExt* const list : {getCurrencyPageView(), getNextPageView()}) {
        list->setPageButtonCallBack(this, &ScrollPageView::viewPageButtonUpCallBack,
                                    &ScrollPageView::viewPageButtonDownCallBack);
        list->setTouchListener(this);
    }
    canvas->addChild(this);
}

ScrollPageView::~ScrollPageView() {
    // The panes can outlive this node. Their running actions hold a callback with `this`, and
    // their lists point to it as listener, so all of that is cut here.
    for (const auto& pane : {currentPane_, nextPane_}) {
        pane->stopAllActions();
        listOf(*pane)->setPageButtonCallBack<ScrollPageView>(nullptr, nullptr, nullptr);
        listOf(*pane)->setTouchListener(nullptr);
    }
}

UIScrollNodeExt* ScrollPageView::getCurrencyPageView() const { return listOf(*currentPane_); }
UIScrollNodeExt* ScrollPageView::getNextPageView() const { return listOf(*nextPane_); }

// ---- The pull ----

void ScrollPageView::scrollViewOnTouchMoved(UIScrollNodeExt* /*list*/, const KXPoint& way) { lastDragY_ = way.y; }

void ScrollPageView::scrollViewOnTouchEnded(UIScrollNodeExt* list, const KXPoint& way) {
    const KXRect window = list->getScrollRect();
    // With a window 400 high, `far` is 80: the list must stand more than 80 above its start to ask
    // for the former page. The next page goes by the finger's way instead, and one touch asks for
    // one page at most.
    const float far = window.height / 5;
    if (canPageUp_ && window.y < -far) {
        // Where the list waits: at 400 high, a last drag of 200 gives -133.3 with goTop_ on, as a
        // third of the height is the limit, and -80 with it off.
        const float top = goTop_ ? -std::min(lastDragY_, window.height / 3) : -far;
        hold(*list);
        if (!list->getBeginButton()) list->setBeginButton("", top);
        list->setCameraAt(0, top, /*center=*/false);
        tell("PageUp");
    } else if (canPageDown_ && way.y < -far && list->getBottomEdge() < 0) {
        hold(*list);
        // For a list 1000 high and `far` 80 the button starts at 1030, so that its 50 end 80 below
        // the former end. The height is read again for the camera once the button is there.
        if (!list->getEndButton()) list->setEndButton("", list->getLocalBounds().height + far - kPageButtonHeight);
        list->setCameraAt(0, list->getLocalBounds().height, /*center=*/false);
        tell("PageDown");
    }
}

void ScrollPageView::tell(const char* event) {
    if (pageListener_) pageListener_->OnPageEvent(this, event);
}

// Stops the list before the caller places its camera. From here on NextPage(), giveBack() or the
// timer must end the wait; without a listener only the timer is left.
void ScrollPageView::hold(UIScrollNodeExt& list) {
    list.cancelInertiaMoving(/*force=*/true, /*elastic=*/false);
    list.setEnable(false);
    list.setElasticity(false);
    scheduleOnce(&ScrollPageView::giveUp, kAnswerSeconds);
}

void ScrollPageView::giveBack() {
    unschedule(&ScrollPageView::giveUp);
    UIScrollNodeExt& list = *getCurrencyPageView();
    list.resetPageButton();
    list.setEnable(true);
    list.setElasticity(true);
    list.cancelInertiaMoving(/*force=*/true, /*elastic=*/true);
}

// ---- The page ----

bool ScrollPageView::NextPage(bool forward) {
    // giveUp() works on the current list, so it must be off before the panes change places.
    unschedule(&ScrollPageView::giveUp);
    std::swap(currentPane_, nextPane_);
    UIEScrollPan &shown = *currentPane_, &former = *nextPane_;
    // Ends a slide that is still under way, with its callback, before either pane gets a new one.
    shown.stopAllActions();
    former.stopAllActions();

    const float height = former.getContentSize().height;
    // For a height of 400 this is 320 forward and -320 backward: the new page starts there and the
    // former one moves the same way off.
    const float way = std::trunc(height * 4 / 5) * (forward ? 1.0f : -1.0f);
    lastDragY_ = std::min(lastDragY_, height / 3);
    const float seconds = isAnim_ ? kSlideSeconds : 0;
    shown.setPosition(0, goTop_ ? lastDragY_ : way);
    // Without animation the same sequence runs in 0 seconds, so callbackFinishMove() still comes
    // and frees the list.
    shown.runAction(engine::sequence({engine::show(), engine::moveTo(seconds, {}),
                                      engine::callWithNode([this](engine::Node* pane) { callbackFinishMove(pane); })}));
    former.runAction(engine::sequence({engine::moveBy(seconds, {0, -way}), engine::hide()}));

    // The last item of the former page is its page button.
    const Children& left = listOf(former)->getComponents();
    if (forward && left.size() >= 2) hideSign(*left[left.size() - 2], kMoreAfter);
    if (!forward && !left.empty()) hideSign(*left.front(), kMoreBefore);
    UIScrollNodeExt& list = *listOf(shown);
    // Going back, the player enters the page at its end, next to the items just left.
    if (!forward) list.setCameraAt(0, list.getBottomEdge(), /*center=*/false);
    // No touches during the slide; callbackFinishMove() allows them again. Elasticity is set
    // because hold() may have turned it off when this pane was last shown.
    list.setEnable(false);
    list.setElasticity(true);
    return true;
}

void ScrollPageView::callbackFinishMove(engine::Node* node) {
    if (const auto* const pane = dynamic_cast<UIEScrollPan*>(node)) listOf(*pane)->setEnable(true);
    if (pageListener_) pageListener_->UpdateUIState();
}

// ---- The signs ----

void ScrollPageView::SetScrollDirection(bool canPageUp, bool canPageDown) {
    canPageUp_ = canPageUp;
    canPageDown_ = canPageDown;
    UpdateUpDownSprite();
}

void ScrollPageView::UpdateUpDownSprite() {
    UIScrollNodeExt& list = *getCurrencyPageView();
    const Children& items = list.getComponents();
    if (items.empty()) return;
    const KXRect& window = list.getScrollRect();
    const float far = window.height / 10;
    engine::Node &first = *items.front(), &last = *items.back();
    // In a window 400 high the signs stand 40 above the first item and 40 below the last. A single
    // item can carry both, as their tags differ.
    if (canPageUp_) showSign(first, kMoreBefore, {window.width / 2, -far});
    if (canPageDown_) showSign(last, kMoreAfter, {window.width / 2, far + last.getContentSize().height});
}
