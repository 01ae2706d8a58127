#pragma once

#include <string>

#include "kxtek/ui/base_node.h"

/// The node that nearly everything of the game derives from. It draws itself before all of its children, whatever
/// their z, and offers hooks around that. Cameras and grids don't count for it.
class KXNode : public KXBaseNode {
  public:
    static KXNode* node();  // in the pool

    /// Copies geometry, z, visibility, tag, user data and rectangle to another KXNode; the target shares grid and
    /// camera. Other targets stay as they are.
    virtual void copyNode(engine::Node* target) const;

    using KXBaseNode::getPosition;
    using KXBaseNode::setPosition;
    void getPosition(float* x, float* y) const;
    void setPosition(float x, float y) { setPosition(engine::Point{x, y}); }
    [[nodiscard]] float getPositionX() const { return getPosition().x; }
    [[nodiscard]] float getPositionY() const { return getPosition().y; }
    void setPositionX(float x) { setPosition(x, getPositionY()); }
    void setPositionY(float y) { setPosition(getPositionX(), y); }

    // Carried for derived classes: a name, a rectangle relative to the position, a place for animations.
    [[nodiscard]] const std::string& getNodeName() const { return nodeName_; }
    void setNodeName(const std::string& name) { nodeName_ = name; }
    [[nodiscard]] const engine::Rect& getRect() const { return rect_; }
    void setRect(const engine::Rect& rect) { rect_ = rect; }
    [[nodiscard]] const engine::Point& getAnimPosition() const { return animPosition_; }
    void setAnimPosition(const engine::Point& position) { animPosition_ = position; }

    /// beforeVisit, draw, the children, drawAfter, afterVisit.
    void visit() override;
    /// Draws the node into the transform that is there, hidden or not: children with a negative z, itself, the rest.
    virtual void visitSelf();
    virtual void beforeVisit();  // pushes this node's transform
    virtual void afterVisit();   // pops it
    virtual void drawAfter() {}  // over the children
    virtual void updateSelf() {}

  private:
    std::string nodeName_;
    engine::Point animPosition_;
    engine::Rect rect_;
};
