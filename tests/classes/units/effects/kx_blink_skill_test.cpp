/*
 * Plays flashes on the map and checks when they go and whether their owner hears of it. A one-shot
 * leaves after its last frame and then calls its panel; loops and flashes that hold their last
 * frame stay until somebody removes them. With a listener set, the flash asks that world to take
 * it out instead of leaving by itself.
 */
#include "Classes/units/effects/kx_blink_skill.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

struct Panel : engine::Object {
    explicit Panel(int& count) : ended(count) {}
    void onEnded(engine::Node* flash, void* data) {
        // The flash has to be off the map before it calls, so that the owner finds it gone.
        EXPECT_EQ(flash->getParent(), nullptr);
        ended += *static_cast<int*>(data);
    }
    int& ended;
};

class KXBlinkSkillTest : public UnitsTest {
  protected:
    /// With a call at its end to a panel that nobody else holds.
    KXBlinkSkill* flash() {
        // The local reference ends with this method. The flash must keep the panel alive itself,
        // or the call at the end would reach a dead object.
        const auto panel = Ref<Panel>::adopt(new Panel(ended_));
        KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill(0, panel.get(), &Panel::onEnded, &one_);
        show(flash);
        return flash;
    }
    [[nodiscard]] std::size_t shown() const { return map_->getChildrenCount(); }

    int one_ = 1;
    int ended_ = 0;
};

TEST_F(KXBlinkSkillTest, PlaysOnceAndIsGone) {
    flash()->setShow("physic_hit", "physic_hit");  // of six frames
    ticks(5);
    EXPECT_EQ(shown(), 1u);
    EXPECT_EQ(ended_, 0);
    ticks(1);
    EXPECT_EQ(shown(), 0u);
    EXPECT_EQ(ended_, 1);
}

TEST_F(KXBlinkSkillTest, StaysWhileItsOwnerWantsIt) {
    const Ref<KXBlinkSkill> loop = flash()->setIsBuff(true);
    const Ref<KXBlinkSkill> still = flash()->setIsShowEnd(true);
    for (const auto& stays : {loop, still}) stays->setShow("physic_hit", "physic_hit");
    ticks(8);
    // After 8 ticks over six frames the loop is at 8 - 6 = 2, while the other one rests on its
    // last frame, 5.
    EXPECT_EQ(loop->getBody()->getCurentFrame(), 2);
    EXPECT_EQ(still->getBody()->getCurentFrame(), 5);
    EXPECT_EQ(shown(), 2u);
    map_->removeAllChildren();
    // Being removed from outside doesn't count as an end, so nobody is called.
    EXPECT_EQ(ended_, 0);
}

TEST_F(KXBlinkSkillTest, WithoutASheetOnlyALoopStays) {
    // A one-shot that found no sheet goes away without calling its owner; the loop set up next
    // remains.
    flash()->setShowByPath("none.xml", "none");
    flash()->setIsBuff(true)->setShowByConfig(99999);
    ticks(1);
    EXPECT_EQ(shown(), 1u);
    EXPECT_EQ(ended_, 0);
}

TEST_F(KXBlinkSkillTest, SheetsWithSeveralViewsFollowTheFacing) {
    // The rows for facings 0 to 3. A negative number is the same row mirrored, so facings 1 and 3
    // share row 1.
    const int kRows[] = {2, -1, 0, 1};
    for (int facing = 0; facing < 4; ++facing) {
        KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill(facing);
        flash->setShow(0, 31);
        EXPECT_EQ(flash->getBody()->getCurrentAction(), kRows[facing]);
        flash->setShow(0, 30);
        EXPECT_EQ(flash->getBody()->getCurrentAction(), 0) << "of one row";
    }
}

TEST_F(KXBlinkSkillTest, TheWorldTakesItsFlashesOutItself) {
    struct World final : AddSpriteListener {
        void addSp(Unit*, bool, bool, int) override {}
        void addDamageNum(DamagedData*, const KXPoint&) override {}
        void removeSp(Unit* unit) override {
            removed = unit;
            // The flash leaves this to the world. Without this line it would still have a parent
            // when Panel::onEnded checks.
            unit->removeFromParent();
        }
        void setPosition(Unit*, const KXPoint&) override {}
        Unit* getSpFromId(u64) override { return nullptr; }
        void createFlySkill(Unit*, Unit*, int, u32, u32) override {}
        void doInteract(Unit*, Unit*) override {}
        const Unit* removed = nullptr;
    } world;
    KXBlinkSkill* const taken = flash();
    taken->setAddSpriteListner(&world);
    taken->setShow("physic_hit", "physic_hit");
    ticks(6);
    EXPECT_EQ(world.removed, taken);
    EXPECT_EQ(ended_, 1);
}

}  // namespace
