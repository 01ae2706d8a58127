/*
 * Drives the dispatcher with made-up fingers and compares who was told what with an expected line
 * of words. Pads stand for scene nodes, Targeted and Standard for two kinds of delegates; their
 * handlers write into one shared string, which told() reads and empties. The x coordinate chooses
 * the receiver: up to 100 it meets top, up to 200 low, and beyond that the delegates. The
 * dispatcher outlives a test, so delegates, listeners and priority nodes have to be taken off it
 * again.
 */
#include "engine/run/touch_dispatcher.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>

#include "engine/base/message_box.h"
#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace {

using namespace engine;

/// What happened, in order: each word is "who:what" and the touch's id.
std::string story;

// A touch adds its id right after the word, as in "top:down0"; without one the word stays bare, as
// in "top:cancel".
void tell(const std::string& who, const char* what, const Touch* touch = nullptr) {
    if (!story.empty()) story += ' ';
    story += who + ':' + what + (touch ? std::to_string(touch->getId()) : "");
}

/// Takes what begins in its left part, up to x = width.
class Pad : public Node {
  public:
    Pad(std::string name, float width) : name_(std::move(name)), width_(width) {}

    // The word is written before onDown runs, so whatever the handler sets off comes later in the
    // story. The object isn't read after the handler, which may drop the test's reference to it.
    Node* on_ccTouchBegan(Touch* touch) override {
        if (touch->getLocation().x > width_) return nullptr;
        tell(name_, "down", touch);
        if (onDown) onDown();
        return this;
    }
    void on_ccTouchMoved(Touch* touch) override {
        tell(name_, "move", touch);
        if (onMove) onMove();
    }
    void on_ccTouchEnded(Touch* touch) override {
        tell(name_, "up", touch);
        if (onUp) onUp();
    }
    void on_ccTouchForceCancel() override { tell(name_, "cancel"); }

    std::function<void()> onDown, onMove, onUp;

  private:
    std::string name_;
    float width_;
};

// Tests keep it on the stack or in a unique_ptr, so the destructor has to take its address out of
// the dispatcher.
class Targeted final : public TargetedTouchDelegate {
  public:
    Targeted(std::string name, bool accepts) : name_(std::move(name)), accepts_(accepts) {}
    ~Targeted() { Director::get().touches().removeDelegate(this); }
    bool ccTouchBegan(Touch* touch) override {
        tell(name_, "down", touch);
        if (onDown) onDown();
        return accepts_;
    }
    void ccTouchMoved(Touch* touch) override { tell(name_, "move", touch); }
    void ccTouchEnded(Touch* touch) override {
        tell(name_, "up", touch);
        if (onUp) onUp();
    }
    void ccTouchCancelled(Touch* touch) override { tell(name_, "cancel", touch); }

    std::function<void()> onDown, onUp;

  private:
    std::string name_;
    bool accepts_;
};

class Standard final : public StandardTouchDelegate {
  public:
    explicit Standard(std::string name) : name_(std::move(name)) {}
    ~Standard() { Director::get().touches().removeDelegate(this); }
    void ccTouchesBegan(const Touches& touches) override { tellAll("down", touches); }
    void ccTouchesMoved(const Touches& touches) override { tellAll("move", touches); }
    void ccTouchesEnded(const Touches& touches) override { tellAll("up", touches); }
    void ccTouchesCancelled(const Touches& touches) override { tellAll("cancel", touches); }

  private:
    // One call makes one word with the ids of the whole set: "move01" is a single call with two
    // touches.
    void tellAll(const char* what, const Touches& touches) {
        tell(name_, what);
        for (const auto& touch : touches) story += std::to_string(touch->getId());
    }
    std::string name_;
};

/// A scene with `top` (up to x = 100) over `low` (up to x = 200).
class TouchTest : public testing::Test, public TouchEventListener, public TouchEffectListener {
  protected:
    TouchTest() {
        story.clear();
        scene_->addChild(low_.get(), 1);
        scene_->addChild(top_.get(), 2);
        Director::get().replaceScene(scene_.get());
        Director::get().mainLoop(0);
    }
    // The dispatcher may hold this fixture as its listener, so both pointers are reset before the
    // object goes.
    ~TouchTest() override {
        touches_.cancelAll();
        touches_.setTouchEventListener(nullptr);
        touches_.setTouchEffectListener(nullptr);
        Director::get().releaseScenes();
    }

    bool onTouchDown(Touch*) override { return keepsDown_; }
    bool onTouchUp(Touch*) override { return keepsUp_; }
    void onTouchEffect(Touch* touch) override { tell("effect", "", touch); }

    void down(int finger, float x) { touches_.touchDown(finger, {x, 0}); }
    void up(int finger, float x) { touches_.touchUp(finger, {x, 0}); }
    /// What was told since the last call.
    static std::string told() { return std::exchange(story, ""); }

    AutoreleasePool pool_;
    TouchDispatcher& touches_ = Director::get().touches();
    Ref<Scene> scene_ = Scene::create();
    Ref<Pad> low_ = Ref<Pad>::adopt(new Pad("low", 200));
    Ref<Pad> top_ = Ref<Pad>::adopt(new Pad("top", 100));
    bool keepsDown_ = false;
    bool keepsUp_ = false;
};

// The rows build on one another: what a change sets stays for the rows after it. x = 40 is past
// newest (25) but within priority (50). At 300 the delegates are asked, lower numbers first, so
// early (-1) comes before late (5).
TEST_F(TouchTest, OffersABeginFromTheListenerDownToTheStandardDelegates) {
    Targeted late("late", true);
    Targeted early("early", false);
    Targeted swallower("swallower", true);
    Standard rest("rest");
    touches_.addTargetedDelegate(&late, 5, false);
    // It would swallow, but it refuses, so the touch goes on to the others and it hears no up.
    touches_.addTargetedDelegate(&early, -1, true);
    touches_.addStandardDelegate(&rest, 0);
    touches_.setTouchEventListener(this);
    const auto priority = Ref<Pad>::adopt(new Pad("priority", 50));
    const auto newest = Ref<Pad>::adopt(new Pad("newest", 25));
    // Wide enough for each x used here and added last, it would take the first touch if nodes
    // outside the scene were asked.
    const auto offStage = Ref<Pad>::adopt(new Pad("offStage", 1000));
    // Order -1 puts both beneath the pads, so they come first through the priority list alone.
    scene_->addChild(priority.get(), -1);
    scene_->addChild(newest.get(), -1);
    for (Node* const node : {priority.get(), newest.get(), offStage.get()}) touches_.addPriorityTouchNode(node);

    // In "swallowed" the swallower has late's number 5 but was added after it, so late still hears
    // the touch and rest doesn't. Adding it again with -2 moves it to the front.
    const struct {
        const char* what;
        float x;
        std::function<void()> change;
        const char* story;
    } kCases[] = {
        {"newest priority node", 10, [] {}, "newest:down0 newest:up0"},
        {"older priority node", 40, [] {}, "priority:down0 priority:up0"},
        {"topmost child", 80, [] {}, "top:down0 top:up0"},
        {"priority nodes off", 10, [&] { touches_.setPriorityTouchNodesEnabled(false); }, "top:down0 top:up0"},
        {"child below", 150, [&] { touches_.setPriorityTouchNodesEnabled(true); }, "low:down0 low:up0"},
        {"delegates", 300, [] {}, "early:down0 late:down0 rest:down0 late:up0 rest:up0"},
        {"swallowed", 300, [&] { touches_.addTargetedDelegate(&swallower, 5, true); },
         "early:down0 late:down0 swallower:down0 late:up0 swallower:up0"},
        {"new priority", 300, [&] { touches_.addTargetedDelegate(&swallower, -2, true); },
         "swallower:down0 swallower:up0"},
        {"kept by the listener", 80, [&] { keepsDown_ = true; }, ""},
    };
    for (const auto& c : kCases) {
        c.change();
        down(0, c.x);
        up(0, c.x);
        EXPECT_EQ(told(), c.story) << c.what;
    }
    // The fixture doesn't empty this list, and the next test meets the same dispatcher.
    touches_.removeAllPriorityTouchNodes();
}

// Fingers 7 and 9 become touches 0 and 1. top says yes to the second touch too, hence top:down1,
// yet while it holds the first one the second passes on to low. Holding several lets it keep both,
// until setMultiTouch(false) overrules that setting.
TEST_F(TouchTest, ASecondFingerGoesToTheNextNodeUnlessTheFirstMayHoldSeveral) {
    const struct {
        const char* what;
        std::function<void()> change;
        const char* story;
    } kCases[] = {
        {"one touch a node", [] {}, "top:down0 top:down1 low:down1 top:up0 low:up1"},
        {"several", [&] { top_->setHoldSeveralTouches(true); }, "top:down0 top:down1 top:up0 top:up1"},
        {"first finger only", [&] { top_->setMultiTouch(false); }, "top:down0 top:down1 low:down1 top:up0 low:up1"},
    };
    for (const auto& c : kCases) {
        c.change();
        down(7, 50);
        down(9, 50);
        up(7, 50);
        up(9, 50);
        EXPECT_EQ(told(), c.story) << c.what;
    }
    // Finger 1 frees number 0 while low still holds touch 1, so finger 3 gets 0.
    down(1, 50);
    down(2, 150);
    up(1, 50);
    (void)told();
    down(3, 50);
    EXPECT_EQ(told(), "top:down0") << "ids are the lowest free numbers";
}

// Two moves of finger 1 in one frame are told as one call, with the resting touch 0 in it. A down
// or up sends waiting moves out first, which keeps the story in the fingers' order.
TEST_F(TouchTest, FingersMoveAsOneSetAFrameAndBeforeAnythingElse) {
    Standard map("map");
    touches_.addStandardDelegate(&map, 0);
    down(0, 300);
    down(1, 400);
    touches_.touchMove(1, {410, 0});
    touches_.touchMove(1, {420, 0});
    EXPECT_EQ(told(), "map:down0 map:down1");
    Director::get().mainLoop(0);
    EXPECT_EQ(told(), "map:move01") << "a pinch needs the finger at rest too";
    Director::get().mainLoop(0);
    EXPECT_EQ(told(), "");
    touches_.touchMove(0, {310, 0});
    down(2, 50);
    touches_.touchMove(2, {60, 0});
    // Finger 1 lifts at 430 after a last move to 420, so the map hears a move before the up. Touch
    // 2 isn't in its set, since top holds that one.
    up(1, 430);
    EXPECT_EQ(told(), "map:move01 top:down2 top:move2 map:move01 map:up1");
}

// Whoever is being told of touch 2 when all is freed hears its own cancel last, after its handler
// has returned; at an end it hears none, as its touch is over. If tap frees all at its end, deeper
// and map still get that up, but after a free at its begin they aren't offered the touch.
TEST_F(TouchTest, FreeingAllTouchesIsLegalInEveryHandlerAndSilencesTheFingers) {
    Targeted tap("tap", true);
    Targeted deeper("deeper", true);
    Standard map("map");
    touches_.addTargetedDelegate(&tap, 0, false);
    touches_.addTargetedDelegate(&deeper, 1, false);
    touches_.addStandardDelegate(&map, 0);
    const auto freeAll = [this] { touches_.on_ccFreeAllTouch(); };
    // One finger rests on `low` and one on the map; a third goes down, moves and lifts.
    const struct {
        const char* where;
        std::function<void()>* handler;
        float x;
        const char* story;
    } kCases[] = {
        {"node, begin", &top_->onDown, 50, "top:down2 low:cancel tap:cancel1 deeper:cancel1 map:cancel1 top:cancel"},
        {"node, move", &top_->onMove, 50,
         "top:down2 top:move2 low:cancel tap:cancel1 deeper:cancel1 map:cancel1 top:cancel"},
        {"node, end", &top_->onUp, 50, "top:down2 top:move2 top:up2 low:cancel tap:cancel1 deeper:cancel1 map:cancel1"},
        {"delegate, begin", &tap.onDown, 300,
         "tap:down2 low:cancel tap:cancel1 deeper:cancel1 map:cancel1 tap:cancel2"},
        {"delegate, end", &tap.onUp, 300,
         "tap:down2 deeper:down2 map:down2 tap:move2 deeper:move2 map:move12 tap:up2 low:cancel tap:cancel1 "
         "deeper:cancel1 map:cancel1 deeper:up2 map:up2"},
    };
    for (const auto& c : kCases) {
        down(0, 150);
        // tap and deeper don't swallow, so all three delegates hold touch 1 and each of them is
        // cancelled.
        down(1, 300);
        (void)told();
        *c.handler = freeAll;
        down(2, c.x);
        touches_.touchMove(2, {c.x + 1, 0});
        touches_.flushMoves();
        up(2, c.x + 1);
        EXPECT_EQ(told(), c.story) << c.where;
        *c.handler = nullptr;
        touches_.touchMove(0, {160, 0});
        up(0, 160);
        up(1, 300);
        EXPECT_EQ(told(), "") << c.where << ": freed fingers don't count";
        EXPECT_FALSE(touches_.isCurTouchDown()) << c.where;
    }
}

// releaseTouch says whether the node held a touch, so the second call returns false. With false as
// second argument the node hears nothing; with true it is cancelled.
TEST_F(TouchTest, TakesATouchFromItsHolder) {
    down(0, 50);
    EXPECT_TRUE(touches_.isHoldingTouch(top_.get()));
    EXPECT_TRUE(touches_.releaseTouch(top_.get(), false));
    EXPECT_FALSE(touches_.releaseTouch(top_.get(), true));
    EXPECT_FALSE(touches_.isHoldingTouch(top_.get()));
    up(0, 50);
    EXPECT_EQ(told(), "top:down0");

    // The up at 60 after a down at 50 counts as a move first. top gives the touch away in it, and
    // the up finds no holder.
    top_->onMove = [this] { touches_.releaseTouch(top_.get(), true); };
    down(0, 50);
    up(0, 60);
    EXPECT_EQ(told(), "top:down0 top:move0 top:cancel");
}

// The holders still hear an end: a kept release turns their up into a cancel, for the node as for
// both kinds of delegates.
TEST_F(TouchTest, AReleaseThatTheListenerKeepsCancelsTheHolder) {
    Targeted tap("tap", true);
    Standard map("map");
    touches_.addTargetedDelegate(&tap, 0, false);
    touches_.addStandardDelegate(&map, 0);
    touches_.setTouchEventListener(this);
    keepsUp_ = true;
    for (const float x : {50.0f, 300.0f}) {
        down(0, x);
        up(0, x);
    }
    EXPECT_EQ(told(), "top:down0 top:cancel tap:down0 map:down0 tap:cancel0 map:cancel0");
}

// low leaves while it holds a touch, so no up is told. Back in the scene it has lost its priority
// place as well: x = 50 lies within both pads, and top gets it.
TEST_F(TouchTest, WhoLeavesLosesItsTouchesAndItsPlace) {
    touches_.addPriorityTouchNode(low_.get());
    down(0, 150);
    low_->removeFromParent();
    up(0, 160);
    scene_->addChild(low_.get(), 1);
    down(0, 50);
    up(0, 50);
    EXPECT_EQ(told(), "low:down0 top:down0 top:up0");

    // A button that closes its own panel while it takes the touch.
    top_->onDown = [this] {
        top_->removeFromParent();
        top_ = nullptr;
    };
    down(0, 50);
    up(0, 60);
    EXPECT_EQ(told(), "top:down0") << "the touch was taken: nothing below gets it";

    auto tap = std::make_unique<Targeted>("tap", true);
    touches_.addTargetedDelegate(tap.get(), 0, true);
    // The delegate leaves from within its own begin. It is destroyed before the finger lifts, so
    // an up told to it would reach a dead object.
    tap->onDown = [&] { touches_.removeDelegate(tap.get()); };
    down(0, 300);
    tap = nullptr;
    up(0, 300);
    EXPECT_EQ(told(), "tap:down0");
}

// As a node it refuses, since the x used is above its width of -1. It isn't registered with
// addTargetedDelegate; the touch reaches its delegate side by way of the priority list.
class DelegatePad : public Pad, public TargetedTouchDelegate {
  public:
    DelegatePad() : Pad("pad", -1) {}
    bool ccTouchBegan(Touch* touch) override {
        tell("delegate", "down", touch);
        return true;
    }
    void ccTouchEnded(Touch* touch) override { tell("delegate", "up", touch); }
};

TEST_F(TouchTest, APriorityNodeMayTakeATouchAsADelegateWithoutHoldingIt) {
    const auto pad = Ref<DelegatePad>::adopt(new DelegatePad);
    scene_->addChild(pad.get(), -1);
    touches_.addPriorityTouchNode(pad.get());
    down(0, 50);
    EXPECT_FALSE(touches_.isHoldingTouch(pad.get()));
    up(0, 50);
    EXPECT_EQ(told(), "delegate:down0 delegate:up0");
    down(0, 50);
    pad->removeFromParent();
    up(0, 50);
    EXPECT_EQ(told(), "delegate:down0");
}

// Neither pad reaches x = 500, and the effect comes all the same. A skip holds for one touch: the
// second shows none, the third does again.
TEST_F(TouchTest, ShowsAnEffectAtEachEndUnlessAHandlerSkipsIt) {
    touches_.setTouchEffectListener(this);
    for (const bool skip : {false, true, false}) {
        down(0, 500);
        if (skip) touches_.skipTouchEffect();
        up(0, 500);
    }
    EXPECT_EQ(told(), "effect:0 effect:0");
    down(0, 500);
    touches_.cancelAll();
    EXPECT_EQ(told(), "");
}

TEST_F(TouchTest, TellsWhetherAFingerIsDownAndWhetherOneWasLiftedInThisFrame) {
    class Watcher : public Node {
      public:
        void visit() override {
            const TouchDispatcher& touches = Director::get().touches();
            seen += touches.isCurTouchDown() ? 'd' : '-';
            seen += touches.isTouchUp() ? 'u' : '-';
        }
        std::string seen;
    };
    const auto watcher = Ref<Watcher>::adopt(new Watcher);
    scene_->addChild(watcher.get());
    Director::get().mainLoop(0);
    down(0, 300);
    Director::get().mainLoop(0);
    up(0, 300);
    Director::get().mainLoop(0);
    Director::get().mainLoop(0);
    // Four frames of two characters: "--" before the touch, "d-" while it is down, "-u" in the
    // first frame after the lift, then "--".
    EXPECT_EQ(watcher->seen, "--d--u--");
}

// Both boxes are open at once and a tap closes one of them. x = 50 lies on top, so the empty story
// shows that the boxes kept the taps.
TEST_F(TouchTest, ATapClosesTheMessageBoxAndReachesNothingElse) {
    messageBox("Connection lost", "Note");
    messageBox("Second", "Note");
    Director::get().mainLoop(0);
    for (const std::size_t left : {1u, 0u}) {
        down(0, 50);
        up(0, 50);
        EXPECT_EQ(openMessageBoxes().size(), left);
        Director::get().mainLoop(0);
    }
    EXPECT_EQ(told(), "");
    down(0, 50);
    EXPECT_EQ(told(), "top:down0");
}

}  // namespace
