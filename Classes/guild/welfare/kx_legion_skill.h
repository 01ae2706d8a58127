#pragma once

#include "Classes/ui/kit/panel.h"

/// The skills that the guild teaches its members.
class KXLegionSkill : public Panel, public OneOfAKind<KXLegionSkill> {
  public:
    static KXLegionSkill* node() { return getInstance() ? getInstance() : initPanel(new KXLegionSkill); }
    bool init() override;

    void updateSkillItems() const;  // from the player store
    void updateSkillItem(u32 skillId, u8 level, u32 cost, const std::string& levelText) const;
    [[nodiscard]] static u8 getSkillLevel();

  private:
    void onLearnt(NetDataPackage* package) const;
};
