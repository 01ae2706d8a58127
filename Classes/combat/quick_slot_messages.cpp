// What the server says about the hero's quick slots. A number that is no slot changes nothing.
#include <map>

#include "Classes/combat/defend_self_ai.h"
#include "Classes/store/hud_hooks.h"
#include "Classes/store/skill_fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/game_world.h"
#include "Classes/world/world_codes.h"
#include "Classes/world/world_messages.h"
#include "kxtek/net/net_data_package.h"

namespace {

constexpr unsigned kSoulQuickSlot = 21;
constexpr u8 kWarSpiritPosition = 9;

// The two last positions cross over: 10 goes to slot 23 and 11 to slot 22. Others keep their
// number.
unsigned quickSlotOfPosition(u8 position) { return position == 10 ? 23 : position == 11 ? 22 : position; }

// 25 tenths give 2.5 seconds.
float tenthsAsSeconds(u32 tenths) { return static_cast<float>(tenths) / 10; }

// The kind has been read by the caller, so it is set by hand. A package that ran short gives null
// instead of a half-read skill.
engine::Ref<Fast> readQuickSkill(NetDataPackage& package, u8 kind) {
    const auto skill = engine::Ref<SkillFast>::adopt(new SkillFast);
    skill->readFast(&package);
    skill->setType(kind);
    return package.failed() ? nullptr : skill;
}

// Replaces the whole bar. The entries are gathered first and applied only when the package has
// been read to its end, so a broken one leaves the bar and the weapon type as they were.
void onQuickBar(GameWorld& world, NetDataPackage& package) {
    std::map<unsigned, engine::Ref<Fast>> entries;
    for (int left = package.popAnByte(); left > 0 && !package.failed(); --left) {
        const u8 kind = package.popAnByte();
        const u8 position = package.popAnByte();
        // Kinds other than a skill have no further fields read here and leave their slot empty.
        const engine::Ref<Fast> entry = kind == Fast::kSkill ? readQuickSkill(package, kind) : nullptr;
        if (entry && position == kWarSpiritPosition) entry->setIsFightSprite(true);
        entries[quickSlotOfPosition(position)] = entry;
    }
    const u8 weaponType = package.popAnByte();
    if (package.failed()) return;
    User& hero = *world.getUser();
    // Looking up a slot the server didn't name yields a null entry, which clears it. Numbers
    // beyond the size of the bar are never reached and so have no effect.
    for (unsigned slot = 0; slot < store().fastBar.size(); ++slot) hero.changeFast(entries[slot], slot);
    store().weaponType = weaponType;
    hero.setWeaponType(weaponType);
}

// A soul skill goes to slot 21 whatever slot was sent. A kind that is no skill gives a null entry,
// which empties the slot.
void onQuickSlotSet(GameWorld& world, NetDataPackage& package) {
    const u8 kind = package.popAnByte();
    const u8 slot = package.popAnByte();
    const bool isSkill = kind == Fast::kSkill || kind == Fast::kSoulSkill;
    const engine::Ref<Fast> entry = isSkill ? readQuickSkill(package, kind) : nullptr;
    if (!package.failed()) world.getUser()->changeFast(entry, kind == Fast::kSoulSkill ? kSoulQuickSlot : slot);
}

void onQuickSlotCleared(GameWorld& world, NetDataPackage& package) {
    const u8 slot = package.popAnByte();
    // The slot read from a package that ran short means nothing, so no slot is cleared for it.
    if (!package.failed()) world.getUser()->changeFast(nullptr, slot);
}

// The id must match the soul skill in the slot, so a late notice about an old one doesn't remove
// its successor.
void onSoulSkillRemoved(GameWorld& world, NetDataPackage& package) {
    const Fast& soul = *world.getUser()->getFast(kSoulQuickSlot);
    if (soul.isSoulFast() && soul.id == package.popU32()) world.getUser()->changeFast(nullptr, kSoulQuickSlot);
}

void onQuickCoolDown(GameWorld& world, NetDataPackage& package) {
    const u8 slot = package.popAnByte();
    const u8 mode = package.popAnByte();
    const float seconds = tenthsAsSeconds(package.popU32());
    if (!package.failed()) world.getUser()->upDateCoolDown(slot, mode, seconds);
}

// The time comes in whole seconds here, not in tenths as in onQuickCoolDown. Slot 22 is where
// onQuickBar puts position 11.
void onExtraSlotCoolDown(GameWorld& world, NetDataPackage& package) {
    const u32 seconds = package.popU32();
    if (!package.failed()) world.getUser()->upDateCoolDown(22, 0, static_cast<float>(seconds));
}

void onQuickSlotCount(GameWorld& world, NetDataPackage& package) {
    const u8 slot = package.popAnByte();
    const bool available = package.popAnByte() != 0;
    const int count = static_cast<int>(package.popU32());
    // Looked up after all fields are read; an empty slot has nothing to update.
    Fast* const entry = world.getUser()->getFast(slot);
    if (!entry || entry->isNull() || package.failed()) return;
    entry->setAvailable(available);
    // The HUD is told the count for any kind of entry, but only an item keeps it itself.
    hudSkills::fastNumChanged(count, slot);
    if (entry->isItemFast()) entry->setNum(count);
}

void onDefenceItemUsed(GameWorld&, NetDataPackage& package) {
    const u8 item = package.popAnByte();
    const int seconds = static_cast<int>(package.popU32());
    DefendSelfAI* const defence = store().getProtectionAI();
    if (!defence || package.failed()) return;
    // Result 0 starts the item's cooldown without a time from the server; with any other result,
    // the seconds sent are passed on.
    if (package.getResult() == 0)
        defence->setItemCD(item);
    else
        defence->setItemCD(item, seconds);
}

void onPotionCoolDown(GameWorld&, NetDataPackage& package) {
    const u16 kind = package.popU16();
    const float seconds = tenthsAsSeconds(package.popU32());
    if (package.failed()) return;
    // Kind 1 is the hp potion and kind 2 the mp potion; other kinds change nothing.
    if (kind == 1) store().hpPotion = CoolDown::told(seconds);
    if (kind == 2) store().mpPotion = CoolDown::told(seconds);
}

// The plus sign turns the lambda into a plain function pointer, the same type as the named
// handlers.
const WorldMessages kQuickSlotMessages{
    {0x2A03, onDefenceItemUsed},
    {0x2A07, onPotionCoolDown},
    {0x330C, onQuickBar},
    {0x3316, WorldMessages::toBackLog},
    {0x332C, WorldMessages::toBackLog},
    {0x3355, onSoulSkillRemoved},
    {0x3356, onExtraSlotCoolDown},
    {kLineAcross, +[](GameWorld&, NetDataPackage& package) { warnOf(&package); }},
    {0x3400, onQuickSlotSet},
    {0x3401, onQuickSlotCleared},
    {0x3403},
    {0x3404, onQuickCoolDown},
    {0x3407, onQuickSlotCount},
};

}  // namespace
