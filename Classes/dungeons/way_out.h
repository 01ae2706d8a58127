#pragma once

#include "Classes/store/hook.h"

class MenuController;

/// Gives the HUD the button that leads out of here, unless it has it.
inline constinit Hook<void()> addDungeonDoor;

/// Asks the server for the way out of a dungeon, a tower or a battlefield. No event of this map runs any more. The
/// panel that asks may be the only way out, so it stays until the map ends. At a refusal it closes, and the HUD has a
/// door.
void leaveDungeonNow(MenuController& panel, bool showWaiting = true);
/// The server has refused it.
void stayInDungeon();
