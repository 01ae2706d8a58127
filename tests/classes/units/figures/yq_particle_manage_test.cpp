/*
 * Checks where a figure's particle effects are attached, how many all figures may carry together,
 * and which layer receives the loose particles. Each case builds Figures below the map, gives them
 * effects through their YQParticleManage and then looks at the node tree. The limit is shared by
 * all managers, so a place taken by one figure is missing for the others.
 */
#include "Classes/units/figures/yq_particle_manage.h"

#include "kxtek/avatar/sprite_effect_node.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

constexpr int kGlaiveLight = 2001;
constexpr int kButterflies = 2002;

class YQParticleManageTest : public UnitsTest {
  protected:
    // The weapon hangs in the body and the body in the unit. The nodes are declared before
    // particles because it is built from two of them, and so it is also destroyed before they are
    // let go.
    struct Figure {
        explicit Figure(KXNode* map) {
            map->addChild(unit.get());
            unit->addChild(body.get());
            body->addChild(weapon.get());
        }
        Ref<KXNode> unit = KXNode::node(), body = KXNode::node(), weapon = KXNode::node();
        YQParticleManage particles{body.get(), weapon.get()};
    };
};

TEST_F(YQParticleManageTest, EffectsSitWhereTheyBelong) {
    Figure figure(map_.get());
    EXPECT_TRUE(figure.particles.createParticleEffect(kButterflies, YQParticleManage::kOnFigure));
    EXPECT_TRUE(figure.particles.createParticleEffect(kGlaiveLight, YQParticleManage::kOnWeapon));
    // The same effect in the same slot again succeeds but isn't counted twice, and neither is the
    // unknown one below: four calls leave two effects.
    EXPECT_TRUE(figure.particles.createParticleEffect(kGlaiveLight, YQParticleManage::kOnWeapon));
    EXPECT_TRUE(figure.particles.createParticleEffect(99999, YQParticleManage::kOnFigure)) << "there is none";
    ASSERT_EQ(figure.particles.getEffectNum(), 2);
    int ids[2], slots[2];
    // Writes as many entries as there are effects, so the arrays of two rely on the assertion
    // above. The weapon's effect comes first although it was added second.
    figure.particles.saveEffectId(ids, slots);
    EXPECT_EQ(ids[0], kGlaiveLight);
    EXPECT_EQ(slots[0], YQParticleManage::kOnWeapon);
    EXPECT_EQ(slots[1], YQParticleManage::kOnFigure);
    EXPECT_EQ(figure.particles.getSpriteEffectNode(kButterflies)->getParent(), figure.unit.get());

    figure.particles.updateFrame(3, 1, -1);
    EXPECT_EQ(figure.particles.getSpriteEffectNode(kGlaiveLight)->getScaleX(), -1);
    // An id that he doesn't carry is passed over, so just the butterflies go.
    figure.particles.removeParticleEffect(7, 1);
    figure.particles.removeParticleEffect(kButterflies, 1);
    EXPECT_EQ(figure.particles.getEffectNum(), 1);
    frames(2);
    EXPECT_EQ(figure.unit->getChildrenCount(), 1u);
}

// Effects of units that have left their map don't count.
TEST_F(YQParticleManageTest, AllFiguresTogetherCarryElevenAtMost) {
    std::vector<std::unique_ptr<Figure>> figures;
    const auto add = [&] {
        figures.push_back(std::make_unique<Figure>(map_.get()));
        return figures.back()->particles.createParticleEffect(kGlaiveLight, YQParticleManage::kOnFigure);
    };
    for (int i = 0; i < 11; ++i) EXPECT_TRUE(add());
    EXPECT_FALSE(add());
    EXPECT_TRUE(figures.back()->particles.isEmpty());

    figures[0]->unit->removeAllChildren();
    figures[0]->particles.removeAllEffect();
    // Exactly one place has come free: one more figure fits and the next is refused.
    EXPECT_TRUE(add());
    EXPECT_FALSE(add());
    // Most of these never called removeAllEffect(), so a manager has to give its place back when
    // it is destroyed.
    figures.clear();
    for (int i = 0; i < 11; ++i) EXPECT_TRUE(add());
}

TEST_F(YQParticleManageTest, ParticlesStayBehindInTheMapLayer) {
    Figure figure(map_.get());
    figure.particles.createParticleEffect(kGlaiveLight, YQParticleManage::kOnWeapon);
    figure.particles.updateFrame(2, 0, 1);
    const auto leftBehind = [this] { return map_->getChildrenCount() - 1; };
    frames(60);
    // Has to be read before the unit moves, since leftBehind() takes one off for the unit itself.
    const std::size_t before = leftBehind();
    const Ref<KXNode> otherLayer = KXNode::node();
    root_->addChild(otherLayer.get());
    otherLayer->addChild(figure.unit.get());
    // Comes after the move, so that new particles go to the layer in which the unit now is.
    figure.particles.updateTargetNode();
    frames(60);
    EXPECT_EQ(before > 0, otherLayer->getChildrenCount() > 1);
    EXPECT_GT(before, 0u);
}

}  // namespace
