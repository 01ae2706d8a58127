#pragma once

#include "Classes/hud/parts/hud_nodes.h"

/// The chat strip over the experience bar: a narrow one between joystick and skills, or a wide one in the joystick's
/// place.
class HudChat : public HudPart {
  public:
    using HudPart::HudPart;

    void updateChatPanel();
    void updateChatPanelMode(bool joystick);

    // Null until they are needed.
    ChatStrip* miniChatPanel = nullptr;   // beside the joystick
    ChatStrip* widgetMiniChat = nullptr;  // in its corner

  private:
    void addBesideWheel();
    void addInCorner(bool slideIn);
    void slideCornerStrip(bool in);
    void add(engine::Node* strip, float x);
    [[nodiscard]] float cornerStripWidth() const;
};
