/*
 * Brings a node in and out by moving, scaling or turning it, and tells a listener when either is
 * done. A create function picks the subclass, and made() gives it the node and the listener;
 * nothing moves until runAppearAnimation or runRemoveAnimation is called. Each override calls the
 * base method first, which ends the running action and sets the state, then hands its own steps to
 * appearBy or removeBy. These put a call of endAppear or endRemove behind the steps, and there the
 * listener and the world's open-window flag are served.
 */
#include "Classes/ui/panel/ui_appear.h"

#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/win_open.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace {

using engine::Point;
using engine::Ref;
using engine::Size;

Size screen() { return KXUIEditDecode::getRealUsedScreenSize(); }

/// From beside the screen to the node's place, and away again.
class SlideAppear : public UIAppear {
  public:
    /// Where it comes from and where it goes, in screens away from its place.
    struct Way {
        Point from;
        Point to;
        // For the entrance alone; the exit is a plain move.
        bool bounces;
    };
    SlideAppear(const Way& way, float appearTime, float removeTime) : UIAppear(appearTime, removeTime), way_(way) {}

    void runAppearAnimation() override {
        UIAppear::runAppearAnimation();
        // The present position is the goal, so the node must already stand at its final place, and
        // this is read before the node is moved out.
        const Point place = getShowNode()->getPosition();
        getShowNode()->setPosition(beside(place, way_.from));
        engine::FiniteTimeAction* const slide = engine::moveTo(appearTime_, place);
        appearBy(way_.bounces ? engine::easeBounceOut(slide) : slide);
    }
    void runRemoveAnimation() override {
        UIAppear::runRemoveAnimation();
        // Counted from where the node stands now, which is short of its place if the exit
        // interrupts the entrance.
        removeBy(engine::moveTo(removeTime_, beside(getShowNode()->getPosition(), way_.to)));
    }

  private:
    static Point beside(const Point& place, const Point& screens) {
        // On a screen of 960 by 640, the place (100, 50) with {0, 1} gives (100, 690), and with
        // {-1, 0} it gives (-860, 50).
        return {place.x + screens.x * screen().width, place.y + screens.y * screen().height};
    }

    const Way way_;
};

constexpr SlideAppear::Way kDownUp{{0, 1}, {0, -1}, true};
constexpr SlideAppear::Way kUpDown{{0, -1}, {0, -1}, true};
constexpr SlideAppear::Way kLeftRight{{-1, 0}, {-1, 0}, false};
constexpr SlideAppear::Way kRightLeft{{1, 0}, {1, 0}, false};

class MoveToAppear : public UIAppear {
  public:
    MoveToAppear(const Point& target, float appearTime, float removeTime)
        : UIAppear(appearTime, removeTime), target_(target) {}

    // The exit goes back to the position that the node has at this call, so it must be put at its
    // starting point before the animation is created.
    void setShowNode(engine::Node* node) override {
        UIAppear::setShowNode(node);
        start_ = node->getPosition();
    }
    void runAppearAnimation() override {
        UIAppear::runAppearAnimation();
        appearBy(engine::moveTo(appearTime_, target_));
    }
    void runRemoveAnimation() override {
        UIAppear::runRemoveAnimation();
        removeBy(engine::moveTo(removeTime_, start_));
    }

  private:
    const Point target_;
    Point start_;
};

class ScaleAppear : public UIAppear {
  public:
    using UIAppear::UIAppear;

    void runAppearAnimation() override {
        UIAppear::runAppearAnimation();
        // Growth starts from 0 and ends at 1, so any other scale the node had before is lost.
        getShowNode()->setScale(0);
        appearBy(growth());
    }
    void runRemoveAnimation() override {
        UIAppear::runRemoveAnimation();
        removeBy(engine::scaleTo(removeTime_, 0));
    }

  protected:
    [[nodiscard]] virtual engine::FiniteTimeAction* growth() const {
        // With an appearTime_ of 0.2 the node reaches 1.1 after 0.2 s and settles at 1 after 0.3
        // s; only then does endAppear come.
        return engine::sequence({engine::scaleTo(appearTime_, 1.1f), engine::scaleTo(0.1f, 1)});
    }
};

class RotateAppear : public ScaleAppear {
  public:
    using ScaleAppear::ScaleAppear;

  protected:
    [[nodiscard]] engine::FiniteTimeAction* growth() const override {
        // Both run side by side over the same time. The turn is a whole number of rounds, so the
        // node ends at the angle it began with. The exit is the inherited one and only shrinks.
        return engine::spawn({engine::scaleTo(appearTime_, 1), engine::rotateBy(appearTime_, -720)});
    }
};

Ref<UIAppear> made(UIAppear* appear, engine::Node* node, UIAppearListener* listener) {
    // Called after construction and not from the base constructor, where the call wouldn't reach
    // MoveToAppear's override and its start would stay unset.
    appear->setShowNode(node);
    appear->setUIAppListener(listener);
    return Ref<UIAppear>::adopt(appear);
}

/// Gives the node another anchor without moving what is seen.
void anchorAt(engine::Node* node, const Size& size, const Point& anchor) {
    // A node of 200 by 100 at (10, 20) that goes from anchor (0, 0) to (0.5, 0.5) moves to (110,
    // 70). The size is taken unscaled.
    const Point place = node->getPosition();
    const Point former = node->getAnchorPoint();
    node->setPosition({place.x + size.width * (anchor.x - former.x), place.y + size.height * (anchor.y - former.y)});
    node->setAnchorPoint(anchor);
}

Point anchorOf(const Point& screenPoint) {
    // The y is turned over: on a screen of 960 by 640 the point (240, 160) gives the anchor (0.25,
    // 0.75).
    return {screenPoint.x / screen().width, 1 - screenPoint.y / screen().height};
}

}  // namespace

Ref<UIAppear> UIAppear::createDownUpAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                              float removeTime) {
    return made(new SlideAppear(kDownUp, appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createUpDownAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                              float removeTime) {
    return made(new SlideAppear(kUpDown, appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createLeftRighAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                                float removeTime) {
    return made(new SlideAppear(kLeftRight, appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createRightLeftAnimation(engine::Node* node, UIAppearListener* listener, float appearTime,
                                                 float removeTime) {
    return made(new SlideAppear(kRightLeft, appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createMoveToAnimation(engine::Node* node, UIAppearListener* listener, const Point& target,
                                              float appearTime, float removeTime) {
    return made(new MoveToAppear(target, appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createScaleAnimation(engine::Node* node, const Size& size, const Point& anchor,
                                             UIAppearListener* listener, float appearTime, float removeTime) {
    // Scaling leaves the anchor's point where it is, so the anchor decides where the node grows
    // from and must be set before the start.
    anchorAt(node, size, anchor);
    return made(new ScaleAppear(appearTime, removeTime), node, listener);
}

Ref<UIAppear> UIAppear::createScaleAnimationByPosition(engine::Node* node, const Size& size, const Point& screenPoint,
                                                       UIAppearListener* listener, float appearTime, float removeTime) {
    return createScaleAnimation(node, size, anchorOf(screenPoint), listener, appearTime, removeTime);
}

Ref<UIAppear> UIAppear::createRotateAnimationByPosition(engine::Node* node, const Size& size, const Point& screenPoint,
                                                        UIAppearListener* listener, float appearTime,
                                                        float removeTime) {
    anchorAt(node, size, anchorOf(screenPoint));
    return made(new RotateAppear(appearTime, removeTime), node, listener);
}

UIAppear::UIAppear(float appearTime, float removeTime) : appearTime_(appearTime), removeTime_(removeTime) {}

// The callback at the end of the action has a bare pointer to this object, so the action must go
// first.
UIAppear::~UIAppear() { stop(); }

void UIAppear::stop() {
    // The closing callback goes with the action: an animation that is cut short never reports its
    // end.
    engine::Director::get().actions().removeAction(running_.get());
    running_ = nullptr;
}

void UIAppear::runAppearAnimation() {
    stop();
    state_ = Appearing;
}

void UIAppear::runRemoveAnimation() {
    stop();
    state_ = Removing;
}

void UIAppear::runNullAnimation() {
    stop();
    state_ = None;
}

// A pointer to a virtual method still finds the override, so a subclass's own endAppear is the one
// called.
void UIAppear::appearBy(engine::FiniteTimeAction* steps) { run(steps, &UIAppear::endAppear); }

void UIAppear::removeBy(engine::FiniteTimeAction* steps) { run(steps, &UIAppear::endRemove); }

void UIAppear::run(engine::FiniteTimeAction* steps, void (UIAppear::*end)(engine::Node*)) {
    // The action doesn't hold this object: it ends with it.
    running_ = engine::sequence({steps, engine::callWithNode([this, end](engine::Node* node) { (this->*end)(node); })});
    showNode_->runAction(running_.get());
}

void UIAppear::endAppear(engine::Node*) {
    state_ = Appeared;
    // Without a listener the world's flag isn't touched either.
    if (!listener_) return;
    // The listener may drop the last reference during the call; this one puts off the destructor,
    // and the stop() in it, until the method is done.
    const Ref<UIAppear> self(this);
    listener_->appearDone(this);
    if (GameWorld* const world = running::world()) world->part<WinOpen>().setWinOpen(true);
}

void UIAppear::endRemove(engine::Node*) {
    state_ = Removed;
    if (!listener_) return;
    const Ref<UIAppear> self(this);
    // The listener comes first, so that whatever it does about the node is done before
    // tellOneHasGone asks which panels are left.
    listener_->uiRemoved(this);
    WinOpen::tellOneHasGone();  // not all belong to the panels' manager
    running::showTrackerFinger();
}
