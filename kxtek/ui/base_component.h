#pragma once

#include <memory>
#include <set>

#include "kxtek/base/int_types.h"
#include "kxtek/base/saturate.h"
#include "kxtek/ui/node.h"
#include "kxtek/ui/touch_event.h"

namespace engine {
class TargetedTouchDelegate;
}  // namespace engine
class KXGraphics;
class UIBaseRect;
class UIStage;
class UITargetedTouchDelegate;

/// The base of every element of the UI: a box with a frame behind it that takes touches, can be dragged, and clips and
/// fades what lies in it. Its size is its content size.
///
/// Any hook and any listener may remove the component, or close its whole panel: everything above it lives on until
/// the touch or the frame is dealt with.
class UIBaseComponent : public KXNode {
  public:
    static constexpr int kTouchPriority = -128;

    /// Takes no touches until setEnable.
    UIBaseComponent(u16 width, u16 height);
    ~UIBaseComponent() override;

    virtual void setSize(u16 width, u16 height);
    [[nodiscard]] u16 getWidth() const { return saturated<u16>(getContentSize().width); }
    [[nodiscard]] u16 getHeigh() const { return saturated<u16>(getContentSize().height); }

    virtual void setBaseRect(std::unique_ptr<UIBaseRect> frame);  // null for none
    [[nodiscard]] UIBaseRect* getLayerRect() const { return frame_.get(); }

    /// Whether it takes touches. Priority and swallow have no effect: the topmost component wins.
    virtual void setEnable(bool enable, int priority = kTouchPriority, bool swallow = true);
    [[nodiscard]] bool isEnable() const { return enable_; }
    void setEnableChildren(bool on) { enableChildren_ = on; }
    [[nodiscard]] bool isEnableChildren() const { return enableChildren_; }
    /// On: it takes touches anywhere on the screen.
    void setIgnoreBounds(bool on) { ignoreBounds_ = on; }

    /// On: another finger that touches only this, and nothing in it, lies beside what is held.
    void setBareGround(bool on) { bareGround_ = on; }
    [[nodiscard]] bool isBareGround() const { return bareGround_; }

    /// Cuts what it and its children draw, and where its children take touches, to its box. Clips nest.
    void setClipBounds(bool on) { clipBounds_ = on; }
    [[nodiscard]] bool isClipBounds() const { return clipBounds_; }

    /// Of this component and everything below it; alphas multiply.
    virtual void setAlpha(float alpha) { alpha_ = alpha; }
    [[nodiscard]] virtual float getAlpha() const { return alpha_; }
    /// On: plain labels and sprites among the children fade too.
    virtual void setSupportNativeAlpha(bool on) { supportNativeAlpha_ = on; }

    /// The component can be carried to another one on the same stage. The tag says what it brings; `byLongTap` makes it
    /// start by holding still instead of by moving. Arguments that aren't given stay.
    void setEnableDragDrop(bool on) { enableDragDrop_ = on; }
    void setEnableDragDrop(bool on, int tag);
    void setEnableDragDrop(bool on, int tag, bool byLongTap);
    [[nodiscard]] bool isEnableDragDrop() const { return enableDragDrop_; }
    [[nodiscard]] int getDragDropTag() const { return dragDropTag_; }
    void setEnableAcceptDragDrop(bool on) { acceptDragDrop_ = on; }
    void setEnableAcceptDragDrop(bool on, int tag);
    [[nodiscard]] bool isEnableAcceptDragDrop() const { return acceptDragDrop_; }
    [[nodiscard]] int getAcceptDragDropTag() const { return acceptDragDropTag_; }
    /// 0.7 at start; 0 for no long taps.
    void setLongTapSeconds(float seconds) { longTapSeconds_ = seconds; }
    [[nodiscard]] float getLongTapSeconds() const { return longTapSeconds_; }

    // Not owned, told in the order of their addresses. A listener that dies takes itself out.
    virtual void addTouchListener(ITouchListener* listener);
    virtual void removeTouchListener(ITouchListener* listener);
    /// On: a cancelled touch reaches the listeners as an ended one.
    virtual void setCancel2ListenerEnd(bool on) { cancel2ListenerEnd_ = on; }
    [[nodiscard]] virtual bool getCancel2ListenerEnd() const { return cancel2ListenerEnd_; }

    // The last touch, in the component's own space.
    [[nodiscard]] float getTouchX() const { return lastTouchEvent_.localPoint.x; }
    [[nodiscard]] float getTouchY() const { return lastTouchEvent_.localPoint.y; }
    [[nodiscard]] const KXPoint& getTouchBeginPoint() const { return touchBeginPoint_; }

    /// The parent, when it is a component.
    [[nodiscard]] UIBaseComponent* getUIParent() const;
    /// The nearest stage above; null outside of any.
    [[nodiscard]] UIStage* getUIStage() const;
    [[nodiscard]] KXPoint screenToLocal(const KXPoint& viewPoint) const;
    /// In the component's own space, edges included.
    [[nodiscard]] bool includeBounds(float x, float y) const;
    /// Whether the component is enabled and everything above it is on stage, visible and lets touches through.
    [[nodiscard]] bool isEnableInSceneGraph() const;
    /// Whether the component and all clipping ones above it let the point through.
    [[nodiscard]] bool isScreenPointInClipBounds(const KXPoint& viewPoint) const;

    // Hooks of touches and of the stage. The event lives as long as the call.
    virtual void onTouchBegan(const UETouchEvent*) {}
    virtual void onTouchMoved(const UETouchEvent*) {}
    virtual void onTouchEnded(const UETouchEvent*) {}
    /// It ended where doCacheTouchEnded refuses it, or was taken away: then with the last event known.
    virtual void onTouchCancelled(const UETouchEvent*) {}
    virtual void onFocused() {}
    virtual void onLostFocus() {}
    virtual bool tryStartDragDrop() { return true; }
    virtual void onStartDragDrop() {}
    virtual void onStopDragDrop(UIBaseComponent* /*receiver*/) {}  // null when nobody took it
    virtual bool tryAcceptDragDrop(UIBaseComponent* /*dragged*/) { return true; }
    virtual void onAcceptDragDrop(UIBaseComponent* /*dragged*/) {}
    /// Whether it takes a touch that begins here.
    virtual bool doCacheTouch(const UETouchEvent& event);
    /// Whether the end of a touch counts; else it is a cancel.
    virtual bool doCacheTouchEnded(const UETouchEvent&) { return true; }

    /// Draws the component itself, without its children.
    virtual void render(KXGraphics* graphics);
    /// The picture that hangs on the finger: half as large again.
    virtual void renderDragAndDrop(KXGraphics* graphics);
    /// Narrows the clip in force to the component's box, for components without a stage.
    virtual void clipLocalBounds();

    void copyNode(engine::Node* target) const override;
    void onEnter() override;
    void onExit() override;
    void visit() override;
    void draw() override;
    void drawAfter() override;
    void update(float) override {}
    engine::Node* on_ccTouchBegan(engine::Touch* touch) override;
    void on_ccTouchMoved(engine::Touch* touch) override;
    void on_ccTouchEnded(engine::Touch* touch) override;
    void on_ccTouchForceCancel() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] u16 getBorderSize() const;
    virtual void setTouchPriority(int) {}
    [[nodiscard]] virtual bool isSupportNativeAlpha() const { return supportNativeAlpha_; }
    /// The component follows the finger.
    void setEnableDragging(bool on) { enableDragging_ = on; }
    [[nodiscard]] bool isEnableDragging() const { return enableDragging_; }
    /// Whether the present touch was held so long.
    [[nodiscard]] bool isLongTap() const { return longTap_; }
    /// Null unless somebody made a UITargetedTouchDelegate for the component.
    [[nodiscard]] engine::TargetedTouchDelegate* getTouchDelegate() const;
    virtual void touchDelegateRetain() { retain(); }
    virtual void touchDelegateRelease() { release(); }

  protected:
    void setLongTap(bool on) { longTap_ = on; }
    // Each tells the hook and then the listeners.
    void tellBegan(const UETouchEvent& event);
    void tellMoved(const UETouchEvent& event);
    void tellEnded(const UETouchEvent& event);

  private:
    friend class UITargetedTouchDelegate;
    using ListenerCall = void (ITouchListener::*)(UIBaseComponent*, const UETouchEvent*);
    void tellListeners(ListenerCall call, const UETouchEvent& event);
    // What the tree and the touch dispatcher's delegate have in common.
    void beginTouch(const UETouchEvent& event);
    void moveTouch(const engine::Touch* touch, bool mayBeCarried, const engine::Touch* carrier);
    bool dropIfCarried(const engine::Touch* touch);

    void visitClipped();
    void countLongTap();
    void fadeNativeChildren(float opacity);

    std::set<ITouchListener*> touchListeners_;
    UIStage* stage_ = nullptr;  // the nearest one, while in a scene
    UITargetedTouchDelegate* touchDelegate_ = nullptr;
    std::unique_ptr<UIBaseRect> frame_;
    UETouchEvent lastTouchEvent_;
    KXPoint touchBeginPoint_;
    KXPoint dragOffset_;  // where the component was gripped
    float alpha_ = 1;
    float longTapSeconds_ = 0.7f;
    float longTapTimer_ = -1;  // seconds of the present touch; negative after a long tap
    int dragDropTag_ = 0;
    int acceptDragDropTag_ = 0;
    bool longTap_ = false;
    bool enable_ = false;
    bool enableChildren_ = true;
    bool ignoreBounds_ = false;
    bool bareGround_ = false;
    bool clipBounds_ = false;
    bool supportNativeAlpha_ = false;
    bool nativeChildrenFaded_ = false;
    bool enableDragging_ = false;
    bool enableDragDrop_ = false;
    bool dragDropByLongTap_ = false;
    bool acceptDragDrop_ = false;
    bool cancel2ListenerEnd_ = false;
};
