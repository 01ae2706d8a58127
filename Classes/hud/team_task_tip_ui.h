#pragma once

#include <vector>

#include "Classes/social/team_info.h"

/// The player's team without himself.
inline std::vector<TeamInfo> g_vTeamInfo;

/// The task and team tracker at the edge of the HUD.
class TeamTaskTipUI {
  public:
    inline static int s_iAutoMissionID = 0;  // the one task that may start by itself; 0: any
    inline static bool s_iAutoMissionOpen = false;

    virtual void showTipAnimation(bool show) = 0;
    /// Shows the pointing finger, unless a panel is open that it doesn't go with.
    virtual void ShowFingerAction() = 0;

  protected:
    ~TeamTaskTipUI() = default;
};
