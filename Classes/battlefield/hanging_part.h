#pragma once

#include "Classes/ui/kit/panel.h"

/// Moves a hanging layout so that the upper left corner of this widget, wherever it lies in the layout, comes there.
void hangBy(Widget surface, const char* widget, const engine::Point& corner);

/// A layout for the HUD, whose y axis points up: it hangs from its position by its upper left corner.
class HangingPart : public PanelPart {
  protected:
    /// As openPart. False without the layout.
    bool openHanging(const PanelLayout& layout);
};
