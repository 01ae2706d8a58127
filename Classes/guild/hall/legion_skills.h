#pragma once

#include "Classes/guild/hall/legion_upgrade_page.h"

/// What the guild can research, and below it what a member can study.
class LegionSkills : public LegionUpgradePage {
  public:
    static LegionSkills* node(LegionGetInfo* window) { return initPanel(new LegionSkills(window)); }
    bool init() override;

    void lookSkills();
    void researchSkill(u32 skillId);
    void studySkill(u32 skillId);

  private:
    using LegionUpgradePage::LegionUpgradePage;
    void HandleLookSkills(NetDataPackage* package);
};
