#pragma once

/// Asks the server for the way out of a dungeon, a tower or a battlefield. No event of this map runs any more.
void leaveDungeonNow(bool showWaiting = true);
