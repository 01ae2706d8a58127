#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/panel.h"

/// The cities that guilds fight over, and the way into the battle for one's own.
class KXLegionBattle : public Panel, public OneOfAKind<KXLegionBattle> {
  public:
    enum eHelpIndex { kRules, kRewards };

    static KXLegionBattle* node() { return getInstance() ? getInstance() : initPanel(new KXLegionBattle); }
    ~KXLegionBattle() override;
    bool init() override;

    void updateSelectBattleCityInfo(std::size_t index) const;  // nothing for a city that isn't there
    void updateHelpInfo(eHelpIndex index) const;

  private:
    void updateBattleCityInfo(NetDataPackage* package);
    void mutexCheckedState(std::size_t selected) const;

    sLegionBattleInfo info_;
};
