/*
 * Plays a running game world through its scene and checks which notices, touches and keys get
 * through at a given moment. The tests set the state of the store, the world or the scene
 * directly, let frames pass and look at the result.
 */
#include "Classes/app/game_menu.h"
#include "tests/classes/world/world_test.h"

namespace {

class GameSceneTest : public WorldTest {
  protected:
    static GameScene& scene() { return *GameScene::getInstance(); }
    /// On the ground, beside the hero.
    void tapGround() {
        // Down and up at one point make a tap; the frame after it lets the game act on it.
        engine::TouchDispatcher& touches = engine::Director::get().touches();
        touches.touchDown(0, {600, 330});
        touches.touchUp(0, {600, 330});
        frames(1);
    }
};

// Closing the one open window ends the wait at once. If no window ever opens, the passing of time
// must end it, or the other notices would never come.
TEST_F(GameSceneTest, OtherNoticesWaitUntilAWindowOfTheBeginningHasClosed) {
    GameScene::initFunction();
    EXPECT_FALSE(GameScene::m_isAllFunctionOver);
    GameScene::removeFunction(GameScene::kLoginAward);
    EXPECT_TRUE(GameScene::m_isAllFunctionOver);

    GameScene::initFunction();  // without any window, reminders must come all the same
    run(3);
    EXPECT_TRUE(GameScene::m_isAllFunctionOver);
}

TEST_F(GameSceneTest, AScriptThatWaitsForATouchKeepsItFromTheMap) {
    scene().setWaitTouch(true);
    tapGround();
    EXPECT_FALSE(hero().isAutoRunning());
    scene().setWaitTouch(false);
    tapGround();
    EXPECT_TRUE(hero().isAutoRunning());
}

// The 61 frames last a second each and pass without a touch. The tap while the dialog is open
// leaves the hint due; the same tap after the dialog has closed clears it.
TEST_F(GameSceneTest, OnlyATouchOutsideOfDialogsPutsTheHintOff) {
    frames(61, 1);
    scene().showShareLollipopUI();
    tapGround();
    EXPECT_TRUE(scene().tastTipOverTime());
    GameMenu::closPopUpNode();
    tapGround();
    EXPECT_FALSE(scene().tastTipOverTime());
}

// With `mapKind` 1 both notices stay in the list. Back at 0 they leave it, the unknown kind
// included.
TEST_F(GameSceneTest, AchievementsWaitOutADungeonAndThenGoOneByOne) {
    store().mapKind = 1;
    store().achievementNotices.resize(2);
    store().achievementNotices[0].showKind = 9;  // unknown, and must not hold the other back
    run(1);
    EXPECT_EQ(store().achievementNotices.size(), 2u);
    store().mapKind = 0;
    run(8);
    EXPECT_TRUE(store().achievementNotices.empty());
}

TEST_F(GameSceneTest, TheBackKeyOpensNothingDuringAPlot) {
    const std::size_t children = scene().getChildrenCount();
    world().eventFlag = 1;
    scene().doBackKey();
    EXPECT_EQ(scene().getChildrenCount(), children);
    world().eventFlag = 0;
    scene().doBackKey();
    EXPECT_EQ(scene().getChildrenCount(), children + 1);
}

// While the countdown from 5 runs, the second call changes nothing, so the node stays at 100, 100.
// A count of 0 removes it.
TEST_F(GameSceneTest, ACountdownThatRunsIsNeitherMovedNorDoubled) {
    GameMenu& menu = *scene().getGameMenu();
    menu.creatrCountDown(5, 100, 100);
    menu.creatrCountDown(9, 200, 200);
    EXPECT_EQ(menu.getChildByTag(101)->getPosition(), (engine::Point{100, 100}));
    menu.creatrCountDown(0, 0, 0);
    EXPECT_EQ(menu.getChildByTag(101), nullptr);
}

}  // namespace
