#pragma once

#include <string>

#include "Classes/hud/parts/hud_nodes.h"

class MultiText;

/// The last three lines of what the hero has gained, beside the tracker. Every four seconds the oldest goes.
class InfoTip : public HudPart {
  public:
    using HudPart::HudPart;

    void build();
    void addInfoTip(const Text& text);

  private:
    void scheduleDeleteLine(float dt);

    MultiText* infoTipText_ = nullptr;  // the tracker's child; null without one
};
