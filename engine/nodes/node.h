#pragma once

#include <memory>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/gl/matrix.h"

namespace engine {

class Action;
class Camera;
class Program;
class Touch;

/// A place in the scene tree. A parent holds its children; a child whose parent died has none.
///
/// Every way to change a property, actions included, ends in its one virtual setter. Children may be added,
/// removed and reordered from inside any callback of this tree.
class Node : public Object {
  public:
    static constexpr int kNoTag = -1;
    using Children = std::vector<Ref<Node>>;

    Node();
    ~Node() override;
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;
    static Node* create();  // in the pool
    virtual bool init() { return true; }

    // Place in the parent. Rotation in degrees, clockwise with y up.
    virtual void setPosition(const Point& position);
    virtual const Point& getPosition() const { return position_; }
    void setScale(float scale);                               // both ways, through the two setters below
    [[nodiscard]] float getScale() const { return scaleX_; }  // meaningful while both are equal
    virtual void setScaleX(float scale);
    [[nodiscard]] virtual float getScaleX() const { return scaleX_; }
    virtual void setScaleY(float scale);
    [[nodiscard]] virtual float getScaleY() const { return scaleY_; }
    virtual void setRotation(float degrees);
    [[nodiscard]] virtual float getRotation() const { return rotation_; }
    virtual void setSkewX(float degrees);
    [[nodiscard]] virtual float getSkewX() const { return skewX_; }
    virtual void setSkewY(float degrees);
    [[nodiscard]] virtual float getSkewY() const { return skewY_; }

    /// Fraction of the content size that lies on the position, and that scaling and rotation turn about.
    virtual void setAnchorPoint(const Point& fraction);
    [[nodiscard]] virtual const Point& getAnchorPoint() const { return anchor_; }
    [[nodiscard]] Point getAnchorPointInPoints() const;
    /// On: the position places the lower left corner; the anchor only serves scaling and rotation.
    virtual void setIgnoreAnchorPointForPosition(bool ignore);
    [[nodiscard]] virtual bool isIgnoreAnchorPointForPosition() const { return ignoreAnchor_; }

    virtual void setContentSize(const Size& size);
    [[nodiscard]] virtual const Size& getContentSize() const { return contentSize_; }

    virtual void setVisible(bool visible) { visible_ = visible; }
    [[nodiscard]] virtual bool isVisible() const { return visible_; }
    virtual void setVertexZ(float z) { vertexZ_ = z; }
    [[nodiscard]] virtual float getVertexZ() const { return vertexZ_; }
    virtual void setTag(int tag) { tag_ = tag; }
    [[nodiscard]] virtual int getTag() const { return tag_; }
    virtual void setUserData(void* data) { userData_ = data; }  // not owned
    [[nodiscard]] virtual void* getUserData() const { return userData_; }
    virtual void setShaderProgram(Program* program);
    [[nodiscard]] virtual Program* getShaderProgram() const;
    /// A slot that copies of a node share; this layer draws without it.
    virtual void setGrid(Object* grid) { grid_ = grid; }
    [[nodiscard]] virtual Object* getGrid() const { return grid_.get(); }
    virtual void setCamera(Camera* camera);
    [[nodiscard]] virtual Camera* getCamera() const;
    /// How far the node follows a moving map: 1 with it. Map layers read it.
    virtual void setParallaxFactor(const Point& factor) { parallaxFactor_ = factor; }
    [[nodiscard]] virtual const Point& getParallaxFactor() const { return parallaxFactor_; }

    // Tree. Children with a negative z are drawn before their parent's own drawing, the rest after; equal z
    // in order of adding. The list always stands in this order. A node that hangs elsewhere moves here.
    virtual void addChild(Node* child);  // keeps the child's z and tag
    virtual void addChild(Node* child, int zOrder);
    virtual void addChild(Node* child, int zOrder, int tag);
    /// With clean-up, actions and timers of the whole subtree end; without, they wait for the next entry.
    virtual void removeFromParent(bool cleanup = true);
    virtual void removeChild(Node* child, bool cleanup = true);
    virtual void removeChildByTag(int tag, bool cleanup = true);
    virtual void removeAllChildren(bool cleanup = true);
    [[nodiscard]] virtual Node* getChildByTag(int tag) const;  // the first in drawing order, or null
    virtual void reorderChild(Node* child, int zOrder);
    virtual void setZOrder(int zOrder);  // reorders in the parent
    [[nodiscard]] virtual int getZOrder() const { return zOrder_; }
    [[nodiscard]] Node* getParent() const { return parent_; }

    /// In drawing order, valid until the next change of the list.
    [[nodiscard]] const Children& getChildren() const;
    [[nodiscard]] std::size_t getChildrenCount() const { return getChildren().size(); }
    [[nodiscard]] bool isDescendantOf(const Node* ancestor) const;
    /// Calls `use(Node*)` for each child, in drawing order; what that call removes is passed over. Costs no copy
    /// unless the list changes meanwhile.
    template <class Use>
    void eachChild(Use&& use) const {
        const std::shared_ptr<Children> list = children_;
        if (!list) return;
        for (const Ref<Node>& child : *list)
            if (child->parent_ == this) use(child.get());
    }

    // Hooks of the frame and of the stage.
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();  // right after the whole added subtree has entered
    virtual void onExit();
    virtual void visit();
    virtual void draw() {}
    virtual void cleanup();
    [[nodiscard]] virtual bool isRunning() const { return running_; }

    // Conversions, computed from the parents at the moment of the call. World points have y up and design units;
    // view points have their origin at the top left.
    [[nodiscard]] virtual AffineTransform nodeToParentTransform() const;
    [[nodiscard]] AffineTransform nodeToWorldTransform() const;
    [[nodiscard]] Point convertToNodeSpace(const Point& world) const;
    [[nodiscard]] Point convertToWorldSpace(const Point& local) const;
    [[nodiscard]] Point convertTouchToNodeSpace(const Touch& touch) const;
    /// In the parent's space.
    [[nodiscard]] virtual Rect boundingBox() const;

    // Actions and timers pause while the node is off stage. runAction returns its argument.
    virtual Action* runAction(Action* action);
    void stopAllActions();
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    [[nodiscard]] Action* getActionByTag(int tag) const;
    [[nodiscard]] std::size_t numberOfRunningActions() const;

    using Callback = void (Object::*)(float);
    /// `node->schedule(&Clock::tick, 0.5f)`: every frame with interval 0. See Scheduler for the rules.
    template <class T>
    void schedule(void (T::*callback)(float), float interval = 0) {
        scheduleCallback(static_cast<Callback>(callback), interval, false);
    }
    template <class T>
    void scheduleOnce(void (T::*callback)(float), float delay) {
        scheduleCallback(static_cast<Callback>(callback), delay, true);
    }
    template <class T>
    void unschedule(void (T::*callback)(float)) {
        unscheduleCallback(static_cast<Callback>(callback));
    }
    void scheduleUpdate();
    void unscheduleUpdate();
    void unscheduleAll();
    void resumeSchedulerAndActions();
    void pauseSchedulerAndActions();

    // Touches, as the dispatcher routes them through the tree. Began returns the node that will hold the touch, or
    // null; the base offers it to the children, topmost first.
    virtual Node* on_ccTouchBegan(Touch* touch);
    virtual void on_ccTouchMoved(Touch*) {}
    virtual void on_ccTouchEnded(Touch*) {}  // cancelled touches too
    /// The dispatcher took the touch away.
    virtual void on_ccTouchForceCancel() {}
    /// Off: only the first finger is accepted by this node, or by its children.
    void setMultiTouch(bool on) { multiTouch_ = on; }
    [[nodiscard]] bool isMultiTouch() const { return multiTouch_; }
    void setChildrenMultiTouch(bool on) { childrenMultiTouch_ = on; }
    [[nodiscard]] bool isChildrenMultiTouch() const { return childrenMultiTouch_; }
    /// On: the node may hold several touches at once. Off at start.
    void setHoldSeveralTouches(bool on) { holdSeveral_ = on; }
    [[nodiscard]] bool isHoldSeveralTouches() const { return holdSeveral_; }

  protected:
    /// Multiplies the model-view matrix by this node's transform, as its camera sees it.
    void transform() const;
    /// Whether children came, went, changed places or size since the last call: for parents that remember where these
    /// lie.
    bool takeChildrenChanged() { return std::exchange(childrenChanged_, false); }

  private:
    void scheduleCallback(Callback callback, float interval, bool once);
    void unscheduleCallback(Callback callback);
    Children& changeableChildren();
    Children::iterator placeOf(const Node& child);
    void detachChild(Node& child, bool cleanup);
    void finishEntry();

    Point position_;
    Point anchor_;
    Size contentSize_;
    float scaleX_ = 1;
    float scaleY_ = 1;
    float rotation_ = 0;
    float skewX_ = 0;
    float skewY_ = 0;
    float vertexZ_ = 0;
    int zOrder_ = 0;
    unsigned arrival_ = 0;  // orders children of equal z
    int tag_ = kNoTag;
    bool visible_ = true;
    bool running_ = false;
    bool ignoreAnchor_ = false;
    bool multiTouch_ = true;
    bool childrenMultiTouch_ = true;
    bool holdSeveral_ = false;
    bool entryFinished_ = false;
    bool childrenChanged_ = true;
    mutable bool transformKnown_ = false;
    mutable AffineTransform transform_;
    Point parallaxFactor_{1, 1};
    Node* parent_ = nullptr;
    void* userData_ = nullptr;
    // Shared with the walks that go on: a change meanwhile makes a list of its own.
    std::shared_ptr<Children> children_;
    Ref<Program> program_;
    Ref<Object> grid_;
    Ref<Camera> camera_;
};

/// Keeps a node and everything above it alive while it lives: for calls whose receiver may close the panel around
/// itself.
class HeldFamily {
  public:
    explicit HeldFamily(Node* node) {
        for (; node; node = node->getParent()) nodes_.emplace_back(node);
    }

  private:
    std::vector<Ref<Node>> nodes_;
};

}  // namespace engine
