#pragma once

#include "Classes/chat/voice/hold_to_talk.h"
#include "Classes/ui/kit/panel.h"

/// The strip's row of buttons that are held to talk: region, guild and team. Its lower left corner lies on its
/// position.
class MiniVoiceBtns : public PanelPart {
  public:
    static MiniVoiceBtns* create() { return initPanel(new MiniVoiceBtns); }

    [[nodiscard]] float getMiniVoiceBtnHeight() const { return ui["ceng"].size().height; }
    /// Shows those that the player has a channel for, without gaps. It does so itself each frame.
    void checkUnlock();

    void update(float) override { checkUnlock(); }
    void onExit() override;

  private:
    MiniVoiceBtns() = default;
    bool init() override;

    Widget region_, guild_, team_;
    float slotWidth_ = 0;
    HoldToTalk talk_;
};
