#pragma once

#include "Classes/net/records/awards/bless_award_info.h"
#include "Classes/ui/kit/panel.h"

/// The rewards for blessings that wait to be claimed.
class KXBlessAwardUI : public Panel {
  public:
    static KXBlessAwardUI* create() { return initPanel(new KXBlessAwardUI); }

    bool init() override;
    void updateUI(BlessAwardInfo info);

  private:
    KXBlessAwardUI() = default;
    void reSortItems();  // a row for each reward that is left
    void onClaimed(NetDataPackage* package);

    BlessAwardInfo info_;
};
