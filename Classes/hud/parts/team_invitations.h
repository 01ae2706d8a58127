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

    [[nodiscard]] int getTeamState() const { return teamState_; }
    void setTeamState(int count);

  private:
    struct TeamInviteTip {
        int inviteId = 0;  // the role that asks
        bool invitation = true;
        std::string inviteText;
        double leftTime = 0;  // seconds
    };

    void ask(const TeamInviteTip& tip);

    int teamState_ = 0;  // how many wait
    TeamInviteTip teamInviteTip_;
};
