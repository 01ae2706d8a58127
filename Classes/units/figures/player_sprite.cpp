/*
 * Draws a player as a stack of sheet nodes that show the same row and frame. The body layer, also
 * held as master_, leads: play and changeDir choose its row, doing moves it on, and setFrame hands
 * row and frame to the other layers, so it has to follow a change of the leader or a newly loaded
 * sheet. Equipment passes through changeEquip, which stores the item, loads what can be seen and
 * tells equipListeners_. The weapon type decides both the plain clothes and the rows, and must be
 * set before either is chosen.
 */
#include "Classes/units/figures/player_sprite.h"

#include <algorithm>

#include "Classes/app/main_controller.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/units/figures/change_equip_listener.h"
#include "Classes/units/figures/sheet_name.h"
#include "Classes/units/figures/yq_particle_manage.h"
#include "kxtek/base/strings.h"
#include "kxtek/scene/map_sprite.h"
#include "kxtek/ui/each_listener.h"

namespace {

// Indexed by the action's number, 0 to 24. Each row number is the view from behind, and the one
// after it is the view from the front. Entries 16, 20 and 21 share row 33 for weapon types 0 and
// 1, so a row alone doesn't tell the action.
constexpr struct {
    u8 rows[3];  // the first of two, for weapon types 0 and 1, for 2, for 3
    s8 next;     // what follows when the row has ended
    bool canStop = true;
} kActions[] = {
    {{1, 1, 1}, kLoop},
    {{3, 3, 3}, kLoop},
    {{5, 73, 5}, kLoop},
    {{7, 75, 7}, kLoop},
    {{9, 9, 9}, PlayerSprite::kWait},
    {{11, 11, 11}, PlayerSprite::kWait},
    {{13, 13, 13}, PlayerSprite::kWait},
    {{15, 15, 15}, kLoop, false},
    {{17, 17, 17}, kLoop, false},
    {{19, 19, 19}, kStay},
    {{21, 43, 57}, PlayerSprite::kAttackWait, false},
    {{23, 45, 59}, PlayerSprite::kAttackWait, false},
    {{25, 25, 25}, kLoop},
    {{27, 27, 27}, kLoop},
    {{29, 29, 29}, kLoop},
    {{31, 47, 61}, PlayerSprite::kAttackWait, false},
    {{33, 49, 63}, PlayerSprite::kAttackWait, false},
    {{35, 51, 65}, PlayerSprite::kAttackWait, false},
    {{37, 53, 67}, PlayerSprite::kAttackWait, false},
    {{39, 55, 69}, PlayerSprite::kAttackWait, false},
    {{33, 33, 33}, kLoop},
    {{33, 33, 33}, kLoop},
    {{41, 41, 41}, PlayerSprite::kWait},
    {{71, 79, 71}, kLoop},
    {{77, 77, 77}, kLoop},
};

// rowOf and nextAction index the table unchecked and rely on play having asked this first.
bool isAction(int action) { return action >= 0 && action < static_cast<int>(std::size(kActions)); }

/// Of two rows the first shows the figure from behind, looking right, the second from the front.
int rowFrom(int first, int facing) {
    // First row 21 gives 21, -21, -22 and 22 for facings 0 to 3. The facing is used as an index,
    // so it must lie in that range.
    constexpr int kFacings[][2] = {{0, 1}, {0, -1}, {1, -1}, {1, 1}};
    return (first + kFacings[facing][0]) * kFacings[facing][1];
}

/// What lies over what, from behind and from the front.
constexpr int kLayerOrder[][2] = {
    {200, 300}, {101, 201}, {300, 400}, {400, 500}, {600, 700}, {500, 600},
    {700, 800}, {807, 107}, {900, 900}, {900, 900}, {900, 900},
};

/// Can be exchanged, but not taken off.
bool isAlwaysWorn(int slot) { return slot == 3 || slot == PlayerSprite::kClothes || slot == 5 || slot == 18; }

}  // namespace

// ---- Making it ----

PlayerSprite::PlayerSprite(u8 gender) {
    setGender(gender);
    // A view from the front, which fits the front column of kLayerOrder that the layers get below.
    facing_ = 2;
    KXNode* const holder = KXNode::node();
    addChild(holder, 50, 2);
    for (int i = 0; i < kLayers; ++i) {
        // Only the body reports its loads, as it is the one that leads the action.
        layers_[i] = FrameEffectNode::spriteWithNULL(i == kBody ? this : nullptr);
        holder->addChild(layers_[i].get(), kLayerOrder[i][1], i);
    }
    master_ = layers_[kBody];
    // Needs the weapon layer, which becomes the parent of the effect. setFrame uses the effect
    // without a null check.
    addWeaponEffect();
}

PlayerSprite* PlayerSprite::initPlayerSprite(u8 gender) { return engine::autoreleased(new PlayerSprite(gender)); }

// The node doesn't own its listener; if someone else still holds the node, it would be left with a
// pointer to a destroyed figure.
PlayerSprite::~PlayerSprite() { master_->setLoadListener(nullptr); }

// ---- Equipment ----

u32 PlayerSprite::getDefaultClothesIndex() const {
    // Plain clothes are 1, 101 for weapon type 2 and 201 for type 3; other types get 1 as well.
    if (weaponType_ == 2) return 101;
    return weaponType_ == 3 ? 201 : 1;
}

u32 PlayerSprite::defaultItem(int slot) const {
    if (slot == kClothes) return getDefaultClothesIndex();
    return slot == 3 || slot == 5 ? 1 : 0;
}

void PlayerSprite::setDefaultEquip() {
    // Only fills the array; no sheet is loaded and no listener is told.
    for (int slot = 0; slot < static_cast<int>(equipment_.size()); ++slot) equipment_[slot] = defaultItem(slot);
}

void PlayerSprite::dress(int weaponType, bool showFashion, std::span<const u32> items) {
    // Type and fashion flag come first, because setEquipArray picks the default clothes by the one
    // and the visible clothes by the other.
    weaponType_ = weaponType;
    showFashion_ = showFashion;
    setWeaponEffect();
    setEquipArray(items);
}

void PlayerSprite::setEquipArray(std::span<const u32> items) {
    Equipment given{};  // a copy: the items may be this figure's own
    // A short list leaves the remaining slots at 0, and a long one is cut off.
    std::copy_n(items.begin(), std::min(items.size(), given.size()), given.begin());
    for (int slot = 0; slot < static_cast<int>(given.size()); ++slot)
        equipment_[slot] = given[slot] ? given[slot] : defaultItem(slot);
    // Runs only once the whole outfit is stored. In a single loop the clothes might be loaded
    // before the fashion that covers them is known.
    for (int slot = 0; slot < static_cast<int>(given.size()); ++slot) changeEquip(slot, given[slot]);
}

void PlayerSprite::setFashion(std::span<const u32> items) {
    // Changes the stored items only; resetEquip or refreshEquip brings them onto the figure. A 0
    // empties a slot, except for those that are always worn.
    for (int slot = 0; slot < static_cast<int>(std::min(items.size(), equipment_.size())); ++slot)
        if (!isAlwaysWorn(slot)) equipment_[slot] = items[slot];
}

void PlayerSprite::resetEquip() {
    for (int slot = 0; slot < static_cast<int>(equipment_.size()); ++slot) changeEquip(slot, equipment_[slot]);
}

void PlayerSprite::refreshEquip() {
    // Passes the figure's own array, which setEquipArray overwrites while it works; hence the copy
    // it makes. Unlike resetEquip this also puts defaults into empty slots.
    setEquipArray(equipment_);
    setAction(action_);
}

void PlayerSprite::reset() {
    setDefaultEquip();
    for (const int slot : {15, 16, 13}) changeEquip(slot, equipment_[slot]);
    setAction(action_);
    // setAction does nothing more when the row is right already, so the order of the layers and
    // their frame are brought up to date here in any case.
    resetZorder();
    setFrame();
}

/// With the quality turned down, other players go without fashion.
bool PlayerSprite::isReduced() const { return !getIsUser() && GameSetData::getInstance()->getFrameQuality() > 1; }

void PlayerSprite::changeEquip(int slot, u32 item) {
    if (slot < 0 || slot >= static_cast<int>(equipment_.size())) return;
    // A 0 for a slot that is always worn leaves the stored item as it was.
    if (item || !isAlwaysWorn(slot)) equipment_[slot] = item;
    // The item is stored by now, but the figure shows plain clothes or no back instead, and the
    // listeners hear nothing. Taking an item off goes the usual way below.
    if (slot > 12 && item && isReduced()) {
        if (slot == kFashionClothes) addClothes(getDefaultClothesIndex(), /*pinned=*/false);
        if (slot == kFashionBack) addRoleBack(0);
        return;
    }
    // Worked out after the item was stored, so putting fashion on or off counts at once.
    const bool inFashion = showFashion_ && equipment_[kFashionClothes] != 0;
    if (slot == kWeapon) addWeapon(static_cast<u16>(item));
    // Clothes under visible fashion are stored but not loaded.
    if (slot == kClothes && !inFashion) addClothes(item ? item : getDefaultClothesIndex(), /*pinned=*/false);
    // When fashion comes off, the stored clothes reappear.
    if (slot == kFashionClothes && showFashion_) addClothes(item ? item : equipment_[kClothes], /*pinned=*/false);
    if (slot == kFashionBack) addRoleBack(showFashion_ ? item : 0);
    eachListener(equipListeners_, [=](ChangeEquipListener* listener) { listener->changeEquip(slot, item); });
}

void PlayerSprite::setShowFashion(bool on) {
    showFashion_ = on;
    // The listeners need the new flag before resetEquip sends them the items slot by slot.
    eachListener(equipListeners_, [=](ChangeEquipListener* listener) { listener->setIsShowFashion(on); });
    resetEquip();
}

void PlayerSprite::setWeaponType(int type) {
    // std::exchange stores the new type and returns the old one, so the calls below already work
    // with the new type.
    const bool isAnother = std::exchange(weaponType_, type) != type;
    setWeaponEffect();
    // Another type replaces the worn clothes with its plain ones. With the type unchanged this
    // happens only while the body has no sheet.
    if (isAnother || !isLoaded(kBody)) changeEquip(kClothes, getDefaultClothesIndex());
    play(action_);  // each type moves in its own way
    eachListener(equipListeners_, [=](ChangeEquipListener* listener) { listener->setWeaponType(type); });
}

void PlayerSprite::changeToLowResEquip(bool on) {
    if (on == lowResEquip_) return;
    lowResEquip_ = on;
    // equipment_ kept the real items all along, so the full look can be restored from it.
    if (!on) return setEquipArray(equipment_);
    addClothes(getDefaultClothesIndex(), /*pinned=*/false);
    addRoleBack(0);
}

// ---- Sheets ----

std::string PlayerSprite::getEquipFile() const { return "v2q/avatar/item_%s/output/item.xml.bin"; }

void PlayerSprite::load(Layer which, u32 file, u32 name, bool pinned, float level) {
    // The file's number fills the gap in the path, while the second number names the sprite inside
    // that file. getEquipFile is virtual, so a derived figure can use another folder.
    layer(which).loadAnimation(stringReplace(getEquipFile(), "%s", sheetName(file)), sheetName(name), pinned, level);
}

void PlayerSprite::addClothes(u32 item, bool pinned) {
    const u32 plain = getDefaultClothesIndex();
    if (item == 0) item = plain;
    // For gender 1 and item 1 the file is 101001, the body's sprite 1001 and the second body's
    // 101001. For gender 0 the file is 1001, with the same two sprites.
    const u32 file = gender_ * 100000 + item + 1000;
    // Level 100 protects the textures of the user's own figure; at 85 those of others may go while
    // nobody draws them.
    const float level = getIsUser() ? 100 : 85;
    load(kBody, file, item + 1000, pinned, level);
    load(kSecondBody, file, item + 101000, pinned, level);
    // Calls itself once at most, since the plain number no longer passes the test.
    if (!isLoaded(kBody) && item != plain) return addClothes(plain, pinned);  // of a pack that isn't here yet
    setFrame();
}

void PlayerSprite::addWeapon(u16 item) {
    // The load below may call loadExt, which sets this again through addShield. That happens
    // before load returns, so the test further down can tell whether the new weapon brought a
    // shield.
    hasShield_ = false;
    if (item) {
        // Item 12 becomes sprite 4012, in file 4012 for gender 0 and 104012 for gender 1.
        const u16 number = static_cast<u16>(item + 4000);
        layer(kWeaponLayer).setLoadListener(this);  // the sheet may name a shield
        load(kWeaponLayer, gender_ * 100000 + number, number, /*pinned=*/false, 95);
        // Listens for the length of this load only, so the layer keeps no pointer to the figure.
        layer(kWeaponLayer).setLoadListener(nullptr);
    } else {
        layer(kWeaponLayer).removeAnim();
    }
    // Without this the shield of the former weapon would stay.
    if (!hasShield_) addShield(0);
    setFrame();
}

void PlayerSprite::addShield(u16 item) {
    hasShield_ = item != 0;
    if (!item) return layer(kShieldLayer).removeAnim();
    // Here the gender goes into the sprite's name and not into the file: item 5 of gender 1 is
    // sprite 100005 in file 5.
    load(kShieldLayer, item, item + gender_ * 100000, /*pinned=*/false, 95);
    setFrame();
}

void PlayerSprite::addRoleBack(u32 item) {
    if (!item) return layer(kBackLayer).removeAnim();
    // Item 3 of gender 1 is sprite 207003 in file 7003; both genders share the file.
    load(kBackLayer, item + 7000, item + 7000 + gender_ * 200000, /*pinned=*/false, 85);
    setFrame();
}

void PlayerSprite::loadResutl(bool success, int) {
    // A new sheet may not be on the row of the current action yet; play compares the two and sets
    // it if needed.
    if (success) setAction(action_);
}

void PlayerSprite::loadExt(const std::string& key, const std::string& value) {
    if (key == "shield") addShield(static_cast<u16>(stringToInt(value)));
}

void PlayerSprite::addWeaponEffect() {
    if (!weaponEffect_) {
        weaponEffect_ = FrameEffectNode::spriteWithNULL(nullptr);
        // Hidden until setFrame gives it a row during a blow.
        weaponEffect_->setCanVisible(false);
        layer(kWeaponLayer).addChild(weaponEffect_.get(), 0, 100);
    }
    setWeaponEffect();
}

void PlayerSprite::setWeaponEffect() {
    // Types other than 1 to 3 have no effect sheet, so the former one is taken away.
    if (weaponType_ < 1 || weaponType_ > 3) return weaponEffect_->removeAnim();
    const std::string file = "v2q/weaponeffect/effect_" + std::to_string(weaponType_) + "/output/effect.xml.bin";
    weaponEffect_->loadAnimation(file, "attack", /*pinned=*/true, 100);
}

// A number beyond the last layer counts as not loaded, so callers need no check of their own.
bool PlayerSprite::isLoaded(u32 which) const { return which < layers_.size() && layers_[which]->isLoadFinish(); }

bool PlayerSprite::isEquipReady() const { return isLoaded(kBody); }

bool PlayerSprite::checkEquipIsLoadFinish() const {
    // The item stays stored even when the figure goes without it, and waiting for its sheet would
    // then never end.
    const bool showsBack = equipment_[kFashionBack] != 0 && !lowResEquip_ && !isReduced();
    return isEquipReady() && (equipment_[kWeapon] == 0 || isLoaded(kWeaponLayer)) &&
           (!showsBack || isLoaded(kBackLayer));
}

void PlayerSprite::changeHorse(u16 horse, s16 offset) {
    setHorse(lowResHorse_ ? u16{0} : horse);
    horseOffset_ = lowResHorse_ ? s16{0} : offset;
}

void PlayerSprite::setHorse(u16 horse) {
    horse_ = horse;
    hasHorse_ = horse != 0;
}

void PlayerSprite::setHorseData(u16 horse, s16 offset) {
    // Unlike setHorse this leaves hasHorse_ off even when the number isn't 0.
    horse_ = horse;
    horseOffset_ = offset;
    hasHorse_ = false;
}

void PlayerSprite::changeToLowResHorse(bool on) {
    lowResHorse_ = on;
    changeHorse(horse_, horseOffset_);
}

void PlayerSprite::showAll() {
    // Turns on one of two flags; a layer whose sheet lacks the current row can still be hidden by
    // the other.
    for (const auto& shown : layers_) shown->setNeedVisible(true);
}

void PlayerSprite::setAlpha(float alpha) {
    for (const auto& shown : layers_) shown->setAlpha(alpha);
}

void PlayerSprite::setColor(float r, float g, float b, float a) {
    for (const auto& shown : layers_) shown->setColor(r, g, b, a);
}

void PlayerSprite::resetZorder() {
    // Has to run again when the figure turns: entry 7 lies lowest from the front, at 107, but from
    // behind it is at 807, above everything except the entries at 900.
    for (int i = 0; i < kLayers; ++i) layers_[i]->setZOrder(kLayerOrder[i][facing_ < 2 ? 0 : 1]);
}

// ---- Particle effects ----

YQParticleManage& PlayerSprite::particles() {
    // Made on first use and dropped again by dropParticlesIfEmpty, so don't keep the reference
    // beyond such a call.
    if (!particles_) particles_ = std::make_unique<YQParticleManage>(this, &layer(kWeaponLayer));
    return *particles_;
}

void PlayerSprite::dropParticlesIfEmpty() {
    if (particles_ && particles_->isEmpty()) particles_ = nullptr;
}

void PlayerSprite::createParticleEffect(int effect, int slot) {
    particles().createParticleEffect(effect, slot);
    dropParticlesIfEmpty();
    eachListener(equipListeners_, [=](ChangeEquipListener* l) { l->createParticleEffect(effect, slot); });
}

void PlayerSprite::removeParticleEffect(int effect, int slot) {
    // Without a manager there is nothing to remove, and the listeners aren't told either.
    if (!particles_) return;
    // Effect 0 stands for all effects, and the slot is then ignored.
    if (effect == 0) {
        particles_->removeAllEffect();
    } else {
        particles_->removeParticleEffect(effect, slot);
    }
    dropParticlesIfEmpty();
    eachListener(equipListeners_, [=](ChangeEquipListener* l) { l->removeParticleEffect(effect, slot); });
}

void PlayerSprite::createParticleEffectByArray(int count, const int* effects, const int* slots) {
    for (int i = 0; i < count; ++i) particles().createParticleEffect(effects[i], slots[i]);
    // Waits for the end of the loop, so the manager isn't dropped and made again between two
    // effects. Both arrays need at least `count` entries.
    dropParticlesIfEmpty();
}

// ---- Playing ----

int PlayerSprite::rowOf(int action, int facing) const {
    // With rows 21, 43 and 57, weapon type 2 and facing 3 give 43 + 1 = 44. Types other than 2 and
    // 3 use the first column.
    const int column = weaponType_ == 2 ? 1 : weaponType_ == 3 ? 2 : 0;
    const int row = rowFrom(kActions[action].rows[column], facing);
    // Waiting is drawn looking left when it is seen from behind.
    return action == kWait && facing < 2 ? -row : row;
}

void PlayerSprite::setAction(int action) {
    const UserData* const player = MainController::userData;
    // In a dungeon the figure stands and walks ready for battle. There may be no user data, and
    // then the action stays as it was given.
    if (player && player->mapKind == map_kind::kDungeon) {
        if (action == kWait) action = kAttackWait;
        if (action == kWalk) action = kAttackWalk;
    }
    // An order to wait doesn't make a seated figure stand up; another action does. This comes
    // after the dungeon rule, so both kinds of waiting are tested.
    if (action_ == kSit && (action == kWait || action == kAttackWait)) return;
    play(action);
}

void PlayerSprite::play(int action) {
    if (!isAction(action)) return;
    const int row = rowOf(action, facing_);
    // Both tests are needed: two actions can share a row, and one action can need another row
    // after a change of weapon type or sheet.
    if (action != action_ || master_->getCurrentAction() != row) {
        master_->setAction(row, /*restart=*/true);
        setFrame();
    }
    action_ = action;
}

void PlayerSprite::changeDir(int facing) {
    if (facing == facing_ || facing < 0 || facing > 3) return;
    facing_ = facing;
    // Keeps the frame's number, so turning doesn't start a step or a blow over.
    master_->setAction(rowOf(action_, facing), /*restart=*/false);
    setFrame();
    resetZorder();
}

void PlayerSprite::setFrame() {
    const int row = master_->getCurrentAction();
    const int frame = master_->getCurentFrame();
    // A follower whose sheet lacks the row is hidden by the call, so no layer stays behind in an
    // old pose.
    for (const auto& follower : layers_)
        if (follower != master_) follower->setActionAndFrame(row, frame);
    if (particles_) particles_->updateFrame(master_->getCurrentAnimate(), frame, master_->getNodeScaleX());

    // Hidden first, so the effect disappears once neither blow is playing. Its sheet has rows 1
    // and 2 for kAttack, 3 and 4 for kSecondAttack; the latter with facing 2 gives -4.
    weaponEffect_->setCanVisible(false);
    if (action_ == kAttack || action_ == kSecondAttack)
        weaponEffect_->setActionAndFrame(rowFrom(action_ == kAttack ? 1 : 3, facing_), frame);
}

void PlayerSprite::doing(float dt) {
    const engine::Ref<PlayerSprite> self(this);  // the listener may drop it
    // Counts how long the user's own figure has been waiting; another action, kAttackWait
    // included, sets it back to 0.
    if (UserData* const player = MainController::userData; player && getIsUser())
        player->activityNoticeTimer = action_ == kWait ? player->activityNoticeTimer + dt : 0;
    // Told before the frame moves on, so an event belongs to the frame now shown. The listener may
    // change the action, and the lines below then work with the new one.
    tellOfFrame();
    if (!master_->isEnd()) {
        master_->changeToNextFrame();
    } else {
        nextAction();  // at once without a sheet: else a blow would never end
    }
    setFrame();
}

void PlayerSprite::tellOfFrame() {
    const int frame = master_->getCurentFrame();
    const auto tell = [this](PlayerSpriteListner::Event event) {
        // Fetched anew for each event, since an earlier one may have removed the listener.
        if (PlayerSpriteListner* const listener = getPlayerSpriteListner()) listener->spriteActionEventCall(event);
    };
    if (isMoveAction()) {
        // The frames on which a foot comes down: 5 and 10 for gender 0; for the other 0 and 6 when
        // walking, 0 and 5 in other moves.
        const int left = gender_ == 0 ? 5 : 0;
        const int right = gender_ == 0 ? 10 : action_ == kWalk ? 6 : 5;
        if (frame == left || frame == right) tell(PlayerSpriteListner::kFootstep);
        return;
    }
    if (action_ != kAttack && action_ != kSecondAttack) return;
    if (frame == 6 && getPlayerSpriteListner()) getPlayerSpriteListner()->flySkillBegin();
    // Three frames report the hit, so a listener can hear of the same blow more than once.
    if (action_ == kAttack && frame >= 4 && frame <= 6) tell(PlayerSpriteListner::kHit);
    if (action_ == kSecondAttack && frame == 5) tell(PlayerSpriteListner::kSecondHit);
}

void PlayerSprite::nextAction() {
    // Kept because setAction below changes action_.
    const int ended = action_;
    const int next = kActions[ended].next;
    if (next == kStay) return;
    // play would find action and row unchanged and leave the last frame standing.
    if (next == kLoop) return master_->setCurrentFrame(0);
    setAction(next);
    PlayerSpriteListner* const listener = getPlayerSpriteListner();
    // Told last, so an action the listener starts in reply isn't overwritten by the one that
    // follows.
    if (listener && ended == kAttack) listener->spriteActionEventCall(PlayerSpriteListner::kAttackEnded);
}

// ---- Commands ----

void PlayerSprite::setWalk() {
    // Waiting gives way at once; other actions have to reach their last frame first.
    if (action_ == kWait || action_ == kAttackWait || master_->isEnd()) setAction(kWalk);
}

void PlayerSprite::setBattle(bool on) {
    // Turning battle off does nothing here; battleToWait is the way back.
    if (on && action_ == kWait) setAttackWait();
}

void PlayerSprite::battleToWait() {
    if (action_ == kAttackWait) toWait();
}

u32 PlayerSprite::setSkillFireAction(u8 kind, u32 skill) {
    constexpr u32 kSecondFormSkill = 2012;
    int action = kAttack;
    // Kinds 1 to 5 take the actions from kSkill on: kind 3 gives kSkill + 2. Other kinds stay with
    // the plain blow.
    if (kind >= 1 && kind <= 5) action = kSkill + kind - 1;
    // Only other players show the second blow for this skill; the user's own figure keeps the
    // first.
    if (kind == 0 && skill == kSecondFormSkill && !getIsUser()) action = kSecondAttack;
    setAction(action);
    return getDefaultSoundFromAction(static_cast<u32>(action));
}

void PlayerSprite::setDeath() {
    toDead();
    // Skips the fall and shows the end of the row: with 8 frames that is frame 7. Only the leader
    // is moved, so setFrame must follow.
    master_->setCurrentFrame(master_->getMaxFrame() - 1);
    setFrame();
}

void PlayerSprite::reborn() {
    // Written directly, because setAction ignores an order to wait while the figure sits.
    action_ = kWait;
    setAction(kWait);
}

// The upper limit keeps out actions 22 to 24, which stand behind the blows in kActions.
bool PlayerSprite::isFireAction() const { return action_ >= kAttack && action_ <= 21; }

bool PlayerSprite::canStopAction() const { return kActions[action_].canStop; }

// ---- Copies ----

void PlayerSprite::becomeLike(const PlayerSprite& other) {
    // Clothes and weapon type come before the action, since the type decides its row.
    dress(other.weaponType_, other.showFashion_, other.equipment_);
    changeDir(other.facing_);
    // Goes past setAction, whose rules for dungeons and sitting could change the copied pose.
    play(other.action_);
    // play begins a new row at its first frame, so the frame can only be copied after it.
    master_->setCurrentFrame(other.master_->getCurentFrame());
    setFrame();
}

SpriteBase* PlayerSprite::copySpriteSelf() {
    // becomeLike doesn't carry the gender, and the sheet numbers depend on it, so it is given
    // here.
    PlayerSprite* const copy = initPlayerSprite(gender_);
    copy->becomeLike(*this);
    return copy;
}
