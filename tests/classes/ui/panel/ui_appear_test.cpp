/*
 * Plays the entrances and exits of a panel on a real node and checks where the node stands, which
 * state the animation reports and which callbacks came. A test creates an animation, starts it
 * with runAppearAnimation(), lets time pass with run() and may then send the node away with
 * runRemoveAnimation(). The fixture is the listener itself, so the callbacks end up in its two
 * counters. An animation lasts as long as the test holds its reference.
 */
#include "Classes/ui/panel/ui_appear.h"

#include "tests/classes/ui/game_ui_test.h"

namespace {

using Made = engine::Ref<UIAppear>;

/// A node of 960 x 640 at (100, 50) in the UI layer, and what its animation tells.
class UIAppearTest : public GameUITest, public UIAppearListener {
  protected:
    UIAppearTest() {
        node->setContentSize({960, 640});
        node->setPosition({100, 50});
        game.uiLayer->put(node.get(), kPanelLayer);
    }
    void appearDone(UIAppear*) override { ++appeared; }
    void uiRemoved(UIAppear*) override { ++removed; }

    // The test's own reference, beside that of the layer. The node is gone for good when both are
    // given up.
    engine::Ref<engine::Node> node{engine::Node::create()};
    int appeared = 0;
    int removed = 0;
};

// Compared exactly, without a tolerance: a finished movement has to land on its very target.
// PrintTo() makes GoogleTest print the numbers when a comparison fails.
struct Place {
    float x, y, scale;
    friend bool operator==(const Place&, const Place&) = default;
    friend void PrintTo(const Place& place, std::ostream* out) {
        *out << place.x << ',' << place.y << " x " << place.scale;
    }
};

TEST_F(UIAppearTest, EveryKindComesAndGoesItsWay) {
    const struct {
        const char* kind;
        std::function<Made(engine::Node*, UIAppearListener*)> make;
        // Where the node is right after the start, once it has arrived and once it has left. A
        // slide begins one node size away: 50 + 640 = 690 for "down up", 100 - 960 = -860 for
        // "left right". "down up" leaves on the far side, at 50 - 640 = -590, while the other
        // slides go back to where they came from.
        Place first, shown, gone;
    } kCases[] = {
        {"down up",
         [](auto* shown, auto* listener) { return UIAppear::createDownUpAnimation(shown, listener, 0.5f, 0.25f); },
         {100, 690, 1},
         {100, 50, 1},
         {100, -590, 1}},
        {"up down",
         [](auto* shown, auto* listener) { return UIAppear::createUpDownAnimation(shown, listener, 0.5f, 0.25f); },
         {100, -590, 1},
         {100, 50, 1},
         {100, -590, 1}},
        {"left right",
         [](auto* shown, auto* listener) { return UIAppear::createLeftRighAnimation(shown, listener, 0.5f, 0.25f); },
         {-860, 50, 1},
         {100, 50, 1},
         {-860, 50, 1}},
        {"right left",
         [](auto* shown, auto* listener) { return UIAppear::createRightLeftAnimation(shown, listener, 0.5f, 0.25f); },
         {1060, 50, 1},
         {100, 50, 1},
         {1060, 50, 1}},
        {"move to",
         [](auto* shown, auto* listener) {
             return UIAppear::createMoveToAnimation(shown, listener, {300, 200}, 0.5f, 0.25f);
         },
         {100, 50, 1},
         {300, 200, 1},
         {100, 50, 1}},
        // These two are anchored in the middle of the screen first, which moves nothing that is seen.
        {"scale",
         [](auto* shown, auto* listener) {
             // The point (480, 320) is half of 960 x 640, so the anchor becomes (0.5, 0.5) and the
             // position moves along to 100 + 480 = 580 and 50 + 320 = 370.
             return UIAppear::createScaleAnimationByPosition(shown, {960, 640}, {480, 320}, listener, 0.375f, 0.25f);
         },
         {580, 370, 0},
         {580, 370, 1},
         {580, 370, 0}},
        {"rotate",
         [](auto* shown, auto* listener) {
             return UIAppear::createRotateAnimationByPosition(shown, {960, 640}, {480, 320}, listener, 0.5f, 0.25f);
         },
         {580, 370, 0},
         {580, 370, 1},
         {580, 370, 0}},
    };
    for (const auto& c : kCases) {
        const auto place = [this] { return Place{node->getPosition().x, node->getPosition().y, node->getScale()}; };
        // The cases share one node, and the last ones leave it with another anchor and a scale of
        // 0, so its state and the counters are put back first.
        node->setPosition({100, 50});
        node->setAnchorPoint({0, 0});
        node->setScale(1);
        appeared = removed = 0;
        const Made appear = c.make(node.get(), this);
        appear->runAppearAnimation();
        // No frame has run yet: starting alone has to put the node in its first place, or it would
        // flash where it stood before.
        EXPECT_EQ(place(), c.first) << c.kind;
        run(0.25f);
        EXPECT_EQ(appear->getCurState(), UIAppear::Appearing) << c.kind;
        EXPECT_EQ(appeared, 0) << c.kind;
        // Now 0.6 seconds have passed, more than the entrance of any case takes.
        run(0.35f);
        EXPECT_EQ(appear->getCurState(), UIAppear::Appeared) << c.kind;
        EXPECT_EQ(appeared, 1) << c.kind;
        EXPECT_EQ(place(), c.shown) << c.kind;
        appear->runRemoveAnimation();
        run(0.35f);
        EXPECT_EQ(appear->getCurState(), UIAppear::Removed) << c.kind;
        EXPECT_EQ(removed, 1) << c.kind;
        EXPECT_EQ(place(), c.gone) << c.kind;
    }
}

TEST_F(UIAppearTest, ScaleOvershootsBeforeItHasAppeared) {
    const Made appear = UIAppear::createScaleAnimation(node.get(), {960, 640}, {0.5f, 0.5f}, this, 0.25f, 0.3f);
    appear->runAppearAnimation();
    // Just past the 0.25 seconds the scale was given. The node is then a tenth too large and still
    // has to shrink back, so the listener may not have been told yet.
    run(0.25f + 1 / 64.0f);
    EXPECT_NEAR(node->getScale(), 1.1f, 0.001f);
    EXPECT_EQ(appeared, 0);
    run(0.125f);
    EXPECT_EQ(node->getScale(), 1);
    EXPECT_EQ(appeared, 1);
}

TEST_F(UIAppearTest, LeavingEndsTheEntrance) {
    const Made appear = UIAppear::createLeftRighAnimation(node.get(), this, 0.5f, 0.25f);
    appear->runAppearAnimation();
    run(0.25f);
    // Half of the entrance is still to come. The second that follows would be enough to finish it,
    // so a count of 0 shows that it was dropped.
    appear->runRemoveAnimation();
    run(1);
    EXPECT_EQ(appear->getCurState(), UIAppear::Removed);
    EXPECT_EQ(appeared, 0);
    EXPECT_EQ(removed, 1);
}

TEST_F(UIAppearTest, NeitherNodeNorAnimationNeedsTheOther) {
    Made appear = UIAppear::createLeftRighAnimation(node.get(), this, 0.5f, 0.25f);
    appear->runAppearAnimation();
    run(0.25f);
    // The last reference to the animation goes, and the node has to stay where it was caught.
    appear = nullptr;
    const float stopped = node->getPosition().x;
    run(0.5f);
    EXPECT_EQ(node->getPosition().x, stopped);
    EXPECT_EQ(appeared, 0);

    appear = UIAppear::createLeftRighAnimation(node.get(), this, 0.5f, 0.25f);
    appear->runAppearAnimation();
    // Now the other way round: the layer and the test both let go of the node while its animation
    // is held and running.
    node->removeFromParent();
    node = nullptr;
    run(1);
    EXPECT_EQ(appeared, 0);
}

}  // namespace
