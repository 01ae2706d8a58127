/*
 * Follows the loading scene frame by frame, from the change into it until the game scene takes
 * over. Each frame is one step: the old resources go first, then the map, its pictures and the
 * monsters come in, and the hundredth step changes the scene. The tests ask the resource manager
 * what is there after a given number of frames. Others call the scene's helpers for tips, version,
 * clouds and the list of extra resources directly.
 */
#include "Classes/app/loading/loading_scene.h"

#include <cmath>
#include <set>

#include "Classes/app/scene_of_state.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/user_data.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "engine/nodes/label.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/ripple_sprite.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/resource/resource_manager.h"
#include "tests/classes/app/launched_game.h"
#include "tests/classes/own_package.h"
#include "tests/classes/shown_texts.h"

namespace {

class LoadingSceneTest : public LaunchedGame {
  protected:
    // The map and the monsters must be set before the change, because the scene loads what the
    // player's data names. The one frame here makes the scene; the steps are counted from the
    // next.
    void load(const std::vector<u16>& monsters) {
        MainController::userData->mapResId = 1;
        MainController::userData->monsterPreloadResIds = monsters;
        controller.changeScene(GAMESTATE_LOADING);
        frames(1);
    }
    // Looks through the children and grandchildren of the loading layer, which is the first child
    // of the running scene. Gives the first match, or null if there is none.
    template <class Type>
    Type* find() {
        for (const auto& child : director.getRunningScene()->getChildren()[0]->getChildren()) {
            if (auto* const match = dynamic_cast<Type*>(child.get())) return match;
            for (const auto& deeper : child->getChildren())
                if (auto* const match = dynamic_cast<Type*>(deeper.get())) return match;
        }
        return nullptr;
    }
    // Asking doesn't load the resource, so a test may ask at each step without changing the
    // result.
    static bool isLoaded(const std::string& path) {
        return YQResourceManager::getInstance(true)->getResource(path) != nullptr;
    }
    static std::string actor(int number) {
        // Adding 1000000 and cutting the first digit pads the number to six places: 1005 becomes
        // 1001005 and then "001005".
        return "v2q/actor/actor_" + std::to_string(1000000 + number).substr(1) + "/output/actor.xml.bin";
    }

    // Puts an empty scene in the place of the game, so that reaching it needs no world.
    const SceneOfState game{GAMESTATE_GAME, &engine::Scene::create};
};

// The bar shows the step number up to 95 and is full from 96 on. The runner follows it over 950
// points: at 19 it stands at floor(180.5) = 180. The map is there from step 20, and the monsters
// follow one by one from step 81. An interval of 0.01 makes the hundred frames last about a
// second.
TEST_F(LoadingSceneTest, AHundredFramesLeadToTheGame) {
    load({1005, 1006});
    EXPECT_DOUBLE_EQ(director.getAnimationInterval(), 0.01);
    EXPECT_FALSE(KXMapWorld::IS_TILE_DYNAMIC);
    const auto* const bar = find<engine::ProgressTimer>();
    const auto* const runner = find<KXBlinkSkill>();
    const struct {
        int step;
        float percentage;
        bool scene, first, second;
    } kSteps[] = {
        {19, 19, false, false, false}, {20, 20, true, false, false}, {80, 80, true, false, false},
        {81, 81, true, true, false},   {82, 82, true, true, true},   {95, 95, true, true, true},
        {96, 100, true, true, true},   {99, 100, true, true, true},
    };
    int step = 0;
    for (const auto& c : kSteps) {
        // The table holds step numbers counted from the start, so only the difference is run: from
        // 20 to 80 it is 60 frames.
        frames(c.step - step);
        step = c.step;
        EXPECT_EQ(bar->getPercentage(), c.percentage) << c.step;
        EXPECT_EQ(runner->getPositionX(), std::floor(950 * c.percentage / 100)) << c.step;
        EXPECT_EQ(isLoaded("v2q/scene/scene_000001/output/scene.xml.bin"), c.scene) << c.step;
        EXPECT_EQ(isLoaded(actor(1005)), c.first) << c.step;
        EXPECT_EQ(isLoaded(actor(1006)), c.second) << c.step;
        EXPECT_EQ(controller.getSceneIndex(), GAMESTATE_LOADING);
    }
    frames(1);
    EXPECT_EQ(controller.getSceneIndex(), GAMESTATE_GAME);
    // The normal frame rate comes back one frame after the change, when the next scene is running.
    frames(1);
    EXPECT_DOUBLE_EQ(director.getAnimationInterval(), 1.0 / 60);
}

// Step 81 loads the monster at index 0 and step 94 the one at 13. Step 95 is the last for monsters
// and takes index 14 and all after it, so 1005 at 14 and 1006 at 19 arrive together.
TEST_F(LoadingSceneTest, TheLastStepLoadsAllMonstersThatAreLeft) {
    std::vector<u16> monsters(20, 1);
    monsters[14] = 1005;
    monsters[19] = 1006;
    load(monsters);
    frames(94);
    EXPECT_FALSE(isLoaded(actor(1005)));
    frames(1);
    EXPECT_TRUE(isLoaded(actor(1005)));
    EXPECT_TRUE(isLoaded(actor(1006)));
}

// The actor stands for something left from the map before. It is still there after four steps and
// gone after the fifth, well before the new map is loaded at step 20.
TEST_F(LoadingSceneTest, TheLastMapIsFreedFirst) {
    YQResourceManager::getInstance(true)->addResource(actor(1005));
    load({});
    frames(4);
    EXPECT_TRUE(isLoaded(actor(1005)));
    frames(1);
    EXPECT_FALSE(isLoaded(actor(1005)));
}

TEST_F(LoadingSceneTest, ThePictureRipplesUnderTheFinger) {
    load({});
    const auto* const picture = find<engine::RippleSprite>();
    EXPECT_TRUE(picture->isCalm());
    director.touches().touchDown(0, {300, 300});
    frames(1);
    EXPECT_FALSE(picture->isCalm());
}

// The package is replaced by one that holds just the two files of the runner. The rippling picture
// is then left out, but the hundred steps still lead to the game.
TEST_F(LoadingSceneTest, AMissingPictureStopsNobody) {
    std::map<std::string, std::string> files;
    for (const char* const name : {"load/effect/loading_man.xml", "load/effect/loading_man.png"})
        files[name] = places.packaged(name);
    openPackageWith(places, files);
    load({});
    EXPECT_FALSE(find<engine::RippleSprite>());
    frames(100);
    EXPECT_EQ(controller.getSceneIndex(), GAMESTATE_GAME);
}

// Each group of the list has its own way from id to path: actors and effects are padded to six
// digits, while `otherxml` gives the path itself. The empty `avatar` group must do no harm.
TEST_F(LoadingSceneTest, AListNamesWhatElseIsLoaded) {
    const auto list = XMLNode::parseFromText(
        "<map><actor><a id='1005'/></actor><effect><e id='30'/></effect>"
        "<avatar/><otherxml><x id='forms/lantern.xml.bin'/></otherxml></map>");
    LoadingScene::readMapConfig(*list);
    EXPECT_TRUE(isLoaded(actor(1005)));
    EXPECT_TRUE(isLoaded("v2q/effect/effect_000030/output/effect.xml.bin"));
    EXPECT_TRUE(isLoaded("forms/lantern.xml.bin"));
}

// After step 20 the map's description is there, but its pictures take no memory yet. Step 21
// brings the first, and by step 80 the rest have followed, so the load is spread over many frames.
TEST_F(LoadingSceneTest, TheMapsPicturesComeOneByOne) {
    load({});
    frames(20);
    const KXResourceUnit* const map =
        YQResourceManager::getInstance(true)->cacheResource("v2q/scene/scene_000001/output/scene.xml.bin");
    ASSERT_GT(map->getPictureCount(), 1);
    EXPECT_EQ(map->getMemSize(), 0u);
    frames(1);
    const u64 first = map->getMemSize();
    frames(59);
    EXPECT_GT(first, 0u);
    EXPECT_GT(map->getMemSize(), first);
    EXPECT_FALSE(map->isUnload());
}

// `getKey` gets the position of the "=" and reads the digits before it, back to the start of the
// line: in "a\n120=tip" that is 5, which gives 120. Without digits the key is 0. `getString` reads
// from a position through the line break and stops at the end of the text; a start beyond the end
// gives an empty string.
TEST_F(LoadingSceneTest, ReadsNumbersAndLinesOutOfATip) {
    EXPECT_EQ(LoadingScene::getKey("a\n120=tip", 5), 120);
    EXPECT_EQ(LoadingScene::getKey("7=tip", 1), 7);
    EXPECT_EQ(LoadingScene::getKey("x=tip", 1), 0);
    EXPECT_EQ(LoadingScene::getString("1=tip\n2=top", 2, 99), "tip\n");
    EXPECT_EQ(LoadingScene::getString("1=tip", 9, 3), "");
}

// With no tips for map type 1 a line says so instead of failing. The second call adds a label and
// leaves the first, hence two texts.
TEST_F(LoadingSceneTest, DrawsATipOfTheKindOfMap) {
    load({});
    auto& scene = static_cast<LoadingScene&>(*director.getRunningScene()->getChildren()[0]);
    scene.drawString(*find<KXBlinkSkill>());
    scene.tipsByMapType[1] = {"Mind the boars."};
    scene.drawString(*find<KXBlinkSkill>());
    EXPECT_EQ(shownTexts(&scene), (std::vector<std::string>{"No String MapType = 1", "Mind the boars."}));
}

TEST_F(LoadingSceneTest, DrawsItsVersionAndItsCloudsAndHasItsWordsAsPictures) {
    load({});
    auto& scene = static_cast<LoadingScene&>(*director.getRunningScene()->getChildren()[0]);
    scene.drawVersion();
    scene.closeMJCloud();
    std::vector<engine::Point> clouds;
    std::string corner;
    for (const auto& child : scene.getChildren()) {
        // The clouds are known by their z-order of 100; they stand at a quarter and three quarters
        // of the width of 960.
        if (child->getZOrder() == 100) clouds.push_back(child->getPosition());
        const auto* const label = dynamic_cast<engine::Label*>(child.get());
        if (label && label->getPosition() == engine::Point{960, 0}) corner = label->getString();
    }
    EXPECT_EQ(clouds, (std::vector<engine::Point>{{240, 320}, {720, 320}}));
    EXPECT_EQ(corner, PublicConst::getInstance()->getShowVer());

    std::set<std::string> words;
    // The picture can differ from call to call, so many calls are needed to see all three.
    for (int i = 0; i < 50; ++i) words.insert(LoadingScene::getLoadWordImg());
    EXPECT_EQ(words, (std::set<std::string>{"load/2.png", "load/3.png", "load/4.png"}));
    for (const std::string& file : words) EXPECT_NE(engine::Sprite::create(file), nullptr) << file;
}

}  // namespace
