/*
 * Starts effects by kind and place, lets ticks pass and counts the animations that hang on the
 * cartoon, on the hero or on a carrier node. The tests tell effects that wait in a queue from
 * those that play at once, and check that the queue goes on when its current effect has nowhere to
 * play. Numbers that float up or down are tested apart from the queue.
 */
#include "Classes/units/effects/effect_cartoon.h"

#include "Classes/units/figures/monster_sprite.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "engine/nodes/label.h"
#include "tests/classes/running_game.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

class EffectCartoonTest : public UnitsTest {
  protected:
    EffectCartoonTest() { stage_->addChild(cartoon_.get()); }
    ~EffectCartoonTest() override { cartoon_ = nullptr; }
    /// Animations that hang on a node.
    static int playing(const engine::Node* node) {
        int count = 0;
        node->eachChild(
            [&](const engine::Node* child) { count += dynamic_cast<const SimpleAnimat*>(child) != nullptr; });
        return count;
    }
    [[nodiscard]] int playing() const { return playing(cartoon_.get()); }

    Ref<EffectCartoon> cartoon_ = EffectCartoon::node();
};

constexpr int kSeconds = 40;  // ticks that an effect takes, and some more

TEST_F(EffectCartoonTest, QueuedOnesWaitForEachOther) {
    cartoon_->addEffect(4, EffectCartoon::kCentre);
    cartoon_->addEffect(2, EffectCartoon::kUpper);
    EXPECT_EQ(playing(), 1);
    // Positions grow downwards: the centre lies at y 320, and kUpper, further up, at 192.
    EXPECT_EQ(cartoon_->getChildren()[0]->getPosition(), (engine::Point{480, 320}));
    ticks(kSeconds);
    ASSERT_EQ(playing(), 1);
    EXPECT_EQ(cartoon_->getChildren()[0]->getPosition(), (engine::Point{480, 192}));
    ticks(kSeconds);
    EXPECT_EQ(playing(), 0);
}

TEST_F(EffectCartoonTest, SomePlayAtOnceOverAllOthers) {
    cartoon_->addEffect(2, EffectCartoon::kCentre);
    // Kind 3 doesn't wait for kind 2 and brings two animations, its own and a glow, so 1 + 2 = 3
    // are playing.
    cartoon_->addEffect(3, EffectCartoon::kCentre);
    EXPECT_EQ(playing(), 3) << "with the glow";
    cartoon_->addEffect(24, 255);
    EXPECT_EQ(playing(), 4);
    ticks(kSeconds);
    EXPECT_EQ(playing(), 0);
}

TEST_F(EffectCartoonTest, EveryKindHasItsAnimation) {
    for (int kind = -1; kind <= 28; ++kind) {
        const bool exists = kind >= 1 && kind <= 27 && kind != 14;
        cartoon_->addEffect(kind, EffectCartoon::kCentre);
        EXPECT_EQ(playing() > 0, exists) << kind;
        // The effect has to end before the next kind is added, or its animation would be counted
        // for a kind that has none.
        ticks(kSeconds);
        EXPECT_EQ(playing(), 0) << kind;
    }
}

// The hero who is celebrated may have left.
TEST_F(EffectCartoonTest, TheQueueNeverStops) {
    // With 255 kind 4 belongs on the hero. No hero is there, so it is passed over and kind 2
    // starts at once.
    cartoon_->addEffect(4, 255);
    cartoon_->addEffect(2, EffectCartoon::kCentre);
    EXPECT_EQ(playing(), 1) << "nobody is there to be celebrated";
    ticks(kSeconds);

    RunningGame game;
    game.hero.changeAvatar(1005);
    show(&game.hero);
    cartoon_->addEffect(4, 255);
    cartoon_->addEffect(2, EffectCartoon::kCentre);
    EXPECT_EQ(playing(&game.hero), 1);
    EXPECT_LT(game.hero.getChildByTag(1123)->getPosition().y, -80);
    // Kind 2 hangs on the cartoon and still waits for the one on the hero.
    EXPECT_EQ(playing(), 0);
    ticks(2);
    // Takes the running effect away before its end. The queue has to notice this, or kind 2 would
    // wait for good.
    game.hero.removeFromParent();
    ticks(2);
    EXPECT_EQ(playing(), 1);
}

TEST_F(EffectCartoonTest, TakesItsEffectsAlongWhenItGoes) {
    const Ref<KXNode> carrier = KXNode::node();
    carrier->setContentSize({100, 640});
    show(carrier.get());
    cartoon_->setCNode(carrier.get());
    cartoon_->addEffect(4, EffectCartoon::kUpper);
    cartoon_->addEffect(3, 0);
    EXPECT_EQ(playing(carrier.get()), 3);
    EXPECT_EQ(carrier->getChildren()[0]->getPosition(), (engine::Point{50, 192}));
    cartoon_->removeFromParent();
    cartoon_ = nullptr;
    // Lets go of what the pool still holds, so that the cartoon dies here and not after the check.
    // Its effects hang on the carrier, which lives on.
    engine::AutoreleasePool::drainInnermost();
    EXPECT_EQ(playing(carrier.get()), 0);
}

TEST_F(EffectCartoonTest, OneLevelUpIsEnoughAndOthersClearTheQueue) {
    cartoon_->addEffect(2, EffectCartoon::kCentre);
    EXPECT_TRUE(cartoon_->checkList(4));
    cartoon_->addEffect(4, EffectCartoon::kCentre);
    EXPECT_FALSE(cartoon_->checkList(4));
    // Kind 4 was just refused because it is already queued; asking for kind 2 is granted and
    // leaves nothing playing.
    EXPECT_TRUE(cartoon_->checkList(2));
    EXPECT_EQ(playing(), 0);
    EXPECT_FALSE(cartoon_->delData(true));
}

TEST_F(EffectCartoonTest, GainsRiseAndLossesSink) {
    const struct {
        int value, kind;
        const char* text;
        float start, end;
    } kCases[] = {{50, 1, "Honour+50", 235, 155}, {-50, 2, "Charm-50", 245, 325}};
    for (const auto& c : kCases) {
        cartoon_->doNumEffect(c.value, c.kind);
        // Held here because the label leaves its parent at the end, and its position and parent
        // are read after that.
        const Ref<engine::Label> label = dynamic_cast<engine::Label*>(cartoon_->getChildren()[0].get());
        EXPECT_EQ(label->getString(), c.text);
        EXPECT_EQ(label->getPosition().y, c.start);
        frames(110);
        EXPECT_NEAR(label->getPosition().y, c.end, 1);
        EXPECT_FALSE(label->getParent());
    }
    cartoon_->doNumEffect(0, 1);
    EXPECT_EQ(cartoon_->getChildrenCount(), 0u);
}

}  // namespace
