/*
 * Spreads the change of maps over a hundred scheduled calls. Bar and runner are built once the
 * transition has finished, and only then does load start; each call raises step_ by one, act does
 * what belongs to that step, and the hundredth asks MainController for the game state. The old map
 * is freed at steps 5 and 9, before the new scene is read from step 20 on. What to load comes from
 * store(), while picturesLeft_ and nextMonster_ carry the work from one step to the next.
 */
#include "Classes/app/loading/loading_scene.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/loading/loading_tips.h"
#include "Classes/app/main_controller.h"
#include "Classes/app/scene_of_state.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/map/kx_map_world.h"
#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/player.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/figures/player_sprite.h"
#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/base/log.h"
#include "engine/nodes/label.h"
#include "engine/nodes/progress_timer.h"
#include "engine/nodes/ripple_sprite.h"
#include "engine/run/director.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/files/xml_node.h"
#include "kxtek/resource/resource_manager.h"
#include "kxtek/ui/base_manager.h"

namespace {

const SceneOfState kLoading(GAMESTATE_LOADING, &LoadingScene::scene);

// At this rate the hundred steps take a second at best, against about 1.7 at the usual one.
constexpr double kFrameInterval = 0.01;
constexpr double kUsualFrameInterval = 1.0 / 60;
constexpr int kTouchPriority = 200;
constexpr int kSmallMemory = 160;  // MiB

constexpr float kBarHeight = 38;  // of its middle, from the lower edge
constexpr float kBarMargin = 10;
// Over the frame and the tip, though the tip is added later.
constexpr int kRunnerOrder = 1;

// Steps with something to do.
constexpr int kFree = 5;
constexpr int kFreeTextures = 9;
constexpr int kMusic = 15;
constexpr int kScene = 20;
// The scene has steps 20 to 80 and the monsters 81 to 95. The ranges must not overlap, and the
// later steps up to 100 load nothing.
constexpr int kLastScenePicture = 80;
constexpr int kPrologueHero = 70;
constexpr int kMeasureMemory = 70;
constexpr int kFirstMonster = 81;
constexpr int kLastMonster = 95;
constexpr int kEnd = 100;

YQResourceManager& resources() { return *YQResourceManager::getInstance(); }

/// The figure goes with the frame; its sheets stay for the hero of the prologue.
void loadSingleUserEquip() {
    Player* const figure = Player::initPlayer();
    figure->setGender(store().gender);
    figure->setNation(store().nation);
    figure->setDefaultEquip();
    figure->addClothes(figure->getEquipArray()[PlayerSprite::kClothes], /*pinned=*/false);
    figure->addWeapon(1);
}

std::string numberedFile(const char* path, int number) {
    // Padded to six digits first and then put into the path: actor 1203 is in
    // "v2q/actor/actor_001203/output/actor.xml.bin".
    return kxStringFormat(path, kxStringFormat("{0%06d}", number));
}
void loadSheet(const char* path, int number) { resources().addResource(numberedFile(path, number)); }
constexpr char kSceneFile[] = "v2q/scene/scene_{0%s}/output/scene.xml.bin";

void readNPC(int id) { loadSheet("v2q/actor/actor_{0%s}/output/actor.xml.bin", id); }
void readEffect(int id) { loadSheet("v2q/effect/effect_{0%s}/output/effect.xml.bin", id); }
void loadAvatarRes(int id) { loadSheet("v2q/avatar/item_{0%s}/output/item.xml.bin", id); }

}  // namespace

engine::Scene* LoadingScene::scene() { return sceneWith(engine::autoreleased(new LoadingScene)); }

LoadingScene::LoadingScene() {
    // Size before picture: addPicture scales and centres by the content size.
    setContentSize(KXUIEditDecode::getRealUsedScreenSize());
    setPosition(KXUIEditDecode::getRealZeroPositon());
    addPicture();
}

LoadingScene::~LoadingScene() = default;

/// One of three, as large as the screen at least. Without one the map is loaded all the same.
void LoadingScene::addPicture() {
    // The upper bound is excluded, so this gives bg1 to bg3. The name is also left in the store.
    const std::string file = kxStringFormat("res://load/bg{0%d}.jpg", getRandomInt(1, 4));
    store().loadingBackground = file;
    picture_ = engine::RippleSprite::create(file, 8);
    if (!picture_) return engine::logWarning("No Loadbg Resource");
    const engine::Size& screen = getContentSize();
    const engine::Size& size = picture_->getTextureRect().size;
    // The larger ratio covers both directions. A picture of 400 by 320 on a screen of 800 by 480
    // has ratios 2 and 1.5; at 2 it becomes 800 by 640 and is cut off above and below.
    picture_->setScale(std::max(screen.width / size.width, screen.height / size.height));
    picture_->setPosition({screen.width / 2, screen.height / 2});
    addChild(picture_.get());
}

// ---- On the stage ----

void LoadingScene::onEnter() {
    Layer::onEnter();
    playMusic();
    // Decided at each entry, before the scene is read; exactly 160 still counts as small. Step 70
    // refreshes the memory figure, but the flag isn't set again there.
    KXMapWorld::IS_TILE_DYNAMIC = PublicConst::getInstance()->getTotalMemory() <= kSmallMemory;
    engine::Director::get().touches().addTargetedDelegate(this, kTouchPriority, /*swallows=*/true);
}

void LoadingScene::onEnterTransitionDidFinish() {
    engine::Director::get().setAnimationInterval(kFrameInterval);
    Layer::onEnterTransitionDidFinish();
    // Must come before the schedule: load moves runner_ without a check for null, and addProgress
    // creates it.
    addProgress();
    // Shorter than a frame, so load runs once in each.
    schedule(&LoadingScene::load, 0.001f);
}

void LoadingScene::onExit() {
    // The interval belongs to the director, not to this layer; unless it is put back, the
    // following scenes would run at the loading rate.
    engine::Director::get().setAnimationInterval(kUsualFrameInterval);
    Layer::onExit();
    engine::Director::get().touches().removeDelegate(this);
}

// Called on entry and again at step 15, with the id that the store holds at that moment.
void LoadingScene::playMusic() { GameSoundSystem::getInstance()->playBackgroundMusic(store().mapMusicId); }

bool LoadingScene::ccTouchBegan(engine::Touch* touch) {
    // The ripple starts with the press itself, not with the first movement.
    ccTouchMoved(touch);
    return true;
}

void LoadingScene::ccTouchMoved(engine::Touch* touch) {
    if (picture_) picture_->touch(touch->getLocation(), 512, 20);
}

// ---- The bar ----

void LoadingScene::addProgress() {
    const engine::Size& screen = getContentSize();
    // The tip stands three above the frame: with one 24 high, at 38 + 12 + 3 = 53. Without the
    // frame's picture it stands at 41, and there is no bar.
    float tipHeight = kBarHeight;
    if (engine::Sprite* const frame = engine::Sprite::create("res://fonts/20.png")) {
        frame->setScaleX((screen.width - 2 * kBarMargin) / frame->getContentSize().width);
        frame->setPosition({screen.width / 2, kBarHeight});
        addChild(frame);
        tipHeight += frame->getContentSize().height / 2;
        progress_ = engine::ProgressTimer::create(engine::Sprite::create("res://fonts/21.png"));
        if (progress_) {
            progress_->setType(engine::ProgressType::FromLeft);
            progress_->setAnchorPoint({0, 0});
            // A child of the frame, so it is stretched along with it.
            frame->addChild(progress_.get());
        }
    }
    runner_ = KXBlinkSkill::initBlinkSKill();
    showRunner();
    runner_->setIsBuff(true);
    runner_->setScaleY(-1);
    runner_->setPosition(0, kBarHeight);
    addChild(runner_.get(), kRunnerOrder);

    engine::TextStyle style;
    style.font = "Helvetica-Bold";
    style.size = 22;
    style.color = kGoldYellow;
    style.outline = 8;
    style.outlineColor = 0xFF000000;
    engine::Label* const tip = engine::Label::create(LoadingTips::getShowStringTip(), style);
    tip->setAnchorPoint({0.5f, 0});
    tip->setPosition({screen.width / 2, tipHeight + 3});
    addChild(tip);
}

void LoadingScene::showRunner() {
    runner_->setShowByPath("res://load/effect/loading_man.xml", "loading_man", /*pinned=*/true);
}

/// The runner is where the bar ends.
void LoadingScene::setManPosition() {
    // Without a bar the runner stays at the left edge. On a screen 800 wide, 50 percent puts him
    // at 395 and 100 at 790, where the frame ends.
    const float share = progress_ ? progress_->getPercentage() / 100 : 0;
    runner_->setPositionX(std::floor((getContentSize().width - kBarMargin) * share));
}

// ---- The hundred steps ----

void LoadingScene::load(float) {
    // The timer may still fire after the game scene was asked for; this keeps it from being asked
    // for twice.
    if (step_ < 0) return;
    act(++step_);
    // Full from step 96 on, as nothing is left to load then.
    if (progress_) progress_->setPercentage(step_ <= kLastMonster ? static_cast<float>(step_) : 100);
    setManPosition();
    if (step_ < kEnd) return;
    step_ = -1;
    MainController::getInstance()->changeScene(GAMESTATE_GAME);
}

void LoadingScene::act(int step) {
    // Separate conditions, not a chain, since a step can have several tasks: step 70 loads
    // pictures, dresses the prologue's hero and measures memory.
    if (step == kFree) freeLastMap();
    // After step 5, as textures still held by the old map's sheets wouldn't count as unused.
    if (step == kFreeTextures) engine::TextureCache::shared().removeUnusedTextures();
    if (step == kMusic) playMusic();
    if (step == kMusic)
        static_cast<void>(FrameEffectNode::newColorProgram());  // compiled, for the first figure with it
    if (step >= kScene && step <= kLastScenePicture) loadScenePictures(step);
    if (step == kPrologueHero && store().getIsSingleMode()) loadSingleUserEquip();
    if (step == kMeasureMemory) PublicConst::getInstance()->freshTotalMemory();
    if (step < kFirstMonster || step > kLastMonster) return;
    const std::size_t monsters = store().monsterPreloadResIds.size();
    // One monster in each step, and all that remain in the last. Of 20, steps 81 to 94 load the
    // first 14 and step 95 the other six. With a short list the index runs past the end, which
    // loadMonster ignores.
    do {
        loadMonster(nextMonster_++);
    } while (step == kLastMonster && nextMonster_ < monsters);
}

/// The scene file first, and then an equal share of its pictures in each step.
void LoadingScene::loadScenePictures(int step) {
    // Nothing left: the scene is complete, has no pictures, or couldn't be opened at step 20.
    if (step != kScene && picturesLeft_ == 0) return;
    KXResourceUnit* const scene = resources().cacheResource(numberedFile(kSceneFile, store().mapResId));
    if (!scene) return;
    if (step == kScene) {
        picturesLeft_ = scene->getPictureCount();
        return;
    }
    // This step included: 60 at step 21, 1 at step 80.
    const int stepsLeft = kLastScenePicture + 1 - step;
    // Rounded up, so that step 80 takes whatever is left. Of 90 pictures, steps 21 to 50 load two
    // each and steps 51 to 80 one each.
    for (int share = (picturesLeft_ + stepsLeft - 1) / stepsLeft; share > 0; --share, --picturesLeft_)
        scene->loadNextPicture();
    // Happens once, with the last picture, as later steps return at the top.
    if (picturesLeft_ == 0) scene->reload();
}

/// The runner goes on with a new sheet: the old one goes with the others.
void LoadingScene::freeLastMap() {
    // The runner has to let go of his sheet before the caches are emptied, and gets it anew only
    // after the last of them.
    runner_->getBody()->removeAnim();
    resources().destoryAll();
    KXTextureCache::sharedTextureCache()->removeAllTextures();
    KXUIEditDecode::getInstance()->removeUnusedRes();
    UIBaseManager::getInstance()->destoryAll();
    showRunner();
}

void LoadingScene::loadMonster(std::size_t index) {
    const std::vector<u16>& monsters = store().monsterPreloadResIds;
    if (index >= monsters.size()) return;
    // A model may be another one in other colours, without a sheet of its own.
    const int shown = MonsterSprite::getMonsterConfig().GetLongValue(std::to_string(monsters[index]).c_str(), "id");
    // Zero means that the monster has its own sheet. If 3005 has the id 3001 in the configuration,
    // actor 3001 is loaded.
    readNPC(shown ? shown : monsters[index]);
}

void LoadingScene::readMapConfig(const XMLNode& list) {
    // Calls the loader for each entry of the group with this name; a missing group is skipped. The
    // loaders are plain function pointers, so the lambdas passed below can't capture anything.
    const auto each = [&](const char* kind, void (*load)(const XMLNode& entry)) {
        const XMLNode* const group = list.findChild(kind);
        if (!group) return;
        for (const XMLNode* const entry : *group) load(*entry);
    };
    each("actor", [](const XMLNode& entry) { readNPC(entry.getAttributeAsInt("id")); });
    each("effect", [](const XMLNode& entry) { readEffect(entry.getAttributeAsInt("id")); });
    each("avatar", [](const XMLNode& entry) { loadAvatarRes(entry.getAttributeAsInt("id")); });
    each("otherpng", [](const XMLNode& entry) {
        if (!KXTextureCache::sharedTextureCache()->addImage(entry.getAttribute("id")))
            engine::logWarning("no picture %s", entry.getAttribute("id").c_str());
    });
    each("otherxml", [](const XMLNode& entry) { resources().addResource(entry.getAttribute("id")); });
}
