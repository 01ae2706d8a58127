/*
 * Runs the fade and tint actions on an effect node and samples them in steps of half a second,
 * reading opacity from the node and tint from the rendered picture. The first frame after
 * runAction() shows the start value, so an action of one second takes three frames: start, half
 * time, end. A last test puts the same actions on a node that is no effect.
 */
#include "Classes/login/sprite_node_actions.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

class SpriteNodeActionsTest : public UnitsTest {
  protected:
    SpriteNodeActionsTest() {
        effect_->loadAnimation("forms/lantern.xml.bin", "lantern", /*pinned=*/true, 100);
        show(effect_.get());
    }
    /// Opacity after the start, at half time and at the end.
    void expectAlphas(engine::FiniteTimeAction* action, float start, float middle, float end) {
        effect_->runAction(action);
        for (const float alpha : {start, middle, end}) {
            frames(1, 0.5f);
            EXPECT_FLOAT_EQ(effect_->getAlpha(), alpha);
        }
        // A finished action must be gone, or it would go on setting the opacity under the next
        // one.
        EXPECT_EQ(effect_->numberOfRunningActions(), 0u);
    }

    engine::Ref<FrameEffectNode> effect_ = FrameEffectNode::spriteWithNULL(nullptr);
};

TEST_F(SpriteNodeActionsTest, FadesChangeTheEffectsOwnOpacity) {
    expectAlphas(SpriteNodeFadeIn::create(1, 0.5f), 0, 0.25f, 0.5f);
    // The target 0.5 isn't handed on: the results of reverse() and copy() run from 0 to 1, so the
    // middle is 0.5 instead of 0.25.
    expectAlphas(SpriteNodeFadeIn::create(1, 0.5f)->reverse(), 0, 0.5f, 1);
    expectAlphas(engine::autoreleased(SpriteNodeFadeIn::create(1, 0.5f)->copy()), 0, 0.5f, 1);
    expectAlphas(SpriteNodeFadeOut::create(1), 1, 0.5f, 0);
    expectAlphas(SpriteNodeFadeOut::create(1)->reverse(), 1, 0.5f, 0);
}

TEST_F(SpriteNodeActionsTest, TintsGoFromOneGreyToAnother) {
    // Each call also moves time on by half a second, so the order of the calls is part of the
    // test. The sum takes the red of every second pixel in both directions, 480 x 320 samples.
    const auto brightness = [&] {
        frames(1, 0.5f);
        const engine::Ref<engine::Image> shown = picture();
        int sum = 0;
        for (int y = 0; y < 640; y += 2)
            for (int x = 0; x < 960; x += 2) sum += pixelAt(*shown, x, y).r;
        return sum;
    };
    effect_->setPosition(400, 300);
    const int before = brightness();
    // From grey 0.2 to 1 the three frames stand at 0.2, 0.6 and 1. Full grey leaves the picture
    // untinted, hence the last sum equals the first.
    effect_->runAction(SpriteNodeColorTo::create(1, 0.2f, 1));
    const int dark = brightness();
    const int brighter = brightness();
    const int after = brightness();
    EXPECT_LT(dark, brighter);
    EXPECT_LT(brighter, after);
    EXPECT_EQ(after, before);
}

TEST_F(SpriteNodeActionsTest, OtherNodesOnlyWait) {
    map_->runAction(SpriteNodeFadeOut::create(1));
    map_->runAction(SpriteNodeColorTo::create(1));
    frames(2, 0.5f);
    // Two frames reach half time, so both actions still run; the third frame reaches the end.
    EXPECT_EQ(map_->numberOfRunningActions(), 2u);
    frames(2, 0.5f);
    EXPECT_EQ(map_->numberOfRunningActions(), 0u);
}

}  // namespace
