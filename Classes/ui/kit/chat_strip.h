#pragma once

#include "Classes/ui/kit/panel.h"

/// A strip of the chat, as far as the HUD knows it. The middle of its lower edge lies on its position.
class ChatStrip : public PanelPart {
  public:
    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return getSurface(); }
    [[nodiscard]] engine::Size getPanelSize() const { return ui["liaotian"].size(); }
    /// Fits it to its room. Once, before the first line.
    virtual void setChatWidth(float amount) = 0;
};
