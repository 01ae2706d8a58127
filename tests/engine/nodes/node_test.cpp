/*
 * Checks the node tree by calling the director's main loop by hand with a given time step: order
 * of drawing, conversion of points, entry and exit, timers, actions and touches. The fixture puts
 * a scene on stage and runs one frame, so what a test hangs below scene_ enters at once. Small
 * node types log or count their callbacks, and the tests compare that record. The last test pairs
 * eleven callbacks with eleven changes of the tree; each change runs once from inside its
 * callback, then the nodes still alive are checked for consistent counts and finally for leaks.
 */
#include "engine/nodes/node.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <set>

#include "engine/nodes/layer.h"
#include "engine/run/action.h"
#include "engine/run/director.h"

namespace engine {

// Googletest finds this by argument-dependent lookup, which doesn't look into an unnamed
// namespace, so it has to stand outside the one below.
static void PrintTo(const Point& p, std::ostream* out) { *out << "(" << p.x << ", " << p.y << ")"; }

namespace {

bool near(Point a, Point b) { return distance(a, b) < 0.01f; }

class NodeTest : public testing::Test {
  protected:
    NodeTest() {
        // The frame that follows lets the scene enter before the test's body starts; several tests
        // expect a child to enter within addChild.
        Director::get().runWithScene(scene_.get());
        frame();
    }
    // Runs before scene_ is released, so the director lets go of its scenes while the test's own
    // reference still holds.
    ~NodeTest() override { Director::get().releaseScenes(); }

    static void frame(float dt = 1 / 60.0f) { Director::get().mainLoop(dt); }

    Ref<Scene> scene_ = Scene::create();
};

/// Writes its name into a list when it is drawn.
struct Drawn : Node {
    Drawn(std::string& log, char mark) : log_(log), name(mark) {}
    void draw() override {
        log_ += name;
        // Comes after the node's own mark, so a change made here falls between the children with
        // negative z, which are drawn already, and the rest.
        if (onDraw) onDraw();
    }
    std::string& log_;
    const char name;
    std::function<void()> onDraw;
};

TEST_F(NodeTest, DrawsByZThenByOrderOfAdding) {
    std::string log;
    Drawn* const parent = autoreleased(new Drawn(log, 'P'));
    scene_->addChild(parent);
    std::map<char, Drawn*> all;
    // The first pair names the type for the list, and the braces after it convert to that. The z
    // values 0 and -1 occur twice, which leaves the order of adding something to decide.
    for (const auto& [name, z] : {std::pair{'a', 0}, {'b', -1}, {'c', 5}, {'d', 0}, {'e', -1}, {'f', -7}}) {
        all[name] = autoreleased(new Drawn(log, name));
        parent->addChild(all[name], z);
    }
    frame();
    // Children below 0 come before the parent, the others after it: f at -7, b and e at -1, P
    // itself, a and d at 0, c at 5.
    EXPECT_EQ(log, "fbePadc");

    log.clear();
    all['c']->setZOrder(0);  // back among those of its age
    all['a']->setZOrder(1);
    frame();
    EXPECT_EQ(log, "fbePcda");

    log.clear();
    all['P'] = parent;
    parent->onDraw = [&] { all['a']->setZOrder(0); };  // counts in this very frame
    frame();
    // When P draws, f, b and e are done. Now back at 0, a must still be sorted ahead of c and d,
    // which were added after it.
    EXPECT_EQ(log, "fbePacd");
    EXPECT_EQ(parent->getChildren().front().get(), all['f']);
}

// The whole UI hangs below a scale of y -1, and its pictures are flipped back.
TEST_F(NodeTest, ConvertsPointsUnderAnyMixOfScalesAndTurns) {
    struct Place {
        Point position, anchor;
        float scaleX = 1, scaleY = 1, rotation = 0;
        bool ignoreAnchor = false;
    };
    // World points are worked out by hand. In the fourth case the anchor (0, 1) of a 40 x 20 node
    // is the point (0, 20). Local (1, 19) is off it by (1, -1), which the scales 2 and -3 turn
    // into (2, 3); that gives (102, 53) in the outer node and 640 - 53 = 587 as the height in the
    // world.
    const struct {
        Place outer, inner;
        Point local, world;
    } kCases[] = {
        {{{10, 20}, {0, 0}}, {{1, 2}, {0, 0}}, {3, 4}, {14, 26}},
        {{{0, 640}, {0, 0}, 1, -1}, {{100, 50}, {0, 0}}, {5, 5}, {105, 585}},
        {{{0, 640}, {0, 0}, 1, -1}, {{100, 50}, {0.5f, 0.5f}, 1, -1}, {20, 10}, {100, 590}},
        {{{0, 640}, {0, 0}, 1, -1}, {{100, 50}, {0, 1}, 2, -3}, {1, 19}, {102, 587}},
        {{{0, 0}, {0, 0}, -2, 0.5f}, {{10, 10}, {0, 0}, 1, -4}, {1, 1}, {-22, 3}},
        {{{0, 0}, {0, 0}}, {{50, 50}, {0, 0}, 1, 1, 90}, {10, 0}, {50, 40}},  // clockwise with y up
        {{{0, 0}, {0, 0}, 1, -1}, {{50, 50}, {0, 0}, 1, 1, 90}, {10, 0}, {50, -40}},
        {{{0, 0}, {0, 0}}, {{7, 8}, {0.5f, 0.5f}, 2, 2, 0, true}, {20, 10}, {27, 18}},
    };
    for (const auto& c : kCases) {
        Node* const outer = Node::create();
        Node* const inner = Node::create();
        outer->addChild(inner);
        for (const auto& [node, place] : {std::pair{outer, c.outer}, {inner, c.inner}}) {
            // Anchors are shares of this size. When the anchor is ignored for the position, as in
            // the last case, scaling still works about it: its point (20, 10) lands on (7 + 20, 8
            // + 10) in spite of the scale of 2.
            node->setContentSize({40, 20});
            node->setPosition(place.position);
            node->setAnchorPoint(place.anchor);
            node->setScaleX(place.scaleX);
            node->setScaleY(place.scaleY);
            node->setRotation(place.rotation);
            node->setIgnoreAnchorPointForPosition(place.ignoreAnchor);
        }
        EXPECT_PRED2(near, inner->convertToWorldSpace(c.local), c.world);
        EXPECT_PRED2(near, inner->convertToNodeSpace(c.world), c.local);
        // A negative scale turns the node over, but must not give its box a negative height.
        EXPECT_GE(inner->boundingBox().size.height, 0);
    }
}

TEST_F(NodeTest, EntryFinishesOnceAndRightAfterTheSubtreeEntered) {
    struct Entering : Node {
        explicit Entering(std::string& log) : log_(log) {}
        void onEnter() override {
            Node::onEnter();
            log_ += 'e';
            // Added while the panel is still entering: it enters at once but has to wait for the
            // others before it finishes.
            if (late) addChild(late.get());
        }
        void onEnterTransitionDidFinish() override {
            Node::onEnterTransitionDidFinish();
            log_ += 'f';
            if (later) addChild(later.get());
        }
        std::string& log_;
        Ref<Node> late, later;
    };
    std::string log;
    auto* const panel = autoreleased(new Entering(log));
    panel->late = autoreleased(new Entering(log));
    panel->later = autoreleased(new Entering(log));
    panel->addChild(autoreleased(new Entering(log)));
    EXPECT_EQ(log, "");
    scene_->addChild(panel);
    // The first three of each letter belong to the panel, the child it came with and late. The
    // closing "ef" is later, added when the panel has finished, so it enters and finishes on the
    // spot. A second finish for late would show as one more f.
    EXPECT_EQ(log, "eeefffef");
}

TEST_F(NodeTest, TimersAndActionsEndWithCleanUpAndElseWaitForTheNextEntry) {
    struct Clock : Node {
        void tick(float) { ++ticks; }
        int ticks = 0;
    };
    for (const bool cleanup : {false, true}) {
        const Ref<Node> holder = Node::create();
        const Ref<Clock> clock = autoreleased(new Clock);
        holder->addChild(clock.get());
        clock->schedule(&Clock::tick);
        clock->runAction(moveBy(1, {60, 0}));
        frame();
        EXPECT_EQ(clock->ticks, 0) << "it is on no stage yet";

        scene_->addChild(holder.get());
        // An action's first step counts as time 0, so a move of one second takes eleven frames of
        // 0.1. The timer ticks in each of them.
        for (int i = 0; i < 11; ++i) frame(0.1f);
        const int ticks = clock->ticks;
        EXPECT_EQ(ticks, 11);
        EXPECT_PRED2(near, clock->getPosition(), (Point{60, 0}));

        clock->runAction(moveBy(1, {60, 0}));
        holder->removeFromParent(cleanup);
        frame(0.1f);
        EXPECT_EQ(clock->ticks, ticks);
        scene_->addChild(holder.get());
        frame(0.1f);
        frame(0.5f);
        EXPECT_EQ(clock->ticks, cleanup ? ticks : ticks + 2);
        // Without clean-up the second move starts after the return: its first step counts 0, the
        // next 0.5, so 60 + 30 = 90. With clean-up the move is gone and the node stays at 60.
        EXPECT_PRED2(near, clock->getPosition(), (Point{cleanup ? 60.0f : 90.0f, 0}));
    }
}

TEST_F(NodeTest, AChildThatOutlivesItsParentHasNone) {
    const Ref<Node> child = Node::create();
    {
        // Adopted, not autoreleased, so that the parent dies at the closing brace and not when
        // some pool is emptied.
        const auto parent = Ref<Node>::adopt(new Node);
        parent->addChild(child.get());
        EXPECT_EQ(child->getParent(), parent.get());
    }
    EXPECT_EQ(child->getParent(), nullptr);
}

TEST_F(NodeTest, OffersTouchesFromTheTopAndMindsTheFlagsForLaterFingers) {
    struct Taker : Node {
        Node* on_ccTouchBegan(Touch*) override { return this; }
    };
    const Ref<Node> parent = Node::create();
    Node* const below = autoreleased(new Taker);
    Node* const above = autoreleased(new Taker);
    parent->addChild(above, 1);
    parent->addChild(below, 0);
    Touch first(0, {});
    Touch second(1, {});
    EXPECT_EQ(parent->on_ccTouchBegan(&first), above);
    above->setMultiTouch(false);
    EXPECT_EQ(parent->on_ccTouchBegan(&first), above);
    // Finger 1 passes over the node that now takes no later fingers and reaches the one below it;
    // finger 0 was still accepted there.
    EXPECT_EQ(parent->on_ccTouchBegan(&second), below);
    parent->setChildrenMultiTouch(false);
    EXPECT_EQ(parent->on_ccTouchBegan(&second), nullptr);
    parent->setVisible(false);
    EXPECT_EQ(parent->on_ccTouchBegan(&first), nullptr);
}

// Every kind of callback may change the tree in every way.

enum class Moment {
    Enter,
    EntryFinished,
    Exit,
    Visit,
    Draw,
    Timer,
    Update,
    Action,
    TouchBegan,
    TouchMoved,
    TouchEnded
};

// Puts itself into a set for as long as it lives, so the test can examine the survivors without
// holding references that would keep them alive.
struct Actor : Node {
    Actor() { all.insert(this); }
    ~Actor() override { all.erase(this); }

    void at(Moment now) {
        // The deed is moved out before it is called. It therefore runs once even if it sets off
        // the same callback again, and the function outlives the call even if the actor is
        // destroyed by it.
        if (deed && now == moment) std::exchange(deed, nullptr)(*this);
    }
    void onEnter() override {
        ++entered;
        Node::onEnter();
        at(Moment::Enter);
    }
    void onEnterTransitionDidFinish() override {
        ++finished;
        Node::onEnterTransitionDidFinish();
        at(Moment::EntryFinished);
    }
    void onExit() override {
        ++left;
        Node::onExit();
        at(Moment::Exit);
    }
    void visit() override {
        Node::visit();
        at(Moment::Visit);
    }
    void draw() override { at(Moment::Draw); }
    void tick(float) { at(Moment::Timer); }
    void update(float) override { at(Moment::Update); }
    Node* on_ccTouchBegan(Touch* touch) override {
        if (Node* const taker = Node::on_ccTouchBegan(touch)) return taker;
        // Actors without a deed let the touch pass, so the one under test gets it. It takes the
        // touch for a later moment too, as otherwise no move or end would reach it.
        if (!deed) return nullptr;
        at(Moment::TouchBegan);
        return this;
    }
    void on_ccTouchMoved(Touch*) override { at(Moment::TouchMoved); }
    void on_ccTouchEnded(Touch*) override { at(Moment::TouchEnded); }

    static std::set<Actor*> all;
    Moment moment{};
    std::function<void(Actor&)> deed;
    int entered = 0, finished = 0, left = 0;
};
std::set<Actor*> Actor::all;

void addActors(Node& parent, int count) {
    for (int i = 0; i < count; ++i) {
        auto* const actor = autoreleased(new Actor);
        actor->addChild(autoreleased(new Actor));
        // The z values run -1, 0, 1 and over again, so actors are drawn both before and after
        // their parent.
        parent.addChild(actor, i % 3 - 1);
    }
}

class TreeChange : public NodeTest, public testing::WithParamInterface<Moment> {};

TEST_P(TreeChange, SurvivesFromInsideACallback) {
    const std::function<void(Actor&)> kDeeds[] = {
        [](Actor& actor) { actor.removeFromParent(); },
        [](Actor& actor) { actor.removeFromParent(false); },
        [](Actor& actor) { actor.getParent()->removeFromParent(); },
        [](Actor& actor) { actor.getParent()->removeAllChildren(); },
        [](Actor& actor) { actor.removeAllChildren(); },
        [](Actor& actor) { addActors(*actor.getParent(), 40); },
        [](Actor& actor) { addActors(actor, 2); },
        [](Actor& actor) {
            // A copy, because setting the z order may rearrange the very list being walked.
            const Node::Children siblings = actor.getParent()->getChildren();
            for (const auto& sibling : siblings) sibling->setZOrder(-sibling->getZOrder());
        },
        [](Actor& actor) { actor.getParent()->getParent()->addChild(&actor); },
        [](Actor& actor) { actor.getParent()->addChild(&actor); },
        [](Actor&) {
            Scene* const next = Scene::create();
            addActors(*next, 3);
            Director::get().replaceScene(next);
        },
    };
    for (const auto& deed : kDeeds) {
        SCOPED_TRACE(&deed - kDeeds);
        Director& director = Director::get();
        Scene* const scene = Scene::create();
        Node* const panel = autoreleased(new Actor);
        scene->addChild(panel);
        addActors(*panel, 3);
        // With z values of -1, 0 and 1 in the order of adding, index 1 is the middle one, with a
        // neighbour on either side to be skipped or visited twice by mistake.
        auto* const actor = static_cast<Actor*>(panel->getChildren()[1].get());
        actor->moment = GetParam();
        bool done = false;
        actor->deed = [&](Actor& self) {
            done = true;
            deed(self);
        };
        // Timer, update and action are set up whatever the moment is; those that don't match find
        // nothing to do in at().
        actor->schedule(&Actor::tick);
        actor->scheduleUpdate();
        actor->runAction(callFunction([actor] { actor->at(Moment::Action); }));

        director.replaceScene(scene);
        frame();
        frame();
        // Nothing has made the actor leave so far, so its exit is brought about here. The moment
        // is tested first because with other moments the deed may have destroyed the actor, and
        // the pointer must not be followed.
        if (GetParam() == Moment::Exit && actor->isRunning()) panel->removeFromParent();
        for (const int y : {10, 20}) {
            director.touches().touchDown(0, {10, 10});
            director.touches().touchMove(0, {10, static_cast<float>(y)});
            frame();
            director.touches().touchUp(0, {10, 10});
            frame();
        }
        EXPECT_TRUE(done);
        for (const Actor* one : Actor::all) {
            EXPECT_EQ(one->isRunning(), one->isDescendantOf(director.getRunningScene()));
            // The flag counts as 0 or 1. An actor moved to another parent, for example, may have
            // entered twice and left once, and is running.
            EXPECT_EQ(one->entered, one->left + one->isRunning());
            EXPECT_LE(one->finished, one->entered);
            // Whoever is running must have finished an entry; one that left early may have fewer
            // finishes than entries.
            EXPECT_GE(one->finished, one->isRunning());
        }
        // Puts the fixture's scene back and gives the director two frames to let go of the old
        // one, so that an actor still in the set means a reference that was kept.
        director.replaceScene(scene_.get());
        frame();
        frame();
        EXPECT_TRUE(Actor::all.empty()) << "somebody still holds a node";
    }
}

INSTANTIATE_TEST_SUITE_P(Node, TreeChange,
                         testing::Values(Moment::Enter, Moment::EntryFinished, Moment::Exit, Moment::Visit,
                                         Moment::Draw, Moment::Timer, Moment::Update, Moment::Action,
                                         Moment::TouchBegan, Moment::TouchMoved, Moment::TouchEnded));

}  // namespace
}  // namespace engine
