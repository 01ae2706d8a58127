#pragma once

/// The task and team tracker at the edge of the HUD.
class TeamTaskTipUI {
  public:
    inline static int s_iAutoMissionID = 0;  // the one task that may start by itself; 0: any
    inline static bool s_iAutoMissionOpen = false;
};
