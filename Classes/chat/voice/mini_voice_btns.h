#pragma once

#include "Classes/chat/voice/hold_to_talk.h"
#include "Classes/ui/kit/panel.h"

/// The strip's row of buttons that are held to talk: region, guild and team. Its lower left corner lies on its
/// position.
class MiniVoiceBtns : public PanelPart {
  public:
    static MiniVoiceBtns* create() { return initPanel(new MiniVoiceBtns); }

    [[nodiscard]] engine::Size getVoiceBtnSize() const { return ui["ceng"].size(); }
    /// Shows those that the player has a channel for, without gaps. It does so itself each frame.
    void checkUnlock();
    // Its steps, in their order. The region's button shows at every level.
    void unLockLevel() const;
    void unLockLegion(bool inGuild) const;
    void unLockTeam(bool inTeam) const;
    [[nodiscard]] bool getLegionShow() const { return guild_.isShown(); }

    void onExit() override;

    // Only kept: nothing in the game calls these.
    [[nodiscard]] float getMiniVoiceBtnHeight() const { return getVoiceBtnSize().height; }
    [[nodiscard]] bool getTeamShow() const { return team_.isShown(); }

  private:
    MiniVoiceBtns() = default;
    bool init() override;
    void checkVoiceBtnTick(float) { checkUnlock(); }
    void place(Widget button, int slot) const;

    Widget region_, guild_, team_;
    float slotWidth_ = 0;
    HoldToTalk talk_;
};
