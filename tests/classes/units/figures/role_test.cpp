/*
 * Lets a Role play animation 0 at one frame a tick, and checks that it then goes over to animation
 * 1.
 */
#include "Classes/units/figures/role.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

using RoleTest = UnitsTest;

TEST_F(RoleTest, PlaysItsActionOnceAndThenWaits) {
    const Ref<Role> role = Role::initRole(1, 1);
    show(role.get());
    FrameEffectNode* const body = role->getBody();
    ASSERT_TRUE(body->isLoadFinish());
    ticks(10);
    EXPECT_EQ(body->getCurrentAnimate(), 0);
    EXPECT_EQ(body->getCurentFrame(), 10);
    ticks(40);
    EXPECT_EQ(body->getCurrentAnimate(), 1);
    // A second init() starts over at animation 0 and must not stack new children on the old ones.
    role->init(1, 1);
    ticks(1);
    EXPECT_EQ(role->getBody()->getCurrentAnimate(), 0);
    EXPECT_EQ(role->getChildrenCount(), 3u);
}

}  // namespace
