/*
 * Runs actions on a sprite and checks position, scale, rotation, opacity and visibility after
 * ticks of chosen length. The fixture puts the sprite on the stage of the shared director, and the
 * tests then advance the action manager directly, so time passes only as they say. An action's
 * first tick starts it at zero whatever the length of the tick, which is why many tests begin with
 * a tick that doesn't count. Order and number of calls are read from a string that logging actions
 * append to.
 */
#include "engine/run/action.h"

#include <gtest/gtest.h>

#include <cmath>
#include <string>
#include <vector>

#include "engine/nodes/camera.h"
#include "engine/nodes/layer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"

namespace {

using namespace engine;

// What the node should look like. The defaults are also the state that reset() sets, so a case
// names just the fields that its action changes. A rotation of 350 lets a small turn cross the
// full circle.
struct Look {
    Point position{10, 20};
    Point scale{2, 1};
    float rotation = 350;
    int opacity = 200;
    bool visible = true;
};

/// A node on the stage of a director whose actions are ticked by hand.
class ActionTest : public testing::Test {
  protected:
    ActionTest() {
        Director::get().replaceScene(scene_.get());
        // replaceScene() takes effect in the next frame. This empty one brings the scene on stage,
        // so the node added afterwards is on stage too.
        Director::get().mainLoop(0);
        scene_->addChild(node_.get());
    }
    // The director outlives the test, so the scene has to be taken from it here.
    ~ActionTest() override { Director::get().releaseScenes(); }

    void reset() {
        const Look start;
        node_->setPosition(start.position);
        node_->setScaleX(start.scale.x);
        node_->setScaleY(start.scale.y);
        node_->setRotation(start.rotation);
        node_->setOpacity(static_cast<std::uint8_t>(start.opacity));
        node_->setVisible(true);
    }
    void expectLook(const Look& look, const std::string& when) const {
        EXPECT_NEAR(node_->getPosition().x, look.position.x, 0.01f) << when;
        EXPECT_NEAR(node_->getPosition().y, look.position.y, 0.01f) << when;
        EXPECT_NEAR(node_->getScaleX(), look.scale.x, 0.001f) << when;
        EXPECT_NEAR(node_->getScaleY(), look.scale.y, 0.001f) << when;
        // Compares angles by their remainder to a full turn: 350 turned by 40 may read 390 and
        // still matches 30.
        EXPECT_NEAR(std::remainder(node_->getRotation() - look.rotation, 360), 0, 0.01f) << when;
        EXPECT_EQ(node_->getOpacity(), look.opacity) << when;
        EXPECT_EQ(node_->isVisible(), look.visible) << when;
    }
    static void tick(float dt) { Director::get().actions().tick(dt); }
    // Makes an action that appends the word when it is called. It captures the fixture, so it must
    // not run after the test.
    [[nodiscard]] FiniteTimeAction* log(const char* word) {
        return callFunction([this, word] { said_ += word; });
    }

    // Declared first, so it exists before the create() calls below and is destroyed after the
    // members that they fill.
    AutoreleasePool pool_;
    Ref<Scene> scene_ = Scene::create();
    Ref<Sprite> node_ = Sprite::create();
    std::string said_;
    // Lets a call inside an action reach that very action, which doesn't exist yet when the call
    // is written.
    Action* again_ = nullptr;
};

TEST_F(ActionTest, BuiltInActionsGoFromTheFirstStepToTheirEnd) {
    // Control points and end are relative to the start, as bezierBy() takes them. A quarter of the
    // way along, x has gone 15.625 and y 56.25.
    const BezierConfig curve{{0, 100}, {100, 100}, {100, 0}};
    // The quarter values follow from the formulas. Two jumps of height 8 are at the top of the
    // first after a quarter, so the straight line's y of 30 becomes 38. Ease-in with rate 2 turns
    // 0.25 into 0.0625, and 160 times that is 10. The short way from 350 to 30 is 40 degrees, a
    // quarter of which ends at 360, the same as 0. fadeIn() starts from nothing and fadeOut() from
    // the present opacity, here 200.
    const struct {
        const char* name;
        FiniteTimeAction* action;  // of one second
        Look quarter, end;
    } kCases[] = {
        {"moveTo", moveTo(1, {50, 60}), {.position = {20, 30}}, {.position = {50, 60}}},
        {"moveBy", moveBy(1, {40, -40}), {.position = {20, 10}}, {.position = {50, -20}}},
        {"jumpTo", jumpTo(1, {50, 60}, 8, 2), {.position = {20, 38}}, {.position = {50, 60}}},
        {"jumpBy", jumpBy(1, {0, 0}, 8, 1), {.position = {10, 26}}, {.position = {10, 20}}},
        {"bezierTo",
         bezierTo(1, {{10, 20}, {50, 60}, {50, 60}}),
         {.position = {16.25f, 26.25f}},
         {.position = {50, 60}}},
        {"bezierBy", bezierBy(1, curve), {.position = {10 + 15.625f, 20 + 56.25f}}, {.position = {110, 20}}},
        {"scaleTo", scaleTo(1, 4, 3), {.scale = {2.5f, 1.5f}}, {.scale = {4, 3}}},
        {"scaleTo both", scaleTo(1, 6), {.scale = {3, 2.25f}}, {.scale = {6, 6}}},
        {"scaleBy", scaleBy(1, 3, -1), {.scale = {3, 0.5f}}, {.scale = {6, -1}}},
        {"rotateTo, the short way", rotateTo(1, 30), {.rotation = 0}, {.rotation = 30}},
        {"rotateBy", rotateBy(1, -20), {.rotation = 345}, {.rotation = 330}},
        {"fadeTo", fadeTo(1, 100), {.opacity = 175}, {.opacity = 100}},
        {"fadeIn", fadeIn(1), {.opacity = 64}, {.opacity = 255}},
        {"fadeOut", fadeOut(1), {.opacity = 150}, {.opacity = 0}},
        {"easeIn", easeIn(moveTo(1, {170, 20}), 2), {.position = {20, 20}}, {.position = {170, 20}}},
        {"easeOut", easeOut(moveTo(1, {50, 20}), 2), {.position = {30, 20}}, {.position = {50, 20}}},
        {"nested eases", easeIn(easeOut(moveTo(1, {50, 20}), 3), 3), {.position = {20, 20}}, {.position = {50, 20}}},
        {"easeBounceOut", easeBounceOut(moveBy(1, {64, 0})), {.position = {10 + 30.25f, 20}}, {.position = {74, 20}}},
        {"spawn",
         spawn({moveBy(0.25f, {8, 0}), fadeTo(1, 100), hide()}),
         {.position = {18, 20}, .opacity = 175, .visible = false},
         {.position = {18, 20}, .opacity = 100, .visible = false}},
        {"sequence",
         sequence({moveBy(0.125f, {8, 0}), rotateBy(0.5f, 40), hide(), delay(0.375f), show()}),
         {.position = {18, 20}, .rotation = 0},
         {.position = {18, 20}, .rotation = 30}},
        {"repeat", repeat(moveBy(0.5f, {8, 0}), 2), {.position = {14, 20}}, {.position = {26, 20}}},
        {"place", sequence({place({3, 4}), delay(1)}), {.position = {3, 4}}, {.position = {3, 4}}},
    };
    // Every case goes three times: twice with the same object, then with its copy. Progress left
    // over from an earlier run would show in the later ones.
    for (const auto& c : kCases) {
        // A retained action runs again, and so does a copy.
        for (const Ref<Action>& action :
             {Ref<Action>(c.action), Ref<Action>(c.action), Ref<Action>::adopt(c.action->copy())}) {
            reset();
            node_->runAction(action.get());
            // Running an action changes nothing until the first tick.
            expectLook({}, c.name + std::string(" before its first step"));
            tick(7);  // the slow frame that built the panel
            tick(0.25f);
            expectLook(c.quarter, c.name + std::string(" after a quarter"));
            // Together with the quarter this makes 1.25 s. The action has to land exactly on its
            // end although the last tick overshoots it.
            tick(0.5f);
            tick(0.5f);
            expectLook(c.end, c.name + std::string(" at the end"));
            // A finished action leaves the node by itself.
            EXPECT_EQ(node_->numberOfRunningActions(), 0u) << c.name;
        }
    }
}

// Keeps each progress value that it is given, so a test can compare the whole series.
class Progress : public FiniteTimeAction {
  public:
    using FiniteTimeAction::FiniteTimeAction;
    // The caller owns the new object. The values seen so far are not taken along.
    FiniteTimeAction* copy() const override { return new Progress(getDuration()); }
    void update(float progress) override { seen.push_back(progress); }
    std::vector<float> seen;
};

TEST_F(ActionTest, OwnActionsSeeTheProgressFromZeroToExactlyOne) {
    // With one second and ticks of 0.375 s the third step stands at 0.75 and the fourth, at 1.125,
    // is cut to 1. The fifth tick must add nothing. Without length there is no 0 at all, just a
    // single 1.
    const struct {
        float duration;
        std::vector<float> seen;
    } kCases[] = {{1, {0, 0.375f, 0.75f, 1}}, {0, {1}}};
    for (const auto& c : kCases) {
        const auto progress = Ref<Progress>::adopt(new Progress(c.duration));
        node_->runAction(progress.get());
        for (int i = 0; i < 5; ++i) tick(0.375f);
        EXPECT_EQ(progress->seen, c.seen);
    }
}

TEST_F(ActionTest, CallsComeInOrderAndOnceHoweverLongTheFrame) {
    node_->runAction(sequence({log("a"), delay(1), spawn({log("b"), delay(0.5f)}), log("c")}));
    EXPECT_EQ(said_, "");
    tick(0);
    EXPECT_EQ(said_, "a");
    // Goes past the delay of 1 s and 0.25 s into the spawn, so "b" is called while "c" still waits
    // for the spawn's end.
    tick(1.25f);
    EXPECT_EQ(said_, "ab");
    tick(100);
    EXPECT_EQ(said_, "abc");
}

TEST_F(ActionTest, RoundsForEverKeepTheirPeriodAndMakeNoBurst) {
    node_->runAction(repeatForever(sequence({log("."), delay(0.3f)})));
    // The first of these 61 ticks starts the action, the other 60 make 6 s. That is 20 periods of
    // 0.3 s and the call at the start, give or take one for rounding.
    for (int i = 0; i <= 60; ++i) tick(0.1f);
    EXPECT_NEAR(static_cast<double>(said_.size()), 21, 1);
    said_.clear();
    // A hundred rounds would fit into this frame, yet one call comes and the rest are dropped. Its
    // dot stays in the string and is the first character of the ".xx" below.
    tick(30);
    EXPECT_EQ(said_.size(), 1u);
    node_->stopAllActions();
    node_->runAction(repeatForever(log("x")));  // without length: one round a frame
    tick(1);
    tick(1);
    EXPECT_EQ(said_, ".xx");
}

TEST_F(ActionTest, StopsWhereACallRemovesTheNodeOrTheAction) {
    // Runs itself again from its own call while fewer than three characters are logged. Each
    // restart drops the rest of the round, so "2" appears only in the third one: "1112".
    const Ref<FiniteTimeAction> again = sequence({log("1"), callFunction([this] {
                                                      if (said_.size() < 3) node_->runAction(again_);
                                                  }),
                                                  log("2")});
    again_ = again.get();
    const struct {
        const char* what;
        Action* action;
        const char* said;
    } kCases[] = {
        {"removed with clean-up",
         sequence({log("a"), callFunction([this] { node_->removeFromParent(true); }), log("b")}), "a"},
        {"stopped", repeatForever(sequence({log("a"), callFunction([this] { node_->stopAllActions(); }), log("b")})),
         "a"},
        {"in a spawn", spawn({log("a"), callFunction([this] { node_->stopActionByTag(7); }), log("b")}), "a"},
        {"run again from its own call", again.get(), "1112"},
    };
    for (const auto& c : kCases) {
        said_.clear();
        // The first case takes the node off the scene, and the others need it back.
        if (!node_->getParent()) scene_->addChild(node_.get());
        // The spawn case stops itself by this tag.
        c.action->setTag(7);
        node_->runAction(c.action);
        for (int i = 0; i < 6; ++i) tick(0.1f);
        EXPECT_EQ(said_, c.said) << c.what;
        EXPECT_EQ(node_->numberOfRunningActions(), 0u) << c.what;
    }
    // It points at an action that this test owns.
    again_ = nullptr;
}

// Target reports its calls and its death in the fixture's string, which shows the moment when the
// last reference goes.
TEST_F(ActionTest, ActionsDontKeepTheirNodeAliveButCallsKeepTheirTarget) {
    class Target : public Node {
      public:
        explicit Target(std::string& said) : said_(said) {}
        ~Target() override { said_ += "died"; }
        void call() { said_ += "called "; }

      private:
        std::string& said_;
    };
    {
        const auto shown = Ref<Target>::adopt(new Target(said_));
        // Were the node held by its running action, it would not die at the end of this block.
        shown->runAction(repeatForever(delay(1)));
    }
    EXPECT_EQ(said_, "died");
    said_.clear();
    {
        // The inner pool lets go of what was autoreleased in this block, so that the action on the
        // node is all that still holds the target.
        AutoreleasePool pool;
        const auto target = Ref<Target>::adopt(new Target(said_));
        node_->runAction(callMember(target.get(), &Target::call));
    }
    EXPECT_EQ(said_, "");
    // The call is made, then the finished action goes and takes the target with it.
    tick(0);
    EXPECT_EQ(said_, "called died");
}

TEST_F(ActionTest, WaitsForTheStageAndIsFoundByItsTag) {
    Action* const moving = moveBy(1, {100, 0});
    moving->setTag(3);
    node_->removeFromParent();
    node_->setPosition({0, 0});
    node_->runAction(moving);
    // Off stage these two seconds don't count, not even as the first step.
    tick(1);
    tick(1);
    EXPECT_EQ(node_->getPosition(), Point());
    scene_->addChild(node_.get());
    node_->setVisible(false);
    // The first tick on stage starts the move at zero, the next half second brings it to 50. Being
    // hidden doesn't hold it up.
    tick(1);
    tick(0.5f);
    EXPECT_EQ(node_->getPosition(), (Point{50, 0}));
    EXPECT_EQ(node_->getActionByTag(3), moving);
    node_->stopActionByTag(3);
    EXPECT_EQ(node_->getActionByTag(3), nullptr);

    // It runs on one node at a time.
    const Ref<Node> other = Node::create();
    scene_->addChild(other.get());
    node_->runAction(moving);
    // Running the action on a second node takes it off the first, which stays at 50.
    other->runAction(moving);
    EXPECT_EQ(node_->numberOfRunningActions(), 0u);
    tick(0);
    tick(1);
    EXPECT_EQ(other->getPosition(), (Point{100, 0}));
    EXPECT_EQ(node_->getPosition(), (Point{50, 0}));
}

// A plain node has no opacity to change, but the fade must still last its second before the
// sequence goes on.
TEST_F(ActionTest, FadesOnANodeWithoutColourOnlyTakeTheirTime) {
    const Ref<Node> plain = Node::create();
    scene_->addChild(plain.get());
    plain->runAction(sequence({fadeOut(1), log("after")}));
    tick(0);
    tick(0.9f);
    EXPECT_EQ(said_, "");
    tick(0.2f);
    EXPECT_EQ(said_, "after");
}

TEST_F(ActionTest, ShowsFramesForTheirTimeInRounds) {
    std::vector<SpriteFrame*> frames;
    // Each frame has its own width, so the content size tells which one is shown.
    for (const float width : {1.0f, 2.0f, 3.0f}) frames.push_back(SpriteFrame::create(nullptr, {0, 0, width, 1}));
    node_->runAction(animate(frames, 0.5f, 2));
    std::vector<int> widths;
    // The first tick shows the first frame at time zero. Two rounds of three frames at 0.5 s last
    // 3 s, which the seventh tick reaches, and the last frame then stays.
    for (int i = 0; i < 8; ++i) {
        tick(0.5f);
        widths.push_back(static_cast<int>(node_->getContentSize().width));
    }
    EXPECT_EQ(widths, (std::vector<int>{1, 2, 3, 1, 2, 3, 3, 3}));
}

TEST_F(ActionTest, ACameraOnItsOrbitTurnsACardOver) {
    node_->runAction(orbitCamera(1, 270, 90, 0, 0));
    tick(0);
    // Where the camera's view puts a point 100 to the right. At 270 degrees the card is edge-on
    // and the result is 0, at 315 it is 100 times the cosine of 45 degrees, at 360 the full 100.
    const auto widthSeen = [this] { return static_cast<Camera*>(node_->getCamera())->view.apply(Point{100, 0}).x; };
    EXPECT_NEAR(widthSeen(), 0, 0.01f);
    tick(0.5f);
    EXPECT_NEAR(widthSeen(), 70.71f, 0.01f);
    tick(0.5f);
    EXPECT_NEAR(widthSeen(), 100, 0.01f);
}

}  // namespace
