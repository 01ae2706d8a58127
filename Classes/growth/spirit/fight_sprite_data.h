#pragma once

#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

/// A skill of one of the war spirit's forms.
struct FightSpriteSkill {
    void read(NetDataPackage* package);
    void readAsMain(NetDataPackage* package);
    /// What an upgrade tells anew: all but the index and the material's icon.
    void readUpgrade(NetDataPackage* package);

    u8 index = 0;  // its slot, 1 to 6
    // What the form must have reached for an upgrade.
    u8 needStage = 0;
    u8 needStar = 0;
    u32 skillId = 0;  // 0: the slot is empty
    u8 level = 0;     // 0: not learned
    u32 iconId = 0;
    u32 param1 = 0;
    ServerText name;
    ServerText desc;  // markup, as the two effects
    ServerText curEffect;
    ServerText nextEffect;
    u32 param2 = 0;
    u8 needProgress = 0;  // of the form, before it can be used
    u32 costItemId = 0;   // 0: there is no upgrade
    ServerText costItemName;
    u8 costItemQuality = 0;
    u32 costItemCount = 0;
    u32 costItemIcon = 0;
    bool isMain = false;
};

/// The war spirit's form for one kind of weapon.
struct FightSpriteUIData {
    static constexpr int kSkillSlots = 6;
    static constexpr int kMainSlot = 7;

    /// All but the id.
    void read(NetDataPackage* package);

    /// Null for a slot without a skill. It lives until the next read.
    [[nodiscard]] FightSpriteSkill* skillAt(int slot);
    [[nodiscard]] int progress() const { return (stage - 1) * 10 + star; }
    [[nodiscard]] int litStars() const { return (star - 1) % 10 + 1; }
    [[nodiscard]] bool isAtBreakThrough() const { return exp == expMax; }
    [[nodiscard]] bool hasReached(const FightSpriteSkill& skill) const;
    [[nodiscard]] bool canUpgrade(const FightSpriteSkill& skill) const { return !skill.isMain && hasReached(skill); }
    [[nodiscard]] bool isLocked(const FightSpriteSkill& skill) const;

    u8 formId = 0;
    u8 stage = 0;
    u8 maxStar = 0;
    u8 star = 0;
    u32 exp = 0;
    u32 expMax = 0;
    u32 costItemId = 0;
    ServerText costItemName;
    u32 costItemIcon = 0;
    u32 costItemCount = 0;
    u32 ownedCount = 0;  // as the server last counted
    bool flag = false;
    u32 successRate = 0;  // of a break-through, in hundredths of a percent
    FightSpriteSkill mainSkill;
    std::vector<FightSpriteSkill> skills;
};

/// Lollipops that make a break-through likelier.
struct sFightSpriteBBTData {
    void read(NetDataPackage* package);

    u8 id = 0;
    u16 needCount = 0;
    u16 bonus = 0;  // percentage points
};

struct SpiritLevel {
    /// Ten stars a stage: 20 is the last star of stage 2.
    [[nodiscard]] static constexpr SpiritLevel ofProgress(int progress) {
        const int stage = progress < 1 ? 1 : (progress + 9) / 10;
        return {stage, progress - (stage - 1) * 10};
    }

    int stage;
    int star;
};
