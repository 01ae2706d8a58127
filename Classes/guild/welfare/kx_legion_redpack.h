#pragma once

#include "Classes/ui/kit/panel.h"

/// The red packets that members have put out for the guild.
class KXLegionRedpack : public Panel, public OneOfAKind<KXLegionRedpack> {
  public:
    enum Code : u16 { kRobbed = 0x38C0, kList = 0x38C2 };

    static KXLegionRedpack* create() { return initPanel(new KXLegionRedpack); }
    bool init() override;

    void updateItems(NetDataPackage* package);
};
