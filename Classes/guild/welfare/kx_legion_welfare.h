#pragma once

#include "Classes/guild/window/legion_page.h"

/// The last tab of the guild's window: the doors to its shop, its skills and its red packets.
class KXLegionWelfare : public LegionPage {
  public:
    enum Facility : u8 { kShop = 2, kSkills = 3 };

    static KXLegionWelfare* node() { return initPanel(new KXLegionWelfare); }
    bool init() override;
    void refresh() override { updateWelfareData(); }

    void updateWelfareData();                            // from the player store
    [[nodiscard]] static u8 levelOf(Facility facility);  // 0 when the guild has none

  private:
    /// What is behind a door opens when this list comes, and not when a panel there has asked for it again.
    void knock(u16 list, void (*askForList)());

    u16 awaitedList_ = 0;  // of the door that was tapped last
};
