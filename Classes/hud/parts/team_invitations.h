#pragma once

#include "Classes/hud/parts/hud_nodes.h"
#include "Classes/net/records/server_text.h"

/// Invitations into a team and requests to join wait behind a button, until it is tapped or their time is up. They
/// stand in the player store, for the next map's HUD.
class TeamInvitations : public HudPart {
  public:
    using HudPart::HudPart;

    void add(int roleId, const ServerText& question, int seconds, bool invitation);
    /// For one who was answered in the team window. Any other id changes nothing.
    static void forgetThoseOf(int roleId);
    void forgetAll();
    /// Shows or hides the button, and asks the server for its own count.
    void refresh();
    void checkTeamInvite();
    void checkTeamInviteState();  // each frame

  private:
    static void ask(const TeamInvite& invite);
};
