/*
 * Checks previews of figures: a live copy follows later changes of its original while a still one
 * keeps its look, and previews turn, fade in and animate. The fixture owns one player figure, and
 * preview() puts a RoleShow of it on the stage. The cases then change the figure, drag on the
 * stage or let frames pass, and read the result from the preview's sprite.
 */
#include "Classes/units/figures/role_show.h"

#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/player_show_sprite.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/classes/units/units_test.h"

namespace {

using engine::Ref;

class RoleShowTest : public UnitsTest {
  protected:
    RoleShowTest() { hero_->setEquipArray(std::array<u32, 2>{0, 1}); }
    ~RoleShowTest() override { hero_ = nullptr; }
    RoleShow* preview(SpriteBase* sprite, bool copy, int kind = RoleShow::Live) {
        RoleShow* const preview = RoleShow::createRoleShowBySprite(sprite, copy, kind);
        preview->setContentSize({200, 300});
        stage_->addChild(preview);
        return preview;
    }
    // Needs a sprite that already has its child 2, as that lookup is used without a check. The
    // result is null if child 3 is of another type.
    static FrameEffectNode* weapon(const RoleShow* preview) {
        return dynamic_cast<FrameEffectNode*>(preview->getSprite()->getChildByTag(2)->getChildByTag(3));
    }

    Ref<PlayerSprite> hero_ = PlayerSprite::initPlayerSprite(1);
};

TEST_F(RoleShowTest, ALiveCopyFollowsTheFigure) {
    const RoleShow* const live = preview(hero_.get(), true);
    const RoleShow* const still = preview(hero_.get(), true, RoleShow::Still);
    EXPECT_NE(live->getSprite(), hero_.get());
    // Half of the width of 200 and the full height of 300 that preview() has set.
    EXPECT_EQ(live->getSprite()->getPosition(), (engine::Point{100, 300}));
    EXPECT_FALSE(weapon(live)->isVisible()) << "without fashion";

    hero_->changeEquip(PlayerSprite::kFashionClothes, 301);
    hero_->setWeaponType(2);
    EXPECT_EQ(live->getPlayerSprite()->getEquipArray(), hero_->getEquipArray());
    EXPECT_EQ(live->getPlayerSprite()->getWeaponType(), 2);
    EXPECT_TRUE(weapon(live)->isVisible());
    EXPECT_EQ(still->getPlayerSprite()->getWeaponType(), 0);

    // The preview is closed, then the map changes.
    stage_->removeAllChildren();
    // The live copy followed hero_ until the stage dropped it, so this change must not reach for
    // it any more. Neither live nor still may be used from here on.
    hero_->changeEquip(PlayerSprite::kWeapon, 2);
}

TEST_F(RoleShowTest, OutlivesTheFigure) {
    preview(hero_.get(), true);
    hero_ = nullptr;
    frames(3);
    stage_->removeAllChildren();
    const Ref<RoleShow> neverShown = RoleShow::createRoleShowBySprite(PlayerSprite::initPlayerSprite(0), true, 0);
}

TEST_F(RoleShowTest, TurnsWithAFinger) {
    RoleShow* const shown = preview(hero_.get(), false);
    shown->changeDir(3);
    // The way counts from the first move, not from the touch at 90: 120 is 30 away from the touch
    // but only 20 from 100, and doesn't turn him. The direction carries over from one drag to the
    // next.
    const auto drag = [&](const std::vector<float>& places) {
        down({90, 100});
        for (const float x : places) move({x, 100});
        up({places.back(), 100});
        return shown->getDir();
    };
    EXPECT_EQ(drag({60, 100}), 3) << "it isn't switched on";
    shown->setOpenDirTouch(true);
    EXPECT_EQ(drag({100, 120}), 3) << "not far enough";
    EXPECT_EQ(drag({100, 125}), 0);
    EXPECT_EQ(drag({100, 75}), 3);
    // Two turns in one drag: 75 takes him from 3 to 2, then 45 lies another 30 to the left and
    // takes him to 1.
    EXPECT_EQ(drag({100, 75, 70, 45}), 1);
}

TEST_F(RoleShowTest, FadesInWithinTenFrames) {
    RoleShow* const shown = preview(hero_.get(), true);
    shown->showFadeIn();
    frames(5);
    EXPECT_NEAR(shown->getSprite()->getMasterNode()->getAlpha(), 0.5f, 0.01f);
    frames(5);
    EXPECT_EQ(shown->getSprite()->getMasterNode()->getAlpha(), 1);
}

TEST_F(RoleShowTest, ShowsMonstersToo) {
    MonsterSprite* const slime = MonsterSprite::initMonsterSprite(3);
    slime->setShow(1005, true, 100);
    slime->setWalk();
    RoleShow* const shown = preview(slime, true);
    EXPECT_EQ(shown->getPlayerSprite(), nullptr);
    // There is no player sprite to dress here, so the call has to be harmless.
    shown->changeEquip(1, 1);
    frames(6);
    EXPECT_GT(shown->getSprite()->getMasterNode()->getCurentFrame(), 0) << "it moves by itself";
}

}  // namespace
