/*
 * Scrolls a container of items behind a window, by finger, by inertia or by program. Touch
 * handlers and setters change window_, target_ and state_; visit advances the movement by one step
 * a frame and then puts the container at the negative window position. A drag goes from Touched to
 * Inertia or, with pages, to Gliding. Inertia may pass into SpringingBack, and both ways end in
 * Complete, which tells the listeners and returns to Idle. An item gets the touch as well until
 * scrolling begins and cancels it.
 */
#include "kxtek/ui/scroll_node.h"

#include <algorithm>
#include <cmath>

#include "engine/base/message_box.h"
#include "engine/run/director.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/util_tool.h"
#include "kxtek/ui/base_rect.h"
#include "kxtek/ui/panel_container.h"
#include "kxtek/ui/stage.h"

namespace {

// The numbers by which callers name an axis. Other values belong to neither axis.
constexpr short kHorizontal = 1;
constexpr short kVertical = 2;
constexpr float kBarWidth = 8;

std::unique_ptr<UIBaseRect> plainBar() {
    return UIBaseRect::createWithColor({0.87f, 0.84f, 0.78f, 1}, {0.5f, 0.5f, 0.5f, 1});
}

int beyondRange(float place, float length, float rangeStart, float rangeLength) {
    // A window of 100 at 250 in a range from 0 to 300 ends at 350 and gives 1; one that starts
    // before the range gives -1, even if it is too long as well.
    if (place < rangeStart) return -1;
    return place + length > rangeStart + rangeLength ? 1 : 0;
}

/// Where the last page begins that holds content.
float lastPageStart(float page, float usedStart, float usedLength) {
    // The 1 taken off keeps an exact fit from adding an empty page: with pages of 100, content of
    // 250 gives 200, and content of 200 gives 100.
    return page > 0 ? std::floor(std::max(0.0f, usedStart + usedLength - 1) / page) * page : 0;
}

}  // namespace

KXUIScrollNode::KXUIScrollNode(u16 width, u16 height)
    : UIBaseComponent(width, height),
      verticalBar_(plainBar()),
      horizontalBar_(plainBar()),
      window_(0, 0, width, height),
      target_(window_),
      pageRect_(window_),
      targetPosition_{window_.width / 2, window_.height / 2} {
    setBaseRect(nullptr);
    setClipBounds(true);
}

// Takes the node out of its delegate's list, so the delegate keeps no pointer to a node that is
// gone.
KXUIScrollNode::~KXUIScrollNode() { KXUIScrollNode::setDelegate(nullptr); }

// Each setDelegate(nullptr) removes its node from the list, which is what ends the loop.
UIScrollNodeDelegate::~UIScrollNodeDelegate() {
    while (!scrollNodes_.empty()) scrollNodes_.back()->setDelegate(nullptr);
}

void KXUIScrollNode::setDelegate(UIScrollNodeDelegate* delegate) {
    // Removed before it is added: the same delegate set twice still has the node once.
    if (delegate_) std::erase(delegate_->scrollNodes_, this);
    delegate_ = delegate;
    if (delegate) delegate->scrollNodes_.push_back(this);
}

void KXUIScrollNode::setContentSize(const engine::Size& size) {
    UIBaseComponent::setContentSize(size);
    // The page follows the window as long as both have the same size; a page size of its own
    // stays. This has to be compared before window_ changes.
    if (pageRect_.width == window_.width && pageRect_.height == window_.height) {
        pageRect_.width = size.width;
        pageRect_.height = size.height;
    }
    window_.width = size.width;
    window_.height = size.height;
    // The container's range is at least as large as this node, so it must be measured again before
    // the target is limited to it.
    resetBounds();
    target_ = getTargetViewRect();
}

void KXUIScrollNode::setSupportNativeAlpha(bool on) {
    UIBaseComponent::setSupportNativeAlpha(on);
    getPanContainer()->setSupportNativeAlpha(on);
}

// A divisor in processElasticity. At 1 the window reaches its target in one step, and larger
// values make it slower.
void KXUIScrollNode::setSpringTime(float frames) { springTime_ = std::max(1.0f, frames); }

// Divides the age of the bars in drawSlider, so it must not be zero.
void KXUIScrollNode::setScrollDisappearTime(float frames) { scrollDisappearTime_ = std::max(1.0f, frames); }

// Multiplied into the velocity each frame; more than 1 would make the movement faster and faster.
void KXUIScrollNode::setAcce(float factor) { acce_ = std::min(1.0f, factor); }

// The window height is divided by it to limit how far a drag may pull.
void KXUIScrollNode::setNumGoToTop(int parts) { numGoToTop_ = std::max(1, parts); }

// ---- Items ----

PanelContainer* KXUIScrollNode::createPanelContainer() { return engine::autoreleased(new PanelContainer); }

PanelContainer* KXUIScrollNode::getPanContainer() {
    if (!container_) {
        // container_ has to be set before addChild, which accepts no other node. The container
        // finds its scroll node through its parent, so its bounds are reset once it has one.
        container_ = createPanelContainer();
        addChild(container_.get());
        container_->resetBounds();
    }
    return container_.get();
}

void KXUIScrollNode::addChild(engine::Node* child, int zOrder, int tag) {
    // Items go through addComponent into the container; as direct children they wouldn't scroll.
    if (child != container_.get()) return engine::assertionFailed("kxtek/KXUIScrollView", __func__, __LINE__);
    UIBaseComponent::addChild(child, zOrder, tag);
}

void KXUIScrollNode::addComponent(engine::Node* item) {
    getPanContainer()->addChild(item);
    resetBounds();
}

void KXUIScrollNode::removeComponent(engine::Node* item, bool cleanup) {
    // The item must not receive the rest of a touch once it is removed.
    if (touchedChild_ == item) forgetTouchedChild();
    getPanContainer()->removeChild(item, cleanup);
    resetBounds();
}

void KXUIScrollNode::removeComponentByTag(int tag, bool cleanup) { removeComponent(getComponentByTag(tag), cleanup); }

void KXUIScrollNode::removeAllComponent(bool cleanup) {
    forgetTouchedChild();
    getPanContainer()->removeAllChildren(cleanup);
}

void KXUIScrollNode::clearContainder() {
    forgetTouchedChild();
    removeAllChildren(/*cleanup=*/true);
    // The next call that needs a container makes a new, empty one, even a mere question for the
    // bounds.
    container_ = nullptr;
}

unsigned KXUIScrollNode::getComponentCount() { return static_cast<unsigned>(getComponents().size()); }

const engine::Node::Children& KXUIScrollNode::getComponents() { return getPanContainer()->getChildren(); }

engine::Node* KXUIScrollNode::getComponentByTag(int tag) { return getPanContainer()->getChildByTag(tag); }

void KXUIScrollNode::resetBounds() { getPanContainer()->resetBounds(); }

const KXRect& KXUIScrollNode::getLocalBounds() { return getPanContainer()->getBounds(); }

const KXRect& KXUIScrollNode::getUsedLocalBounds() { return getPanContainer()->getUsedBounds(); }

// ---- The window ----

float KXUIScrollNode::getTopEdge() { return window_.y - getLocalBounds().y; }

// The edges tell how much content lies beyond the window on that side, and are negative while it
// is pulled past the end. With a range of 0 to 500 and a window of 200 at 120, 120 lies before it
// and 180 after.
float KXUIScrollNode::getLeftEdge() { return window_.x - getLocalBounds().x; }

float KXUIScrollNode::getBottomEdge() { return getLocalBounds().height - window_.height - getTopEdge(); }

float KXUIScrollNode::getRightEdge() { return getLocalBounds().width - window_.width - getLeftEdge(); }

void KXUIScrollNode::setCameraAt(float x, float y, bool center) {
    window_.x = center ? x - window_.width / 2 : x;
    window_.y = center ? y - window_.height / 2 : y;
    // Both are set, so no movement is left over that would carry the window away again.
    window_ = target_ = getTargetViewRect();
    if (state_ == State::Touched) {  // the finger goes on from the new place
        // If the finger was scrolling, a state other than Idle makes processTouchDown finish that
        // movement and tell the listeners. A finger that only rested starts again silently.
        state_ = moving_ ? State::Inertia : State::Idle;
        processTouchDown(dragAnchor_);
    }
    setContainerPositon();
}

void KXUIScrollNode::setCameraAt(const engine::Node* item, int axis) {
    // A running movement would otherwise go on from the new place. Without elasticity the window
    // jumps to its target first.
    cancelInertiaMoving(/*force=*/true, /*elastic=*/false);
    // The item's own origin, not its middle, is brought to the middle of the window. The other
    // axis keeps its place.
    const KXPoint place = getPanContainer()->convertToNodeSpace(item->convertToWorldSpace({}));
    setCameraAt(axis == kHorizontal ? place.x - window_.width / 2 : window_.x,
                axis == kVertical ? place.y - window_.height / 2 : window_.y, /*center=*/false);
}

bool KXUIScrollNode::cancelInertiaMoving(bool force, bool elastic) {
    if (!force && state_ != State::Touched) return false;
    // A spring or glide already knows its target, so a page turn that is cut short still ends on
    // its page.
    if (state_ != State::SpringingBack && state_ != State::Gliding) target_ = getTargetViewRect();
    if (!elastic) window_ = target_;
    // Complete isn't handled here: the next visit moves the container and tells the listeners.
    state_ = elastic ? State::SpringingBack : State::Complete;
    moving_ = false;
    return true;
}

float KXUIScrollNode::getViewAngle() const {
    const float x = targetPosition_.x - window_.x - window_.width / 2;
    const float y = targetPosition_.y - window_.y - window_.height / 2;
    // Degrees clockwise from straight up, with y pointing down: a target above the middle of the
    // window gives 0, one to the right 90, one to the left 270.
    const float angle = UtilTool::radian2Degree(std::atan2(x, -y));
    return angle < 0 ? angle + 360 : angle;
}

/// The last page may reach beyond the end of the content.
KXRect KXUIScrollNode::getTargetViewRect() {
    const KXRect &bounds = getLocalBounds(), &used = getUsedLocalBounds();
    const auto intoRange = [this](float place, float start, float end, float lastPage) {
        // The upper limit is never below the start, as std::clamp requires, even if the range is
        // shorter than the window. With content of 250, a window and pages of 100, the end is 150,
        // but aligned pages allow 200.
        return std::clamp(place, start, std::max({start, end, alignPage_ ? lastPage : end}));
    };
    KXRect view = window_;
    if (horizontalScroll_)
        view.x = intoRange(view.x, bounds.x, bounds.x + bounds.width - view.width,
                           lastPageStart(pageRect_.width, used.x, used.width));
    if (verticalScroll_)
        view.y = intoRange(view.y, bounds.y, bounds.y + bounds.height - view.height,
                           lastPageStart(pageRect_.height, used.y, used.height));
    return view;
}

int KXUIScrollNode::testScrollInViewX() {
    const KXRect& bounds = getLocalBounds();
    return beyondRange(window_.x, window_.width, bounds.x, bounds.width);
}

int KXUIScrollNode::testScrollInViewY() {
    const KXRect& bounds = getLocalBounds();
    const int edge = beyondRange(window_.y, window_.height, bounds.y, bounds.height);
    // The delegate hears the result of each test, 0 included.
    if (delegate_) delegate_->checkScrollNodeBound(this, edge);
    return edge;
}

void KXUIScrollNode::setContainerPositon() {
    const KXPoint place{horizontalScroll_ ? -window_.x : 0, verticalScroll_ ? -window_.y : 0};
    // Held because the delegate may replace the container during its call.
    const engine::Ref<PanelContainer> container = getPanContainer();
    const KXPoint way = place - container->getPosition();
    // The delegate hears of real changes only, and before the container moves.
    if (way == KXPoint{}) return;
    if (delegate_) delegate_->scrollNodeMoving(this, way.x, way.y);
    container->setPosition(place);
}

// ---- Touches ----

void KXUIScrollNode::onEnter() {
    UIBaseComponent::onEnter();
    setEnable(true, -255, /*swallow=*/false);
    resetBounds();
    setContainerPositon();
}

void KXUIScrollNode::onExit() {
    setEnable(false);
    // The item is dropped without a cancel call; cancelTouchedChild is the one that tells it.
    forgetTouchedChild();
    UIBaseComponent::onExit();
}

engine::Node* KXUIScrollNode::on_ccTouchBegan(engine::Touch* touch) {
    if (!takesPartInTouch()) return UIBaseComponent::on_ccTouchBegan(touch);
    const UETouchEvent event = UETouchEvent::fromTouchEvent(this, touch);
    if (!doCacheTouch(event)) return nullptr;
    if (engine::Director::get().touches().isHoldingTouch(this)) return this;  // a second finger: it is refused
    // Comes before the item gets the touch: it may finish an old movement, whose listeners can
    // change the items.
    processTouchDown(event.localPoint);
    if (!swallowsTouches_) {
        engine::Node* const taker = UIBaseComponent::on_ccTouchBegan(touch);
        // The base class may return this node itself, which is no item to pass touches on to.
        touchedChild_ = taker == this ? nullptr : taker;
        itemTouch_ = touch;
    }
    tellBegan(event);
    return this;
}

void KXUIScrollNode::on_ccTouchMoved(engine::Touch* touch) {
    if (beginMoveTarget_ && beginMoveFunc_) (beginMoveTarget_->*beginMoveFunc_)(this);
    if (!takesPartInTouch()) return UIBaseComponent::on_ccTouchMoved(touch);
    // An item that has left the tree since the last touch gets no more of it.
    if (touchedChild_ && !touchedChild_->isDescendantOf(this)) forgetTouchedChild();
    if (state_ == State::Touched) {
        const UETouchEvent event = UETouchEvent::fromTouchEvent(this, touch);
        // Goes first, because the move that starts scrolling cancels the item, which then must not
        // get this move.
        processDownMove(event.localPoint);
        tellMoved(event);
    }
    const engine::HeldFamily family(touchedChild_.get());
    if (touchedChild_) touchedChild_->on_ccTouchMoved(touch);
}

void KXUIScrollNode::on_ccTouchEnded(engine::Touch* touch) {
    if (!takesPartInTouch()) return UIBaseComponent::on_ccTouchEnded(touch);
    const UETouchEvent event = UETouchEvent::fromTouchEvent(this, touch);
    if (state_ == State::Touched) processTouchUp(event.localPoint);
    tellEnded(event);
    // Taken out before it is called, so that whatever its handler sets off finds no touched item
    // here. If a page turn has cancelled it already, there is none.
    const engine::Ref<engine::Node> item = touchedChild_;
    forgetTouchedChild();
    const engine::HeldFamily family(item.get());
    if (item && item->isDescendantOf(this)) item->on_ccTouchEnded(touch);
}

void KXUIScrollNode::on_ccTouchForceCancel() {
    cancelTouchedChild();
    if (state_ != State::Touched) return;
    target_ = getTargetViewRect();
    // A window that was being dragged may stand outside the range and has to return; one that
    // wasn't moved can rest.
    state_ = moving_ ? State::SpringingBack : State::Idle;
    moving_ = false;
}

void KXUIScrollNode::forgetTouchedChild() {
    touchedChild_ = nullptr;
    itemTouch_ = nullptr;
    itemHeldSeconds_ = 0;
    setLongTap(false);
}

void KXUIScrollNode::cancelTouchedChild() {
    const engine::Ref<engine::Node> item = touchedChild_;
    forgetTouchedChild();
    const engine::HeldFamily family(item.get());
    if (item && item->isDescendantOf(this)) item->on_ccTouchForceCancel();
}

void KXUIScrollNode::processTouchDown(KXPoint point) {
    // A finger on a spring or glide doesn't stop it halfway: the window jumps to the target, and
    // the movement is completed at once.
    if (state_ == State::SpringingBack || state_ == State::Gliding) window_ = target_;
    if (state_ != State::Idle) {
        // The listeners hear of the end of the old movement before the new touch begins.
        processComplete();
        setContainerPositon();
    }
    lastTouchPoint_ = dragAnchor_ = point;
    velocity_ = {};
    windowAtTouchDown_ = {window_.x, window_.y};
    target_ = getTargetViewRect();
    state_ = State::Touched;
    moving_ = false;
}

void KXUIScrollNode::processDownMove(KXPoint point) {
    // The window moves against the finger: from y = 200 to 150 the way is 50, and the window goes
    // 50 further down the content. Axes that don't scroll add nothing to the threshold either.
    KXPoint way = dragAnchor_ - point;
    if (!horizontalScroll_) way.x = 0;
    if (!verticalScroll_) way.y = 0;
    const float length = distance(way, {});
    const bool starts = !moving_;
    // Below the threshold the touch still belongs to the item, and a carried item keeps it
    // altogether.
    if (starts && (length < moveThreshold_ || isItemCarried())) return;
    moving_ = true;
    // Tells processComplete that a finger caused this movement.
    completeByProgram_ = false;
    // Turns the page under the finger without waiting for its release. moving_ must be true by
    // now, or processTouchUp would take this for a tap.
    if (alignPage_ && pageByDistance_ && turnPageWhileDragging_ && length > pageDistance_) return processTouchUp(point);
    if (starts) {
        // The drag counts from here, so the window doesn't jump by the length of the threshold.
        dragAnchor_ = point;
        way = {};
        // When pages turn by distance, releaseToPage reports the movement once a page really
        // turns.
        if (delegate_ && !(alignPage_ && pageByDistance_)) delegate_->scrollNodeMove(this);
        cancelTouchedChild();
    }
    const float pull = window_.height / static_cast<float>(numGoToTop_);
    window_.x = horizontalScroll_ ? windowAtTouchDown_.x + way.x : 0;
    window_.y = verticalScroll_ ? windowAtTouchDown_.y + way.y : 0;
    // With a window height of 400 and 4 parts, one drag goes at most 100 down from where it began,
    // and up no further than -100.
    window_.y = std::min(std::max(window_.y, -pull), windowAtTouchDown_.y + pull);
    // The way since the last move event; inertia uses it as the step of one frame.
    velocity_ = lastTouchPoint_ - point;
    lastTouchPoint_ = point;
}

void KXUIScrollNode::processTouchUp(KXPoint point) {
    if (!moving_)
        state_ = State::Idle;
    else if (alignPage_ && !isOffContent())
        releaseToPage(point);
    else
        state_ = State::Inertia;
    moving_ = false;
}

/// Pulled off at a corner: there is no page to go to.
bool KXUIScrollNode::isOffContent() {
    const KXRect& used = getUsedLocalBounds();
    const auto isOff = [](float place, float start, float length) {
        // Uses the same end as lastPageStart: content of 300 counts as left behind after 299. Both
        // axes must scroll and be off for the caller to skip paging.
        return place < start || place > std::max(0.0f, start + length - 1);
    };
    return horizontalScroll_ && verticalScroll_ && isOff(window_.x, used.x, used.width) &&
           isOff(window_.y, used.y, used.height);
}

/// A long tap on an item picks it up. Later frames only move it.
void KXUIScrollNode::holdItem() {
    engine::Director& director = engine::Director::get();
    if (getLongTapSeconds() <= 0 || !touchedChild_ || !director.touches().isHoldingTouch(this)) return;
    // Called with each draw, so the time grows while the finger rests. forgetTouchedChild sets it
    // back to zero, also when scrolling begins.
    itemHeldSeconds_ += director.getFrameTime();
    if (itemHeldSeconds_ < getLongTapSeconds() || !touchedChild_->isDescendantOf(this)) return;
    setLongTap(true);
    auto* const item = dynamic_cast<UIBaseComponent*>(touchedChild_.get());
    if (!item || !item->isEnableDragDrop() || !item->tryStartDragDrop()) return;
    if (UIStage* const stage = item->getUIStage()) stage->startDragDrop(item, itemTouch_.get());
}

bool KXUIScrollNode::isItemCarried() const {
    const auto* const item = dynamic_cast<const UIBaseComponent*>(touchedChild_.get());
    const UIStage* const stage = item ? item->getUIStage() : nullptr;
    // While this is true, processDownMove doesn't start scrolling, and the finger moves the item
    // alone.
    return stage && stage->getDraggedObject() == item;
}

// ---- Movements ----

void KXUIScrollNode::visit() {
    // The steps below look at the state the frame began with, so a state set by one step is
    // handled in the next frame. The window is therefore drawn at its target before
    // processComplete reports the end.
    const State state = state_;
    // Content that got shorter takes the window along, or it would show nothing until it is touched.
    if (state == State::Idle && getTargetViewRect() != window_) setCameraAt(window_.x, window_.y, false);
    if (state == State::Inertia) processInertia();
    if (state == State::SpringingBack || state == State::Gliding) processElasticity();
    if (state == State::Complete) processComplete();
    if (state == State::Inertia || state == State::SpringingBack) framesSinceMovement_ = 0;
    if (state != State::Idle) {
        // Without elasticity the window stays within its range in each frame, during a drag too. A
        // glide is spared, as it is on its way to target_.
        if (!elasticity_ && state_ != State::Gliding) window_ = getTargetViewRect();
        // After all steps and before the drawing, so the items appear where this frame has put the
        // window.
        setContainerPositon();
    }
    UIBaseComponent::visit();
}

void KXUIScrollNode::processInertia() {
    if (acce_ > 0) {
        if (horizontalScroll_) window_.x += velocity_.x;
        if (verticalScroll_) window_.y += velocity_.y;
    }
    // A velocity of 20 with a factor of 0.9 gives steps of 20, 18, 16.2 and so on. With a factor
    // of 0 the movement ends in its first frame.
    velocity_ = velocity_ * acce_;
    const bool slow = std::abs(velocity_.x) < 0.1f && std::abs(velocity_.y) < 0.1f;
    const bool outside =
        (horizontalScroll_ && testScrollInViewX() != 0) || (verticalScroll_ && testScrollInViewY() != 0);
    // Inertia ends when it is slow on both axes or as soon as the window leaves the range on an
    // axis that scrolls.
    if (!slow && !outside) return;
    target_ = getTargetViewRect();
    state_ = elasticity_ ? State::SpringingBack : State::Complete;
}

void KXUIScrollNode::processElasticity() {
    const auto approach = [this](float& place, float target) {
        // Goes a fixed share of the rest each frame: from a gap of 100 with a spring time of 5,
        // steps of 20, 16, 12.8. Within 1 it jumps to the target, or the exact comparison below
        // might never hold.
        place = std::abs(target - place) < 1 ? target : place + (target - place) / springTime_;
    };
    if (window_.x == target_.x && window_.y == target_.y) {
        state_ = State::Complete;
        return;
    }
    framesSinceMovement_ = 0;
    approach(window_.x, target_.x);
    approach(window_.y, target_.y);
}

void KXUIScrollNode::processComplete() {
    // Set before the callbacks, so that one of them can start a new page turn, which setPageIndex
    // accepts only in Idle.
    state_ = State::Idle;
    currentPage_ = -1;
    if (delegate_) delegate_->scrollNodeMoveFinish(this);
    if (completeTarget_ && completeFunc_) (completeTarget_->*completeFunc_)(this);
    // Passed on as 1, or as 0 after a drag. It goes back to true, so a movement counts as the
    // program's unless processDownMove says otherwise.
    const std::intptr_t byProgram = std::exchange(completeByProgram_, true);
    if (completeTarget_ && completeFuncWithData_)
        (completeTarget_->*completeFuncWithData_)(this, reinterpret_cast<void*>(byProgram));
}

// ---- Pages ----

void KXUIScrollNode::setPageViewAttribute(bool byDistance, bool whileDragging, float distance) {
    pageByDistance_ = byDistance;
    turnPageWhileDragging_ = whileDragging;
    pageDistance_ = distance;
}

int KXUIScrollNode::getPageIndex(short axis) const {
    if (!alignPage_) return 0;
    // During a turn by setPageIndex this is the page it goes to; processComplete sets it back, and
    // then the window's place counts again.
    if (currentPage_ > 0) return currentPage_;
    return pageAt(axis, {window_.x, window_.y});
}

int KXUIScrollNode::getMaxPageNum(short axis) {
    if (!alignPage_ || window_.width <= 0 || window_.height <= 0) return 0;
    const KXRect& bounds = getLocalBounds();
    // Counts in window sizes, the rest as a full page: content of 250 in a window of 100 makes 3.
    if (axis == kHorizontal) return static_cast<int>(std::ceil(bounds.width / window_.width));
    return axis == kVertical ? static_cast<int>(std::ceil(bounds.height / window_.height)) : 0;
}

int KXUIScrollNode::getPageIndexWithNode(short axis, const engine::Node* node) {
    if (axis != kHorizontal && axis != kVertical) return -1;
    return pageAt(axis, getPanContainer()->convertToNodeSpace(node->convertToWorldSpace({})));
}

int KXUIScrollNode::pageAt(short axis, KXPoint place) const {
    // With pages of 100, a place at 250 is on page 2. A page without size gives 0.
    if (axis == kHorizontal && pageRect_.width > 0) return static_cast<int>(place.x / pageRect_.width);
    if (axis == kVertical && pageRect_.height > 0) return static_cast<int>(place.y / pageRect_.height);
    return 0;
}

void KXUIScrollNode::setPageIndex(short axis, short index, bool animate) {
    // A request during a touch or a movement is dropped, not queued.
    if (!alignPage_ || state_ != State::Idle) return;
    // Asked before currentPage_ changes, or the new index would be compared with itself.
    const bool turns = index != getPageIndex(axis);
    // The place on the other axis is 0 and force is set, so that axis goes back to its first page.
    target_ = getPageViewPort(/*force=*/true, axis == kHorizontal ? static_cast<float>(index) * pageRect_.width : 0,
                              axis == kVertical ? static_cast<float>(index) * pageRect_.height : 0);
    currentPage_ = index;
    state_ = animate ? State::Gliding : State::Complete;
    // The container follows in the next visit, which also calls the listeners.
    if (!animate) window_ = target_;
    if (animate && turns && pageByDistance_ && delegate_) delegate_->scrollNodeMove(this);
}

int KXUIScrollNode::setPageIndex(const engine::Node* node, bool animate) {
    if (!alignPage_ || state_ != State::Idle) return -1;
    // If both axes scroll, the horizontal one decides.
    const short axis = horizontalScroll_ ? kHorizontal : verticalScroll_ ? kVertical : short{0};
    const int index = axis ? getPageIndexWithNode(axis, node) : 0;
    setPageIndex(axis, static_cast<short>(index), animate);
    return index;
}

void KXUIScrollNode::setNextPage(short axis, bool animate) {
    const int next = getPageIndex(axis) + 1;
    if (next < getMaxPageNum(axis)) setPageIndex(axis, static_cast<short>(next), animate);
}

void KXUIScrollNode::setPrePage(short axis, bool animate) {
    const int previous = getPageIndex(axis) - 1;
    if (previous >= 0) setPageIndex(axis, static_cast<short>(previous), animate);
}

KXRect KXUIScrollNode::getPageViewPort(bool force, float x, float y) {
    const KXRect& used = getUsedLocalBounds();
    // Rounds to a page that holds content.
    const auto pageStart = [](float place, float page, float usedStart, float usedLength) {
        // With pages of 100, 140 becomes 100 and 160 becomes 200, but never more than the start of
        // the last page with content.
        return std::min(std::floor(std::max(0.0f, place) / page + 0.5f) * page,
                        lastPageStart(page, usedStart, usedLength));
    };
    KXRect view = window_;
    // Unless forced, an axis the finger hasn't moved keeps its place. The page size is checked
    // because pageStart divides by it.
    if ((force || window_.x != windowAtTouchDown_.x) && pageRect_.width > 0)
        view.x = pageStart(x, pageRect_.width, used.x, used.width);
    if ((force || window_.y != windowAtTouchDown_.y) && pageRect_.height > 0)
        view.y = pageStart(y, pageRect_.height, used.y, used.height);
    return view;
}

void KXUIScrollNode::releaseToPage(KXPoint point) {
    const KXPoint pulled = dragAnchor_ - point;
    // Half a page further is nearer to the next page, a little more than half back to the former one.
    const auto turn = [this](float speed, float pull, float page) {
        if (speed > speedToChangePage_ || (pageByDistance_ && pull > pageDistance_)) return page / 2;
        // An exact half would round up again: from 200 with pages of 100, -50 gives 150 and so
        // page 2, while -51 gives 149 and page 1.
        if (-speed > speedToChangePage_ || (pageByDistance_ && -pull > pageDistance_)) return -page / 2 - 1;
        return 0.0f;
    };
    const KXPoint way{horizontalScroll_ ? turn(velocity_.x, pulled.x, pageRect_.width) : 0,
                      verticalScroll_ ? turn(velocity_.y, pulled.y, pageRect_.height) : 0};
    cancelTouchedChild();
    // One drag turns one page at most: the rest of the finger's way no longer counts. The state is
    // set below, after any callback of this release.
    engine::Director::get().touches().releaseTouch(this, /*forceCancel=*/true);

    target_ = getPageViewPort(turnPageWhileDragging_, window_.x + way.x, window_.y + way.y);
    // The delegate may refuse the turn; the target is then the present place, and the node rests
    // there.
    if (delegate_ && !delegate_->canScrollNodeMove(this, target_.x - window_.x, target_.y - window_.y))
        target_ = window_;
    const bool moves = (horizontalScroll_ && target_.x != window_.x) || (verticalScroll_ && target_.y != window_.y);
    state_ = moves ? State::Gliding : State::Idle;
    // Not told when the window merely falls back to the nearest page, since way is zero then.
    if (moves && way != KXPoint{} && pageByDistance_ && delegate_) delegate_->scrollNodeMove(this);
}

// ---- Drawing ----

void KXUIScrollNode::draw() {
    render(KXGraphics::getInstance());
    // Drawing serves as the clock for the long tap, so an item isn't picked up while the node
    // isn't drawn.
    holdItem();
}

void KXUIScrollNode::drawAfter() {
    // Comes after the children, so the bars lie over the items.
    if (showSideBar_ && framesSinceMovement_ < scrollDisappearTime_) drawSlider(KXGraphics::getInstance());
}

void KXUIScrollNode::setScrollLayout(std::unique_ptr<UIBaseRect> vertical, std::unique_ptr<UIBaseRect> horizontal) {
    // Null keeps the present bar, so drawSlider can rely on having both.
    if (vertical) verticalBar_ = std::move(vertical);
    if (horizontal) horizontalBar_ = std::move(horizontal);
}

void KXUIScrollNode::drawSlider(KXGraphics* graphics) {
    const KXRect& bounds = getLocalBounds();
    // The bars fade with the frames since the last movement: 15 of 30 leaves half the opacity.
    const float outerOpacity = graphics->setMultiOpacity(1 - framesSinceMovement_ / scrollDisappearTime_);
    if (horizontalScroll_ && bounds.width > 0) {
        // The bar relates to the window as the window does to the range: a window of 100 at 200 in
        // a range of 400 gives a bar of 25 that starts at 50.
        const float scale = window_.width / bounds.width;
        horizontalBar_->render(graphics, (window_.x - bounds.x) * scale, window_.height - kBarWidth,
                               window_.width * scale, kBarWidth);
    }
    if (verticalScroll_ && bounds.height > 0) {
        const float scale = window_.height / bounds.height;
        verticalBar_->render(graphics, window_.width - kBarWidth, (window_.y - bounds.y) * scale, kBarWidth,
                             window_.height * scale);
    }
    graphics->setOpacity(outerOpacity);
    // Counts drawn frames; inertia and springing set it back to zero, which shows the bars in full
    // again.
    ++framesSinceMovement_;
}
