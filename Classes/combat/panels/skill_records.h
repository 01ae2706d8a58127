#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct SkillInfo {
    void read(NetDataPackage* package);
    [[nodiscard]] bool isLearned() const { return level > 0; }
    [[nodiscard]] bool isAtTop() const { return level >= maxLevel; }

    u8 extra = 0;
    u32 skillId = 0;  // 0: an empty position
    u32 iconId = 0;
    ServerText name;
    u8 level = 0;
    u8 maxLevel = 0;
    u8 canUpgrade = 0;
    u8 iconLit = 0;
    u16 requiredLevel = 0;  // of the role, to learn it
};

/// A quick slot that holds a skill.
struct FastInfo {
    void read(NetDataPackage* package);

    u8 slot = 0;  // 0 to 2
    u32 extra = 0;
    u32 iconId = 0;
};

/// The skills and quick slots of one kind of weapon.
struct SkillSetInfo {
    void read(NetDataPackage* package);
    [[nodiscard]] bool isUnlocked() const;
    /// Null for a position without a skill.
    [[nodiscard]] const SkillInfo* skillAt(int position) const;

    u8 weaponType = 0;  // 1 to 3
    std::vector<SkillInfo> skills;
    std::vector<FastInfo> fastSkills;
};

/// What a skill does, and what its next level takes.
struct SkillDetailInfo {
    void read(NetDataPackage* package);

    ServerText description;  // markup
    // Of the skill's level and of the next: what it does (markup), its mana, its cool-down in tenths of a second.
    ServerText currentEffect;
    u32 currentValue = 0;
    u32 currentTime = 0;
    ServerText nextEffect;
    u32 nextValue = 0;
    u32 nextTime = 0;

    u64 needValue = 0;  // experience
    u64 haveValue = 0;
    u16 needLevel = 0;
    u16 haveLevel = 0;
    ServerText preSkillText;  // empty when no other skill comes first
    u8 preSkillLevel = 0;
    u8 preSkillMet = 0;
    u32 moneyCost = 0;
};
