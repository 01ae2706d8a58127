#pragma once

#include "Classes/store/running.h"

class MainUI;
class MenuManage;

/// More short ways into the running game. All are null while there is none.
namespace running {

[[nodiscard]] MainUI* hud();
[[nodiscard]] MenuManage* panels();  // of the UI layer

/// Calls the handler that the scripts gave the world, with the number that stands for none.
void tellScripts(const char* event);
/// The task tracker's finger had made way for a panel.
void showTrackerFinger();

}  // namespace running
