// Experience and new levels: the hero takes the server's values, and the screen celebrates.
#include "Classes/combat/level_ups.h"

#include "Classes/app/game_scene.h"
#include "Classes/app/main_controller.h"
#include "Classes/combat/combat_hooks.h"
#include "Classes/device/third_sdk_mgr.h"
#include "Classes/hud/main_ui.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/login_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/tower_flags.h"
#include "Classes/world/world_messages.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/container/container.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "VarskMobileCom/Ui/ui_edit/simple_animat.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"

namespace {

// The world voice is on from level 20; see applyLevel().
constexpr u16 kLastLevelWithoutWorldVoice = 19;
constexpr int kLevelUpSound = 226;
constexpr int kExpDots = 20;
constexpr int kBarGlowTag = 2001;
constexpr int kFloorJumpTag = 5959;
constexpr int kDarkScreenTag = 5960;

bool isFloorJumpDue() { return JumpToNextFlags::jumpToHigh && JumpToNextFlags::isExist && JumpToNextFlags::jumpFinish; }

// The tagged node serves as a timer and as a mark: while it hangs in the HUD, further calls do
// nothing. So the dots and the level effect may both ask for the change, and the first one sets
// the delay.
void changeFloorAfter(float seconds, GameWorld& world, MainUI& hud) {
    if (hud.getChildByTag(kFloorJumpTag)) return;
    KXNode* const waiting = KXNode::node();
    hud.addChild(waiting, 0, kFloorJumpTag);
    waiting->runAction(
        engine::sequence({engine::delay(seconds), engine::callMember(&world, &GameWorld::askToChangeMap)}));
}

engine::Point celebrationPoint(const engine::Size& screen) { return {screen.width * 0.5f, screen.height * 0.7f}; }

// The request is cleared first, so that dots which land later do not start the same celebration
// again. The big effect goes to the scene, the smaller one to the HUD.
void playLevelUp(GameWorld& world) {
    store().pendingExpEffect = false;
    world.showBigLevelUp();
    const engine::Point at = celebrationPoint(engine::Director::get().getWinSize());
    SimpleAnimat* const effect = KXUtilExt::getInstance()->addCompentEffect(
        MainUI::getInstance(), "uieffect/levup/output/levup.xml", "levup", /*loop=*/false, {.at = at, .flipY = true});
    // With no effect there is no last frame to call back, so the end is run by hand; otherwise
    // levelUpEffectPlaying could stay set and hold back the next celebration.
    if (!effect) return world.callBackLevelUpEffectEnd(nullptr);
    effect->setEndFrameCallback(&world, &GameWorld::callBackLevelUpEffectEnd);
}

// ---- The dots that fly to the bar ----

float expBarWidth(const MainUI& hud) { return hud.getExpPanel()->getMainRoot()->getContentSize().width; }

// Marks the place from which the bar is about to roll. It has to come before endExpDots(), which
// overwrites expBefore.
void addBarGlow(GameWorld& world, const MainUI& hud) {
    TopUIEditNode* const bar = hud.getExpPanel();
    if (bar->getChildByTag(kBarGlowTag)) return;
    const s64 most = world.getUser()->getMaxExp();
    // A maximum of 0 gives 0 instead of a division by zero, and the cap keeps the glow on the bar.
    // With 300 of 1200 on a bar 400 wide, the glow stands at 0.25 * 400 + 5 = 105.
    const float share = most > 0 ? static_cast<float>(world.part<LevelUps>().expBefore) / static_cast<float>(most) : 0;
    const engine::Point at{expBarWidth(hud) * std::min(share, 1.0f) + 5, bar->getMainRoot()->getContentSize().height};
    KXUtilExt::getInstance()->addCompentEffect(bar, "uieffect/exp_greendot/output/exp_greendot.xml", "exp_greendot",
                                               /*loop=*/true, {.at = at, .tag = kBarGlowTag});
}

// Runs once for a swarm, when the last dot has landed, and lets the bar catch up.
void endExpDots(GameWorld& world, MainUI& hud) {
    const s64 now = world.getUser()->getExp();
    // The exchange hands the old value to the bar and keeps the new one as the start of the next
    // roll.
    hud.updateExpPanel(std::exchange(world.part<LevelUps>().expBefore, now), now);
    // Different maxima mean that a new level came, and pendingExpEffect that its celebration was
    // put off for these dots. The return leaves levelUpEffectPlaying and the change of floor to
    // callBackLevelUpEffectEnd().
    if (store().maxExpBefore != store().maxExpAfter && store().pendingExpEffect) return playLevelUp(world);
    store().levelUpEffectPlaying = false;  // or the next level would wait for dots that never come
    if (isFloorJumpDue()) changeFloorAfter(1.3f, world, hud);
}

void landExpDot(engine::Node* dot) {
    // Read before the removal, which may free the dot.
    const int number = dot->getTag();
    dot->removeFromParent();
    // World and HUD are looked up on landing and not kept from the start, as either may have gone
    // while the dot was flying.
    GameWorld* const world = GameScene::getInstance() ? GameScene::getInstance()->getGameWorld() : nullptr;
    MainUI* const hud = MainUI::getInstance();
    if (!world || !hud) return;
    // Dot 0 has the shortest wait and lands first, dot 19 lands last; the two frame the swarm.
    if (number == 0) addBarGlow(*world, *hud);
    if (number == kExpDots - 1) endExpDots(*world, *hud);
}

// ---- Messages ----

struct JumpExp {
    s64 change = 0;
    s64 total = 0;  // the hero's new experience
};

void showExpEffect(GameWorld& world, NetDataPackage& package) {
    JumpExp news;
    readFields(&package, news.change, news.total);
    User& hero = *world.getUser();
    LevelUps& state = world.part<LevelUps>();
    // Must be taken before setExp() below, or the bar would have nothing to roll from.
    state.expBefore = hero.getExp();
    // A change of 0 leaves the hero as he is, and taskFinished stays up for the next message.
    if (news.change == 0 || package.failed()) return;
    hero.setExp(news.total);
    // The exchange uses the flag up, so that one finished task sends out one swarm of dots.
    const bool ofTask = std::exchange(state.taskFinished, false);
    if (ofTask) state.leadsOn = true;
    // In the guarded realm the dots also fly when a change of floor is due, because their landing
    // is what starts it. In the other cases the bar is updated at once.
    if (ofTask || (store().mapInstance == map_instance::kGuardedRealm && isFloorJumpDue()))
        world.showMissionExpEffect();
    else if (MainUI* const hud = MainUI::getInstance())
        hud->updateExpPanel();
}

struct JumpLevUP {
    u16 level = 0;
    u32 hp = 0, maxHp = 0, mp = 0, maxMp = 0;
    s64 exp = 0, maxExp = 0;
};

void applyLevel(const JumpLevUP& news, User& hero) {
    hero.setLevel(news.level);
    hero.setMaxHP(news.maxHp);
    hero.setHP(news.hp);
    hero.setMaxMP(news.maxMp);
    hero.setMP(news.mp);
    hero.setExp(news.exp);
    // Has to be read before setMaxExp() overwrites it. endExpDots() compares the pair to see
    // whether a level was gained in the meantime.
    store().maxExpBefore = hero.getMaxExp();
    store().maxExpAfter = news.maxExp;
    hero.setMaxExp(news.maxExp);
    store().setWorldStateWithVoice(news.level > kLastLevelWithoutWorldVoice);
    // A level of 0 has already reached the hero by now, but the copies in the store keep their
    // last level.
    if (news.level == 0) return;
    store().level = news.level;
    if (store().personalAttribute) store().personalAttribute->level = news.level;
}

// Needs the login data to be there: the pointer is followed without a test.
void reportLevel(u16 level) {
    const LoginData& login = *MainController::loginData;
    ThirdSdkMgr::sdkroleLevelUp(std::to_string(login.roleId), login.roleName, std::to_string(login.serverId),
                                login.serverName, level);
}

// The hero gets his values first, since the HUD calls further down are to show them. The big
// celebration does not start here but in celebrateLevel().
void showLevUpEffect(GameWorld& world, NetDataPackage& package) {
    JumpLevUP news;
    readFields(&package, news.level, news.hp, news.maxHp, news.mp, news.maxMp, news.exp, news.maxExp);
    if (package.failed()) return;
    applyLevel(news, *world.getUser());
    hudPortrait::updateHPMP();
    combatHooks::showRoleAttrUpEffect();
    world.excuteFunction("levelUp", news.level);
    reportLevel(news.level);
    store().readWeaponUnlock(nullptr);
    MainUI* const hud = MainUI::getInstance();
    // Values, script and report are done by now and do not depend on a HUD; only the display is
    // skipped.
    if (!hud) return;
    KXUtilExt::getInstance()->addCompentEffect(hud->getExpPanel(), "uieffect/exp_lvup/exp_lvup.xml", "exp_lvup",
                                               /*loop=*/false);
    hud->updateExpPanel();
    hud->updateWeaponUnlockState();
    hud->updateNextAward();
    hud->updateActionUnlockState();
}

const WorldMessages kExperienceMessages{
    {0x3502, showLevUpEffect},
    {0x3505, showExpEffect},
};

}  // namespace

// Sends twenty dots from the hero to the end of the bar's filled part. landExpDot() receives each
// of them, and the last one finishes the effect.
void GameWorld::showMissionExpEffect() {
    MainUI* const hud = MainUI::getInstance();
    if (!hud || !hud->getExpPanel() || !hud->getMainExpProgress()) return;
    const auto besideHero = [&](float dx, float dy) {
        return hud->convertToNodeSpace(user_->convertToWorldSpace({dx, dy}));
    };
    // The percentage becomes pixels: 25 on a bar 400 wide gives 100. It is worked out once, so all
    // dots aim at the same tip.
    const float fill = expBarWidth(*hud) * hud->getMainExpProgress()->getPercentage() / 100;
    const engine::Point tip = hud->convertToNodeSpace(hud->getExpPanel()->convertToWorldSpace({fill, 0}));
    for (int number = 0; number < kExpDots; ++number) {
        KXNode* const dot = KXNode::node();
        if (auto* const picture = UIResourcesManage::spriteWithFile("uieffect/plist/greendot/greendot123_00000.png"))
            dot->addChild(picture);
        dot->setPosition(besideHero(0, -50));
        // The tag is the dot's number, by which landExpDot() knows the first and the last.
        hud->addChild(dot, 0, number);
        const engine::Point out = besideHero(getRandomFloat(-150, 150), getRandomFloat(-150, 0));
        // The dots burst out together but leave one by one, 0.05 s apart. Dot 0 lands after 0.3 +
        // 0.2 + 0.3 = 0.8 s, dot 19 after 0.3 + 1.15 + 0.3 = 1.75 s.
        dot->runAction(engine::sequence({engine::easeBounceOut(engine::easeOut(engine::moveTo(0.3f, out), 0.2f)),
                                         engine::delay(static_cast<float>(number) * 0.05f + 0.2f),
                                         engine::moveTo(0.3f, tip), engine::callWithNode(landExpDot)}));
    }
    hud->setExpProgressState(/*rolling=*/true);
}

void GameWorld::celebrateLevel() {
    // Raised before the test below: playLevelUp() clears pendingExpEffect again, and if it has to
    // wait, endExpDots() finds the flag set.
    store().bigLevelEffectPlaying = store().pendingExpEffect = true;
    if (!store().levelUpEffectPlaying) playLevelUp(*this);  // else when the dots of a task have landed
}

void GameWorld::showBigLevelUp() {
    GameScene* const scene = GameScene::getInstance();
    if (!scene) return;
    PlaySoundUIEffect(kLevelUpSound);
    engine::Node* const dark = createBlackScreen();
    // Without a dark screen the effect hangs in the scene itself.
    SimpleAnimat* const effect = KXUtilExt::getInstance()->addCompentEffect(
        dark ? dark : scene, "v2q/effect/level_up_effect/output/level_up_effect.xml", "level_up_effect", /*loop=*/false,
        {.at = celebrationPoint(KXUIEditDecode::getRealUsedScreenSize()), .flipY = true});
    // The dark screen is not in the scene yet. Leaving here keeps it out, for without an effect no
    // callback would take it away again.
    if (!effect) return;
    effect->setEndFrameCallback(this, &GameWorld::callBigLevelEffectEnd);
    if (dark) scene->put(dark, kWorldLayer, kDarkScreenTag);
}

void GameWorld::callBigLevelEffectEnd(engine::Node* effect) {
    auto* const dark = dynamic_cast<KXNode*>(effect->getParent());
    // The parent may also be the scene, when there was no dark screen. The tag makes sure that
    // only the dark screen is removed.
    if (dark && dark->getTag() == kDarkScreenTag) dark->safeRemoveFromParent();
}

// Ends the smaller effect, or stands in for it when it could not be made; the argument may
// therefore be null and is not used.
void GameWorld::callBackLevelUpEffectEnd(engine::Node*) {
    if (const int shown = hudPortrait::shownStrength(); shown != 0 && store().fightPower > 0)
        hudPortrait::updateHeroIconStrength(shown);
    if (isFloorJumpDue() && MainUI::getInstance()) changeFloorAfter(2, *this, *MainUI::getInstance());
    // From here on celebrateLevel() may play at once again.
    store().levelUpEffectPlaying = false;
}
