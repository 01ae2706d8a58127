/*
 * Puts a monster on the map and checks which row of its sheet shows for an action and a facing,
 * and how actions follow each other. Commands such as toHurt or setWalk may be refused, depending
 * on the current action. The monster reports to two listeners, one for blows and one for steps.
 * The last tests change its look while it acts.
 */
#include "Classes/units/figures/monster_sprite.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

class MonsterSpriteTest : public UnitsTest {
  protected:
    MonsterSpriteTest() {
        monster_->setShow(1005, true, 100);
        show(monster_.get());
    }
    ~MonsterSpriteTest() override { monster_ = nullptr; }
    [[nodiscard]] int row() const { return monster_->getMasterNode()->getCurrentAction(); }
    /// The action that shows, whatever the facing.
    [[nodiscard]] int action() const { return (std::abs(row()) - 1) / 2; }
    void steps(int count) {
        for (int i = 0; i < count; ++i) monster_->doing(0.05f);
    }

    Ref<MonsterSprite> monster_ = MonsterSprite::initMonsterSprite(3);
};

TEST_F(MonsterSpriteTest, ShowsTheRowOfActionAndFacing) {
    monster_->setWalk();
    const int kRows[] = {-3, 3, -4, 4};
    steps(2);
    for (int facing = 0; facing < 4; ++facing) {
        monster_->changeDir(facing);
        EXPECT_EQ(row(), kRows[facing]);
        // Turning around keeps the frame, so a walk goes on smoothly.
        EXPECT_EQ(monster_->getMasterNode()->getCurentFrame(), 2);
    }
    // Neither this facing nor action 19 exists; both are ignored and the row stays as it was.
    monster_->changeDir(-1);
    monster_->setAction(19);
    EXPECT_EQ(row(), 4);
}

TEST_F(MonsterSpriteTest, OneActionLeadsToTheNext) {
    // Action 8 has to be the last case, because a dead monster takes no other action until it is
    // reborn.
    const struct { int action, then; } kCases[] = {{1, 1}, {5, 0}, {6, 0}, {9, 2}, {10, 2}, {11, 11}, {16, 2}, {8, 8}};
    for (const auto& c : kCases) {
        monster_->setAction(c.action);
        steps(monster_->getMasterNode()->getMaxFrame());
        EXPECT_EQ(action(), c.then) << c.action;
    }
    monster_->setAction(5);
    EXPECT_EQ(action(), 8) << "the dead stay dead";
    monster_->reborn();
    EXPECT_EQ(action(), 0);
}

TEST_F(MonsterSpriteTest, CommandsDependOnWhatItDoes) {
    const auto after = [this](int start, void (MonsterSprite::*command)()) {
        monster_->setAction(start);
        (monster_.get()->*command)();
        return action();
    };
    // A blow in progress isn't broken off by being hurt, but a walk is.
    EXPECT_EQ(after(9, &MonsterSprite::toHurt), 9);
    EXPECT_EQ(after(1, &MonsterSprite::toHurt), 5);
    EXPECT_EQ(after(5, &MonsterSprite::setWalk), 5);
    EXPECT_EQ(after(5, &MonsterSprite::toAttackBack), 6);
    monster_->setAction(1);
    monster_->setBattle(true);
    // Readiness for battle doesn't stop a walk; it shows once the monster stands.
    EXPECT_EQ(action(), 1);
    monster_->toWait();
    monster_->setBattle(true);
    EXPECT_EQ(action(), 2);
    EXPECT_EQ(monster_->setSkillFireAction(3, 7), 0u);
    EXPECT_EQ(action(), 16);
    monster_->setSkillFireAction(9, 7);
    // Either of the two attack actions will do here.
    EXPECT_TRUE(action() == 9 || action() == 10) << action();
}

TEST_F(MonsterSpriteTest, TellsOfBlowsAndSteps) {
    struct Ears final : PlayerSpriteListner, MonsterSpriteListner {
        void flySkillBegin() override {}
        void spriteActionEventCall(int event) override { story += std::to_string(event); }
        void monsterActionEventCall(int event) override { story += "m" + std::to_string(event); }
        std::string story;
    } ears;
    monster_->setPlayerSpriteListner(&ears);
    monster_->setMonsterSpriteListner(&ears);
    monster_->toAttackBack();
    steps(6);
    EXPECT_EQ(std::exchange(ears.story, ""), "444");
    monster_->setIncidenceUpdate(0.1f);
    // A standing monster makes no steps, so the interval alone causes no calls.
    ticks(4);
    EXPECT_EQ(ears.story, "");
    monster_->setWalk();
    ticks(4);
    EXPECT_EQ(ears.story, "m1m1");
}

TEST_F(MonsterSpriteTest, SettingsGiveAModelAnotherLook) {
    EXPECT_EQ(monster_->getOffsetY(), 0);
    monster_->setAction(1);
    // The settings for 2001 borrow the sheet of model 1005 and add an offset and a scale. The walk
    // goes on through the change.
    monster_->setShow(2001, true, 100);
    EXPECT_EQ(monster_->getModelId(), 1005);
    EXPECT_EQ(monster_->getOffsetY(), -10);
    EXPECT_EQ(monster_->getMasterNode()->getSprite()->getSpriteScale(), 1.5f);
    EXPECT_EQ(action(), 1);
    const Ref<SpriteBase> copy = monster_->copySpriteSelf();
    EXPECT_EQ(copy->getMasterNode()->getCurrentAction(), row());

    // The sheet stays the same, so nothing may depend on a new load to undo the offset and the
    // scale.
    monster_->setShow(1005, true, 100);
    EXPECT_EQ(monster_->getOffsetY(), 0);
    EXPECT_EQ(monster_->getMasterNode()->getSprite()->getSpriteScale(), 1) << "of the same sheet";
}

TEST_F(MonsterSpriteTest, WithoutItsSheetItOnlyRemembers) {
    monster_->setShow(4711, true, 100);
    monster_->setWalk();
    steps(3);
    EXPECT_TRUE(monster_->isMoveAction());
    EXPECT_EQ(row(), 0);
    monster_->setAttackAction();
    steps(1);
    // Without frames there is no last frame to end the attack, so it has to end by itself.
    EXPECT_FALSE(monster_->isFireAction()) << "or a player in this shape could strike once";
}

}  // namespace
