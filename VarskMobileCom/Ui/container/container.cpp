/*
 * Runs a box of nodes that can be painted behind, clipped, pressed like a button or dragged. A
 * touch enters through on_ccTouchBegan, which measures the content afresh and notes the starting
 * point. Its moves then reach drag, straight from onTouchMoved or through a Follower when a child
 * holds the touch; moveContent cuts the distance to the free play and shifts the children. These
 * steps share the measured box in Content, which goes stale when children change until
 * childMoveNotify runs.
 */
#include "VarskMobileCom/Ui/container/container.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/base/log.h"
#include "engine/base/message_box.h"
#include "engine/gl/primitives.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/graphics/blend_mode.h"
#include "kxtek/graphics/color.h"

namespace {

bool oneAtATime = false;
const KXUIContainer* touchedContainer = nullptr;  // the last one that took a touch while the switch is on

constexpr const char* kSource = "VarskMobileCom/Ui/container/UIContainer";

// The smallest box that holds both: x from 0 to 10 and x from 5 to 30 give 0 with a width of 30.
engine::Rect around(const engine::Rect& a, const engine::Rect& b) {
    const float left = std::min(a.minX(), b.minX());
    const float low = std::min(a.minY(), b.minY());
    return {left, low, std::max(a.maxX(), b.maxX()) - left, std::max(a.maxY(), b.maxY()) - low};
}

/// What the visible descendants cover. `toBox` leads from the parent's space to the one of the answer.
void measure(const engine::Node& parent, const engine::AffineTransform& toBox, int generations,
             std::optional<engine::Rect>& covered) {
    parent.eachChild([&](const engine::Node* child) {
        // A hidden child takes its whole subtree out of the measure.
        if (!child->isVisible()) return;
        const engine::AffineTransform place = child->nodeToParentTransform().then(toBox);
        // The background's own box doesn't count, yet its children are still visited below.
        if (child->getTag() != UIComponent::kBackgroundTag) {
            const engine::Rect box = place.apply(engine::Rect({}, child->getContentSize()));
            covered = covered ? around(*covered, box) : box;
        }
        // The walk stops at 1. Started with 0, the count runs on to -1, -2 and so on, never meets
        // 1, and goes down to the last descendant.
        if (generations != 1) measure(*child, place, generations - 1, covered);
    });
}

/// As much of a way as keeps [low, high] from leaving free space in [0, length].
float within(float way, float low, float high, float length) {
    // A length of 100 with content from -20 to 150 allows -50 to 20, so a way of 60 becomes 20.
    // Content from 10 to 60 fits and allows only 0. The zeros also keep the lower bound from
    // passing the upper one, which clamp requires.
    return std::clamp(way, std::min(0.0f, length - high), std::max(0.0f, -low));
}

}  // namespace

/// What can be dragged, in the container's space.
struct KXUIContainer::Content {
    // Null while the children are measured one by one. Its bounding box is in its parent's space,
    // so it has to be a direct child of the container.
    engine::Ref<engine::Node> outerNode;
    // moveContent shifts this box along with the children, so a drag doesn't measure again at each
    // move.
    engine::Rect covered;
    KXPoint moved;
    short generations = 1;
    float minOffset = 0;
    float maxOffset = 0;
};

/// Hears of the moves of a touch that a child has.
class KXUIContainer::Follower final : public ITouchListener {
  public:
    Follower(KXUIContainer& container, UIBaseComponent* child) : container_(container), child_(child) {
        child_->addTouchListener(this);
    }
    ~Follower() { child_->removeTouchListener(this); }
    Follower(const Follower&) = delete;
    Follower& operator=(const Follower&) = delete;

    void onTouchBegan(UIBaseComponent*, const UETouchEvent*) override {}
    void onTouchMoved(UIBaseComponent*, const UETouchEvent* event) override { container_.drag(*event); }
    void onTouchEnded(UIBaseComponent*, const UETouchEvent*) override {}

  private:
    KXUIContainer& container_;
    // Held so that the destructor still has a child to take the listener from.
    engine::Ref<UIBaseComponent> child_;
};

// ---- Making one ----

KXUIContainer::KXUIContainer() = default;

KXUIContainer::~KXUIContainer() {
    // The pointer holds nothing, and doCacheTouch of another container would call through it.
    if (touchedContainer == this) touchedContainer = nullptr;
}

KXUIContainer* KXUIContainer::node() { return engine::autoreleased(new KXUIContainer); }

KXUIContainer* KXUIContainer::containerWithSize(float width, float height) {
    KXUIContainer* const container = node();
    // A container whose init failed is left to the autorelease pool.
    return container->initWithSize(width, height) ? container : nullptr;
}

KXUIContainer* KXUIContainer::containerWithNode(engine::Node* content, int tag) {
    if (!content) engine::assertionFailed(kSource, __func__, __LINE__);
    KXUIContainer* const container = node();
    return container->initWithNode(content, tag) ? container : nullptr;
}

KXUIContainer* KXUIContainer::containerWithImage(const char* file) {
    if (!file) engine::assertionFailed(kSource, __func__, __LINE__);
    KXUIContainer* const container = node();
    return container->initWithImage(file) ? container : nullptr;
}

KXUIContainer* KXUIContainer::containerWithSpriteFrame(const char* frame) {
    if (!frame) engine::assertionFailed(kSource, __func__, __LINE__);
    KXUIContainer* const container = node();
    return container->initWithSpriteFrame(frame) ? container : nullptr;
}

bool KXUIContainer::initWithSize(float width, float height) {
    setContentSize({width, height});
    return init();
}

bool KXUIContainer::initWithNode(engine::Node* content, int tag) {
    if (!content || !init()) return false;
    const engine::Size& size = content->getContentSize();
    setContentSize(size);
    // The node's anchor goes to the middle: (50, 20) for a node of 100 by 40. It fills the box
    // exactly when its anchor point is its own middle.
    content->setPosition({size.width / 2, size.height / 2});
    addChild(content, 0, tag);
    return true;
}

bool KXUIContainer::initWithImage(const char* file) {
    // A null sprite is turned down by initWithNode, which makes the factory answer null.
    return file && initWithNode(UIResourcesManage::spriteWithFile(file), 0);
}

bool KXUIContainer::initWithSpriteFrame(const char* frame) {
    return frame && initWithNode(UIResourcesManage::spriteWithFrameName(frame), 0);
}

void KXUIContainer::setMoveType(uiContainerMoveType type, int priority) {
    moveType_ = type;
    // Going back to none changes the type alone; clipping, touch settings and Content from an
    // earlier type stay.
    if (type == uiContainerMoveNone) return;
    if (type == uiContainerMoveClick) return setEnable(true, priority);
    setIsScissor(true);
    // Called for its side effect: moveContent uses content_ without a null check.
    content();
    setEnable(true, priority, /*swallow=*/false);
}

// ---- The colour ----

void KXUIContainer::setColor(const engine::Color3& color) {
    color_ = color;
    // A colour turns the painting on. setIsDrawBackColor(false) stops it and keeps the colour.
    drawBackColor_ = true;
}

void KXUIContainer::draw() {
    // Painted before the base class draws, so that the fill lies underneath.
    if (drawBackColor_) {
        Color fill;
        // Alpha, red, green and blue from the top byte down: opacity 255 with pure red gives
        // 0xFFFF0000.
        fill.setARGB(static_cast<u32>(opacity_ << 24 | color_.r << 16 | color_.g << 8 | color_.b));
        engine::gl::setBlend(kBlendNormalAlpha);
        engine::drawSolidRect(engine::Rect({}, getContentSize()), fill);
    }
    UIComponent::draw();
}

// ---- Touches ----

void KXUIContainer::setMoveStaticOneMode(bool on) {
    oneAtATime = on;
    if (!on) touchedContainer = nullptr;
}

// touch_ isn't cleared when a touch ends, so having one is not enough: the director must still
// count it.
bool KXUIContainer::hasTouch() const { return touch_ && engine::Director::get().touches().counts(touch_.get()); }

bool KXUIContainer::doCacheTouch(const UETouchEvent& event) {
    if (moveType_ == uiContainerMoveNone) moveType_ = uiContainerMoveClick;
    // The other container bars this one only while its touch lasts, so nobody has to clear the
    // pointer afterwards.
    if (touchedContainer && touchedContainer != this && touchedContainer->hasTouch()) return false;
    if (isDragType() && getChildren().empty()) return false;
    return UIComponent::doCacheTouch(event);
}

engine::Node* KXUIContainer::on_ccTouchBegan(engine::Touch* touch) {
    // touch_, follower_ and lastTouchPoint_ stay with the first finger.
    if (hasTouch()) return UIComponent::on_ccTouchBegan(touch);  // another finger
    const UETouchEvent event = UETouchEvent::fromTouchEvent(this, touch);
    // Asked before the base class looks for a taker, because a drag needs its measure and starting
    // point even when a child takes the touch.
    const bool drags = isDragType() && doCacheTouch(event);
    if (drags) {
        inMoveState_ = false;
        childMoveNotify();
        lastTouchPoint_ = event.localPoint;
    }
    engine::Node* const taker = UIComponent::on_ccTouchBegan(touch);
    // A child's touch concerns this container only if it drags.
    if (!taker || !(drags || taker == this)) return taker;
    touch_ = touch;
    if (oneAtATime) touchedContainer = this;
    if (taker != this) follow(taker);
    return taker;
}

void KXUIContainer::follow(engine::Node* holder) {
    auto* const child = dynamic_cast<UIBaseComponent*>(holder);
    if (!child) return;
    follower_ = std::make_unique<Follower>(*this, child);
    schedule(&KXUIContainer::followOn);
}

/// Lets the child go soon after its touch.
void KXUIContainer::followOn(float) {
    // The follower ignores the end of the touch, so this scheduled check is what releases it,
    // after a cancelled touch too.
    if (!hasTouch()) stopFollowing();
}

void KXUIContainer::stopFollowing() {
    follower_ = nullptr;
    unschedule(&KXUIContainer::followOn);
}

void KXUIContainer::onTouchMoved(const UETouchEvent* event) {
    if (isDragType()) drag(*event);
}

void KXUIContainer::onTouchEnded(const UETouchEvent*) {
    if (moveType_ != uiContainerMoveClick) return;
    if (!selectTarget_) return doAction();
    // Keeps the target alive during its own handler.
    const engine::Ref<engine::Object> target(selectTarget_);
    (target.get()->*selectHandler_)(this);
}

void KXUIContainer::onTouchCancelled(const UETouchEvent*) { inMoveState_ = false; }

void KXUIContainer::onExit() {
    stopFollowing();
    UIComponent::onExit();
}

// ---- Dragging ----

KXUIContainer::Content& KXUIContainer::content() {
    if (!content_) content_ = std::make_unique<Content>();
    return *content_;
}

void KXUIContainer::onEnter() {
    UIComponent::onEnter();
    if (isDragType()) childMoveNotify();
}

void KXUIContainer::childMoveNotify() {
    if (!content_) return;
    std::optional<engine::Rect> covered;
    if (const engine::Node* const node = content_->outerNode.get())
        covered = node->boundingBox();
    else
        measure(*this, {}, content_->generations, covered);
    // Zero at the first measuring, so that one corrects nothing. Later, a height falling from 300
    // to 250 turns a moved.y of -80 into -30.
    const float former = content_->covered.size.height;
    content_->covered = covered.value_or(engine::Rect());
    const float height = content_->covered.size.height;
    engine::logDebug("y1 = %f, y2 = %f", content_->covered.minY(), content_->covered.maxY());
    // Less content is nearer to its end.
    if (height < former) content_->moved.y = std::min(0.0f, content_->moved.y + former - height);
}

void KXUIContainer::drag(const UETouchEvent& event) {
    if (!hasTouch()) return;
    const KXPoint point = screenToLocal(event.screenPoint);
    KXPoint way = point - lastTouchPoint_;
    // Stored before the way is cut. A finger that ran past the end moves the content again as soon
    // as it turns back.
    lastTouchPoint_ = point;
    if (moveType_ == uiContainerMoveVertical) way.x = 0;
    if (moveType_ == uiContainerMoveHorizontal) way.y = 0;
    moveContent(way);
}

void KXUIContainer::moveContent(KXPoint way) {
    const engine::Rect& covered = content_->covered;
    const engine::Size& box = getContentSize();
    way.x = within(way.x, covered.minX(), covered.maxX(), box.width);
    // The offsets widen the play: content that begins at 0 can be pulled to 10 when minOffset is
    // 10.
    way.y = within(way.y, covered.minY() - content_->minOffset, covered.maxY() + content_->maxOffset, box.height);
    // A move that the bounds swallow whole leaves inMoveState_ alone.
    if (way == KXPoint{}) return;
    inMoveState_ = true;
    content_->moved = content_->moved + way;
    content_->covered.origin = covered.origin + way;
    eachChild([way](engine::Node* child) {
        // The filter matches the one in measure. Only direct children are shifted, as deeper nodes
        // go with them.
        if (child->isVisible() && child->getTag() != kBackgroundTag) child->setPosition(child->getPosition() + way);
    });
}

void KXUIContainer::moveToOffetY(float dy) {
    if (!content_) return;
    childMoveNotify();
    moveContent({0, dy});
}

void KXUIContainer::moveToEndY() {
    // Longer than any content, so within cuts it to the end: with y down, content from 0 to 250 in
    // a box of 100 moves by -150.
    constexpr float kFar = std::numeric_limits<float>::max();
    moveToOffetY(uiPosition_ ? -kFar : kFar);
}

// These setters create the Content when needed, so they may come before setMoveType.
void KXUIContainer::setMoveNodeDepth(short depth) { content().generations = depth; }
void KXUIContainer::setMoveOuterNode(engine::Node* node) { content().outerNode = node; }
void KXUIContainer::setMoveMinYOffet(float distance) { content().minOffset = distance; }
void KXUIContainer::setMoveMaxYOffet(float distance) { content().maxOffset = distance; }
float KXUIContainer::getMovePositionX() const { return content_ ? content_->moved.x : 0; }
float KXUIContainer::getMovePositionY() const { return content_ ? content_->moved.y : 0; }
float KXUIContainer::getMoveWidth() const { return content_ ? content_->covered.size.width : 0; }
float KXUIContainer::getMoveHeight() const { return content_ ? content_->covered.size.height : 0; }
