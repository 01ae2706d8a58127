// The countdown, the trail of a finger, the role figure and the compact animation files.

#include <fstream>

#include "Classes/units/cc_anim_info.h"
#include "Classes/units/cd_cartoon.h"
#include "Classes/units/draw_lines.h"
#include "Classes/units/frame_effect_node.h"
#include "Classes/units/role.h"
#include "engine/gl/batch.h"
#include "engine/nodes/digit_label.h"
#include "engine/nodes/progress_timer.h"
#include "tests/classes/units/units_test.h"
#include "tests/support/expect_log.h"

namespace {

using engine::Ref;

// ---- CDCartoon ----

struct CDCartoonTest : UnitsTest {
    // Receives the callback as an engine object with a member function, the form
    // seTimeOVerCallback takes, and keeps the node it was handed so that the test can compare it
    // with the countdown itself.
    struct Owner : engine::Object {
        void onTimeOver(engine::Node* countdown) { ended = countdown; }
        engine::Node* ended = nullptr;
    };
};

TEST_F(CDCartoonTest, CountsDownAndIsGone) {
    const auto owner = Ref<Owner>::adopt(new Owner);
    // The reference is what lets the test still ask for getParent() after the countdown has taken
    // itself off the stage.
    const Ref<CDCartoon> countdown = CDCartoon::node(10);
    countdown->seTimeOVerCallback(owner.get(), &Owner::onTimeOver);
    countdown->start();
    stage_->addChild(countdown.get());
    // The children are found by position, ring first and digits second, so another order of adding
    // them would make these casts null.
    const auto* const ring = dynamic_cast<engine::ProgressTimer*>(countdown->getChildren()[0].get());
    const auto* const digits = dynamic_cast<engine::DigitLabel*>(countdown->getChildren()[1].get());
    EXPECT_EQ(digits->getString(), "");
    frames(1);
    EXPECT_EQ(digits->getString(), "9");
    EXPECT_EQ(ring->getPercentage(), 100);
    // The first frame's 1/60 s is subtracted, so 6.1 of the 10 seconds are gone. The 3.9 that
    // remain are shown rounded down, as 3.
    frames(1, 6.1f - 1 / 60.0f);  // the ring flickers: this is a dark moment
    EXPECT_EQ(digits->getString(), "3");
    EXPECT_EQ(ring->getPercentage(), 34);
    frames(1, 0.3f);
    // The time left has fallen from 3.9 s to 3.6 s, yet the ring reads higher than before. The
    // flicker is part of the percentage, so it does not fall steadily.
    EXPECT_EQ(ring->getPercentage(), 42);
    EXPECT_EQ(owner->ended, nullptr);
    // Two frames of 2 s carry the elapsed 6.4 s past 10. The callback has come by then; the
    // removal is looked for one frame later.
    frames(2, 2);
    EXPECT_EQ(owner->ended, countdown.get());
    frames(1);
    EXPECT_EQ(countdown->getParent(), nullptr);
}

// ---- DrawLines ----

struct DrawLinesTest : UnitsTest {
    DrawLinesTest() { scene_->addChild(DrawLines::createDrawLine()); }
    /// Quads of the next frame.
    unsigned drawn() {
        // The counters are cleared first so that they hold one frame's quads. Rendering that frame
        // also ages the trail.
        engine::Batch::resetCounts();
        frames(1);
        return engine::Batch::counts().quads;
    }
};

TEST_F(DrawLinesTest, TheTrailFollowsTheFingerAndShrinks) {
    // With the stage hidden and two frames run, what is still drawn is a steady base that can be
    // subtracted from later counts.
    stage_->setVisible(false);
    frames(2);
    const unsigned before = drawn();
    const auto quads = [&] { return drawn() - before; };
    down({100, 100});
    // A step of 3 adds no quad while the steps of 10 below do, so the least length that counts
    // lies between them.
    move({103, 100});
    EXPECT_EQ(quads(), 0u) << "that was no way";
    for (int i = 1; i <= 30; ++i) move({100.0f + 10 * static_cast<float>(i), 100});
    // The two bounds are measured on successive frames, because quads() renders one at each call.
    EXPECT_GE(quads(), 26u);
    EXPECT_LE(quads(), 28u);
    // The finger is still down here: the trail shrinks away by time and does not wait for up().
    frames(30);
    EXPECT_EQ(quads(), 0u);
    up({400, 100});
}

// ---- Role ----

using RoleTest = UnitsTest;

TEST_F(RoleTest, PlaysItsActionOnceAndThenWaits) {
    const Ref<Role> role = Role::initRole(1, 1);
    show(role.get());
    FrameEffectNode* const body = role->getBody();
    ASSERT_TRUE(body->isLoadFinish());
    // A tick moves the figure on by one frame, so ten ticks end on frame 10 of the first
    // animation.
    ticks(10);
    EXPECT_EQ(body->getCurrentAnimate(), 0);
    EXPECT_EQ(body->getCurentFrame(), 10);
    ticks(40);
    EXPECT_EQ(body->getCurrentAnimate(), 1);
    // A second init() on the same role starts the action over. The three children counted below
    // show that those of the first init() don't pile up.
    role->init(1, 1);
    ticks(1);
    EXPECT_EQ(role->getBody()->getCurrentAnimate(), 0);
    EXPECT_EQ(role->getChildrenCount(), 3u);
}

// ---- CCAnimInfo ----

struct CCAnimInfoTest : UnitsTest {
    // Writes the first `size` bytes of the sample and reads them back through the file places. The
    // default, npos, takes the whole sample.
    CCAnimInfo* read(std::size_t size = std::string::npos) {
        const std::string bytes(reinterpret_cast<const char*>(kFile), sizeof kFile);
        places_.write("info.bin", bytes.substr(0, size));
        return CCAnimInfo::animInfoWithFile("save://info.bin");
    }
    static constexpr s16 kFile[] = {0, 0, 2, 1, 2, 30, 40, 5, 6, 7, 8,                    // two modules
                                    0, 0, 2, 1, 0, -4, -5, 4, 2, 1, 3, 3, 9, 0, 1, 1, 7,  // two frames
                                    0, 0, 1, 3, 0, 1,  0};                                // an act
};

TEST_F(CCAnimInfoTest, ReadsModulesFramesAndActs) {
    const CCAnimInfo* const info = read();
    ASSERT_TRUE(info);
    EXPECT_EQ(info->modules, (std::vector<engine::Rect>{{1, 2, 30, 40}, {5, 6, 7, 8}}));
    ASSERT_EQ(info->frames.size(), 2u);
    EXPECT_EQ(info->frames[0][0].y, -5);
    // The transform is translated while reading: 4 in the file becomes 5, 7 becomes 4, and 9,
    // which has no counterpart, becomes 0.
    EXPECT_EQ(info->frames[0][0].transform, 5);
    EXPECT_EQ(info->frames[1][0].transform, 0) << "9 is none";
    EXPECT_EQ(info->frames[1][1].transform, 4);
    EXPECT_EQ(info->acts, (std::vector<CCAnimInfo::Act>{{0, 1, 0}}));
}

TEST_F(CCAnimInfoTest, AFileThatEndsTooEarlyIsNone) {
    // The sample has 35 numbers of two bytes, 70 in all. The modules end at byte 22 and the frames
    // at 56, so the cuts leave an empty file, one a byte short of its modules, one inside the
    // frames and one that lacks the last byte.
    for (const std::size_t size : {std::size_t{0}, std::size_t{21}, std::size_t{40}, sizeof kFile - 1})
        EXPECT_EQ(read(size), nullptr) << size;
    // A file that isn't there gives the same null as a broken one, so callers have one case to
    // handle.
    EXPECT_EQ(CCAnimInfo::animInfoWithFile("save://none.bin"), nullptr);
}

}  // namespace
