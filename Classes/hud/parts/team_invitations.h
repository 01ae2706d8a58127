#pragma once

#include <string>

#include "Classes/hud/parts/hud_nodes.h"

/// Invitations into a team and requests to join wait behind a button, until it is tapped or their time is up. They are
/// counted; only the latest is kept.
class TeamInvitations : public HudPart {
  public:
    using HudPart::HudPart;

    void add(int roleId, const std::string& question, int seconds, bool invitation);
    /// Shows or hides the button, and asks the server for its own count.
    void refresh();
    void checkTeamInvite();
    void checkTeamInviteState(float dt);  // each frame

    [[nodiscard]] int waiting() const { return waiting_; }
    void setWaiting(int count);

  private:
    struct TeamInviteTip {
        int roleId = 0;
        bool invitation = true;
        std::string question;
        double secondsLeft = 0;
    };

    void ask(const TeamInviteTip& tip);

    int waiting_ = 0;
    TeamInviteTip latest_;
};
