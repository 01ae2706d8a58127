/*
 * The scripted scenes are tested through the Lua calls that a story uses: camera moves, films,
 * slow motion, actors, blocked tiles, the skip button, guide pictures and the mask. A call starts
 * something, run() lets time pass, and the names the script has heard tell whether and how often
 * its end was reported. Many checks concern what is left after a guide, a story or a map has
 * ended.
 */
#include "Classes/script/plot/plot.h"

#include "Classes/script/guide/color_mask.h"
#include "Classes/units/actors/npc.h"
#include "Classes/world/camera_focus_data.h"
#include "engine/java/java_side.h"
#include "tests/classes/script/script_test.h"

namespace {

using Plots = ScriptTest;

TEST_F(Plots, EvenATinyGlideEndsOnceAndOnlyDuringAnEvent) {
    const KXPoint here = world().getCameraFocus()->getCurrentPoint();
    // The way is almost too short to measure in floats, and so is the change of scale below, yet
    // both must come to an end.
    world().part<Plot>().setMapMove({here.x + 0.003f, here.y}, 0.5f);
    lua("world:setFocusBack(false); world:setMapScale(1.000001, 0.5); world:setPauseTime(0.5)");
    run(1);
    EXPECT_EQ(takeHeard(), "");
    // The half seconds were over long ago without a report. Nothing is ordered again, so setting
    // the flag alone must bring all three.
    lua("world:setEventFlag(1)");
    run(2);
    EXPECT_EQ(takeHeard(), "mapMoveFinish mapScaleFinish mapPauseFinish");

    // A move without duration, a move to where the camera already is and a pause of zero take
    // effect silently, even during an event.
    lua("world:setMapMove(Point(900, 800), 0); world:setMapMove(Point(900, 800), 1); world:setPauseTime(0)");
    run(2);
    EXPECT_EQ(takeHeard(), "");
    EXPECT_EQ(world().getCameraFocus()->getCurrentPoint(), (KXPoint{900, 800}));
}

TEST_F(Plots, AMapThatAStoryMadeSmallGrowsBack) {
    world().getCameraFocus()->setMapScalePoint(0.7f, world().getCameraFocus()->getCurrentPoint());
    lua("world:setFocusBack(true)");
    run(1);
    EXPECT_EQ(world().getGameMap()->getMapScale(), 1);
}

TEST_F(Plots, EachFilmIsToldToBeOver) {
    constexpr char kPlatform[] = "com/pelk/Pelk";
    // A platform that accepts films and does nothing, so that the test decides when they end.
    const engine::java::Methods player{
        {kPlatform, "playVideo", "(Ljava/lang/String;ZZ)V", [](const std::string&, bool, bool) {}},
        {kPlatform, "stopCG", "()V", [] {}}};
    const auto reportEnd = [&] { engine::java::callVoid(kPlatform, "reqFinish", "()V"); };
    lua("world:playCG('a'); world:playCG('b')");
    EXPECT_EQ(takeHeard(), "finishCG") << "the second takes the place of the first";
    reportEnd();
    reportEnd();
    EXPECT_EQ(takeHeard(), "finishCG");
}

TEST_F(Plots, SlowMotionEndsWithItsTimeOrItsMap) {
    // The second number is frames per second: 10 gives an interval of 0.1 seconds.
    lua("world:setSlowPauseTime(0.5, 10)");
    EXPECT_DOUBLE_EQ(director.getAnimationInterval(), 0.1);
    run(1);
    EXPECT_DOUBLE_EQ(director.getAnimationInterval(), 1.0 / 60);
    // A hundred seconds can't pass in this test, so only the change of scene can bring the usual
    // interval back.
    lua("world:setSlowPauseTime(100, 10)");
    controller.changeScene(GAMESTATE_GAME);
    frames(2);
    EXPECT_DOUBLE_EQ(director.getAnimationInterval(), 1.0 / 60);
}

TEST_F(Plots, ActorsComeAndGoButTheHeroStays) {
    lua("world:addPlotNpcModel(5, 'First', 0, 3001, 100); world:addPlotNpcModel(5, 'Second', 0, 3001, 100)");
    // Nobody has added a model 6, so no actor comes.
    EXPECT_EQ(lua("return world:addPlotNpc(1, Point(9, 9), 0, 6)"), "nil");
    // The second call asks for unit 1 again and must get the existing actor. That actor is called
    // First, so a model number used twice keeps its first entry.
    EXPECT_EQ(lua("return world:addPlotNpc(1, Point(9, 9), 0, 5) == world:addPlotNpc(1, Point(), 0, 5)"), "true");
    EXPECT_EQ(dynamic_cast<Npc&>(*world().getSpFromId(1)).getNpcName(), "First");
    lua("world:lua_setShowMode(1); world:removePlotUnit(0)");
    EXPECT_TRUE(world().getSpFromId(1)->isVisible());
    EXPECT_FALSE(hero().isVisible());
    lua("world:clearPlot()");
    EXPECT_EQ(world().getAllSprite().size(), 1u);
}

TEST_F(Plots, BlocksAreCutToTheMap) {
    const GameMap& map = *world().getGameMap();
    // The first call frees the whole map, with its rows given in reverse. Its corners lie 4e9
    // tiles apart, more than 32 bits with a sign can hold, so they must be cut before anything is
    // computed or looped over. The second call blocks just two tiles.
    lua("world:changeBlock(1, -2e9, 2e9, 2e9, -2e9); world:changeBlock(0, 5, 7, 6, 7)");
    EXPECT_TRUE(map.isBlock(5, 7) && map.isBlock(6, 7));
    EXPECT_FALSE(map.isBlock(7, 7) || map.isBlock(5, 6) || map.isBlock(0, 0));
}

TEST_F(Plots, TheSkipButtonComesBackAfterAGuideHasClearedItsLayer) {
    lua("world:setEventFlag(1); world:showSkipBtn(true, 2)");
    // Without a number the call returns the button that is there, still with tag 2. After
    // clearGuide it has to make a new one, which gets tag 1.
    EXPECT_EQ(lua("return world:showSkipBtn(true):getTag()"), "2");
    lua("world:clearGuide(); world:setEventFlag(0)");
    frames(2);
    EXPECT_EQ(lua("return world:showSkipBtn(true):getTag()"), "1");
}

TEST_F(Plots, NothingStaysOfAScriptThatHidItsMaskFirstOrWasSkipped) {
    const GameScene& scene = *GameScene::getInstance();
    const auto shown = [&scene] {
        int pictures = 0;
        // Pictures may lie on either of the two plot layers, so both are counted.
        for (const bool second : {false, true})
            scene.getPlotLayer(second)->eachChild([&](engine::Node* child) { pictures += child->getTag() == 998; });
        return pictures;
    };
    const char* const show = "world:addGuidePic('pelkui/res/picture/juqing/ban1.png', 0, 0);";
    // Showing the mask with 1 changes the layer for later pictures, so this leaves one picture on
    // each.
    const std::string both = std::string(show) + "world:showColorMask(true, 1);" + show;
    lua(both + "world:showColorMask(false, 1); world:clearGuide()");
    EXPECT_EQ(shown(), 0);
    lua(both + "world:clearGuide()");
    EXPECT_EQ(shown(), 1) << "a guide ends with its own layer";
    // The picture left over from the case before is still there and has to go as well.
    lua(both + "world:clearPlot()");
    EXPECT_EQ(shown(), 0);
}

TEST_F(Plots, TheMaskIsDarkExactlyWhereItRefuses) {
    // The first two openings overlap by 50 x 50: 10000 + 10000 - 2500 = 17500. The third ends at x
    // = 961 and adds nothing.
    lua("world:showColorMask(true); world:addColorMaskRect(10, 10, 100, 100); world:addColorMaskRect(60, 60, 100, 100)"
        "world:addColorMaskRect(900, 600, 61, 10)");
    ColorMask& mask = *GameScene::getInstance()->getColorMask(/*second=*/false);
    // Subtracting the dark rectangles gives the right area only if they don't overlap one another.
    const auto lit = [&mask] {
        float area = mask.getContentSize().width * mask.getContentSize().height;
        for (const engine::Rect& dark : mask.darkAreas()) area -= dark.size.width * dark.size.height;
        return area;
    };
    EXPECT_EQ(lit(), 17500);
    EXPECT_TRUE(mask.inTouchArea({500, 500}));  // no event runs
    lua("world:setEventFlag(1); world:removeColorMaskRect(10, 10, 100, 100)");
    EXPECT_EQ(lit(), 10000);
    // This point lay in the removed opening alone. The next one is the far corner of the other
    // opening, 60 + 100, and the edge still counts as inside.
    EXPECT_FALSE(mask.inTouchArea({20, 20}));
    EXPECT_TRUE(mask.inTouchArea({160, 160}));

    EXPECT_EQ(lua("world:showColorMask(true, 1); world:clearGuide(); return world:getCurrnetMaskType()"), "-1");
    EXPECT_EQ(lit(), 0);
}

}  // namespace
