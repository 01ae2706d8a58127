#pragma once

#include "Classes/device/sdk_bridges.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"
#include "Classes/ui/message/server_wait.h"

/// What both panels of the player's invite code do: they have the platform draw it, show it in "erweima" when that is
/// done, and close only by their own widgets, or when it can't be drawn.
class InviteCodePanel : public Panel, private Sdk2GameBridge_TwoDCode, private ActionListener {
  public:
    void setClosedEvent() override {}

  protected:
    enum Channel { kFriends = 1, kTimeline = 2, kMicroblog = 3, kZone = 4 };

    /// The picture's file is given so long to be whole.
    explicit InviteCodePanel(float settleSeconds) : settleSeconds_(settleSeconds) {}
    bool openCode(const PanelLayout& layout);
    /// `file` is the one that the platform writes for this icon.
    void requestCode(int icon, const std::string& file);
    static void share(Channel channel);

    virtual void onCodeShown() {}
    /// For a tap on the picture, or a long press.
    virtual void saveCode();

  private:
    void FinishTwoDCodeSdk(int result) override;
    void showCode();
    void itemAction(UIComponent*, ActionEvent*) override { saveCode(); }

    const float settleSeconds_;
    std::string file_;
    ServerWait drawing_;
    Timer settling_;
};
