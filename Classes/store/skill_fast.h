#pragma once

#include "Classes/net/records/server_text.h"
#include "Classes/store/fast.h"
#include "Classes/store/skill_display.h"

/// How a skill is shown to the player.
struct SkillShow {
    void readSkillShow(NetDataPackage* package);

    u8 lv = 0;
    ServerText name;
    u16 icon = 0;
};

/// A quick slot with a skill.
class SkillFast : public Fast {
  public:
    enum TargetType : u8 {
        kAtEnemy = 0,
        kAtAnybody = 1,
        kAtSelf = 2,
        kAtArea = 4
    };  // an area lies in front of the hero

    SkillFast() : Fast(kSkill) {}

    void upDateCd(float seconds) override;
    void readFast(NetDataPackage* package) override;
    void setNum(int count) override { num = static_cast<u16>(count); }
    [[nodiscard]] int getNum() const override { return num; }

    // New pictures in the pool, or null: as usual, and in the other form.
    [[nodiscard]] engine::Sprite* getIcon() const override;
    [[nodiscard]] virtual engine::Sprite* getIcon2() const;

    SkillShow show;
    SkillDisplay display;
    u8 castable = 0;
    u8 targetType = kAtEnemy;
    u8 targetRange = 0;  // tiles
    u8 effectType = 0;
    struct {
        float w = 0;
        float h = 0;
    } size;      // of the area, in tiles
    u32 mp = 0;  // what a cast costs
    u32 hpCost = 0;
    u16 num = 0;

    // Only kept: nothing in the game calls this.
    [[nodiscard]] virtual engine::Sprite* getUnuseIcon() const;  // in grey
};
