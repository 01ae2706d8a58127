#pragma once

#include <vector>

#include "engine/run/touch.h"

namespace engine {

class Node;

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
/// (topmost first), and what these left, the delegates (lower priority numbers first, targeted ones before standard
/// ones). The node that took the begin holds the touch until its end. Everything may be called from inside any handler.
///
/// A node that holds a touch and may hold but one is asked about later fingers too. It should return itself and do
/// nothing: the finger then goes to the next child of the scene.
class TouchDispatcher {
  public:
    // From the host, in view points. Moves are collected: all fingers that are down arrive as one set a frame, or
    // before the next begin or end. While a message box is open a tap only closes it.
    void touchDown(int finger, Point viewPoint);
    void touchMove(int finger, Point viewPoint);
    void touchUp(int finger, Point viewPoint);
    void flushMoves();
    /// The system took the fingers away: holders hear an end, delegates a cancel.
    void cancelAll();

    // Nodes that hold touches.
    [[nodiscard]] bool isHoldingTouch(const Node* node) const;
    [[nodiscard]] bool isTouchHeldWithin(const Node* root) const;  // by it or what lies in it
    [[nodiscard]] bool isAnyTouchHeld() const;
    /// Takes the node's touches from it and, when asked, tells it with on_ccTouchForceCancel. False when it held none.
    bool releaseTouch(Node* node, bool forceCancel);
    /// Takes every touch from every holder and delegate, each with a cancel. The fingers count again after a new
    /// begin.
    void on_ccFreeAllTouch();

    /// Offered each begin before the scene, the newest first. Not held: a node that leaves the stage loses its place.
    void addPriorityTouchNode(Node* node);
    void removePriorityTouchNode(const Node* node);
    void removeAllPriorityTouchNodes() { priorityNodes_.clear(); }
    void setPriorityTouchNodesEnabled(bool on) { priorityNodesOn_ = on; }

    // Delegates are not held: they take themselves out. Equal priorities in order of adding; adding one again gives it
    // the new priority.
    void addTargetedDelegate(TargetedTouchDelegate* delegate, int priority, bool swallows);
    void addStandardDelegate(StandardTouchDelegate* delegate, int priority);
    void removeDelegate(TargetedTouchDelegate* delegate);
    void removeDelegate(StandardTouchDelegate* delegate);
    [[nodiscard]] bool isRegistered(const TargetedTouchDelegate* delegate) const;

    void setTouchEventListener(TouchEventListener* listener) { eventListener_ = listener; }
    [[nodiscard]] TouchEventListener* getTouchEventListener() const { return eventListener_; }
    void setTouchEffectListener(TouchEffectListener* listener) { effectListener_ = listener; }
    [[nodiscard]] TouchEffectListener* getTouchEffectListener() const { return effectListener_; }
    /// Keeps the effect listener from hearing of the end of the present touch.
    void skipTouchEffect() { effectSkipped_ = true; }

    [[nodiscard]] bool isCurTouchDown() const { return !fingers_.empty(); }
    /// Whether this touch goes on: false once it ends or was freed.
    [[nodiscard]] bool counts(const Touch* touch) const;
    /// Whether a finger was lifted in this frame.
    [[nodiscard]] bool isTouchUp() const { return lifted_; }
    /// Where the last touch event was, in world points.
    [[nodiscard]] Point getTouchingPoint() const { return touchingPoint_; }

    /// For nodes that leave the stage or die: they lose their touches, without a call, and their priority place.
    void forgetNode(const Node* node);
    /// For the director at the end of each frame.
    void endFrame() { lifted_ = false; }

  private:
    /// A delegate that accepted a begin; `node` when it was asked as a priority node.
    struct Claim {
        TargetedTouchDelegate* delegate;
        const Node* node;
        friend bool operator==(const Claim&, const Claim&) = default;
    };
    struct Finger {
        Ref<Touch> touch;
        int hostId;
        Point latest;  // where the host saw it last; the touch follows in flushMoves
        bool moved = false;
        bool ending = false;
        bool standard = false;  // the standard delegates heard its begin
        Node* holder = nullptr;
        std::vector<Claim> claims{};
    };
    struct Targeted {
        TargetedTouchDelegate* delegate;
        int priority;
        bool swallows;
        friend bool operator==(const Targeted&, const Targeted&) = default;
    };
    struct Standard {
        StandardTouchDelegate* delegate;
        int priority;
        friend bool operator==(const Standard&, const Standard&) = default;
    };
    enum class Fate { Moved, Ended, Cancelled, TakenAway };
    static constexpr int kNoFinger = -1;

    Finger* fingerOfHost(int hostId);
    Finger* fingerOf(const Touch* touch);

    bool offerToNodes(Touch* touch);
    void offerToDelegates(Touch* touch);
    bool give(Touch* touch, Node* taker);
    bool claim(Touch* touch, const Claim& claim);
    void tell(Touch* touch, Fate fate);
    void tellStandard(const Touches& touches, void (StandardTouchDelegate::*what)(const Touches&));
    void end(Ref<Touch> touch, Fate fate);  // holds the touch: the list lets it go
    void endAll(Fate fate);

    std::vector<Finger> fingers_;  // by touch id
    std::vector<Node*> priorityNodes_;
    std::vector<Targeted> targeted_;
    std::vector<Standard> standard_;
    std::vector<const Node*>* left_ = nullptr;  // who leaves the stage while a begin is being offered
    TouchEventListener* eventListener_ = nullptr;
    TouchEffectListener* effectListener_ = nullptr;
    Point touchingPoint_;
    int boxFinger_ = kNoFinger;  // the one that lies on a message box
    bool priorityNodesOn_ = true;
    bool effectSkipped_ = false;
    bool lifted_ = false;
};

}  // namespace engine
