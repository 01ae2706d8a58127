#pragma once

#include "Classes/net/records/player_name.h"
#include "Classes/ui/kit/pager.h"
#include "Classes/ui/kit/panel.h"

struct Wizard_RankInfo {
    void read(NetDataPackage* package);
    [[nodiscard]] int floor() const;
    /// Matches that were won, and floors, as far as they count.
    [[nodiscard]] int finalWinTimes() const;

    u32 roleId = 0;
    u16 rank = 0;
    u8 floorIndex = 0;
    u32 experience = 0;
    u32 value = 0;
    PlayerName name;
    u16 victories = 0;
};

/// The ranking of the war-god tower, page by page, below the player's own place.
class KXWizardRankUI : public Panel {
  public:
    static KXWizardRankUI* node() { return initPanel(new KXWizardRankUI); }
    bool init() override;

  private:
    void showRankList(NetDataPackage* package);

    Pager pages_;
    int requestedPage_ = 1;  // the reply doesn't name it
};
