#include "Classes/combat/auto_fight.h"
#include "Classes/hud/panels/charge_ui.h"
#include "Classes/hud/panels/combat_controls.h"
#include "Classes/hud/panels/joy_stick.h"
#include "Classes/hud/panels/kx_fast_activity_panel.h"
#include "Classes/hud/panels/kx_main_func_panel.h"
#include "Classes/hud/panels/kx_player_help_engin.h"
#include "Classes/hud/panels/skill_button.h"
#include "Classes/hud/panels/target_ui.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/store/skill_fast.h"
#include "Classes/units/actors/unit_sprite.h"
#include "Classes/world/functions.h"
#include "Classes/world/red_points.h"
#include "engine/nodes/progress_timer.h"
#include "tests/classes/hud/panels/hud_panels_test.h"
#include "tests/support/stopped_clock.h"

namespace {

using ControlsTest = HudPanelsTest;

TEST(TouchWheelHeading, IsAQuadrantAndTensOfDegrees) {
    const struct {
        engine::Point offset;  // y down
        int direction;
        int degree;
    } kCases[] = {
        {{0, 0}, 8, 0},    {{9, 0}, 0, 0},     {{0, -9}, 0, 90},   {{-9, 0}, 2, 180},    {{0, 9}, 3, -90},
        {{100, -8}, 0, 0}, {{100, -9}, 0, 10}, {{100, 9}, 3, -10}, {{-100, -1}, 1, 180}, {{-100, 1}, 2, -180},
    };
    for (const auto& c : kCases) {
        const TouchWheel::Heading heading = TouchWheel::headingOf(c.offset);
        EXPECT_EQ(std::tie(heading.direction, heading.degree), std::tie(c.direction, c.degree))
            << c.offset.x << ' ' << c.offset.y;
    }
}

TEST_F(ControlsTest, SteeringPausesTheAutoFightAndALostTouchEndsIt) {
    GameScene::getInstance()->setVisible(true);  // hidden, it takes no touches
    store().autoFightActionStart(false);
    TouchWheel& wheel = *hud().getTouchWheel();
    const UETouchEvent touch = wheel.touchOfStick(0, 1);
    ASSERT_TRUE(wheel.doCacheTouch(touch));
    wheel.onTouchBegan(&touch);
    run(0.5f);
    EXPECT_TRUE(hero().moveData.moving);
    EXPECT_FALSE(store().getAutoFightkAI()->isRunning());

    wheel.on_ccTouchForceCancel();
    EXPECT_FALSE(hero().moveData.moving);
    EXPECT_TRUE(store().getAutoFightkAI()->isRunning());
    EXPECT_EQ(store().getAutoFightkAI()->getOriginDistance(), 0);
}

TEST_F(ControlsTest, AThumbAtRestLeadsTheHeroOn) {
    constexpr u32 kIsRooted = 1 << 0, kIsStunned = 1 << 3, kIsUnheard = 1 << 8;
    TouchWheel& wheel = *hud().getTouchWheel();
    wheel.moveLeft();
    hero().moveData.setSpeed(60);
    run(0.1f);
    EXPECT_FLOAT_EQ(hero().moveData.stepX, -60);
    for (const u32 restriction : {kIsRooted, kIsStunned, kIsUnheard}) {
        hero().setARL(restriction);
        run(0.5f);
        EXPECT_FALSE(hero().moveData.moving) << restriction;
        hero().setARL(0);
        run(0.1f);
        EXPECT_TRUE(hero().moveData.moving) << restriction;
    }
    hero().doSkill({.channelTime = 5, .castType = 1}, 11, nullptr);
    hero().stopUserAction();
    run(0.5f);
    EXPECT_FALSE(hero().moveData.moving) << "he casts";
    run(1);
    EXPECT_TRUE(hero().moveData.moving);
    wheel.moveStop();
    run(0.1f);
    EXPECT_FALSE(hero().moveData.moving);
}

TEST_F(ControlsTest, AStunnedHeroFightsOnWhenTheStickIsLetGo) {
    store().autoFightActionStart(false);
    TouchWheel& wheel = *hud().getTouchWheel();
    wheel.moveLeft();
    hero().hold(User::kScript);
    wheel.moveStop();
    EXPECT_TRUE(store().getAutoFightkAI()->isRunning());
}

TEST_F(ControlsTest, WhoWaitsForHisFlightStopsWithTheFinger) {
    TouchWheel& wheel = *hud().getTouchWheel();
    wheel.moveLeft();
    hero().inFlight = true;
    wheel.moveStop();
    hero().inFlight = false;  // it is refused
    EXPECT_FALSE(hero().moveData.moving);
}

TEST_F(ControlsTest, WhoMeditatesIsNotSteered) {
    hero().changeToSitting();
    hud().getTouchWheel()->moveLeft();
    EXPECT_FALSE(hero().moveData.moving);
}

TEST_F(ControlsTest, TheGamepadTakesOneKnownEventAFrame) {
    JoyStick& pad = *JoyStick::getInstance();
    pad.Joy_CreateBtn("BUTTON_START", "1");
    pad.update();
    EXPECT_FALSE(hero().moveData.moving);
    pad.Joy_CreateBtn("BUTTON_LEFT", "1");
    pad.Joy_CreateBtn("BUTTON_LEFT", "0.00005");
    pad.update();
    EXPECT_TRUE(hero().moveData.moving);
    pad.update();
    EXPECT_FALSE(hero().moveData.moving);
}

TEST_F(ControlsTest, AStickThatMovesInEachFrameHoldsNothingUp) {
    GameScene::getInstance()->setVisible(true);
    JoyStick& pad = *JoyStick::getInstance();
    pad.Joy_CreateAxis(0, "0", "0");
    for (const char* const x : {"0.7", "0.8", "0.9"}) pad.Joy_CreateAxis(1, x, "0");
    pad.Joy_CreateAxis(2, "0", "0");
    for (const bool moving : {false, true, false}) {
        pad.update();
        EXPECT_EQ(hero().moveData.moving, moving);
    }
}

TEST_F(ControlsTest, TheTargetCycleSurvivesAShrinkingList) {
    const Unit* const first = addMonster(1, 2, 0);
    for (u32 number = 2; number <= 4; ++number) addMonster(number, 2, 1);
    addPlayer(20, 1, 1);
    for (int i = 0; i < 4; ++i) aimAtNextEnemy(EntityId::kMonster);
    for (u32 number = 2; number <= 4; ++number) world().removeSp(world().getSpFromId(idOf(EntityId::kMonster, number)));
    aimAtNextEnemy(EntityId::kMonster);
    EXPECT_EQ(hero().getAim(), first);
    aimAtNextEnemy(EntityId::kPlayer);
    EXPECT_EQ(hero().getAim(), first) << "a friend is no target";
}

TEST_F(ControlsTest, ASwipeFindsABossToo) {
    Unit* const king = addMonster(1, 2, 0);
    king->setUId(idOf(EntityId::kBoss, 1));
    aimAtNextEnemy(EntityId::kMonster);
    EXPECT_EQ(hero().getAim(), king);
}

TEST_F(ControlsTest, TheFirstSwipeLeavesTheTargetThatIsFought) {
    Unit* const fought = addMonster(1, 2, 0);
    static_cast<UnitSprite*>(addMonster(2, 2, 1))->setDead(true);
    const Unit* const next = addMonster(3, 2, 2);
    hero().setAim(fought);
    aimAtNextEnemy(EntityId::kMonster);
    EXPECT_EQ(hero().getAim(), next);
    aimAtNextEnemy(EntityId::kMonster);
    EXPECT_EQ(hero().getAim(), fought);
}

TEST_F(ControlsTest, ASkillButtonShowsWhatIsLeftOfItsCoolDown) {
    const StoppedClock clock;
    const auto skill = engine::Ref<SkillFast>::adopt(new SkillFast);
    skill->show.icon = 1;
    skill->setAvailable(true);
    skill->setTotalCD(4);
    const engine::Ref<SkillButton> button = SkillButton::createSkillButton(skill.get());
    const auto& mask = dynamic_cast<engine::ProgressTimer&>(*button->getChildren().back()->getChildren().front());
    const struct {
        bool usable;
        float left;
        const char* seconds;
        float covered;
    } kCases[] = {{true, 2.05f, "2|", 51.25f}, {true, 0.2f, "1|", 5}, {true, 0.05f, "", 1.25f}, {false, 2, "", 100}};
    for (const auto& c : kCases) {
        skill->usable = c.usable;
        skill->setCdNow(c.left);
        button->update(0);
        EXPECT_EQ(labelsIn(button.get()), c.seconds) << c.left;
        EXPECT_FLOAT_EQ(mask.getPercentage(), c.covered);
    }
    button->updateFast(engine::Ref<NFast>::adopt(new NFast).get());
    EXPECT_NE(button->getButtonSprite(), nullptr) << "the empty frame";
}

TEST_F(ControlsTest, ABarThatFadesLeavesTheHeroToHisScript) {
    ChargeUI* const bar = ChargeUI::getChargeUI(0, 0, ChargeUI::kPlain, "Picking");
    portrait().addChild(bar);
    bar->doFinish();
    hero().hold(User::kScript);
    run(2.2f);
    EXPECT_FALSE(hero().canControl());
}

TEST_F(ControlsTest, TheTargetsPortraitFollowsItsHpAndLevelAndOutlivesIt) {
    auto* const slime = static_cast<UnitSprite*>(addMonster(3, 1, 0));
    const engine::Ref<TargetUI> target = TargetUI::setTarget(slime);
    slime->setHP(45);
    slime->setLevel(6);
    world().removeSp(slime);
    frames(1);
    target->update(0);
    EXPECT_EQ(labelsIn(target.get()), "Slime Lv.6|45/60|");
    EXPECT_EQ(labelsIn(TargetUI::setTarget(addNpc(4, 2, 0))), "Elder|");
    EXPECT_EQ(TargetUI::setTarget(Unit::initUnit()), nullptr);
}

TEST_F(ControlsTest, NoStallOpensWhileAMatchIsPending) {
    store().wizardMatching = true;
    const auto tap = [](UIEditTouchListener& panel, Widget button) {
        panel.onTouchInUE(button.name(), button.as<UIBaseComponent>());
    };
    tap(*hud().getFastActivityPanel(), widgetOf(*hud().getFastActivityPanel(), "gnFirst"));
    EXPECT_NE(takeWarnings().find("match is pending"), std::string::npos);

    portrait().onTouchInUE("touxiang", nullptr);
    run(1);
    KXMainFuncPanel& functions = *KXMainFuncPanel::getInstance();
    tap(functions, functions.widgets()["baitan"]);
    EXPECT_NE(takeWarnings().find("match is pending"), std::string::npos);
}

TEST_F(ControlsTest, TheGuildsButtonLosesItsRedPoint) {
    RedPoints::updateFuncRedWithDetail(kGuildFunction, 1);
    portrait().onTouchInUE("touxiang", nullptr);
    run(1);
    KXMainFuncPanel& functions = *KXMainFuncPanel::getInstance();
    ASSERT_NE(store().funcRedMap[kGuildFunction].count, 0);
    functions.onTouchInUE("zongmen", functions.widgets()["zongmen"].as<UIBaseComponent>());
    EXPECT_EQ(store().funcRedMap[kGuildFunction].count, 0);
}

TEST(PlayerHelp, AStepWaitsForTheOneBeforeIt) {
    KXPlayerHelpEngin help;
    help.setHelpId(5);
    help.setHelpId(7);
    help.doPlayerHelp();
    EXPECT_EQ(help.getCurrentHelpId(), 5);
    help.setCurrentHelpId(0);
    help.doPlayerHelp();
    EXPECT_EQ(help.getCurrentHelpId(), 7);
    EXPECT_EQ(help.getNextHelpId(), 0);
}

}  // namespace
