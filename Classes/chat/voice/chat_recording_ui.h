#pragma once

#include "Classes/ui/kit/panel.h"

/// A recording's time and volume, as a panel that lets touches through. Only kept: nothing in the game opens it.
class ChatRecordingUI : public Panel {
  public:
    static ChatRecordingUI* node() { return initPanel(new ChatRecordingUI); }

    void showUpCancelUI(bool cancel);

    void setClosedEvent() override { setClosed(); }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] bool isCancelState() const { return ui["11"].isShown(); }
    /// From 0 to 100; anything else changes nothing, and nothing does in the cancel state.
    void showVolume(int percent);
    void setShowTime(const std::string& text) { ui["djs"].setText(text); }

  private:
    ChatRecordingUI() = default;
    bool init() override;

    std::vector<Widget> volumeSteps_;
};
