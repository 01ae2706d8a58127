/*
 * Drives the director's scheduler with frames of chosen length and compares the calls that arrive,
 * mostly through an object that notes the time it is told. The cases cover intervals,
 * rescheduling, one-shots, changes made during a call and the order of calls. The scheduler is
 * shared by the tests and holds no references, so a timer ends with its object and few tests clean
 * up. The last test goes through whole director frames, because there a node's place on the stage
 * matters.
 */
#include "engine/run/scheduler.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "engine/nodes/layer.h"
#include "engine/run/director.h"

namespace {

using engine::Object;
using engine::Ref;

constexpr float kFrame = 1.0f / 60;

engine::Scheduler& scheduler() { return engine::Director::get().scheduler(); }

/// Writes down the time that each call told.
class Clock : public Object {
  public:
    void tick(float dt) {
        calls.push_back(dt);
        // Runs after the time is noted, so a callback that looks at the calls finds the present
        // one among them.
        if (then) then();
    }
    void tock(float dt) { calls.push_back(dt); }
    void update(float dt) override { calls.push_back(dt); }

    std::vector<float> calls;
    std::function<void()> then;
};

void runFrames(int frames, float dt = kFrame) {
    for (int i = 0; i < frames; ++i) scheduler().tick(dt);
}

TEST(SchedulerTest, CallsOncePerIntervalButNeverTwiceAFrame) {
    // An interval of 0.05 s is three frames, so 60 frames bring 20 calls and two bring none. Ten
    // seconds at 0.07 s hold 142.86 intervals, hence 142 calls: the rest of a frame must carry
    // over. A frame of 1 s spans ten intervals of 0.1 s but still makes one call.
    const struct {
        float interval, frame;
        int frames;
        std::size_t calls;
    } kCases[] = {
        {0, kFrame, 10, 10},                                 // every frame, from the next one on
        {0.001f, kFrame, 10, 10},                            // can't be faster than the frames
        {0.05f, kFrame, 60, 20},   {0.05f, kFrame, 2, 0},    // the first call comes after a whole interval
        {0.3f, kFrame, 18, 1},     {0.3f, kFrame, 600, 33},  // no frame lost to rounding
        {0.07f, kFrame, 600, 142},                           // no whole number of frames: the rest counts on
        {1, 0.25f, 8, 2},          {0.1f, 1, 3, 3},
    };
    for (const auto& c : kCases) {
        Clock clock;
        scheduler().schedule(&clock, &Clock::tick, c.interval, false);
        runFrames(c.frames, c.frame);
        EXPECT_EQ(clock.calls.size(), c.calls)
            << c.interval << " s in " << c.frames << " frames of " << c.frame << " s";
    }
}

TEST(SchedulerTest, TellsTheTrueTimeAndCatchesUpByOneCallAtMost) {
    Clock clock;
    scheduler().schedule(&clock, &Clock::tick, 0.5f, false);
    // A call is told the time since the one before, not the interval: 0.25 + 0.375 = 0.625. The 10
    // s frame leaves many intervals overdue, of which one is made up in the next frame, after just
    // 0.125 s. Then 0.125 + 0.125 + 0.25 reaches 0.5 again.
    for (const float dt : {0.25f, 0.375f, 10.0f, 0.125f, 0.125f, 0.125f, 0.25f}) scheduler().tick(dt);
    EXPECT_EQ(clock.calls, (std::vector<float>{0.625f, 10.0f, 0.125f, 0.5f}));
}

TEST(SchedulerTest, KeepsOneTimerForAPairWithItsElapsedTime) {
    Clock clock;
    scheduler().schedule(&clock, &Clock::tick, 5, false);
    runFrames(1, 3);
    // Same object and same method, so the interval changes and the 3 s already counted stay. One
    // more second makes 4 and the call comes. tock() is a pair of its own and waits for its 100 s.
    scheduler().schedule(&clock, &Clock::tick, 4, false);
    scheduler().schedule(&clock, &Clock::tock, 100, false);
    runFrames(1, 1);
    EXPECT_EQ(clock.calls, (std::vector<float>{4}));
}

TEST(SchedulerTest, RunsTheFrameUpdateBesideATimerOnTheSameOperation) {
    Clock clock;
    scheduler().scheduleUpdate(&clock, false);
    // Asking twice still gives one update a frame.
    scheduler().scheduleUpdate(&clock, false);
    scheduler().schedule(&clock, &Clock::update, 2, false);
    // Two updates of 1 s, then the timer's call with 2 s. They share a method but are kept apart,
    // so unscheduleUpdate() below leaves the timer, which adds the fourth call.
    runFrames(2, 1);
    EXPECT_EQ(clock.calls, (std::vector<float>{1, 1, 2}));
    scheduler().unscheduleUpdate(&clock);
    runFrames(2, 1);
    EXPECT_EQ(clock.calls.size(), 4u);
}

TEST(SchedulerTest, CallsAOneShotOnceAndItMayArmItselfAgain) {
    Clock clock;
    clock.then = [&] {
        // At the first call the list holds one entry, so the shot is armed again; at the second it
        // isn't. The 10 s of frames leave ample time for a third call that must not come.
        if (clock.calls.size() < 2) scheduler().scheduleOnce(&clock, &Clock::tick, 1, false);
    };
    scheduler().scheduleOnce(&clock, &Clock::tick, 1, false);
    runFrames(20, 0.5f);
    EXPECT_EQ(clock.calls, (std::vector<float>{1, 1}));
}

TEST(SchedulerTest, HoldsNoObjectAndForgetsTheDead) {
    auto* const clock = new Clock;
    scheduler().schedule(clock, &Clock::tick, 0, false);
    EXPECT_EQ(clock->retainCount(), 1u);
    // This was the one reference, so the clock is destroyed while its timer is still scheduled.
    clock->release();
    runFrames(1);  // the sanitizer would tell
}

TEST(SchedulerTest, SurvivesEveryChangeFromInsideACall) {
    Clock first;
    Clock removed;
    Clock added;
    auto* dying = new Clock;
    auto* suicidal = new Clock;
    first.then = [&] {
        scheduler().unscheduleAll(&removed);
        scheduler().schedule(&added, &Clock::tick, 0, false);
        // It dies before its own turn in this frame. The exchange also clears the pointer, so the
        // second frame doesn't release it again.
        if (dying) std::exchange(dying, nullptr)->release();
        // Many more, so that every list inside has to grow.
        for (int i = 0; i < 100; ++i) scheduler().schedule(engine::autoreleased(new Clock), &Clock::tick, 1, false);
    };
    bool alive = true;
    suicidal->then = [&] {
        // Gives up the last reference outside the scheduler from within the object's own call. The
        // two lines below still use the object, which works because it is held until the call
        // returns.
        suicidal->release();
        alive = suicidal->calls.size() == 1;  // it is held for the length of the call
        scheduler().unscheduleAll(suicidal);
    };
    // The order matters: first runs before removed and dying, so both are gone before their turn
    // comes.
    for (Clock* const clock : {&first, &removed, dying, suicidal}) scheduler().schedule(clock, &Clock::tick, 0, false);
    runFrames(1);
    EXPECT_TRUE(alive);
    EXPECT_TRUE(removed.calls.empty());
    EXPECT_TRUE(added.calls.empty()) << "what a call schedules waits for the next frame";
    runFrames(1);
    EXPECT_EQ(added.calls.size(), 1u);
    EXPECT_EQ(first.calls.size(), 2u);
}

TEST(SchedulerTest, KeepsTheOrderOfSchedulingWhenManyTimersGo) {
    std::vector<int> order;
    std::vector<Ref<Clock>> clocks;
    for (int i = 0; i < 100; ++i) {
        clocks.push_back(Ref<Clock>::adopt(new Clock));
        // Takes the index by value, as the loop variable is gone when the timers run.
        clocks.back()->then = [&order, i] { order.push_back(i); };
        scheduler().schedule(clocks.back().get(), &Clock::tick, 0, false);
    }
    std::vector<int> expected;
    for (int i = 0; i < 100; ++i) {
        if (i % 5 == 0)
            expected.push_back(i);
        else
            clocks[i] = nullptr;
    }
    // Two frames, because clearing out dead timers in the first must not disturb the order of the
    // second.
    for (int frame = 0; frame < 2; ++frame) {
        order.clear();
        runFrames(1);
        EXPECT_EQ(order, expected) << "frame " << frame;
    }
    scheduler().unscheduleAll(clocks[50].get());
    std::erase(expected, 50);
    order.clear();
    runFrames(1);
    EXPECT_EQ(order, expected);
}

// Counts the two ways of scheduling apart: ticks for a timer set through the node, tocks for one
// set at the scheduler directly.
class TickingNode : public engine::Node {
  public:
    void tick(float) { ++ticks; }
    void tock(float) { ++tocks; }
    int ticks = 0;
    int tocks = 0;
};

TEST(SchedulerTest, WaitsForTheStageOnlyWithWhatANodeSchedulesItself) {
    engine::Director& director = engine::Director::get();
    const Ref<engine::Scene> scene = engine::Scene::create();
    const auto node = Ref<TickingNode>::adopt(new TickingNode);
    node->schedule(&TickingNode::tick);
    scheduler().schedule(node.get(), &TickingNode::tock, 0, false);
    director.replaceScene(scene.get());
    // Each step makes its change, runs one frame and compares the running totals. Before the node
    // has been on stage, the scheduler's own timer runs and the node's waits. Leaving the stage
    // without clean-up stops both until the node returns; leaving with clean-up removes both, so
    // the last step adds nothing.
    const struct {
        const char* when;
        std::function<void()> change;
        int ticks, tocks;
    } kSteps[] = {
        {"off stage", [] {}, 0, 1},
        {"on stage", [&] { scene->addChild(node.get()); }, 1, 2},
        {"hidden", [&] { node->setVisible(false); }, 2, 3},
        {"taken off with its timers", [&] { node->removeFromParent(false); }, 2, 3},
        {"back on stage", [&] { scene->addChild(node.get()); }, 3, 4},
        {"cleaned up", [&] { node->removeFromParent(true); }, 3, 4},
        {"back without timers", [&] { scene->addChild(node.get()); }, 3, 4},
    };
    for (const auto& step : kSteps) {
        step.change();
        director.mainLoop(kFrame);
        EXPECT_EQ(node->ticks, step.ticks) << step.when;
        EXPECT_EQ(node->tocks, step.tocks) << step.when;
    }
    // The director would otherwise keep the scene, with the node in it, beyond this test.
    director.releaseScenes();
}

}  // namespace
