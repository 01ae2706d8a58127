/*
 * Runs a ten-second countdown through frames of chosen length and checks its digits, its ring, the
 * call at the end and its removal one frame later.
 */
#include "Classes/units/effects/cd_cartoon.h"

#include "engine/nodes/digit_label.h"
#include "engine/nodes/progress_timer.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

struct CDCartoonTest : UnitsTest {
    struct Owner : engine::Object {
        void onTimeOver(engine::Node* countdown) { ended = countdown; }
        engine::Node* ended = nullptr;
    };
};

TEST_F(CDCartoonTest, CountsDownAndIsGone) {
    const auto owner = Ref<Owner>::adopt(new Owner);
    const Ref<CDCartoon> countdown = CDCartoon::node(10);
    countdown->seTimeOVerCallback(owner.get(), &Owner::onTimeOver);
    countdown->start();
    stage_->addChild(countdown.get());
    const auto* const ring = dynamic_cast<engine::ProgressTimer*>(countdown->getChildren()[0].get());
    const auto* const digits = dynamic_cast<engine::DigitLabel*>(countdown->getChildren()[1].get());
    EXPECT_EQ(digits->getString(), "");
    frames(1);
    EXPECT_EQ(digits->getString(), "9");
    EXPECT_EQ(ring->getPercentage(), 100);
    // Together with the first frame this makes 6.1 seconds, so 3.9 are left: the digits cut that
    // to 3, and the ring shows 34 instead of 39.
    frames(1, 6.1f - 1 / 60.0f);  // the ring flickers: this is a dark moment
    EXPECT_EQ(digits->getString(), "3");
    EXPECT_EQ(ring->getPercentage(), 34);
    frames(1, 0.3f);
    EXPECT_EQ(ring->getPercentage(), 42);
    EXPECT_EQ(owner->ended, nullptr);
    // Two frames of two seconds take the total from 6.4 to 10.4, past the ten.
    frames(2, 2);
    EXPECT_EQ(owner->ended, countdown.get());
    frames(1);
    EXPECT_EQ(countdown->getParent(), nullptr);
}

}  // namespace
