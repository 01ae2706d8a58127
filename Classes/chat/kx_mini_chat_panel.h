#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// The HUD's chat strip between joystick and skills. The middle of its lower edge lies on its position.
class KXMiniChatPanel : public UIComponent {
  public:
    static KXMiniChatPanel* node() { return nullptr; }  // in the pool; null without its layout

    [[nodiscard]] virtual engine::Size getPanelSize() const = 0;
    /// Gives up so much of its width.
    virtual void setChatWidth(float cut) = 0;
};
