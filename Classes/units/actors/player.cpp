/*
 * Ties a map unit to the layered figure that draws him. Clothing calls pass straight to avatar_,
 * while stances, blows and death go to whatever getRoleShow() returns. A flight or a fall runs as
 * an action on the unit itself: runCurve() starts it, and its last step calls the landing
 * callback, which goes through land(). Whatever stops that action also loses the callback, so it
 * must clean up as reborn() does.
 */
#include "Classes/units/actors/player.h"

#include <cmath>

#include "Classes/combat/skill_element.h"
#include "Classes/device/game_sound_system.h"
#include "Classes/map/game_map.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/running.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/player_sprite.h"
#include "Classes/units/figures/yq_particle_manage.h"
#include "Classes/units/surroundings.h"
#include "Classes/units/unit_tags.h"
#include "Classes/world/yq_event_manager.h"
#include "engine/nodes/sprite.h"
#include "engine/run/action.h"
#include "kxtek/graphics/util_tool.h"

namespace {

constexpr s16 kPlayerSpeed = 180;
constexpr u32 kFirstFormSkill = 2010;  // the plain attack's first blow

// The figure's actions in the air.
constexpr int kFlies = 7;
constexpr int kDrops = 8;
constexpr float kFlightSpeed = 350;
constexpr const char* kLandingEffect = "v2q/effect/zhujue_luoxia/output/effect.xml.bin";
constexpr const char* kLandingAnimation = "zhujue_luoxia";
constexpr int kLandingZOrder = 101;
constexpr int kLandingSound = 215;

}  // namespace

// The base class is built first, so getRoleShow() already returns the figure made here and the
// cast holds. avatar_ is const and points to that figure for good.
Player::Player() : UnitSprite(PlayerSprite::initPlayerSprite(0)), avatar_(static_cast<PlayerSprite*>(getRoleShow())) {
    moveData.setSpeed(kPlayerSpeed);
}

// Defined here because the header only declares engine::Sprite, which backMask_ refers to.
Player::~Player() = default;

// The pool holds the result, so the caller has to add it to a parent or keep a reference before
// the pool lets go.
Player* Player::initPlayer() {
    Player* const player = engine::autoreleased(new Player);
    player->init();
    return player;
}

bool Player::init() {
    // Around his feet at the origin: 30 to either side, from 90 above to 19 below, as y grows
    // downwards.
    setRect({-30, -90, 60, 109});
    addShadow();
    setUnitTouch(/*canTouch=*/true, 0);
    return true;
}

// Hiding the avatar elsewhere lasts only until the next visit, unless he is dead or transformed.
// The flag is set before the base class draws, so it counts in the same frame.
void Player::visit() {
    if (!getDead() && !isTransformed()) avatar_->setVisible(true);
    UnitSprite::visit();
}

// ---- What he wears ----

void Player::setGender(u8 gender) {
    gender_ = gender;
    avatar_->setGender(gender);
}

// The list is read after the defaults are in, so the last step applies the default clothes again,
// not the old ones.
void Player::reset() {
    setDefaultEquip();
    resetZorder();
    setEquipArray(getEquipArray());
}

void Player::dress(int weaponType, bool showFashion, std::span<const u32> items) {
    avatar_->dress(weaponType, showFashion, items);
}

// The span is a view that owns nothing: don't keep it across a change of clothes.
std::span<const u32> Player::getEquipArray() const { return avatar_->getEquipArray(); }
void Player::setEquipArray(std::span<const u32> items) { avatar_->setEquipArray(items); }
void Player::changeEquip(int slot, u32 item) { avatar_->changeEquip(slot, item); }
void Player::setDefaultEquip() { avatar_->setDefaultEquip(); }
void Player::setFashion(std::span<const u32> items) { avatar_->setFashion(items); }
void Player::refreshEquip() { avatar_->refreshEquip(); }
s16 Player::getWeaponType() const { return static_cast<s16>(avatar_->getWeaponType()); }
void Player::setWeaponType(s16 type) { avatar_->setWeaponType(type); }
void Player::addClothes(u32 item, bool pinned) { avatar_->addClothes(item, pinned); }
void Player::addWeapon(u16 item) { avatar_->addWeapon(item); }
void Player::addRoleBack(u32 item) { avatar_->addRoleBack(item); }
void Player::addShield(u16 item) { avatar_->addShield(item); }
void Player::addWeaponEffect() { avatar_->addWeaponEffect(); }
void Player::changeToLowResEquip(bool on) { avatar_->changeToLowResEquip(on); }
void Player::changeToLowResHorse(bool on) { avatar_->changeToLowResHorse(on); }
void Player::showAll() { avatar_->showAll(); }
bool Player::isLoaded(u32 layer) const { return avatar_->isLoaded(layer); }

// Only stores the values. The labels move when showLabels() next runs.
void Player::setHorseData(u16 horse, s16 offset) {
    horse_ = horse;
    horseOffset_ = offset;
}

void Player::createParticleEffect(int effect, int slot) { avatar_->createParticleEffect(effect, slot); }
void Player::removeParticleEffect(int effect, int slot) { avatar_->removeParticleEffect(effect, slot); }
YQParticleManage* Player::getParticleManage() const { return avatar_->getParticleManager(); }

void Player::createParticleEffectByArray(int count, const int* effects, const int* slots) {
    avatar_->createParticleEffectByArray(count, effects, slots);
}

// Both vectors are sized first because saveEffectId() writes through bare pointers: three effects
// need three places in each. Without a manager both come back empty, whatever they held before.
void Player::saveParticleEffects(std::vector<int>& ids, std::vector<int>& places) const {
    const YQParticleManage* const particles = getParticleManage();
    const auto count = static_cast<std::size_t>(particles ? particles->getEffectNum() : 0);
    ids.resize(count);
    places.resize(count);
    if (particles) particles->saveEffectId(ids.data(), places.data());
}

// ---- What he does ----

void Player::changeToSitting() {
    if (getDead()) return;
    getRoleShow()->setSitting();
    sitting_ = true;
}

void Player::changeToWatting() {
    getRoleShow()->setWatting();
    sitting_ = false;
}

// The queue waits until changeToWatting() or toDeath() clears sitting_.
void Player::actProcess() {
    if (!sitting_) UnitSprite::actProcess();
}

// 25 tenths become 2.5 for the channel. Zero or less returns early and leaves a running channel as
// it is.
void Player::useItem(float tenths) {
    if (tenths <= 0) return;
    getRoleShow()->toCharger();
    resetChannelTime(tenths / 10);
}

// Only the figure jumps, so the unit keeps its place on the map. The second jump has no height and
// just holds him at the origin for another 1.5 seconds.
void Player::jumpjump() {
    getRoleShow()->runAction(engine::sequence({engine::jumpTo(1.5f, {}, -70, 1), engine::jumpTo(1.5f, {}, 0, 1)}));
}

// ---- Flying and falling ----

void Player::playerFlyAction(const KXPoint& from, const KXPoint& to) {
    constexpr float kLeastRise = 100;
    constexpr float kRiseOfLevelFlights = 350;
    const float top = std::min(from.y, to.y);
    // Nearly level flights get a fixed rise, or their curve would be almost flat. From y 1000 to
    // 950 the rise is 350 and the bend lies at 950 - 175 = 775; from 1000 to 600 the rise is 400
    // and the bend lies at 400.
    const float rise = std::abs(from.y - to.y) < kLeastRise ? kRiseOfLevelFlights : std::abs(from.y - to.y);
    runCurve(from, {(from.x + to.x) / 2, top - rise / 2}, to, &Player::callbackPlayerFlyAction);
    if (!isTransformed()) avatar_->setAction(store().mapKind == map_kind::kDungeon ? kDrops : kFlies);
    if (isLocalHero) store().flyActionActive = true;  // unless he is sent elsewhere before he lands
}

void Player::playerDropAction(const KXPoint& from, const KXPoint& to) {
    // The bend is the midpoint, so the curve is a straight line.
    runCurve(from, {(from.x + to.x) / 2, (from.y + to.y) / 2}, to, &Player::callbackPlayerDropAction);
    if (!isTransformed()) avatar_->setAction(kDrops);
}

void Player::runCurve(const KXPoint& from, const KXPoint& bend, const KXPoint& to, void (Player::*landed)()) {
    showShadow(false);
    setZOrder(static_cast<int>(std::max(from.y, to.y)));  // over what stands on the way
    // The two legs stand in for the curve's length, and half of them is set against the speed: a
    // straight drop of 700 takes 700 / 2 / 350 = 1 second.
    const float legs =
        UtilTool::caculateDistanceWithPoint(bend - from) + UtilTool::caculateDistanceWithPoint(to - bend);
    // The callbacks are virtual, so the pointer reaches a subclass's override.
    runAction(engine::sequence({engine::bezierTo(legs / 2 / kFlightSpeed, {from, bend, to}),
                                engine::callFunction([this, landed] { (this->*landed)(); })}));
}

// Shared end of flights and drops. Setting flyNotify_ again means that silencing the notice holds
// for one landing only.
void Player::land() {
    if (GameMap* const map = surroundings::map()) map->setSpiritPosition(this, KXPoint(getPosition()));
    showShadow(true);
    if (!getDead()) getRoleShow()->stopFly();
    flyNotify_ = true;
}

void Player::callbackPlayerFlyAction() {
    // Has to come before land(), which sets flyNotify_ back to true.
    if (isLocalHero && flyNotify_) KXSenderHandler::noticeCompleteFly(flyPointId);
    inFlight = false;
    land();
    SkillElement* const dust = SkillElement::initSkillElement(getDirection(), this, world());
    dust->setShowWithPath(kLandingEffect, kLandingAnimation);
    addChild(dust, kLandingZOrder);
    GameSoundSystem::getInstance()->playUIEffect(kLandingSound);
}

void Player::callbackPlayerDropAction() {
    land();
    addFlash(kLandingEffect, kLandingAnimation, kLandingZOrder);
    YQEventManager& events = *YQEventManager::getEventManager();
    events.heroLanded = true;  // first: the script may drop him again
    events.excuteFunction("finishDrop", -1);
}

// ---- Fighting ----

void Player::toAttack() {
    cancelChannel();
    setBattle(true);
    // The first blow has an action of its own; other skills use the general one.
    if (getSkillNow() == kFirstFormSkill) return getRoleShow()->setAttackAction();
    getRoleShow()->setSkillFireAction(0, 0);
}

void Player::doSkill(const SkillDisplay& display, u32 skill, Unit* target) {
    // The stance comes first, so that it can't replace an action that the base class starts.
    if (display.castType == 0) preFire();
    UnitSprite::doSkill(display, skill, target);
}

void Player::preFire() {
    setBattle(true);
    setAttackWait();
}

void Player::toSkillFire(u8 kind) {
    setBattle(true);
    getRoleShow()->setSkillFireAction(kind, getSkillNow());
    showCastEffect(GameSetData::getInstance()->isVisibleOthersEffects());
    letGo();
}

bool Player::doNextAttack() {
    avatar_->setAction(PlayerSprite::kSecondAttack);
    return true;
}

// The end of the first blow leads to the second through doNextAttack(), which subclasses can
// override.
void Player::spriteActionEventCall(int event) {
    if (event == kAttackEnded) doNextAttack();
    if (event == kAfterImage) leaveAfterImage();
}

void Player::toDeath(Unit* killer) {
    // reborn() doesn't touch this flag, so leaving it set would block his queue in his next life.
    sitting_ = false;
    UnitSprite::toDeath(killer);
}

// stopAllActions() also drops a pending landing callback, so what that would have restored, such
// as inFlight, heroLanded and the shadow, is set by hand here.
void Player::reborn() {
    setDead(false);
    setBattle(false);
    stopAllActions();  // and with them a dash or a flight
    inFlight = false;
    if (isLocalHero) YQEventManager::getEventManager()->heroLanded = true;
    showShadow(true);
    setScale(1);
    getRoleShow()->setVisible(true);
    getRoleShow()->reborn();
    setShowName(GameSetData::getInstance()->isPlayerInfo());
}

void Player::removeAvatar(u16 model) {
    UnitSprite::removeAvatar(model);
    // The figure that comes back may still be standing, so death is applied to it again, without a
    // killer.
    if (getDead()) toDeath();
}
