/*
 * Loads a lantern sheet of three rows into a node and drives it by action and frame, as figures
 * and effects do. Loading reports to a listener, choosing an action picks a row and plays its
 * sound, and updates move through the frames until a one-shot removes itself. Other tests draw the
 * node to compare pictures, either after its texture was dropped or with the colours of a
 * configured animation. The node and the resource manager share the sheet, so the tests reach into
 * both.
 */
#include "Classes/units/figures/frame_effect_node.h"

#include "Classes/settings/public_const.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/scene/map_sprite.h"
#include "tests/kxtek/scene/scene_test.h"
#include "tests/support/sounds.h"

namespace {

constexpr const char* kLantern = "forms/lantern.xml.bin";  // rows of 1, 4 and 3 frames

struct Ears : LoadResutlListener {
    void loadResutl(bool success, int) override { story += success ? "yes " : "no "; }
    void loadExt(const std::string& key, const std::string& value) override { story += key + "=" + value + " "; }
    std::string story;
};

class FrameEffectNodeTest : public SceneTest {
  protected:
    ~FrameEffectNodeTest() override {
        // The node goes first, so that it no longer uses a sheet when the manager is released.
        node_ = nullptr;
        YQResourceManager::release();
    }
    void load(const std::string& path = kLantern, const std::string& name = "lantern", bool pinned = true,
              float level = 100) {
        node_->loadAnimation(path, name, pinned, level);
    }
    engine::Ref<engine::Image> drawnNode() {
        return drawn([&] {
            // Moves the node's origin into the picture, since the sprite also reaches above it.
            graphics_->translate(100, 120);
            node_->visit();
        });
    }

    // Declared before the node, which takes its address on creation and is destroyed before it.
    Ears ears_;
    HeardSounds sounds_;
    engine::Ref<FrameEffectNode> node_ = FrameEffectNode::spriteWithNULL(&ears_);
};

TEST_F(FrameEffectNodeTest, ActionsAreRowsAndNegativeOnesAreMirrored) {
    load();
    ASSERT_TRUE(node_->isLoadFinish());
    EXPECT_EQ(ears_.story, "yes ");
    const struct {
        int action;
        bool restart;
        int row, frame;
    } kSteps[] = {{1, true, 1, 0}, {-2, false, 2, 2}, {-1, true, 1, 0}, {4, true, 1, 0}, {0, false, 0, 0}};
    // The sheet has three rows, so action 4 wraps to 4 - 3 = row 1. Without a restart the frame is
    // kept if the new row has it: row 2 has three frames and stays at 2, row 0 has a single one
    // and falls back to 0.
    for (const auto& step : kSteps) {
        EXPECT_TRUE(node_->setAction(step.action, step.restart));
        EXPECT_EQ(node_->getCurrentAnimate(), step.row) << step.action;
        EXPECT_EQ(node_->getCurentFrame(), step.frame) << step.action;
        EXPECT_EQ(node_->getCurrentAction(), step.action < 0 ? -step.row : step.row);
        EXPECT_EQ(sounds_.take(), std::vector{12}) << "the sheet names a sound";
        // Leaves frame 2 behind for the next step, which shows whether that step restarts.
        node_->setCurrentFrame(2);
    }
}

TEST_F(FrameEffectNodeTest, LoadingTheSameAgainRestartsNothing) {
    load();
    node_->setAction(1, /*restart=*/true);
    node_->changeToNextFrame();
    EMapSprite* const sprite = node_->getSprite();
    ears_.story.clear();
    load();
    EXPECT_EQ(node_->getSprite(), sprite);
    EXPECT_EQ(node_->getCurentFrame(), 1);
    EXPECT_EQ(ears_.story, "");
    // Once the animation is removed the same path counts as new, and the load starts at frame 0.
    node_->removeAnim();
    load();
    EXPECT_EQ(node_->getCurentFrame(), 0);
}

// Its pack may come later.
TEST_F(FrameEffectNodeTest, AFailedLoadIsTriedAgain) {
    load("save://late.bin");
    // A failure isn't remembered as loaded, so the same path is tried and reported a second time.
    load("save://late.bin");
    EXPECT_EQ(std::exchange(ears_.story, ""), "no no ");
    places_.write("late.bin", places_.packaged(kLantern));
    places_.write("lantern.png", places_.packaged("forms/lantern.png"));
    load("save://late.bin");
    EXPECT_EQ(std::exchange(ears_.story, ""), "yes ");
    // The file is there but has no sprite of this name. The load fails and also drops what was
    // shown before.
    load("save://late.bin", "none");
    EXPECT_EQ(std::exchange(ears_.story, ""), "no ");
    EXPECT_FALSE(node_->isLoadFinish());
}

TEST_F(FrameEffectNodeTest, WithoutASheetNothingHappens) {
    EXPECT_FALSE(node_->setAction(1, true));
    node_->setActionAndFrame(9, 9);
    node_->setCurrentFrame(3);
    node_->changeToNextFrame();
    node_->updateFrame(0);
    node_->removeAnim();
    drawnNode();
    // Counts as ended, so that nobody waits for an animation that can't play.
    EXPECT_TRUE(node_->isEnd());
    EXPECT_TRUE(node_->isVisible());
    EXPECT_EQ(node_->getMaxFrame() + node_->getCurentFrame() + node_->getCurrentAction(), 0);
    EXPECT_EQ(node_->getNodeScaleX(), 1);
    EXPECT_EQ(node_->getVisibleBounds().getWidth(), 0);
}

TEST_F(FrameEffectNodeTest, HidesWhileTheSheetLacksTheRow) {
    load();
    EXPECT_EQ(node_->getVisibleBounds().getWidth(), 32);
    // Unlike setAction, setActionAndFrame doesn't wrap: row 3 is missing, so the node hides and
    // keeps its old action. It shows again with a row that exists, but only while it is also
    // needed.
    const struct {
        int action;
        bool needed, visible;
    } kSteps[] = {{1, true, true}, {3, true, false}, {-2, true, true}, {-2, false, false}, {3, true, false}};
    for (const auto& step : kSteps) {
        node_->setNeedVisible(step.needed);
        node_->setActionAndFrame(step.action, 2);
        EXPECT_EQ(node_->isVisible(), step.visible) << step.action;
    }
    EXPECT_EQ(node_->getCurrentAction(), -2) << "the last one that it had";
    EXPECT_EQ(node_->getCurentFrame(), 2);
}

TEST_F(FrameEffectNodeTest, AOneShotTakesItselfAway) {
    load();
    root_->addChild(node_.get());
    node_->setAction(1, /*restart=*/true);
    node_->updateFrame(0);
    node_->getSprite()->setAutoRemove(true);
    node_->getSprite()->setChangeToNext(1);
    // Row 1 has four frames and row 2 has three. One update came before the loop, five run in it
    // and the one after it is the seventh, which ends both rows and takes the node away.
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(node_->getParent()) << i;
        node_->updateFrame(0);
    }
    EXPECT_EQ(node_->getCurrentAnimate(), 2) << "it went on to the next row";
    node_->updateFrame(0);
    EXPECT_FALSE(node_->getParent());
    EXPECT_FALSE(node_->isLoadFinish());
}

TEST_F(FrameEffectNodeTest, OnlySheetsThatMatterKeepTheirTextures) {
    YQResourceManager* const manager = YQResourceManager::getInstance();
    const struct {
        bool pinned;
        float level;
        bool stays;  // after the frame that showed it, when memory is wanted
    } kCases[] = {{false, 85, false}, {false, 100, true}, {true, 85, true}};
    for (const auto& c : kCases) {
        load(kLantern, "lantern", c.pinned, c.level);
        const auto before = drawnNode();
        KXResourceUnit* const unit = manager->getResource(kLantern);
        for (int i = 0; i < 40; ++i) manager->endRender();  // nobody draws it
        manager->beginRender();
        // Wipes what loading has set for this sheet, so that the drawing below has to set it again
        // from the node's own values.
        YQResourceManager::setResourceInfo(unit, /*keep=*/false, 0);
        drawnNode();
        for (int i = 0; i < 40; ++i) manager->endRender();
        // Of the sheets that aren't pinned, the one of level 85 lies below 99 and goes, while the
        // one of level 100 stays.
        manager->releaseRes(99);
        EXPECT_EQ(!unit->isUnload(), c.stays) << c.pinned << ", " << c.level;
        EXPECT_EQ(difference(*before, *drawnNode()), 0) << "it comes back with the first drawing";
        node_->removeAnim();
    }
}

TEST_F(FrameEffectNodeTest, TheAnimationSettingsChangeSizeAndColours) {
    load();
    const auto plain = drawnNode();
    EXPECT_FALSE(node_->loadAnimationByConfig(99, true, 100));
    ASSERT_TRUE(node_->loadAnimationByConfig(1, true, 100));
    // Loading a second time must not scale twice: the result stays 1.5 and doesn't become 2.25.
    node_->removeAnim();
    ASSERT_TRUE(node_->loadAnimationByConfig(1, true, 100));
    EXPECT_TRUE(node_->isNeedOffsetY());
    EXPECT_EQ(node_->getScaleX(), 1.5f);
    // Back to the size of the plain picture, so that the same pixel can be compared in both.
    node_->setScale(1);
    const auto green = drawnNode();
    const engine::Color4 red = pixelAt(*plain, 104, 92);
    const engine::Color4 turned = pixelAt(*green, 104, 92);
    // Makes sure that the pixel is clearly red. A grey one would look the same after any turn of
    // the hue.
    EXPECT_GT(red.r, 2 * red.g);
    EXPECT_NEAR(turned.g, red.r, 3) << "a third of the way around";
    EXPECT_NEAR(turned.b, red.g, 3);
    EXPECT_NEAR(turned.r, red.b, 3);
}

}  // namespace
