/*
 * Draws the login screen's sky, which goes from day to evening to night and round again. initBG
 * builds the scene once, and updateBackground then has to be called with the time passed to drive
 * the phases, the stars and the meteors. A change of phase lays new pictures over the old ones,
 * which remove themselves after the fade. Clouds run on endless actions of their own and look at
 * the phase at the start of each round. Stars and meteors are children of the current background
 * picture, so they come after it is set.
 */
#include "Classes/login/login_background.h"

#include <algorithm>

#include "Classes/settings/colours.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/frame_effect_node.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/label.h"
#include "engine/nodes/texture_cache.h"
#include "engine/run/action.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"

namespace {

constexpr float kPhaseSeconds = 5;
constexpr float kFadeSeconds = 5;
constexpr float kStarSeconds = 3;

enum Order { kBackgroundOrder = -3, kCloudOrder = -2, kGroundOrder = -1, kStageOrder = 0, kVersionOrder = 10 };

// Indexed by Phase, so the order has to match that enum.
constexpr const char* kFolders[] = {"res://fonts/day/", "res://fonts/evening/", "res://fonts/night/"};
constexpr char kBackground[] = "bg.png";
constexpr char kGround[] = "pb.png";
constexpr char kStage[] = "tz.png";
constexpr char kCloud[] = "cloud.png";  // the night has none

constexpr char kStars[] = "beijing_stars";
constexpr char kMeteor[] = "beijing_liuxing";

}  // namespace

LoginBackground::LoginBackground() = default;
LoginBackground::~LoginBackground() = default;

void LoginBackground::initBG() {
    showVersion();
    // Done before any picture is added, so that the later changes of phase find theirs already
    // loaded.
    preload();
    const engine::Size screen = KXUIEditDecode::getRealUsedScreenSize();
    holder_ = engine::Node::create();
    // Children placed at the origin lie in the middle of the screen, and the scale set below works
    // from there.
    holder_->setPosition({screen.width / 2, screen.height / 2});
    addChild(holder_.get());
    stages_ = engine::Node::create();
    holder_->addChild(stages_.get(), kStageOrder);

    background_ = addPicture(std::string(kFolders[kDay]) + kBackground, holder_.get(), kBackgroundOrder);
    // The larger ratio fills the screen without gaps. A picture of 1000 by 500 on a screen of 1280
    // by 720 gives 1.28 and 1.44, so 1.44 is used and the sides run over the edge.
    if (background_)
        holder_->setScale(std::max(screen.width / pictureSize().width, screen.height / pictureSize().height));
    for (engine::Sprite*& cloud : clouds_) {
        cloud = addPicture(std::string(kFolders[kDay]) + kCloud, holder_.get(), kCloudOrder);
        if (!cloud) continue;
        cloud->setAnchorPoint({0.5f, 0.15f});
        cloud->setPosition({0, -0.35f * screen.height});
    }
    ground_ = addPicture(std::string(kFolders[kDay]) + kGround, holder_.get(), kGroundOrder);
    stage_ = addPicture(std::string(kFolders[kDay]) + kStage, stages_.get(), 0);

    // This cloud starts in the middle of a round, large and half faded. It takes half a period to
    // vanish and then joins the endless round. The other cloud starts its round at once, so the
    // two stay half a period apart and one grows as the other fades.
    if (clouds_[0]) {  // one is in the sky already
        const float half = cloudPeriod_ / 2;
        clouds_[0]->setScale(2);
        clouds_[0]->setOpacity(150);
        clouds_[0]->runAction(engine::sequence(
            {engine::spawn({engine::fadeTo(half, 0), engine::easeIn(engine::scaleTo(half, cloudScale_), 2)}),
             engine::callWithNode([this](engine::Node* cloud) { callbackFinishScale2(cloud); })}));
    }
    if (clouds_[1]) callbackFinishScale2(clouds_[1]);
}

void LoginBackground::showVersion() {
    IniSimpleToolA config;
    config.LoadFile("res://config/config.ini");
    engine::TextStyle style;
    style.font = "Helvetica-Bold";
    style.color = kParchment;
    style.outline = 8;
    const std::string resources = config.GetValue("MEM", "version", "");
    engine::Label* const label = engine::Label::create(
        kxStringFormat("{0%s}:{1%s}", resources, PublicConst::getInstance()->getShowVer()), style);
    label->setAnchorPoint({0, 0});
    label->setPosition({20, 20});
    addChild(label, kVersionOrder);
}

/// A picture that is first read when it is needed would stop the others for that long.
void LoginBackground::preload() {
    for (const char* const folder : kFolders) {
        for (const char* const picture : {kBackground, kGround, kStage, kCloud}) {
            // Comparing pointers is enough, as both loops run over these very constants.
            if (folder == kFolders[kNight] && picture == kCloud) continue;
            if (engine::Texture* const texture = engine::TextureCache::shared().addImage(std::string(folder) + picture))
                preloaded_.emplace_back(texture);
        }
    }
    // There is no background yet, so these effects get no parent. They are made only so that their
    // files are loaded.
    for (const char* const effect : {kStars, kMeteor}) addSkyEffect(effect, {}, /*lasting=*/true);
}

/// In the middle of its parent. Null when there is no such picture.
engine::Sprite* LoginBackground::addPicture(const std::string& file, engine::Node* parent, int order) {
    engine::Sprite* const picture = engine::Sprite::create(file);
    if (picture) parent->addChild(picture, order);
    return picture;
}

engine::Size LoginBackground::pictureSize() const {
    // Without a background the size is zero, and everything placed by it lands at the origin.
    return background_ ? background_->getTextureRect().size : engine::Size();
}

// ---- The time of the day ----

void LoginBackground::updateBackground(float dt) {
    // The countdown runs by day too, but a meteor falls only if it ends at night. The next one is
    // due in 1 to 4 seconds.
    meteorTime_ -= dt;
    if (meteorTime_ <= 0) {
        meteorTime_ = static_cast<float>(getRandomInt(1, 4));
        if (phase_ == kNight) fallMeteor();
    }
    // Stops once the stars are fully lit, after about 3 seconds of night.
    if (phase_ == kNight && starAlpha_ < 1) {
        starAlpha_ += dt / kStarSeconds;
        fadeInStars(starAlpha_);
    }
    phaseTime_ += dt;
    if (phaseTime_ <= kPhaseSeconds) return;
    // Starts again from 0, so time beyond the five seconds is dropped and a long frame never skips
    // a phase.
    phaseTime_ = 0;
    // Indexed by the phase that is ending: the first entry leads from day to evening, the last
    // from night back to day.
    constexpr void (LoginBackground::*kNext[])() = {&LoginBackground::changeToEvening, &LoginBackground::changeToNight,
                                                    &LoginBackground::changeToDayTime};
    (this->*kNext[phase_])();
}

void LoginBackground::changeToDayTime() {
    changeTo(kDay);
    // Follows changeTo, which sets the phase that the clouds' pictures depend on. The night has
    // hidden the clouds at the start of their rounds, so they begin afresh in the morning.
    restartClouds();
}

void LoginBackground::changeToEvening() { changeTo(kEvening); }

void LoginBackground::changeToNight() {
    changeTo(kNight);
    // Has to follow changeTo, because the stars are hung on the new background and placed by its
    // size.
    addStars();
}

void LoginBackground::changeTo(Phase phase) {
    // Set first, since exchange takes the folder of the new pictures from it.
    phase_ = phase;
    // Brings back clouds that were hidden at night. In a change to night they stay until their
    // current round ends.
    for (engine::Sprite* const cloud : clouds_)
        if (cloud) cloud->setVisible(true);
    background_ = exchange(background_, kBackground, holder_.get(), kBackgroundOrder);
    // The night's ground is dark: the evening's goes slowly.
    ground_ = exchange(ground_, kGround, holder_.get(), kGroundOrder, phase == kNight ? 1 : 0);
    stage_ = exchange(stage_, kStage, stages_.get(), 0);
}

/// The new picture comes up over the old one, which then goes.
engine::Sprite* LoginBackground::exchange(engine::Sprite* old, const char* picture, engine::Node* parent, int order,
                                          float fadeOut) {
    // The old picture stays fully visible until the new one above it has come up, so nothing shows
    // through from behind. It then fades out and removes itself.
    if (old) {
        old->runAction(engine::sequence({engine::delay(kFadeSeconds), engine::fadeOut(fadeOut),
                                         engine::callWithNode(&LoginBackground::finishShow)}));
    }
    // Has the same order as the old picture and is added later, so it is drawn above it. If there
    // is no such picture, null is kept and the next change has nothing to fade out.
    engine::Sprite* const shown = addPicture(std::string(kFolders[phase_]) + picture, parent, order);
    if (shown) {
        shown->setOpacity(0);
        shown->runAction(engine::fadeIn(kFadeSeconds));
    }
    return shown;
}

void LoginBackground::finishShow(engine::Node* old) { old->removeFromParent(); }

// ---- Clouds ----

void LoginBackground::restartClouds() {
    // The first cloud starts at once at scale 1, the second half a period later at scale 2, which
    // keeps their rounds apart.
    float wait = 0;
    float scale = 1;
    for (engine::Sprite* const cloud : clouds_) {
        if (cloud) {
            // The endless round from before must end here, or two rounds would pull at the same
            // cloud.
            cloud->stopAllActions();
            cloud->setOpacity(0);
            cloud->setScale(scale);
            cloud->runAction(engine::sequence({engine::delay(wait), engine::callWithNode([this](engine::Node* node) {
                                                   callbackFinishScale2(node);
                                               })}));
        }
        wait = cloudPeriod_ / 2;
        scale = 2;
    }
}

/// It grows and fades, over and over.
void LoginBackground::callbackFinishScale2(engine::Node* cloud) {
    // In one period the cloud fades in during the first half and out during the second, growing
    // all the while towards cloudScale_. It is invisible when the round starts over, so the jump
    // back to the small scale can't be seen. The action never ends, so it should be started only
    // on a cloud that isn't already running one.
    const float half = cloudPeriod_ / 2;
    cloud->runAction(engine::repeatForever(
        engine::sequence({engine::callWithNode([this](engine::Node* node) { callbackFinishScale(node); }),
                          engine::spawn({engine::sequence({engine::fadeIn(half), engine::fadeOut(half)}),
                                         engine::easeIn(engine::scaleTo(cloudPeriod_, cloudScale_), 2)})})));
}

/// Each time it begins as the hour wants it.
void LoginBackground::callbackFinishScale(engine::Node* cloud) {
    // Hidden only when a round begins, so a cloud that is still in the sky at nightfall fades out
    // in its own time.
    if (phase_ == kNight) cloud->setVisible(false);
    // The night has no cloud picture, so the day's stands in for it.
    setCloudPicture(cloud, phase_ == kEvening ? kEvening : kDay);
    cloud->setScale(0.7f);
}

void LoginBackground::setCloud() {
    for (engine::Sprite* const cloud : clouds_)
        if (cloud && phase_ != kNight) setCloudPicture(cloud, phase_);
}

void LoginBackground::setCloudPicture(engine::Node* cloud, Phase phase) {
    // If the picture can't be had, the cloud keeps the one it has. The cast relies on callers
    // passing only clouds, which are sprites.
    if (engine::Texture* const picture = engine::TextureCache::shared().addImage(std::string(kFolders[phase]) + kCloud))
        static_cast<engine::Sprite*>(cloud)->setTexture(picture);
}

// ---- The night sky ----

void LoginBackground::addStars() {
    // Lets go of the stars of the night before, which hung on an earlier background.
    stars_.clear();
    const engine::Size size = pictureSize();
    // Shares of the background's width and height: on a picture of 1000 by 600, the second star is
    // at 250, 300.
    constexpr engine::Point kPlaces[] = {{0.5f, 0.5f}, {0.25f, 0.5f}, {0.75f, 0.5f}, {0.25f, 0.75f}, {0.75f, 0.75f}};
    for (const engine::Point& place : kPlaces)
        stars_.emplace_back(addSkyEffect(kStars, {place.x * size.width, place.y * size.height}, /*lasting=*/true));
    // At 0 the stars start out invisible, and updateBackground brings them up from there.
    starAlpha_ = 0;
    fadeInStars(0);
}

void LoginBackground::fadeInStars(float alpha) {
    for (const auto& star : stars_) star->getBody()->setAlpha(alpha);
}

void LoginBackground::fallMeteor() {
    const engine::Size size = pictureSize();
    const auto somewhere = [](float length) {
        // Keeps to the middle half of the picture: for a length of 1000, a random part of up to
        // about 500 is added to 250.
        return static_cast<float>(getRandomInt(0, static_cast<int>(length / 2) + 1) + static_cast<int>(length / 4));
    };
    addSkyEffect(kMeteor, {somewhere(size.width), somewhere(size.height)}, /*lasting=*/false)->setScaleY(-1);
}

KXBlinkSkill* LoginBackground::addSkyEffect(const char* name, const engine::Point& place, bool lasting) {
    KXBlinkSkill* const effect = KXBlinkSkill::initBlinkSKill();
    effect->setShowByPath(uiEffectFile(name), name);
    effect->setIsBuff(lasting);
    effect->setPosition(place);
    // As children of the background, effects move and scale with it and leave the scene when it is
    // exchanged.
    if (background_) background_->addChild(effect);
    return effect;
}
