/*
 * Looks from time to time at how much memory is free and gives up more the less there is. update()
 * drives it with the frames: relieve() acts on the measured amount, and the seconds it returns are
 * the pause before the next measurement. The limits themselves are flags in PublicConst, which the
 * static setters of GameWorld change, so they aren't bound to one world. Between shortage and
 * plenty the flags stay as they are, which keeps them from switching back and forth around a
 * single threshold.
 */
#include "Classes/world/memory_watch.h"

#include "Classes/settings/public_const.h"
#include "Classes/store/entity_id.h"
#include "Classes/units/actors/player.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_tools.h"
#include "VarskMobileCom/Ui/base_ui/texture_cache.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "kxtek/resource/resource_manager.h"

namespace {

constexpr int kFramesBetweenMeasures = 60;
constexpr float kCalmSeconds = 30;
constexpr float kAlertSeconds = 10;
// Amounts of memory, in MiB.
constexpr int kRoomyDevice = 200;
constexpr int kPlentyFree = 100;
constexpr int kLayoutBudget = 40;

// Ordered from the worst shortage to the mildest, because relieve() takes the first row that fits.
// With 22 MiB free the row of 19 is passed over and that of 24 applies: others become plain,
// textures stay, and resources are released at level 85.
constexpr struct Shortage {
    int free;          // at most
    bool othersPlain;  // what others wear already, and their pets
    bool dropTextures;
    u32 releaseLevel;
} kShortages[] = {{19, true, true, 90}, {24, true, false, 85}, {29, false, false, 80}};

void releaseResources(u32 level) { YQResourceManager::getInstance()->releaseRes(level); }

// Switching a limit on releases resources each time, even if it was on already; switching it off
// only clears the flag.
void setLimit(bool PublicConst::*limit, bool on) {
    constexpr u32 kLimitedLevel = 80;
    if (on) releaseResources(kLimitedLevel);
    PublicConst::getInstance()->*limit = on;
}

}  // namespace

void GameWorld::setEquipLimited(bool on) { setLimit(&PublicConst::equipLimited, on); }

void GameWorld::setSkillLimited(bool on) { setLimit(&PublicConst::skillLimited, on); }

void GameWorld::setPetLimited(bool on) { setLimit(&PublicConst::petLimited, on); }

void MemoryWatch::update(float dt) {
    // Runs on the first update and then on every 60th, whatever delay_ says.
    if (frame_ == 0) chooseAutoRelease();
    frame_ = (frame_ + 1) % kFramesBetweenMeasures;
    // The update that uses up the delay still returns; the next one measures. As delay_ starts at
    // 0, the first update measures at once.
    if (delay_ > 0) {
        delay_ -= dt;
        return;
    }
    delay_ = relieve(PublicConst::getInstance()->getFreeMemory());
    KXUIEditDecode* const layouts = KXUIEditDecode::getInstance();
    // The shift by 20 divides by 1048576 and drops the rest, so layouts are cleared from 41 full
    // MiB on.
    if (!layouts->getIsAutoReleaseRes() && layouts->getMemSize() >> 20 > kLayoutBudget) layouts->removeUnusedRes();
}

float MemoryWatch::relieve(int freeMemory) {
    for (const Shortage& shortage : kShortages) {
        if (freeMemory > shortage.free) continue;
        GameWorld::setEquipLimited(true);
        GameWorld::setSkillLimited(true);
        if (shortage.othersPlain) {
            GameWorld::setPetLimited(true);
            releaseEquip();
        }
        if (shortage.dropTextures) KXTextureCache::sharedTextureCache()->removeUnusedTextures();
        releaseResources(shortage.releaseLevel);
        KXUIEditDecode::getInstance()->removeUnusedRes();
        return kAlertSeconds;
    }
    // From 30 to 100 MiB neither branch acts: limits set earlier stay until more than 100 are
    // free.
    if (freeMemory > kPlentyFree) {
        GameWorld::setEquipLimited(false);
        GameWorld::setSkillLimited(false);
        GameWorld::setPetLimited(false);
    }
    return kCalmSeconds;
}

void MemoryWatch::chooseAutoRelease() {
    PublicConst* const device = PublicConst::getInstance();
    device->freshTotalMemory();
    KXUIEditDecode* const layouts = KXUIEditDecode::getInstance();
    const bool tight = device->getTotalMemory() <= kRoomyDevice;
    // Unused layouts are cleared once on the change to automatic release, not on each later call.
    if (tight && !layouts->getIsAutoReleaseRes()) layouts->removeUnusedRes();
    layouts->setAutoReleseRes(tight);
}

// Walks the world's own list and not a copy, so nothing called in the loop may add or remove
// units. The hero is left out by his role id.
void MemoryWatch::releaseEquip() {
    for (const auto& unit : world_.getAllSprite()) {
        const u8 type = EntityId::getType(unit->getUnitId());
        auto* const player = dynamic_cast<Player*>(unit.get());
        if (!player || (type != EntityId::kPlayer && type != EntityId::kRobot)) continue;
        if (player->getRoleId() == ownRoleId()) continue;
        player->changeToLowResEquip(true);
        player->removeParticleEffect(0, 0);
    }
}
