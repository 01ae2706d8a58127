/*
 * Tests a unit by itself: who aims at whom, what happens when it leaves the stage or is destroyed,
 * its ticks, fades, touch area and facing, and the effects that hang on it. Aims are kept on both
 * sides, so the tests change one side and ask the other. Small subclasses override one method or
 * set the body to reach a single behaviour. Units are held by references here, because several
 * tests go on asking them after they have left the map.
 */
#include "Classes/units/unit.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

using UnitTest = UnitsTest;

Ref<Unit> aUnit() { return Unit::initUnit(); }

TEST_F(UnitTest, BothSidesOfAnAimAgree) {
    const Ref<Unit> hero = aUnit(), wolf = aUnit(), bear = aUnit();
    hero->setAim(wolf.get());
    bear->setAim(wolf.get());
    wolf->setAim(hero.get());

    hero->setAim(bear.get());
    // The wolf lets go of those who aim at it now. That is the bear alone, since turning to the
    // bear took the hero off the wolf's list.
    wolf->removeAllAimYou();
    EXPECT_EQ(hero->getAim(), bear.get()) << "it had turned to somebody else";
    EXPECT_EQ(bear->getAim(), nullptr);

    hero->setAim(nullptr);
    // The hero has dropped its aim, so the bear reaches nobody, and the wolf's aim at the hero is
    // left alone.
    bear->removeAllAimYou();
    EXPECT_EQ(wolf->getAim(), hero.get());
}

TEST_F(UnitTest, WhoLeavesOrDiesIsNobodysAim) {
    const Ref<Unit> hero = aUnit();
    Ref<Unit> wolf = aUnit(), bear = aUnit();
    show(wolf.get());
    hero->setAim(wolf.get());
    wolf->setAim(hero.get());
    // Leaving cuts both directions: the hero loses the wolf and the wolf loses the hero.
    wolf->removeFromParent();
    EXPECT_EQ(hero->getAim(), nullptr);
    EXPECT_EQ(wolf->getAim(), nullptr);

    hero->setAim(bear.get());
    bear->setAim(hero.get());
    // The pool still holds a reference from initUnit(). It must be drained first, or setting the
    // variable to null would not destroy the bear.
    engine::AutoreleasePool::drainInnermost();
    bear = nullptr;
    EXPECT_EQ(hero->getAim(), nullptr);
    // The bear also aimed at the hero. Had its destruction left it on the hero's list, this call
    // would touch a dead unit.
    hero->removeAllAimYou();
}

/// Doesn't let go of its aim.
struct Stubborn : Unit {
    // Takes the same aim again from inside its removal, so the list that removeAllAimYou() empties
    // is refilled while it is being worked through.
    void removeAim() override {
        Unit* const aim = getAim();
        Unit::removeAim();
        setAim(aim);
    }
};

TEST_F(UnitTest, AnAimTakenAgainMeanwhileEndsNoLoop) {
    const auto dog = Ref<Stubborn>::adopt(new Stubborn);
    {
        const auto bone = Ref<Unit>::adopt(new Unit);
        dog->setAim(bone.get());
        bone->removeAllAimYou();
        EXPECT_EQ(dog->getAim(), bone.get());
        // Calls the base method directly, past the override, so that the dog truly lets go before
        // the bone is destroyed.
        dog->Unit::removeAim();
    }
    EXPECT_EQ(dog->getAim(), nullptr);
}

struct Farewell final : RemoveNodeListner {
    // Unhooks itself during the call, so the unit must cope with its listener becoming null
    // meanwhile. The second leaving then has nobody to tell.
    void removed(Unit* unit) override {
        left.push_back(unit);
        unit->setRemoveNodeListner(nullptr);
    }
    std::vector<Unit*> left;
};

TEST_F(UnitTest, TellsOnceWhenItLeaves) {
    Farewell farewell;
    const Ref<Unit> unit = aUnit();
    unit->setRemoveNodeListner(&farewell);
    show(unit.get());
    unit->removeFromParent();
    show(unit.get());
    unit->removeFromParent();
    EXPECT_EQ(farewell.left, std::vector<Unit*>{unit.get()});
}

struct Ticking : Unit {
    void update(float) override { ++ticks; }
    int ticks = 0;
};

TEST_F(UnitTest, TicksTwentyTimesASecondWhileItIsOnStage) {
    const auto unit = Ref<Ticking>::adopt(new Ticking);
    show(unit.get());
    // Sixty frames are one second, which makes 20 ticks.
    frames(60);
    EXPECT_EQ(unit->ticks, 20);
    // Without cleanup the unit keeps its schedule, but it must still rest while it is off the
    // stage, and the time away is not made up for: the total is 40 afterwards, not 60.
    unit->removeFromParent(/*cleanup=*/false);
    frames(60);
    EXPECT_EQ(unit->ticks, 20);
    show(unit.get());
    frames(60);
    EXPECT_EQ(unit->ticks, 40);
}

TEST_F(UnitTest, FadesEndExactly) {
    const Ref<Unit> unit = aUnit();
    // Runs some steps of the fade and gives the alpha reached.
    const auto after = [&](int calls) {
        for (int i = 0; i < calls; ++i) unit->doAlpha();
        return unit->getAlpha();
    };
    EXPECT_EQ(after(3), 1);
    unit->doInGameAnimation();
    // The fade in starts at 0 and gains 0.05 a step, so ten steps give 0.5. The next eleven are
    // one more than needed, which shows that rounding neither overshoots 1 nor stops short of it.
    EXPECT_FLOAT_EQ(after(10), 0.5f);
    EXPECT_EQ(after(11), 1);
    EXPECT_EQ(after(1), 1);
    unit->doleaveGameAnimation();
    EXPECT_EQ(after(21), 0);
    EXPECT_EQ(after(1), 0);
}

TEST_F(UnitTest, IsTouchedAboveItsFeet) {
    const Ref<Unit> unit = aUnit();
    unit->setPosition(100, 200);
    show(unit.get());
    EXPECT_TRUE(unit->inRect({100, 150}));
    EXPECT_FALSE(unit->inRect({100, 210}));
    // The rectangle is relative to the unit at (100, 200). Offset 0 puts the left edge at x = 100,
    // so 101 is inside and 99 is not; offset 10 lets it reach below the feet, to 209.
    unit->setTouchRect(0, 10, 20, 20);
    EXPECT_TRUE(unit->inRect({101, 209}));
    EXPECT_FALSE(unit->inRect({99, 209}));
}

TEST_F(UnitTest, FacesWhereItGoes) {
    // Diagonals have a facing each, with y growing downwards. Moves along an axis borrow a
    // neighbour's: straight right counts as 0, straight down as 2, and no move at all as 1.
    const struct {
        float x, y;
        int facing;
    } kCases[] = {{1, -1, 0}, {1, 0, 0}, {-1, -1, 1}, {0, 0, 1}, {-1, 1, 2}, {0, 1, 2}, {1, 1, 3}};
    for (const auto& c : kCases) EXPECT_EQ(Unit::getMoveDirection(0, 0, c.x, c.y), c.facing) << c.x << ", " << c.y;
}

// ---- What shows on it ----

struct Wolf : Unit {
    // Has a body with no animation loaded yet, the state that the first hit below needs.
    Wolf() { body_ = FrameEffectNode::spriteWithNULL(nullptr); }
};

TEST_F(UnitTest, WhoIsSelectedStandsInARing) {
    const Ref<Unit> unit = Unit::initUnit();
    show(unit.get());
    unit->setSelectedEffect(false);
    EXPECT_EQ(unit->getChildrenCount(), 0u);
    unit->setSelectedEffect(true);
    ticks(40);
    ASSERT_EQ(unit->getChildrenCount(), 1u);
    const engine::Node* const ring = unit->getChildren()[0].get();
    EXPECT_TRUE(ring->isVisible());
    // The ring is hidden and kept for the next selection, so the pointer stays good and the child
    // count stays at 1.
    unit->setSelectedEffect(false);
    EXPECT_FALSE(ring->isVisible());
    unit->setSelectedEffect(true);
    EXPECT_EQ(unit->getChildrenCount(), 1u);
    EXPECT_TRUE(ring->isVisible());
}

TEST_F(UnitTest, HitsShowOnTheBody) {
    const auto wolf = Ref<Wolf>::adopt(new Wolf);
    show(wolf.get());
    wolf->setPhysicEffect(false);
    EXPECT_EQ(wolf->getChildrenCount(), 0u) << "there is nothing to hit yet";
    wolf->getBody()->loadAnimation("forms/lantern.xml.bin", "lantern", /*pinned=*/true, 100);
    // Both kinds of hit take turns, and each one adds a flash of its own.
    for (int i = 0; i < 50; ++i) wolf->setPhysicEffect(i % 2 == 0);
    ASSERT_EQ(wolf->getChildrenCount(), 50u);
    for (const auto& flash : wolf->getChildren()) {
        // One pixel is allowed beyond half the box's width. Upwards is negative, so the heights
        // run from just under the box's top down to the feet at 0.
        EXPECT_LE(std::abs(flash->getPosition().x), wolf->hitBox.getWidth() / 2 + 1);
        EXPECT_GT(flash->getPosition().y, -wolf->hitBox.getHeight());
        EXPECT_LE(flash->getPosition().y, 0);
    }
    ticks(10);
    EXPECT_EQ(wolf->getChildrenCount(), 0u);
}

}  // namespace
