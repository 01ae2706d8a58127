#pragma once

#include <memory>
#include <type_traits>
#include <vector>

#include "kxtek/ui/base_component.h"

class KXUIScrollNode;
class PanelContainer;

/// Hears of a scroll node's movements, and may forbid some. It isn't held: whichever of the two dies first, the other
/// forgets it.
class UIScrollNodeDelegate {
  public:
    UIScrollNodeDelegate(const UIScrollNodeDelegate&) = delete;
    UIScrollNodeDelegate& operator=(const UIScrollNodeDelegate&) = delete;

    /// Before a release moves the window to a page, by this much. False: it stays where it is.
    virtual bool canScrollNodeMove(KXUIScrollNode*, float /*dx*/, float /*dy*/) { return true; }
    /// The finger begins to scroll, or the page changes.
    virtual void scrollNodeMove(KXUIScrollNode*) {}
    virtual void scrollNodeMoveFinish(KXUIScrollNode*) {}
    /// The content has moved by this much. The answer isn't used.
    virtual bool scrollNodeMoving(KXUIScrollNode*, float /*dx*/, float /*dy*/) { return false; }
    /// While it glides: whether the window reaches beyond the start (-1) or the end (1) of the content, or neither (0).
    virtual void checkScrollNodeBound(KXUIScrollNode*, int /*edge*/) {}

  protected:
    UIScrollNodeDelegate() = default;
    virtual ~UIScrollNodeDelegate();
    /// Those that tell it, in the order in which it became their delegate.
    [[nodiscard]] const std::vector<KXUIScrollNode*>& getScrollNodes() const { return scrollNodes_; }

  private:
    friend class KXUIScrollNode;
    std::vector<KXUIScrollNode*> scrollNodes_;
};

/// A window onto a larger content, moved by the finger. It glides on after a flick, springs back when it was pulled
/// past an end, and can stop at pages.
///
/// All rectangles are in the content's space, x to the right and y down: the window is the part that shows. A touch
/// goes to the item it begins on until the finger has moved by the threshold; then the item's touch is cancelled and
/// the content scrolls. Movements are counted in frames. The axis of page operations is 1 for x and 2 for y.
class KXUIScrollNode : public UIBaseComponent {
  public:
    KXUIScrollNode(u16 width, u16 height);
    ~KXUIScrollNode() override;

    // Items.
    virtual void addComponent(engine::Node* item);
    virtual void removeComponent(engine::Node* item, bool cleanup);
    virtual void removeComponentByTag(int tag, bool cleanup);
    virtual void removeAllComponent(bool cleanup);  // the bounds stay until resetBounds
    /// Throws the content away with all items; the next item gets a new one.
    void clearContainder();
    [[nodiscard]] unsigned getComponentCount();
    /// In drawing order, valid until the next change.
    [[nodiscard]] const Children& getComponents();
    [[nodiscard]] engine::Node* getComponentByTag(int tag);  // null when there is none
    /// Made when it is first needed.
    [[nodiscard]] PanelContainer* getPanContainer();
    /// Measures the content again. Call it after moving items.
    virtual void resetBounds();
    [[nodiscard]] const KXRect& getLocalBounds();      // the range of scrolling
    [[nodiscard]] const KXRect& getUsedLocalBounds();  // what the items cover

    // Settings, each with its value at start.
    void setHorizontalScroll(bool on) { horizontalScroll_ = on; }  // on
    [[nodiscard]] bool isHorizontalScroll() const { return horizontalScroll_; }
    void setVerticalScroll(bool on) { verticalScroll_ = on; }  // on
    [[nodiscard]] bool isVerticalScroll() const { return verticalScroll_; }
    /// On at start. Off: the window stops at the ends instead of springing back.
    void setElasticity(bool on) { elasticity_ = on; }
    [[nodiscard]] bool isElasticity() const { return elasticity_; }
    void setMoveThreshold(float distance) { moveThreshold_ = distance; }  // 15
    [[nodiscard]] float getMoveThreshold() const { return moveThreshold_; }
    /// Each frame the window springs over one part in so many of its remaining way; 4, at least 1.
    void setSpringTime(float frames);
    [[nodiscard]] float getSpringTime() const { return springTime_; }
    /// What a frame leaves of the speed after a flick; 0.9, at most 1.
    void setAcce(float factor);
    [[nodiscard]] float getAcce() const { return acce_; }
    /// The finger pulls the window past an end by up to one part in so many of its height; 2.
    void setNumGoToTop(int parts);

    // The window.
    [[nodiscard]] const KXRect& getWindowRect() const { return window_; }
    [[nodiscard]] const KXRect& getScrollRect() const { return window_; }
    [[nodiscard]] const KXRect& getElasticityRect() const { return target_; }  // where it is going
    // How far the content reaches beyond the window.
    [[nodiscard]] float getTopEdge();
    [[nodiscard]] float getBottomEdge();
    [[nodiscard]] float getLeftEdge();
    [[nodiscard]] float getRightEdge();
    /// Shows the place at once, at the top left or in the middle of the window, as far as the content allows.
    void setCameraAt(float x, float y, bool center);
    /// Brings an item to the middle of the window along one axis.
    void setCameraAt(const engine::Node* item, int axis);
    /// The finger is scrolling.
    [[nodiscard]] bool getMoving() const { return moving_; }
    /// Ends what the touch began, or with `force` any movement: at once, or with `elastic` by springing back. False
    /// when there was nothing to end.
    bool cancelInertiaMoving(bool force, bool elastic);
    /// A place that the view angle points to: degrees from the middle of the window, 0 up, clockwise.
    void setTargetPosition(float x, float y) { targetPosition_ = {x, y}; }

    // Who hears of movements. Neither the delegate nor the targets are held; the targets outlive the scroll node.
    virtual void setDelegate(UIScrollNodeDelegate* delegate);
    /// `scroll->setCompleteFunc(this, &Panel::onScrolled)`: called with the scroll node when a movement has come to
    /// rest. The second form gets null as data after the player's hand, else not. Both run on the last target given.
    template <class T>
    void setCompleteFunc(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        completeTarget_ = target;
        completeFunc_ = static_cast<NodeCallback>(callback);
    }
    template <class T>
    void setCompleteFunc(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*, void*)) {
        completeTarget_ = target;
        completeFuncWithData_ = static_cast<NodeDataCallback>(callback);
    }
    /// Called on each move of the finger.
    template <class T>
    void setCompleteFuncBeginMove(T* target, void (std::type_identity_t<T>::*callback)(engine::Node*)) {
        beginMoveTarget_ = target;
        beginMoveFunc_ = static_cast<NodeCallback>(callback);
    }

    // Pages. They are as large as the window unless a derived class sets another rectangle.
    void setViewPortAlignPage(bool on) { alignPage_ = on; }  // off at start: none of this acts
    [[nodiscard]] bool isViewPortAlignPage() const { return alignPage_; }
    /// A flick faster than this turns the page; 50 a frame at start.
    void setSpeedToChangePage(float speed) { speedToChangePage_ = speed; }
    [[nodiscard]] int getPageIndex(short axis) const;
    [[nodiscard]] int getMaxPageNum(short axis);
    // While the content moves these do nothing.
    void setPageIndex(short axis, short index, bool animate);
    int setPageIndex(const engine::Node* node, bool animate);  // the page that shows the node; -1 when nothing was done
    void setNextPage(short axis, bool animate);
    void setPrePage(short axis, bool animate);

    // Scroll bars: they show while the content glides and fade out afterwards.
    void setShowSideBar(bool on) { showSideBar_ = on; }  // on
    [[nodiscard]] bool isShowSideBar() const { return showSideBar_; }
    void setScrollLayout(std::unique_ptr<UIBaseRect> vertical, std::unique_ptr<UIBaseRect> horizontal);  // null: stays
    [[nodiscard]] UIBaseRect* getScrollBase_v() const { return verticalBar_.get(); }
    [[nodiscard]] UIBaseRect* getScrollBase_h() const { return horizontalBar_.get(); }
    void setScrollDisappearTime(float frames);  // 30, at least 1
    [[nodiscard]] float getScrollDisappearTime() const { return scrollDisappearTime_; }

    /// Takes nothing but its own container: items come in by addComponent.
    void addChild(engine::Node* child, int zOrder, int tag) override;
    using UIBaseComponent::addChild;
    void setContentSize(const engine::Size& size) override;
    void setSupportNativeAlpha(bool on) override;
    void onEnter() override;
    void onExit() override;
    void visit() override;
    void draw() override;
    void drawAfter() override;
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void on_ccTouchMoved(engine::Touch* touch) override;
    void on_ccTouchEnded(engine::Touch* touch) override;
    void on_ccTouchForceCancel() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const Children& getAllChildComponent() { return getComponents(); }
    /// How many items the last frame drew.
    [[nodiscard]] int getRenderChildsNum() const { return renderChildsNum_; }
    /// On: items get no touches. Off at start.
    void setSwallowsTouches(bool on) { swallowsTouches_ = on; }
    [[nodiscard]] float getViewAngle() const;
    /// `byDistance`: a pull longer than `distance` turns the page too, and with `whileDragging` before its release.
    void setPageViewAttribute(bool byDistance, bool whileDragging, float distance);
    [[nodiscard]] int getPageIndexWithNode(short axis, const engine::Node* node);  // -1 for another axis

  protected:
    virtual PanelContainer* createPanelContainer();  // in the pool
    virtual void drawSlider(KXGraphics* graphics);
    /// The window, moved to the page that a place belongs to; `force` does so without a movement since the touch.
    [[nodiscard]] virtual KXRect getPageViewPort(bool force, float x, float y);
    /// The window, moved into the content.
    [[nodiscard]] virtual KXRect getTargetViewRect();

    /// Size of a page.
    void setPageRect(const KXRect& page) { pageRect_ = page; }
    [[nodiscard]] const KXRect& getPageRect() const { return pageRect_; }
    /// The item that has the present touch, or null.
    [[nodiscard]] engine::Node* getTouchedChild() const { return touchedChild_.get(); }
    void forgetTouchedChild();

  private:
    friend class PanelContainer;
    using NodeCallback = void (engine::Object::*)(engine::Node*);
    using NodeDataCallback = void (engine::Object::*)(engine::Node*, void*);
    enum class State { Idle, Touched, Inertia, SpringingBack, Gliding, Complete };

    // A touch, in the scroll node's own space.
    void processTouchDown(KXPoint point);
    void processDownMove(KXPoint point);
    void processTouchUp(KXPoint point);
    void releaseToPage(KXPoint point);
    void cancelTouchedChild();
    void holdItem();
    [[nodiscard]] bool isItemCarried() const;
    [[nodiscard]] bool isOffContent();
    /// With no axis to scroll along it is a plain component, but for a touch that an item has.
    [[nodiscard]] bool takesPartInTouch() const { return horizontalScroll_ || verticalScroll_ || touchedChild_; }
    // A frame of each movement.
    void processInertia();
    void processElasticity();
    void processComplete();
    void setContainerPositon();
    // Whether the window lies before the content (-1), beyond it (1), or in it (0).
    int testScrollInViewX();
    int testScrollInViewY();
    [[nodiscard]] int pageAt(short axis, KXPoint place) const;

    engine::Ref<PanelContainer> container_;
    UIScrollNodeDelegate* delegate_ = nullptr;
    engine::Object* completeTarget_ = nullptr;
    NodeCallback completeFunc_ = nullptr;
    NodeDataCallback completeFuncWithData_ = nullptr;
    engine::Object* beginMoveTarget_ = nullptr;
    NodeCallback beginMoveFunc_ = nullptr;
    std::unique_ptr<UIBaseRect> verticalBar_;
    std::unique_ptr<UIBaseRect> horizontalBar_;

    State state_ = State::Idle;
    KXRect window_;
    KXRect target_;
    KXRect pageRect_;
    KXPoint targetPosition_;
    KXPoint velocity_;  // of the window, a frame

    // The present touch.
    engine::Ref<engine::Node> touchedChild_;
    engine::Ref<engine::Touch> itemTouch_;
    float itemHeldSeconds_ = 0;
    KXPoint windowAtTouchDown_;
    KXPoint dragAnchor_;  // where the touch began, then where the scrolling did
    KXPoint lastTouchPoint_;
    bool moving_ = false;
    bool completeByProgram_ = true;

    float moveThreshold_ = 15;
    float acce_ = 0.9f;
    float springTime_ = 4;
    float speedToChangePage_ = 50;
    float pageDistance_ = 0;
    float scrollDisappearTime_ = 30;
    float framesSinceMovement_ = 0;
    int numGoToTop_ = 2;
    int renderChildsNum_ = 0;
    short currentPage_ = -1;  // the one asked for last, while the content moves there
    bool horizontalScroll_ = true;
    bool verticalScroll_ = true;
    bool elasticity_ = true;
    bool showSideBar_ = true;
    bool swallowsTouches_ = false;
    bool alignPage_ = false;
    bool pageByDistance_ = false;
    bool turnPageWhileDragging_ = false;
};
