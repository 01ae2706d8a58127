// The tick of an animated unit, its poses, and what it shows of being hit and of dying.
#include "Classes/units/actors/unit_sprite.h"

#include <cmath>

#include "Classes/device/game_sound_system.h"
#include "Classes/net/packet_age.h"
#include "Classes/settings/public_const.h"
#include "Classes/store/entity_id.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/actors/buffer_icon.h"
#include "Classes/units/actors/state.h"
#include "Classes/units/effects/incidental_image.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "Classes/units/figures/monster_sprite.h"
#include "Classes/units/unit_labels.h"
#include "Classes/units/unit_tags.h"
#include "kxtek/base/random.h"
#include "kxtek/base/string_format.h"
#include "kxtek/files/ini.h"
#include "kxtek/graphics/util_tool.h"

namespace {

constexpr int kFigureZOrder = 50;
constexpr int kFlashZOrder = 100;

/// The values of "effect" in the settings of a monster's death.
enum Death { kFalls = 0, kIsThrown = 1, kBursts = 2, kDissolves = 3 };

}  // namespace

// Both references start on the same figure; isTransformed compares them, so they differ only while
// another shape is worn.
UnitSprite::UnitSprite(SpriteBase* figure) : figure_(figure), ownFigure_(figure) {
    figure->setPlayerSpriteListner(this);
    addChild(figure, kFigureZOrder, unit_tag::kFigure);
}

// The figure is reference-counted and may outlive the unit, so it must not keep a pointer to a
// listener that is gone.
UnitSprite::~UnitSprite() { ownFigure_->setPlayerSpriteListner(nullptr); }

void UnitSprite::update(float dt) {
    const engine::Ref<UnitSprite> self(this);  // a script that hears of an event may take it off the map
    flashWhileHurt();
    showDamage(dt);
    countBuffTime(dt);
    countBattle(dt);
    skillCharging(dt);
    // The queue is worked off before the figure advances, so a pose picked by an action advances
    // in the same tick. The after-image comes last and copies the figure as it then stands.
    actProcess();
    figure_->doing(dt);
    doAlpha();
    if (inFlight) leaveAfterImage();
}

// ---- Poses ----

void UnitSprite::toWait() {
    // A dash, a flight, a blow or a pose that can't be stopped goes on undisturbed; forceWait
    // skips these checks and heeds only death.
    if (!inFlight && !figure_->isFireAction() && figure_->canStopAction()) forceWait();
}

bool UnitSprite::forceWait() {
    if (dead_) return false;
    if (isBattle()) {
        figure_->setAttackWait();
    } else {
        figure_->toWait();
    }
    return true;
}

void UnitSprite::toMove() {
    if (dead_ || !figure_->canStopAction()) return;
    if (isBattle()) return figure_->setAttackWalk();
    figure_->setWalk();
}

void UnitSprite::changeDir(int facing) { figure_->changeDir(facing); }

void UnitSprite::setBattle(bool on) {
    battleTime_ = on ? static_cast<float>(PublicConst::getInstance()->getBattleTime()) : 0;
    figure_->setBattle(on);
}

void UnitSprite::countBattle(float dt) {
    if (battleTime_ <= 0) return;
    // Clamping to exactly 0 makes the comparison below true once, in the tick when the time runs
    // out; later ticks return above.
    battleTime_ = std::max(battleTime_ - dt, 0.0f);
    if (battleTime_ == 0) figure_->battleToWait();
}

// ---- Being hit ----

void UnitSprite::toHurt(bool showAction) {
    if (showAction && !dead_) figure_->toHurt();
    // Counted down by flashWhileHurt: four ticks are drawn at 1.45, and the fifth puts the colour
    // back to 1. A new hit starts the four again, and a dead unit flashes too, only without the
    // pose.
    hurtTicks_ = 4;
    setBattle(true);
}

void UnitSprite::flashWhileHurt() {
    const float brightness = hurtTicks_ > 0 ? 1.45f : 1;
    if (hurtTicks_ > 0) --hurtTicks_;
    figure_->setColor(brightness, brightness, brightness, 1);
}

/// Those of a fight that went on while the game slept come all at once.
void UnitSprite::addDamageData(const DamagedData& damage) {
    constexpr float kFreshSeconds = 2;
    if (PacketAge::seconds() <= kFreshSeconds) damages_.push_back(damage);
}

void UnitSprite::setPhysicEffect(bool critical) {
    if (KXBlinkSkill* const flash = flashOn(figure_->getMasterNode(), critical))
        flash->setRotation(static_cast<float>(getRandomInt(0, 360)));
}

/// The numbers of one burst fan out to one side.
void UnitSprite::showDamage(float dt) {
    constexpr float kBurstTime = 2;
    // Side 0 means that no burst is running. The time counts from the first number of a burst, not
    // from the latest, so a long row of hits starts over from the middle every two seconds or so.
    if (damageSide_ != 0 && (damageSideTime_ += dt) >= kBurstTime) damageSide_ = 0;
    // Counted before the early return, so the pause between sounds also passes while nothing is
    // hit.
    if (hitSoundTicks_ > 0) --hitSoundTicks_;
    if (damages_.empty()) return;

    // A copy is taken because side and offset are filled in here, and the queued one is gone after
    // the pop. The rest of the queue waits for later ticks.
    DamagedData damage = damages_.front();
    damages_.pop_front();
    if (damageSide_ == 0) {
        damageSideTime_ = 0.1f;
        damageSide_ = getRandomInt(0, 2) ? 1 : -1;
    } else {
        // Each number goes one step further out on the side that the first one chose: 1, 2, 3 or
        // -1, -2, -3.
        damageSide_ += damageSide_ > 0 ? 1 : -1;
    }
    const engine::Size& size = getRect().size;
    damage.side = damageSide_;
    damage.offset = {size.width / 2, size.height / 2};
    if (world()) world()->addDamageNum(&damage, getPosition() - KXPoint{0, size.height});

    if (hitSoundTicks_ > 0) return;
    // At twenty ticks a second this allows one sound in five seconds, however many numbers appear
    // meanwhile.
    hitSoundTicks_ = 100;
    playHitSound(damage.isHit() ? 1 : damage.isRecoveryHp() ? 2 : damage.isRecoveryMp() ? 3 : 0);
}

// ---- Dying ----

const IniSimpleToolA& UnitSprite::getDeadConfig() {
    static IniSimpleToolA config;
    // A static local is initialised once, so the settings are read from disk with the first call
    // and shared by all units after that.
    [[maybe_unused]] static const int result = config.LoadFile("config/deadconfig.ini");
    return config;
}

void UnitSprite::toDeath(Unit* killer) {
    // Skill, walk and queue are ended while the unit still counts as alive. Stopping may put it
    // into its waiting pose, so this has to come before the death pose is set.
    cancelSkill();
    setMoveData(getDirection(), /*moving=*/false, 0);
    removeActList();
    const u8 type = EntityId::getType(getUnitId());
    if (type == EntityId::kMonster || type == EntityId::kBoss) {
        moveData.setSpeed(0);
        // The model is that of the figure on show, so a transformed monster dies by the settings
        // of the shape it wears.
        const auto* const monster = dynamic_cast<const MonsterSprite*>(figure_.get());
        if (monster && monster->getModelId() != 0) dieAsConfigured(monster->getModelId(), killer);
        return;
    }
    figure_->toDead();
    setDead(true);
    updateShowName();
}

void UnitSprite::dieAsConfigured(int model, Unit* killer) {
    const IniSimpleToolA& config = getDeadConfig();
    // Model 12 reads the section "MONSTER-12". The string must live as long as the section
    // pointer, which points into it.
    const std::string name = kxStringFormat("MONSTER-{0%d}", model);
    const char* const section = name.c_str();
    if (const s32 sound = config.GetLongValue(section, "sound"); sound > 0) playEffectSound(static_cast<u32>(sound));
    const s32 death = config.GetLongValue(section, "effect");
    // Any value outside 0 to 3 ends here: the sound has been started, but neither the pose nor the
    // dead flag changes.
    if (death < kFalls || death > kDissolves) return;

    if (death == kIsThrown) {
        figure_->toDeadFly();
        // The slide outlasts this call and ends in callbackMoveSkillAction. By then the unit is
        // dead, so forceWait there leaves the thrown pose alone.
        setDeathBack(static_cast<float>(config.GetDoubleValue(section, "time")),
                     config.GetLongValue(section, "distance"), killer);
    } else {
        figure_->toDead();
    }
    setDead(true);
    updateShowName();
    if (death == kBursts || death == kDissolves) setDeathAnim(death);
}

void UnitSprite::setDeathAnim(int kind) {
    // The flash takes the place of the body, so its z-order of 0 below the figure's doesn't
    // matter.
    figure_->setVisible(false);
    if (kind == kBursts) return addFlash("v2q/effect/effect_001003/output/effect.xml.bin", "001003", 0);
    addFlash("v2q/effect/effect_001004/output/effect.xml.bin", "001004", 0);
}

// ---- Transformations ----

void UnitSprite::changeAvatar(u16 model) {
    // Made first, while getDirection still answers for the figure that is being replaced, so that
    // the new shape looks the same way.
    MonsterSprite* const shape = MonsterSprite::initMonsterSprite(getDirection());
    // An earlier shape is taken off, but the unit's own figure only gets hidden: it stays a child
    // and is shown again by removeAvatar.
    if (isTransformed()) figure_->removeFromParent();
    ownFigure_->setVisible(false);
    figure_ = shape;
    askedModel_ = model;
    addChild(shape, kFigureZOrder, unit_tag::kFigure);
    shape->setShow(model, /*pinned=*/true, 100);
}

void UnitSprite::removeAvatar(u16 model) {
    // Only the number worn at present counts. If 7 was replaced by 9, the end of 7 changes nothing
    // and 9 stays.
    if (!wears(model)) return;
    // This must precede the swap: afterwards getDirection would read the own figure, which still
    // has the facing from before the transformation.
    ownFigure_->changeDir(getDirection());
    figure_->removeFromParent();
    figure_ = ownFigure_;
    figure_->setVisible(true);
    forceWait();  // whatever it did when it was hidden is long over
}

// ---- Effects ----

void UnitSprite::playEffectSound(u32 id) const {
    GameSoundSystem::getInstance()->playSkillEffect3D(getUnitId(), static_cast<int>(id));
}

void UnitSprite::addFlash(const char* path, const char* animation, int zOrder) {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill(getDirection());
    flash->setShowByPath(path, animation);
    addChild(flash, zOrder);
}

void UnitSprite::setLvUpEffect() {
    addFlash("v2q/effect/level_up_effect/output/level_up_effect.xml", "level_up_effect", kFlashZOrder);
}

void UnitSprite::setRankUpEffect() { addFlash("uieffect/zhuanzhi/zhuanzhichenggong.xml", "renwu", kFlashZOrder); }

void UnitSprite::leaveAfterImage(const KXPoint& at, float alpha) {
    if (!world()) return;
    IncidentalImage* const image = IncidentalImage::initIncidentalImage(figure_.get(), alpha);
    image->setPosition(at);
    world()->addSp(image, /*listed=*/false, kUnitLayer);
}

void UnitSprite::createIncidentalImage(const KXPoint& from, const KXPoint& to) {
    constexpr float kSpacing = 21;
    const KXPoint way = to - from;
    // One image is due for every 21 pixels. Below 42 pixels the count is 0 or 1 and the loop
    // doesn't run, so the division by count never meets 0.
    const float count = std::floor(UtilTool::caculateDistanceWithPoint(way) / kSpacing);
    for (int index = 1; index < static_cast<int>(count); ++index) {
        const auto place = static_cast<float>(index);
        // Images fade with their distance from the end. For 210 pixels the count is 10: place 9
        // gets 0.7, place 3 gets 0.1, and places 1 and 2 are left out.
        const float alpha = 0.8f - (count - place) * 0.1f;
        if (alpha > 0) leaveAfterImage({from.x + place * way.x / count, from.y + place * way.y / count}, alpha);
    }
}

void UnitSprite::showItemQuality(int quality, int special) {
    // Both marks go first, so a unit never carries an old one beside the new, and none is left
    // when the map or the quality calls for no mark.
    removeChildByTag(unit_tag::kQuality);
    removeChildByTag(unit_tag::kSpecialQuality);
    if (store().mapSubKind == map_sub_kind::kBigWorld) return;
    const bool titled = getChildByTag(unit_tag::kTitle) != nullptr;
    const auto mark = [&](int tag, int number, float overTitle) {
        const std::string path = kxStringFormat("pelkui/res/picture/mijing/itemquality_{0%d}.png", number);
        // With a title overhead the mark moves up from -220 to -240 or -245, to stay clear of it.
        unit_label::showPicture(*this, tag, path, 1, titled ? overTitle : -220);
    };
    if (special != 0) return mark(unit_tag::kSpecialQuality, 10, -240);
    if (quality > 3) mark(unit_tag::kQuality, quality, -245);
}
