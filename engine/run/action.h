#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/nodes/node.h"

namespace engine {

class SpriteFrame;

/// Something that happens to a node over time, in seconds. Node::runAction hands it over; it starts in the next tick,
/// with a step of 0. It runs on one node at a time: running it elsewhere ends it where it was. Once done or stopped,
/// an action that its owner retained can run again.
class Action : public Object {
  public:
    /// A fresh copy that has not run; built-in actions all have one.
    [[nodiscard]] Action* copy() const override = 0;
    [[nodiscard]] virtual Action* reverse() const { return nullptr; }

    virtual void startWithTarget(Node* target) { target_ = target; }
    /// Also called from inside a step, when something that the step did removed the action. The node may be dying.
    virtual void stop() { target_ = nullptr; }
    virtual void step(float dt) = 0;
    [[nodiscard]] virtual bool isDone() const = 0;

    [[nodiscard]] Node* getTarget() const { return target_; }  // null unless it has started
    void setTag(int tag) { tag_ = tag; }
    [[nodiscard]] int getTag() const { return tag_; }

  private:
    friend class ActionManager;
    Node* target_ = nullptr;
    const Node* listedFor_ = nullptr;  // where the manager finds it
    int tag_ = Node::kNoTag;
};

/// An action with an end. Derive from it for own ones: update() gets the progress from 0 to exactly 1. Duration 0
/// gets there in the first step.
class FiniteTimeAction : public Action {
  public:
    explicit FiniteTimeAction(float duration) : duration_(duration) {}
    [[nodiscard]] FiniteTimeAction* copy() const override = 0;

    [[nodiscard]] float getDuration() const { return duration_; }
    [[nodiscard]] float getElapsed() const { return elapsed_; }

    void startWithTarget(Node* target) override;
    void step(float dt) override;
    [[nodiscard]] bool isDone() const override { return elapsed_ >= duration_; }
    void update(float progress) override = 0;

  private:
    float duration_;
    float elapsed_ = 0;
};

// All of these return an action in the pool. "To" ends at the value, "by" adds it to what is there at the first step.
FiniteTimeAction* moveTo(float duration, Point position);
FiniteTimeAction* moveBy(float duration, Point offset);
FiniteTimeAction* scaleTo(float duration, float scale);
FiniteTimeAction* scaleTo(float duration, float scaleX, float scaleY);
FiniteTimeAction* scaleBy(float duration, float factorX, float factorY);
FiniteTimeAction* rotateTo(float duration, float degrees);  // the shorter way round
FiniteTimeAction* rotateBy(float duration, float degrees);
FiniteTimeAction* jumpTo(float duration, Point position, float height, int jumps);
FiniteTimeAction* jumpBy(float duration, Point offset, float height, int jumps);

struct BezierConfig {
    Point control1;
    Point control2;
    Point end;
};
FiniteTimeAction* bezierTo(float duration, const BezierConfig& curve);  // points in the parent's space
FiniteTimeAction* bezierBy(float duration, const BezierConfig& curve);  // points relative to the start

// On a node without the Colored interface these only take their time.
FiniteTimeAction* fadeTo(float duration, std::uint8_t opacity);
FiniteTimeAction* fadeIn(float duration);
FiniteTimeAction* fadeOut(float duration);

FiniteTimeAction* delay(float duration);
FiniteTimeAction* show();
FiniteTimeAction* hide();
FiniteTimeAction* place(Point position);

/// Calls in a tick, never inside runAction. The first form holds its target.
FiniteTimeAction* callFunction(std::function<void()> call, Ref<Object> keepAlive = nullptr);
FiniteTimeAction* callWithNode(std::function<void(Node*)> call, Ref<Object> keepAlive = nullptr);
template <class T>
FiniteTimeAction* callMember(T* target, void (T::*member)()) {
    return callFunction([target, member] { (target->*member)(); }, Ref<Object>(target));
}
template <class T>
FiniteTimeAction* callMember(T* target, void (T::*member)(Node*)) {
    return callWithNode([target, member](Node* node) { (target->*member)(node); }, Ref<Object>(target));
}
template <class T>
FiniteTimeAction* callMember(T* target, void (T::*member)(Node*, void*), void* data) {
    return callWithNode([=](Node* node) { (target->*member)(node, data); }, Ref<Object>(target));
}

FiniteTimeAction* sequence(std::initializer_list<FiniteTimeAction*> steps);
FiniteTimeAction* sequence(const std::vector<FiniteTimeAction*>& steps);
FiniteTimeAction* spawn(std::initializer_list<FiniteTimeAction*> together);
FiniteTimeAction* repeat(FiniteTimeAction* action, unsigned times);
Action* repeatForever(FiniteTimeAction* action);

// They change the pace of the inner action and nest.
FiniteTimeAction* easeIn(FiniteTimeAction* inner, float rate);
FiniteTimeAction* easeOut(FiniteTimeAction* inner, float rate);
FiniteTimeAction* easeBounceOut(FiniteTimeAction* inner);

/// Shows the node as a camera sees it that moves on a sphere about the node's anchor, in degrees: angle Z away from the
/// axis towards the viewer, angle X around that axis. The projection is flat, so the sphere's radius doesn't matter.
FiniteTimeAction* orbitCamera(float duration, float angleZ, float deltaAngleZ, float angleX, float deltaAngleX);

/// Shows the frames one after another on a Sprite, each for `frameTime`, `rounds` times.
FiniteTimeAction* animate(const std::vector<SpriteFrame*>& frames, float frameTime, unsigned rounds = 1);

}  // namespace engine
