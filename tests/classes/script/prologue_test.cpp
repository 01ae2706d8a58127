/*
 * The prologue is tested on its own map, with the story stopped and a script that notes skills and
 * states. Monsters are placed by hand or by messages, skills and states run by the clock, and the
 * noted names show what happened and in which order. The last two tests play a step list through a
 * controller of their own and load the game in single mode.
 */
#include "Classes/script/prologue/single_cartoon.h"
#include "Classes/script/prologue/single_controller.h"
#include "Classes/script/prologue/single_player.h"
#include "Classes/script/prologue/single_user.h"
#include "tests/classes/script/script_test.h"

namespace {

/// The prologue's map without its story: the script only notes skills, hits and states.
class Prologue : public ScriptTest {
  protected:
    static constexpr int kBoar = 1;
    static constexpr u32 kSplitter = 2004, kFrost = 2006;

    Prologue() {
        // The map must be chosen before the scene changes, since the new scene opens the one in
        // the store.
        store().mapId = static_cast<u16>(store().singleMapId);
        controller.changeScene(GAMESTATE_GAME);
        frames(5);
        // The scene is new, so the global `world` still means the old one and is fetched again
        // first. The handler writes the event's name and argument, and adds ":hero" if the event
        // is about the hero, as in "updateState:2:hero".
        lua("world = GameScene:getInstance():getGameWorld(); world:stopSingleEvent(); heard = {} "
            "world:single_changeFast(250, 251, 2004, 2006, 2005) "
            "world:setHandle(function(name, a) if name:find('Skill') or name:find('State') then "
            "note(name .. ':' .. a .. (world:single_getFunctionTarget() == world:getUser() and ':hero' or '')) end "
            "end)");
        // Drops what was sent while the scene started, so that tests see only their own requests.
        takeRequests();
    }

    static SingleData& data() { return *SingleController::runningData(); }
    static SingleUser& offlineHero() { return *SingleUser::of(world()); }
    // The place is counted in tiles from home. The number is 50 + dx, so two boars in one test
    // need different dx.
    static SingleMonster& addBoar(int dx, int dy) {
        const KXPoint place = tileCentre(kHomeX + dx, kHomeY + dy);
        return *data().single_addMonster(50 + dx, kBoar, static_cast<int>(place.x), static_cast<int>(place.y), 2);
    }
};

/// Gives each step the screen of its kind, as a step list's owner would.
struct StepRunner : SingleController {
    SingleCartoon* parseCartoonData(SingleCartoonData* step) override {
        // A step of kind 0 has no screen, and the runner gets a null pointer for it.
        SingleCartoon* const screen = step->kind != 0 ? SingleCartoon::node(step->kind) : nullptr;
        if (screen) screen->parseCartoonData(step);
        return screen;
    }
};

TEST_F(Prologue, AChannelStrikesAtEachTickAndAChargeAtItsRelease) {
    SingleMonster& boar = addBoar(1, 0);
    addBoar(9, 0);  // beyond the frost
    hero().setAim(&boar);
    hero().preAttack(kFrost, 0);
    run(3);
    EXPECT_EQ(takeHeard(), "useSkill:2006 useSkill:2006 useSkill:2006 useSkill:2006 removeState:1");  // cast, 3 ticks

    // Charging alone strikes nobody; the release does. Once the charge has been broken off, a
    // release that still arrives must do nothing.
    for (const bool isBrokenOff : {false, true}) {
        hero().preAttack(kSplitter, boar.getUnitId());
        run(0.5f);
        EXPECT_EQ(takeHeard(), "");
        if (isBrokenOff) hero().cancelSkill();
        offlineHero().toSkillFire(1);
        EXPECT_EQ(takeHeard(), isBrokenOff ? "" : "useSkill:2004");
    }

    constexpr u8 kNoFireAction = 255;
    // A charged skill without an action for its release must end by itself, or the hero would stay
    // busy with it.
    offlineHero().doSkill({.chargeTime = 5, .castType = kNoFireAction}, kSplitter, nullptr);
    run(1);
    EXPECT_FALSE(offlineHero().isSkilling());
}

TEST_F(Prologue, StatesTickAndEndOnWhoCarriesThem) {
    addBoar(1, 0);
    // The area is worked out first and stored under 0, where the second call finds its monsters.
    lua("world:single_calculateArea(0, 3, 3, nil); world:single_addState(1, world:single_getAreaMonster(0))");
    run(5);
    // Only the beginning is compared, because more may follow within the five seconds.
    EXPECT_TRUE(takeHeard().starts_with("updateState:1 updateState:1 updateState:1 "));
    // Without a target the state goes to the hero, as the ending ":hero" shows.
    lua("world:single_addState(2, nil)");
    run(10);
    EXPECT_EQ(takeHeard(), "updateState:2:hero removeState:2");
}

TEST_F(Prologue, AMonsterPatrolsDiesAndIsBornAtHome) {
    SingleMonster& boar = addBoar(2, 0);
    const KXPoint home = boar.getPosition();
    boar.setState(SingleMonster::kPatrols);
    // A patrol doesn't have to set out at the first try, so it gets up to fifty, each from a fresh
    // patrol state.
    for (int tries = 0; tries < 50 && boar.isActListEmpty(); ++tries) {
        boar.setState(SingleMonster::kPatrols);
        boar.doMoveLogic(15);
    }
    run(2);
    EXPECT_NE(boar.getPosition(), home);

    while (boar.isLive()) offlineHero().damagedShow(boar, 250);
    run(1);
    // Being reborn must restore the place, the full health and the speed. The boar had wandered
    // off, so its place shows that home was remembered.
    boar.reborn();
    EXPECT_EQ(boar.getPosition(), home);
    EXPECT_EQ(boar.getHP(), boar.getMaxHP());
    EXPECT_NE(boar.moveData.speed, 0);
}

TEST_F(Prologue, TheSettingsPlaceTheirMonsters) {
    const std::size_t before = data().getMonsterList().size();
    data().addSingleMonster();
    ASSERT_EQ(data().getMonsterList().size(), before + 1);
    EXPECT_EQ(data().getMonsterList().back()->getPosition(), (KXPoint{912, 976}));
}

TEST_F(Prologue, TheServerSendsSkillsAndHiddenMonstersWhomAnIdleFigureFights) {
    // The message names skill 2004 and then 7 and 8, which must turn up as its sound and its
    // animation.
    tell(0xAD06, "2=1 4=2004 2=7 2=8");
    EXPECT_EQ(offlineHero().getSkillConfig(kSplitter)->sound, 7);
    EXPECT_EQ(offlineHero().getSkillConfig(kSplitter)->anim, 8);

    const std::size_t before = world().getAllSprite().size();
    // One message brings two monsters, and the later one must not be visible yet.
    tell(0xAD02, "2=1 4=5 1 4 4 1 2 1 s=Boar 2 2=1006 2=150 s 8x( 4 ) 1 4x( 2 ) 1 1 2=2 2x( 8 4=5 2 2 1 4 )");
    ASSERT_EQ(world().getAllSprite().size(), before + 2);
    EXPECT_FALSE(world().getAllSprite().back()->isVisible());

    store().setLowSynchro(true);
    const Player* const figure = addPlayer(3, 4, 0);
    ASSERT_TRUE(dynamic_cast<const SinglePlayer*>(figure));
    const SingleMonster& boar = addBoar(5, 0);
    // The figure is left alone for 3.5 seconds and the boar has no opponent. One second later the
    // boar names the figure, so it was the figure that began.
    run(3.5f);
    EXPECT_EQ(boar.getCounterAttackID(), 0u);
    run(1);
    EXPECT_EQ(boar.getCounterAttackID(), figure->getUnitId());
}

TEST_F(Prologue, TheRunnerPlaysItsStepsAndGivesTheServerFifteenSeconds) {
    store().setSingleRoleData(1, 2, 3);
    const engine::Ref<StepRunner> runner = engine::autoreleased(new StepRunner);
    GameScene::getInstance()->put(runner.get(), kWorldLayer);
    SingleData& own = *runner->getSingleData();
    const SingleMonster* const boar = own.single_addMonster(60, kBoar, 1500, 900, 2);
    // A step without a screen comes first, to show that the runner gets past it to the other two.
    for (const s8 kind : {s8{0}, s8{SingleCartoon::kDismount}, s8{SingleCartoon::kHideMonster}})
        own.steps.push_back(newSingleCartoonData(kind));
    own.steps.back().monsterIndex = 1;
    // Updates start only when the list is complete.
    runner->scheduleUpdate();

    run(1);
    EXPECT_FALSE(boar->isLive());
    EXPECT_FALSE(store().haveSingleData());
    EXPECT_FALSE(takeRequests().empty());
    // After 14 seconds the game still waits for the server, after 16 it has given up.
    run(13);
    EXPECT_EQ(MainController::gameState, GAMESTATE_GAME);
    run(2);
    EXPECT_NE(MainController::gameState, GAMESTATE_GAME);
}

TEST_F(Prologue, TheLoadingSceneDressesTheHeroInSingleMode) {
    store().setSingleMode(true);
    controller.changeScene(GAMESTATE_LOADING);
    // The limit of 500 frames turns a loading that hangs into a failure instead of an endless
    // loop.
    for (int frame = 0; frame < 500 && MainController::gameState != GAMESTATE_GAME; ++frame) frames(1);
    EXPECT_EQ(MainController::gameState, GAMESTATE_GAME);
}

}  // namespace
