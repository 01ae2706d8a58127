#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

class TopUIEditNode;

/// The HUD's chat strip where there is no joystick. The middle of its lower edge lies on its position.
class KXWidgetMiniChat : public UIComponent {
  public:
    static KXWidgetMiniChat* node() { return nullptr; }  // in the pool; null without its layout

    [[nodiscard]] virtual TopUIEditNode* getCurrentSurfaceNode() const = 0;
    virtual void setChatWidth(float width) = 0;
};
