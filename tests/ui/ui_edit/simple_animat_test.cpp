/*
 * Plays a frame animation in fixed time steps and checks its frame index together with the
 * callbacks it makes. The flame() helper connects three callbacks to one owner, which writes a
 * letter for each, and puts the animation on the stage without starting it. Tests set their
 * options, call play and then run frames. Callbacks arrive during the tick, so their letters stand
 * before the digit of that tick.
 */
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"

#include <functional>

#include "kxtek/resource/resource_manager.h"
#include "tests/kxtek/layout/layout_test.h"

namespace {

using engine::Ref;

class SimpleAnimatTest : public LayoutTest {
  protected:
    /// Writes down what it is told, in one letter each.
    struct Owner : engine::Object {
        void started(engine::Node*) { story += "s"; }
        void ended(engine::Node*) { story += "e"; }
        void died(engine::Node*) { story += "d"; }
        std::string story;
    };

    /// A flame of six frames.
    Ref<SimpleAnimat> flame() {
        const Ref<SimpleAnimat> flame =
            SimpleAnimat::createFromPathAndSrcId(&manager_, "pelkui/res/ui/common.xml", "fire");
        flame->setPlayStartCallback(owner_.get(), &Owner::started);
        flame->setEndFrameCallback(owner_.get(), &Owner::ended);
        flame->setEndLifeCallback(owner_.get(), &Owner::died);
        stage_->addChild(flame.get());
        return flame;
    }

    YQResManager manager_;
    Ref<Owner> owner_ = Ref<Owner>::adopt(new Owner);
};

TEST_F(SimpleAnimatTest, PlaysAsItIsTold) {
    const struct {
        const char* name;
        std::function<void(SimpleAnimat&)> set;
        // In "once" each of the first five ticks moves one frame on, the sixth tells the end and
        // stays at 5. In a loop the sixth tick tells the end and is already back at 0, and the
        // seventh tells the next start. At an interval of 0.1 a frame lasts two ticks of 0.05, so
        // the digits come in pairs.
        const char* story;  // the frame after each tick, with what the owner heard in it
    } kRuns[] = {
        {"once", [](SimpleAnimat&) {}, "s12345e555"},
        {"in a loop", [](SimpleAnimat& a) { a.setEnableCyc(true); }, "s12345e0s12345e0s1"},
        {"three times", [](SimpleAnimat& a) { a.setPlayNum(3); }, "s12345e0s12345e0s12345e555"},
        {"backwards", [](SimpleAnimat& a) { a.setReversePlay(true); }, "43210e000"},
        {"slowly", [](SimpleAnimat& a) { a.setFrameInterval(0.1f); }, "0s112233445e555"},
        {"with a wait",
         [](SimpleAnimat& a) {
             // The wait of 0.2 is four ticks, during which the index stays at 5: ticks five to
             // eight. The ninth shows 0 and the tenth tells the new start.
             a.setEnableCyc(true);
             a.setRestartInterval(0.2f);
         },
         "s12345e5550s1"},
        {"until it ends", [](SimpleAnimat& a) { a.setLifeEndWithPlayEnd(true); }, "s12345e5d555"},
        {"for a while", [](SimpleAnimat& a) { a.setLife(0.3f); }, "s12345ed5555"},
        {"another animation", [](SimpleAnimat& a) { a.setAnimateWithIndex(-1); }, "s1e11"},
    };
    for (const auto& run : kRuns) {
        const Ref<SimpleAnimat> animation = flame();
        run.set(*animation);
        animation->play(true);
        std::string& story = owner_->story;
        // Cleared after play, so that only what is heard during the ticks counts.
        story.clear();
        const std::string expected = run.story;
        // Counts characters, not ticks, as a tick adds one digit and perhaps some letters. The ten
        // characters of "s12345e555" take eight ticks.
        while (story.size() < expected.size()) {
            frames(1, 0.05f);
            story += std::to_string(animation->getCurrentFrameIndex());
        }
        EXPECT_EQ(story, expected) << run.name;
        // An animation whose life has ended must have left its parent, and the others must still
        // be on the stage.
        const bool lives = expected.find('d') == std::string::npos;
        EXPECT_EQ(animation->getParent() != nullptr, lives) << run.name;
        animation->removeFromParent();
    }
}

TEST_F(SimpleAnimatTest, KeepsItsPaceWhateverTheFrameRate) {
    for (const float framesASecond : {30.0f, 45.0f, 60.0f, 90.0f}) {
        const Ref<SimpleAnimat> animation = flame();
        animation->setEnableCyc(true);
        animation->play(true);
        owner_->story.clear();
        frames(static_cast<int>(framesASecond * 6), 1 / framesASecond);
        // Six frames of 0.05 make a pass of 0.3 seconds, so 6 seconds hold 20 passes with a start
        // and an end each. The tolerance of 2 is one pass.
        EXPECT_NEAR(static_cast<double>(owner_->story.size()), 40, 2)
            << framesASecond << ": 20 passes, each told twice";
        animation->removeFromParent();
    }
}

TEST_F(SimpleAnimatTest, GoesOnWhenItsPanelComesBack) {
    const Ref<SimpleAnimat> animation = flame();
    animation->play(true);
    frames(2, 0.05f);
    animation->removeFromParent(false);
    frames(2, 0.05f);
    // Off the stage time doesn't count: the two ticks before the removal brought it to 2, and the
    // two after it changed nothing.
    EXPECT_EQ(animation->getCurrentFrameIndex(), 2);
    stage_->addChild(animation.get());
    frames(1, 0.05f);
    // It plays on from where it was, without another call of play.
    EXPECT_EQ(animation->getCurrentFrameIndex(), 3);
}

/// The resource manager takes back what nobody draws.
TEST_F(SimpleAnimatTest, KeepsItsTexturesWhileItIsDrawn) {
    // The shared manager is used here instead of the fixture's own. It has to be released at the
    // end, so that the next test doesn't inherit it.
    YQResourceManager* const manager = YQResourceManager::getInstance(true);
    const Ref<SimpleAnimat> animation =
        SimpleAnimat::createFromPathAndSrcId(manager, "pelkui/res/ui/common.xml", "fire");
    stage_->addChild(animation.get());
    for (int i = 0; i < 40; ++i) {
        frames(1);
        manager->endRender();
    }
    // Forty rounds have passed since loading, yet a cell resource that is drawn in each of them
    // must not be given up.
    manager->releaseRes(100);
    EXPECT_FALSE(animation->getCellResource()->isUnload());
    manager->reloadAll();
    frames(1);
    EXPECT_FALSE(animation->getCellResource()->isUnload());
    animation->removeFromParent();
    YQResourceManager::release();
}

TEST_F(SimpleAnimatTest, ReadsTheEditorsNotesAndSounds) {
    const Ref<SimpleAnimat> lantern =
        SimpleAnimat::createFromPathAndSrcId(&manager_, "forms/lantern.xml.bin", "lantern");
    ASSERT_TRUE(lantern);
    EXPECT_EQ(lantern->getEffectTag(), 12);
    lantern->play(true);
    EXPECT_EQ(sounds_.take(), std::vector{12});
    // A request that can't be met gives null, not an empty animation.
    EXPECT_EQ(SimpleAnimat::createFromPathAndSrcId(&manager_, "forms/lantern.xml.bin", "shadow"), nullptr);
    EXPECT_EQ(SimpleAnimat::createFromPathAndSrcId(&manager_, "forms/missing.xml.bin", "lantern"), nullptr);
}

TEST_F(SimpleAnimatTest, WaitsAreDrawnFromTheirRange) {
    const Ref<SimpleAnimat> animation = flame();
    animation->removeFromParent();
    animation->setRandRestart(1, 2);
    animation->setEnableCyc(true);
    stage_->addChild(animation.get());
    animation->play(true);
    // Five ticks reach the last frame. Nineteen more are 0.95 seconds, still short of the smallest
    // wait of 1, so the index can't have moved.
    frames(5 + 19, 0.05f);
    EXPECT_EQ(animation->getCurrentFrameIndex(), 5);
    frames(2, 0.05f);
    EXPECT_NE(animation->getCurrentFrameIndex(), 5);
}

}  // namespace
