#pragma once

#include "Classes/ui/kit/widget.h"

class NetDataPackage;
struct MissionDetailCom;

// What only the daily tab of the task panel shows.

/// The round, the target and what the task and its round bring, but for items.
void showDailyTask(Widget ui, const MissionDetailCom& detail, const std::string& target);
/// When no daily task is selected.
void hideDailyTask(Widget ui);
/// Shows the stored extra award.
void updateDailyTaskExtraPanel(Widget ui);
