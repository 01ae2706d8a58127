/*
 * Puts a figure into a panel, as itself or as a copy, and lets it step on its own schedule. A live
 * copy of a player registers with its source, whose changes arrive through the same calls that the
 * panel's owner can use. That tie must end before the panel dies, as the source keeps a bare
 * pointer to it. Fading and turning act on the shown figure alone.
 */
#include "Classes/units/figures/role_show.h"

#include <cmath>

#include "Classes/units/figures/player_show_sprite.h"

namespace {

constexpr float kFrameSeconds = 0.037f;  // seconds a frame
// A finger has to move farther than this, in the panel's local units, for one turn.
constexpr float kTurningDrag = 20;

}  // namespace

RoleShow* RoleShow::createRoleShowBySprite(SpriteBase* sprite, bool copy, int kind) {
    RoleShow* const show = engine::autoreleased(new RoleShow);
    show->initSprite(sprite, copy, kind);
    return show;
}

RoleShow::~RoleShow() { leaveSource(); }

void RoleShow::initSprite(SpriteBase* sprite, bool copy, int kind) {
    auto* const player = dynamic_cast<PlayerSprite*>(sprite);
    sprite_ = sprite;
    if (copy && player) {
        // Players get a figure of their own kind for panels, facing the front and waiting,
        // whatever the source is doing.
        sprite_ = PlayerShowSprite::copyPlayerSpriteToShow(*player);
        sprite_->changeDir(kFrontRight);
        sprite_->toWait();
        if (kind != Still) {
            // Holding a reference keeps the source alive until leaveSource() has taken the panel
            // off its list.
            source_ = player;
            player->registeredChangeEquipListener(this);
        }
    } else if (copy && sprite) {
        sprite_ = sprite->copySpriteSelf();
    }
    // Null if no figure was given or its kind can't be copied: the panel stays empty, and the
    // calls below do nothing.
    if (!sprite_) return;
    addChild(sprite_.get());
    sprite_->startDoingSchdu(kFrameSeconds);
}

void RoleShow::leaveSource() {
    // Clearing source_ makes a second call harmless: onExit() and the destructor both come here.
    if (source_) source_->cancellationChangeEquipListener(this);
    source_ = nullptr;
}

void RoleShow::onExit() {
    leaveSource();
    UIComponent::onExit();
}

void RoleShow::setContentSize(const engine::Size& size) {
    UIComponent::setContentSize(size);
    // Centred sideways, at the full height: a size of 200 by 300 puts the figure at (100, 300).
    if (sprite_) sprite_->setPosition(size.width / 2, size.height);
}

// ---- Looks ----

PlayerSprite* RoleShow::getPlayerSprite() const { return dynamic_cast<PlayerSprite*>(sprite_.get()); }

void RoleShow::changeEquip(int slot, u32 item) {
    if (PlayerSprite* const player = getPlayerSprite()) player->changeEquip(slot, item);
}

void RoleShow::createParticleEffect(int effect, int slot) {
    if (PlayerSprite* const player = getPlayerSprite()) player->createParticleEffect(effect, slot);
}

void RoleShow::removeParticleEffect(int effect, int slot) {
    if (PlayerSprite* const player = getPlayerSprite()) player->removeParticleEffect(effect, slot);
}

void RoleShow::setIsShowFashion(bool on) {
    if (PlayerSprite* const player = getPlayerSprite()) player->setShowFashion(on);
}

void RoleShow::setWeaponType(int type) {
    if (PlayerSprite* const player = getPlayerSprite()) player->setWeaponType(type);
}

void RoleShow::changeHorse(u16 horse, s16 offset) {
    if (PlayerSprite* const player = getPlayerSprite()) player->changeHorse(horse, offset);
}

void RoleShow::onlyHorse() {
    if (PlayerSprite* const player = getPlayerSprite()) player->onlyHorse();
}

void RoleShow::showAll() {
    if (PlayerSprite* const player = getPlayerSprite()) player->showAll();
}

void RoleShow::initAlphaShowState(float alpha) {
    if (sprite_) sprite_->setAlpha(alpha);
}

void RoleShow::showFadeIn() {
    fade_ = 0;
    initAlphaShowState(0);
    schedule(&RoleShow::updateRoleFadeIn);
}

void RoleShow::updateRoleFadeIn(float) {
    // A tenth a call regardless of the time passed. The end is set to exactly 1, since the sum of
    // rounded tenths may miss it slightly.
    fade_ += 0.1f;
    if (fade_ >= 1) {
        fade_ = 1;
        unschedule(&RoleShow::updateRoleFadeIn);
    }
    initAlphaShowState(fade_);
}

// ---- Turning ----

void RoleShow::changeDir(int facing) {
    if (sprite_) sprite_->changeDir(facing);
}

int RoleShow::getDir() const { return sprite_ ? sprite_->getDirection() : 0; }

void RoleShow::setOpenDirTouch(bool on) {
    turns_ = on;
    setEnable(on);
}

// Only forgets the last drag; the first move that follows sets the new start.
void RoleShow::onTouchBegan(const UETouchEvent*) { dragStart_.reset(); }

void RoleShow::onTouchMoved(const UETouchEvent* event) {
    if (!turns_) return;
    const float x = event->localPoint.x;
    if (!dragStart_) {
        dragStart_ = x;
        return;
    }
    const float moved = x - *dragStart_;
    if (std::abs(moved) <= kTurningDrag) return;
    // Adding 3 is one step back without going below zero: from 0 a drag to the left gives 3, and
    // from 3 one to the right gives 0.
    changeDir((getDir() + (moved > 0 ? 1 : 3)) % 4);
    // The next move starts a new measure, so one long drag can turn the figure several times.
    dragStart_.reset();
}
