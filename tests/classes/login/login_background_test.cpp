/*
 * Runs the login landscape frame by frame and checks its times of day, the fading of its pictures,
 * and its stars and meteors. A small subclass makes the background run by itself, and the fixture
 * puts it on stage and searches its node tree by type or by texture. Since the phases depend on
 * summed frame times, each test shows the landscape first and then counts frames from zero.
 */
#include "Classes/login/login_background.h"

#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "engine/nodes/sprite.h"
#include "engine/nodes/texture_cache.h"
#include "tests/classes/own_package.h"
#include "tests/classes/units/units_test.h"

namespace {

class Landscape : public LoginBackground {
  public:
    Landscape() {
        initBG();
        // Without this the director would not call update, and the time of day would stand still.
        scheduleUpdate();
    }
    void update(float dt) override { updateBackground(dt); }
};

class LoginBackgroundTest : public UnitsTest {
  protected:
    // An emptied cache makes each test load its own textures; otherwise pictures left by an
    // earlier test could hide that they are absent from the package.
    LoginBackgroundTest() { engine::TextureCache::shared().removeAllTextures(); }

    void show() {
        view_ = engine::Ref<Landscape>::adopt(new Landscape);
        director_.replaceScene(view_.get());
        // One frame of zero length brings the scene up without using any of the first phase.
        frames(1, 0);
    }
    /// Everything of a kind in the landscape, at any depth.
    template <class Type>
    std::vector<Type*> all(const engine::Node* from = nullptr) {
        std::vector<Type*> found;
        // Without a start node the search begins at the landscape. A match is listed before those
        // found beneath it.
        for (const auto& child : (from ? from : view_.get())->getChildren()) {
            if (auto* const match = dynamic_cast<Type*>(child.get())) found.push_back(match);
            const auto deeper = all<Type>(child.get());
            found.insert(found.end(), deeper.begin(), deeper.end());
        }
        return found;
    }
    std::size_t showing(const std::string& picture) {
        const engine::Texture* const texture = engine::TextureCache::shared().textureForKey("res://fonts/" + picture);
        const auto sprites = all<engine::Sprite>();
        // Sprites are matched by the cached texture object itself, since they share it.
        return std::count_if(sprites.begin(), sprites.end(), [&](const auto* s) { return s->getTexture() == texture; });
    }

    engine::Ref<Landscape> view_;
};

TEST_F(LoginBackgroundTest, TheTimesOfTheDayFollowEachOther) {
    show();
    for (const auto phase :
         {LoginBackground::kDay, LoginBackground::kEvening, LoginBackground::kNight, LoginBackground::kDay}) {
        // Ten frames of half a second leave the phase as it is at 5 seconds; the eleventh, at 5.5,
        // must change it.
        frames(10, 0.5f);
        EXPECT_EQ(view_->getPhase(), phase);
        frames(1, 0.5f);
        EXPECT_NE(view_->getPhase(), phase);
    }
}

TEST_F(LoginBackgroundTest, ThePicturesFadeIntoEachOther) {
    show();
    EXPECT_EQ(showing("day/bg.png"), 1u);
    view_->changeToEvening();
    // After 4 seconds old and new pictures are both there; three more frames, at 5.5 seconds, and
    // the old ones must be gone.
    frames(8, 0.5f);
    EXPECT_EQ(showing("day/bg.png"), 1u);
    EXPECT_EQ(showing("evening/bg.png"), 1u);
    EXPECT_EQ(showing("evening/tz.png"), 1u);
    frames(3, 0.5f);
    EXPECT_EQ(showing("day/bg.png"), 0u);
    EXPECT_EQ(showing("day/tz.png"), 0u);
}

TEST_F(LoginBackgroundTest, AHiddenStageStaysSo) {
    show();
    view_->showStage(false);
    view_->changeToNight();
    frames(2);
    EXPECT_FALSE(view_->isStageShown());
}

TEST_F(LoginBackgroundTest, AtNightStarsComeUpAndMeteorsFall) {
    show();
    const auto stars = [&] {
        std::vector<float> alphas;
        for (const auto* const effect : all<KXBlinkSkill>())
            if (effect->getScaleY() > 0) alphas.push_back(effect->getBody()->getAlpha());
        return alphas;
    };
    EXPECT_TRUE(all<KXBlinkSkill>().empty());
    view_->changeToNight();
    // Right after the change all five stars exist but are still fully transparent.
    EXPECT_EQ(stars(), std::vector<float>(5, 0.0f));
    bool meteor = false;
    for (int i = 0; i < 16; ++i) {
        frames(1, 0.25f);
        for (const auto* const effect : all<KXBlinkSkill>()) {
            if (effect->getScaleY() > 0) continue;
            meteor = true;
            EXPECT_TRUE(engine::Rect(320, 180, 640, 360).contains(effect->getPosition()));
        }
    }
    EXPECT_TRUE(meteor);
    ASSERT_EQ(stars().size(), 5u);
    EXPECT_GE(stars()[0], 1);
    EXPECT_LT(stars()[0], 1.1f) << "it stops there";
}

TEST_F(LoginBackgroundTest, WithoutItsPicturesTheTimeGoesOn) {
    std::map<std::string, std::string> files;
    // The files of the two effects stay in the package, so that only the landscape's pictures are
    // absent.
    for (const char* const effect : {"beijing_stars", "beijing_liuxing"})
        for (const char* const ending : {".xml", ".png"}) {
            const std::string name = std::string("uieffect/") + effect + "/output/" + effect + ending;
            files[name] = places_.packaged(name);
        }
    openPackageWith(places_, files);
    show();
    // With 11 frames to a phase, day returns after 33 frames and lasts until the 44th, so 40
    // frames end within it.
    frames(40, 0.5f);
    EXPECT_EQ(view_->getPhase(), LoginBackground::kDay);
    EXPECT_EQ(all<engine::Sprite>().size(), 1u) << "the version alone";
}

}  // namespace
