/*
 * The scene tree: each node keeps its children in one sorted list that serves drawing, touches,
 * entry and exit. A walk shares the list, and a change made meanwhile goes to a copy, so callbacks
 * may alter the tree they are called from. Setters of place and shape only mark the cached
 * transform as stale; it is rebuilt when next asked for. Actions and timers live in the director's
 * managers and pause or resume as the node leaves or enters the stage.
 */
#include "engine/nodes/node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/message_box.h"
#include "engine/gl/program.h"
#include "engine/gl/witness.h"
#include "engine/nodes/camera.h"
#include "engine/nodes/census.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace engine {
namespace {

std::size_t livingNodes = 0;

float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

ActionManager& actions() { return Director::get().actions(); }
Scheduler& scheduler() { return Director::get().scheduler(); }

}  // namespace

std::size_t countNodes() { return livingNodes; }

Node::Node() { ++livingNodes; }

Node::~Node() {
    --livingNodes;
    // A child may have other owners and outlive this node, so its pointer back must not dangle.
    eachChild([](Node* child) { child->parent_ = nullptr; });
    actions().removeAllActionsFromTarget(this);
    Director::get().touches().forgetNode(this);
}

Node* Node::create() { return autoreleased(new Node); }

// Place in the parent

void Node::setPosition(const Point& position) {
    position_ = position;
    transformKnown_ = false;
    // A parent that remembers where its children lie learns of this through takeChildrenChanged().
    if (parent_) parent_->childrenChanged_ = true;
}

void Node::setScale(float scale) {
    setScaleX(scale);
    setScaleY(scale);
}

void Node::setScaleX(float scale) {
    scaleX_ = scale;
    transformKnown_ = false;
}

void Node::setScaleY(float scale) {
    scaleY_ = scale;
    transformKnown_ = false;
}

void Node::setRotation(float degrees) {
    rotation_ = degrees;
    transformKnown_ = false;
}

void Node::setSkewX(float degrees) {
    skewX_ = degrees;
    transformKnown_ = false;
}

void Node::setSkewY(float degrees) {
    skewY_ = degrees;
    transformKnown_ = false;
}

void Node::setAnchorPoint(const Point& fraction) {
    anchor_ = fraction;
    transformKnown_ = false;
}

Point Node::getAnchorPointInPoints() const { return {contentSize_.width * anchor_.x, contentSize_.height * anchor_.y}; }

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    ignoreAnchor_ = ignore;
    transformKnown_ = false;
}

void Node::setContentSize(const Size& size) {
    contentSize_ = size;
    // The anchor in points is a share of the size: at 0.5 it moves from 50 to 100 when the width
    // grows from 100 to 200.
    transformKnown_ = false;
    if (parent_) parent_->childrenChanged_ = true;
}

void Node::setShaderProgram(Program* program) { program_ = program; }

Program* Node::getShaderProgram() const { return program_.get(); }

void Node::setCamera(Camera* camera) { camera_ = camera; }

Camera* Node::getCamera() const { return camera_.get(); }

// Tree

Node::Children& Node::changeableChildren() {
    // Changes of the list pass through here. A walk in progress holds a second reference, so the
    // count is above 1 and the change goes to a copy while the walk finishes on the old list.
    // Iterators taken before this call may belong to that old list.
    childrenChanged_ = true;
    if (!children_) children_ = std::make_shared<Children>();
    if (children_.use_count() > 1) children_ = std::make_shared<Children>(*children_);
    return *children_;
}

// Binary search by z, then by arrival. For a child in the list it yields its own place, for a new
// one the place to insert: with z values 0, 0, 5 a newcomer of z 0 gets index 2. The list must
// still be sorted by the values the nodes hold now.
Node::Children::iterator Node::placeOf(const Node& child) {
    Children& all = changeableChildren();
    return std::lower_bound(all.begin(), all.end(), child, [](const Ref<Node>& a, const Node& b) {
        return a->zOrder_ == b.zOrder_ ? a->arrival_ < b.arrival_ : a->zOrder_ < b.zOrder_;
    });
}

const Node::Children& Node::getChildren() const {
    static const Children kNone;
    return children_ ? *children_ : kNone;
}

bool Node::isDescendantOf(const Node* ancestor) const {
    const Node* node = parent_;
    while (node && node != ancestor) node = node->parent_;
    return node != nullptr;
}

void Node::addChild(Node* child) {
    if (child) addChild(child, child->getZOrder(), child->getTag());
}

void Node::addChild(Node* child, int zOrder) {
    if (child) addChild(child, zOrder, child->getTag());
}

void Node::addChild(Node* child, int zOrder, int tag) {
    static unsigned arrivals = 0;
    if (!child) return;  // a picture that could not be loaded, say
    // Either case would close the tree into a ring, and walks up the parents would not end.
    if (child == this || isDescendantOf(child)) return assertionFailed("engine/Node", __func__, __LINE__);
    // What enters may remove the two of us again.
    const Ref<Node> heldChild(child);
    const Ref<Node> self(running_ ? this : nullptr);
    // No clean-up here, so a node that changes parents keeps its actions and timers.
    child->removeFromParent(/*cleanup=*/false);
    if (child->parent_) return;  // its exit took it elsewhere
    // Set while the child has no parent, when setZOrder() merely stores the value. Both z and
    // arrival must be final before placeOf() searches by them.
    child->setZOrder(zOrder);
    child->setTag(tag);
    child->arrival_ = ++arrivals;
    child->parent_ = this;
    const auto place = placeOf(*child);
    // placeOf() has just made children_ exist and belong to this node alone, so the iterator fits
    // this list.
    children_->insert(place, heldChild);
    if (!running_) return;
    child->onEnter();
    // If this node's own entry is not finished yet, onEnterTransitionDidFinish() will reach the
    // child later.
    if (entryFinished_) child->finishEntry();
}

void Node::removeFromParent(bool cleanup) {
    if (parent_) parent_->removeChild(this, cleanup);
}

void Node::removeChild(Node* child, bool cleanup) {
    if (child && child->parent_ == this) detachChild(*child, cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup) { removeChild(getChildByTag(tag), cleanup); }

void Node::removeAllChildren(bool cleanup) {
    // Holding the old list keeps the walk valid. The first removal makes a copy for children_, and
    // later ones can work on that copy.
    const std::shared_ptr<Children> list = children_;
    if (!list) return;
    // From the end, where taking one out of the list moves no other.
    for (auto child = list->rbegin(); child != list->rend(); ++child)
        if ((*child)->parent_ == this) detachChild(**child, cleanup);
}

void Node::detachChild(Node& child, bool cleanup) {
    // A destructor may call this for a node that is off stage: its count is 0 then, and it must not be held.
    const Ref<Node> self(child.running_ ? this : nullptr);
    // The list may own the last reference; without this one the erase could destroy the child
    // before its clean-up.
    const Ref<Node> heldChild(&child);
    if (child.running_) child.onExit();
    if (child.parent_ != this) return;  // its exit removed it
    // Looked up only after the exit, whose callbacks may have changed the list. Clearing parent_
    // makes walks over an older copy pass the child over.
    const auto place = placeOf(child);
    child.parent_ = nullptr;
    children_->erase(place);
    if (cleanup) child.cleanup();
}

Node* Node::getChildByTag(int tag) const {
    for (const Ref<Node>& child : getChildren())
        if (child->getTag() == tag) return child.get();
    return nullptr;
}

void Node::reorderChild(Node* child, int zOrder) {
    if (child && child->parent_ == this) child->setZOrder(zOrder);
}

void Node::setZOrder(int zOrder) {
    if (zOrder == zOrder_) return;
    if (!parent_) {
        zOrder_ = zOrder;
        return;
    }
    // Who walks over a map passes few others at a time, or none.
    auto place = parent_->placeOf(*this);
    // Changed only after the lookup, which relies on a list sorted by the old value.
    zOrder_ = zOrder;
    const Children& all = *parent_->children_;
    const auto before = [](const Ref<Node>& a, const Ref<Node>& b) {
        return a->zOrder_ == b->zOrder_ ? a->arrival_ < b->arrival_ : a->zOrder_ < b->zOrder_;
    };
    // The node swaps with its neighbours until its key fits, backwards or forwards. With z values
    // 0, 1, 2, setting the first to 5 takes two swaps and gives 1, 2, 5. Among equal z the arrival
    // decides, so the order of adding returns.
    for (; place != all.begin() && before(place[0], place[-1]); --place) std::swap(place[0], place[-1]);
    for (; place + 1 != all.end() && before(place[1], place[0]); ++place) std::swap(place[0], place[1]);
}

// Hooks

void Node::onEnter() {
    // Set before the children enter, so that a child added by a callback enters through
    // addChild(); the walk below then skips it as already running. If a callback takes this node
    // off stage, running_ turns false and the remaining children stay out.
    running_ = true;
    entryFinished_ = false;
    resumeSchedulerAndActions();
    eachChild([this](Node* child) {
        if (running_ && !child->running_) child->onEnter();
    });
}

void Node::onEnterTransitionDidFinish() {
    entryFinished_ = true;
    eachChild([](Node* child) { child->finishEntry(); });
}

// Lets the hook run once per stay on stage. The flag is set before the call, so it holds even when
// an override does not call the base.
void Node::finishEntry() {
    if (!running_ || entryFinished_) return;
    entryFinished_ = true;
    onEnterTransitionDidFinish();
}

void Node::onExit() {
    // Cleared first: a child added by an exit callback then does not enter.
    running_ = false;
    entryFinished_ = false;
    pauseSchedulerAndActions();
    Director::get().touches().forgetNode(this);
    eachChild([](Node* child) {
        if (child->running_) child->onExit();
    });
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    eachChild([](Node* child) { child->cleanup(); });
}

void Node::visit() {
    if (!visible_) return;
    // Lives until the end of visit(), so the node's own drawing and both rounds of children build
    // on the matrix that transform() sets.
    const MatrixScope matrix;
    transform();
    eachChild([](Node* child) {
        if (child->zOrder_ < 0) child->visit();
    });
    DrawWitness::tell(*this);
    draw();
    eachChild([](Node* child) {
        if (child->zOrder_ >= 0) child->visit();
    });
}

void Node::transform() const {
    multiplyMatrix(Matrix4::from(nodeToParentTransform(), vertexZ_));
    if (!camera_) return;
    const Point anchor = getAnchorPointInPoints();
    // The camera's view works about the anchor: the last shift acts on a vertex first, so one at
    // the anchor meets the view at (0, 0) and is then moved back.
    translateMatrix(anchor.x, anchor.y);
    multiplyMatrix(Matrix4::from(camera_->view));
    translateMatrix(-anchor.x, -anchor.y);
}

// Conversions

AffineTransform Node::nodeToParentTransform() const {
    if (transformKnown_) return transform_;
    // Degrees count clockwise, while sine and cosine turn the other way with y up, hence the
    // minus: a rotation of 90 takes (1, 0) to (0, -1).
    const float angle = radians(-rotation_);
    const AffineTransform scale{scaleX_, 0, 0, scaleY_, 0, 0};
    const AffineTransform skew{1, std::tan(radians(skewY_)), std::tan(radians(skewX_)), 1, 0, 0};
    const AffineTransform turn{std::cos(angle), std::sin(angle), -std::sin(angle), std::cos(angle), 0, 0};
    const Point anchor = getAnchorPointInPoints();
    // The parent's point where the anchor lands. With width 100, anchor 0.5 and x = 10, the pivot
    // is 10 and the left edge -40; when the anchor is ignored, the pivot is 60 and the left edge
    // 10.
    const Point pivot = ignoreAnchor_ ? position_ + anchor : position_;
    // The anchor goes to the origin first, so scale, skew and turn leave it in place; the last
    // step carries it to the pivot.
    transform_ = AffineTransform{1, 0, 0, 1, -anchor.x, -anchor.y}.then(scale).then(skew).then(turn).then(
        {1, 0, 0, 1, pivot.x, pivot.y});
    transformKnown_ = true;
    return transform_;
}

AffineTransform Node::nodeToWorldTransform() const {
    // From the inside out: each step carries the result into the space of the next parent.
    AffineTransform all = nodeToParentTransform();
    for (const Node* node = parent_; node; node = node->parent_) all = all.then(node->nodeToParentTransform());
    return all;
}

Point Node::convertToNodeSpace(const Point& world) const { return nodeToWorldTransform().inverted().apply(world); }

Point Node::convertToWorldSpace(const Point& local) const { return nodeToWorldTransform().apply(local); }

Point Node::convertTouchToNodeSpace(const Touch& touch) const { return convertToNodeSpace(touch.getLocation()); }

Rect Node::boundingBox() const { return nodeToParentTransform().apply(Rect({}, contentSize_)); }

// Actions and timers

Action* Node::runAction(Action* action) {
    // Added paused when the node is off stage; onEnter() resumes it.
    if (action) actions().addAction(action, this, !running_);
    return action;
}

void Node::stopAllActions() { actions().removeAllActionsFromTarget(this); }

void Node::stopAction(Action* action) { actions().removeAction(action); }

void Node::stopActionByTag(int tag) { actions().removeActionByTag(tag, this); }

Action* Node::getActionByTag(int tag) const { return actions().getActionByTag(tag, this); }

std::size_t Node::numberOfRunningActions() const { return actions().numberOfRunningActions(this); }

void Node::scheduleCallback(Callback callback, float interval, bool once) {
    scheduler().add(this, callback, interval, !running_, once);
}

void Node::unscheduleCallback(Callback callback) { scheduler().remove(this, callback); }

void Node::scheduleUpdate() { scheduler().scheduleUpdate(this, !running_); }

void Node::unscheduleUpdate() { scheduler().unscheduleUpdate(this); }

void Node::unscheduleAll() { scheduler().unscheduleAll(this); }

void Node::resumeSchedulerAndActions() {
    scheduler().resumeTarget(this);
    actions().resumeTarget(this);
}

void Node::pauseSchedulerAndActions() {
    scheduler().pauseTarget(this);
    actions().pauseTarget(this);
}

// Touches

Node* Node::on_ccTouchBegan(Touch* touch) {
    // The first finger has id 0. The switch for children turns later ones away before any child is
    // asked.
    const bool laterFinger = touch->getId() != 0;
    if (!visible_ || (laterFinger && !childrenMultiTouch_)) return nullptr;
    const std::shared_ptr<Children> list = children_;
    if (!list) return nullptr;
    for (auto child = list->rbegin(); child != list->rend(); ++child) {
        if ((*child)->parent_ != this) continue;  // removed by a handler
        Node* const taker = (*child)->on_ccTouchBegan(touch);
        // The taker may be a deep descendant. If it refuses later fingers, the search goes on with
        // the child below.
        if (!taker || (laterFinger && !taker->multiTouch_)) continue;
        // A handler may have closed its own panel: the node lives on until whoever asked has looked at it.
        taker->retain();
        return autoreleased(taker);
    }
    return nullptr;
}

}  // namespace engine
