#pragma once

#include "Classes/guild/hall/legion_upgrade_page.h"

/// The buildings of the guild's manor. Its messages share their codes with KXLegionManager's, but not their bodies.
class LegionManor : public LegionUpgradePage {
  public:
    static LegionManor* node(LegionGetInfo* window) { return initPanel(new LegionManor(window)); }
    bool init() override;

    void LookManors();
    void UpdateManor(u32 buildingId);

  private:
    using LegionUpgradePage::LegionUpgradePage;
    void HandleLookManors(NetDataPackage* package);
    void HandlerUpdateManor(NetDataPackage* package);
};
