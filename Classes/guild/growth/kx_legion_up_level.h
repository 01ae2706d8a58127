#pragma once

#include "Classes/net/records/guild/legion_records.h"
#include "Classes/ui/kit/panel.h"

/// The guild's level beside the next one, and the button that raises it.
class KXLegionUpLevel : public Panel, public OneOfAKind<KXLegionUpLevel> {
  public:
    /// The open one or a new one, with these figures.
    static KXLegionUpLevel* node(const sLegionUpLevelInfo& info);
    bool init() override;
    void setClosedEvent() override { setClosed(); }

    void updateUpLevelInfo(const sLegionUpLevelInfo& info) const;

  private:
    void onRaised(NetDataPackage* package) const;
};
