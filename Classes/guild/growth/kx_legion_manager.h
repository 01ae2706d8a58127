#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/panel.h"

/// The guild's buildings side by side, each with what its next level costs and brings.
class KXLegionManager : public Panel, public OneOfAKind<KXLegionManager> {
  public:
    static KXLegionManager* node() { return getInstance() ? getInstance() : initPanel(new KXLegionManager); }
    bool init() override;

    void updateManagerData(const sLegionManagerData& record);

  private:
    void fillCard(Widget card, const sLegionManagerItem& building);
    void raise(u8 buildingId);
    void offerToPay(NetDataPackage* package);
    void onRaised(NetDataPackage* package);
};
