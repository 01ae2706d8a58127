#pragma once

#include "Classes/ui/kit/panel.h"

/// A layout for the HUD, whose y axis points up: it hangs from its position by its upper left corner.
class HangingPart : public PanelPart {
  protected:
    /// As openPart. False without the layout.
    bool openHanging(const PanelLayout& layout);
};
