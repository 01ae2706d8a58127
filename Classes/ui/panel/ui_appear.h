#pragma once

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {
class Action;
class FiniteTimeAction;
class Node;
}  // namespace engine
class UIAppear;

/// Hears when a node has come and when it has gone. In both calls it may drop the UIAppear.
class UIAppearListener {
  public:
    virtual void appearDone(UIAppear* appear) = 0;
    virtual void uiRemoved(UIAppear* appear) = 0;

  protected:
    ~UIAppearListener() = default;
};

/// The entrance and the exit of one node, mostly a panel. Whoever keeps it keeps the animation going: with the last
/// reference the node stops where it is. It holds neither the node nor the listener; the node may die first.
///
/// Times are seconds. Positions count with y down, as in the game's UI.
class UIAppear : public engine::Object {
  public:
    enum State { None, Appearing, Appeared, Removing, Removed };

    // From one screen height below, or above, the place of the node; both leave upward.
    static engine::Ref<UIAppear> createDownUpAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                                       float removeTime);
    static engine::Ref<UIAppear> createUpDownAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                                       float removeTime);
    // From the left edge, or the right one, and back there.
    static engine::Ref<UIAppear> createLeftRighAnimation(engine::Node* node, UIAppearListener* listener,
                                                         float appearTime, float removeTime);
    static engine::Ref<UIAppear> createRightLeftAnimation(engine::Node* node, UIAppearListener* listener,
                                                          float appearTime, float removeTime);
    static engine::Ref<UIAppear> createMoveToAnimation(engine::Node* node, UIAppearListener* listener,
                                                       const engine::Point& target, float appearTime, float removeTime);
    /// Out of nothing, a little beyond its size, and back to it: that takes 0.1 s more than `appearTime`. The node gets
    /// the anchor without moving; `size` is that of its layout.
    static engine::Ref<UIAppear> createScaleAnimation(engine::Node* node, const engine::Size& size,
                                                      const engine::Point& anchor, UIAppearListener* listener,
                                                      float appearTime, float removeTime);
    // The anchor is what the point is to the whole screen.
    static engine::Ref<UIAppear> createScaleAnimationByPosition(engine::Node* node, const engine::Size& size,
                                                                const engine::Point& screenPoint,
                                                                UIAppearListener* listener, float appearTime = 0.2f,
                                                                float removeTime = 0.3f);
    /// Grows while it turns twice.
    static engine::Ref<UIAppear> createRotateAnimationByPosition(engine::Node* node, const engine::Size& size,
                                                                 const engine::Point& screenPoint,
                                                                 UIAppearListener* listener, float appearTime,
                                                                 float removeTime);

    UIAppear(float appearTime, float removeTime);
    ~UIAppear() override;

    // Either ends the other first.
    virtual void runAppearAnimation();
    virtual void runRemoveAnimation();
    virtual void runNullAnimation();
    // The ends of both, for kinds of one's own: a listener's call, and the world's.
    virtual void endAppear(engine::Node* node);
    virtual void endRemove(engine::Node* node);

    virtual void setShowNode(engine::Node* node) { showNode_ = node; }
    [[nodiscard]] engine::Node* getShowNode() const { return showNode_; }
    void setUIAppListener(UIAppearListener* listener) { listener_ = listener; }
    [[nodiscard]] int getCurState() const { return state_; }

  protected:
    // Run the steps on the node, then the end.
    void appearBy(engine::FiniteTimeAction* steps);
    void removeBy(engine::FiniteTimeAction* steps);

    const float appearTime_;
    const float removeTime_;

  private:
    void run(engine::FiniteTimeAction* steps, void (UIAppear::*end)(engine::Node*));
    void stop();

    State state_ = None;
    UIAppearListener* listener_ = nullptr;
    engine::Node* showNode_ = nullptr;
    engine::Ref<engine::Action> running_;
};
