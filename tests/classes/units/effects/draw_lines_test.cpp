/*
 * Moves a finger over the scene while the stage is hidden and counts the quads that its trail adds
 * to a frame.
 */
#include "Classes/units/effects/draw_lines.h"

#include "engine/gl/batch.h"
#include "tests/classes/units/units_test.h"

namespace {

struct DrawLinesTest : UnitsTest {
    DrawLinesTest() { scene_->addChild(DrawLines::createDrawLine()); }
    /// Quads of the next frame.
    unsigned drawn() {
        engine::Batch::resetCounts();
        frames(1);
        return engine::Batch::counts().quads;
    }
};

TEST_F(DrawLinesTest, TheTrailFollowsTheFingerAndShrinks) {
    stage_->setVisible(false);
    frames(2);
    const unsigned before = drawn();
    // Runs a frame with each call, so the trail also ages while it is being measured.
    const auto quads = [&] { return drawn() - before; };
    down({100, 100});
    move({103, 100});
    EXPECT_EQ(quads(), 0u) << "that was no way";
    for (int i = 1; i <= 30; ++i) move({100.0f + 10 * static_cast<float>(i), 100});
    EXPECT_GE(quads(), 26u);
    EXPECT_LE(quads(), 28u);
    frames(30);
    EXPECT_EQ(quads(), 0u);
    up({400, 100});
}

}  // namespace
