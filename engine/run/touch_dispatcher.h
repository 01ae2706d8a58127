#pragma once

#include <map>
#include <vector>

#include "engine/nodes/node.h"
#include "engine/run/touch.h"

namespace engine {

/// Asked before everyone else when a touch begins and when it ends; true keeps the touch from all others. A node
/// that holds a touch whose end was kept gets a cancel.
class TouchEventListener {
  public:
    virtual bool onTouchDown(Touch* touch) = 0;
    virtual bool onTouchUp(Touch* touch) = 0;

  protected:
    ~TouchEventListener() = default;
};

/// Shows something where a touch ended.
class TouchEffectListener {
  public:
    virtual void onTouchEffect(Touch* touch) = 0;

  protected:
    ~TouchEffectListener() = default;
};

/// Routes each finger: the touch-event listener, the priority nodes (newest first), the running scene's children
/// (topmost first), and what these left, the delegates (lower priority numbers first). The node that took the
/// begin holds the touch until its end. Everything may be called from inside any handler.
class TouchDispatcher {
  public:
    // From the host, in view points. Moves are collected: all fingers that are down arrive as one set a frame, or
    // before the next begin or end.
    void touchDown(int finger, Point viewPoint);
    void touchMove(int finger, Point viewPoint);
    void touchUp(int finger, Point viewPoint);
    void flushMoves();
    void cancelAll();  // the surface went away

    // Nodes that hold touches.
    [[nodiscard]] bool isHoldingTouch(const Node* node) const;
    /// Takes the node's touches from it, with its on_ccTouchForceCancel first when asked. False when it held none.
    bool releaseTouch(Node* node, bool forceCancel);
    /// Takes every touch from every holder and delegate, each with a cancel. The fingers count again after a new
    /// begin.
    void on_ccFreeAllTouch(int unused = 0);

    /// Offered each begin before the scene, the newest first. Not held: a node that leaves the stage loses its place.
    void addPriorityNode(Node* node);
    void removePriorityNode(Node* node);
    void setPriorityNodesEnabled(bool on) { priorityNodesOn_ = on; }

    // Delegates are not held: they take themselves out. Equal priorities in order of adding.
    void addTargetedDelegate(TargetedTouchDelegate* delegate, int priority, bool swallows);
    void addStandardDelegate(StandardTouchDelegate* delegate, int priority);
    void removeDelegate(TargetedTouchDelegate* delegate);
    void removeDelegate(StandardTouchDelegate* delegate);

    void setTouchEventListener(TouchEventListener* listener) { eventListener_ = listener; }
    [[nodiscard]] TouchEventListener* getTouchEventListener() const { return eventListener_; }
    void setTouchEffectListener(TouchEffectListener* listener) { effectListener_ = listener; }
    [[nodiscard]] TouchEffectListener* getTouchEffectListener() const { return effectListener_; }
    /// Keeps the effect listener from hearing of the end of the present touch.
    void skipTouchEffect() { effectSkipped_ = true; }

    [[nodiscard]] bool isCurTouchDown() const { return !fingers_.empty(); }
    /// Whether a finger was lifted in this frame.
    [[nodiscard]] bool isTouchUp() const { return lifted_; }
    /// Where the last touch event was, in world points.
    [[nodiscard]] Point getTouchingPoint() const { return touchingPoint_; }

    /// For nodes that leave the stage or die.
    void forgetNode(Node* node);
    /// For the director at the end of each frame.
    void endFrame() { lifted_ = false; }

  private:
    struct Finger {
        Ref<Touch> touch;
        Node* holder = nullptr;
        std::vector<TargetedTouchDelegate*> claimedBy;
        bool swallowed = false;
        bool moved = false;
    };
    struct Targeted {
        TargetedTouchDelegate* delegate;
        int priority;
        bool swallows;
    };
    struct Standard {
        StandardTouchDelegate* delegate;
        int priority;
    };

    Node* offerToNodes(Touch* touch);
    bool mayHold(const Node* node) const;
    void routeBegin(int id);
    void routeEnd(int id, TouchKind kind);

    std::map<int, Finger> fingers_;      // by touch id
    std::map<int, int> idOfHostFinger_;  // ids are the lowest free numbers
    std::vector<Node*> priorityNodes_;
    std::vector<Targeted> targeted_;
    std::vector<Standard> standard_;
    TouchEventListener* eventListener_ = nullptr;
    TouchEffectListener* effectListener_ = nullptr;
    Point touchingPoint_;
    bool priorityNodesOn_ = true;
    bool effectSkipped_ = false;
    bool lifted_ = false;
};

}  // namespace engine
