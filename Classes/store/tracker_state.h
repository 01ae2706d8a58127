#pragma once

#include "Classes/store/lasting.h"

// What the HUD's task and team tracker keeps from map to map.

inline PerPlayer<bool> g_bShowTeam = false;  // it shows the team, not the tasks
inline PerPlayer<bool> g_bPosTag = true;     // it hasn't slid out of the screen
inline PerLogin<bool> g_bAutoFight = false;  // a run to a task has ended in a fight

/// The run to a task.
struct TrackerState {
    inline static PerLogin<int> s_iAutoMissionID = 0;         // 0: none, and any task may start by itself
    inline static PerLogin<bool> s_iAutoMissionOpen = false;  // the task list starts the run anew when it changes

    static void cancelAutoRunMission() {
        s_iAutoMissionID = 0;
        s_iAutoMissionOpen = false;
    }
};
