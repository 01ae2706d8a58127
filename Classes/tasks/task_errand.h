#pragma once

#include "Classes/store/errand.h"

class TaskListNotifyMission;

/// The run to the task's place. There the hero fights, gathers, or talks once the player has no panel in front.
[[nodiscard]] Errand errandFor(const TaskListNotifyMission& task);
/// The task list lets him run to it when it tells of its next change.
void noteTask(const TaskListNotifyMission& task);
/// The scripts hear that a task was begun for the player.
void tellOfChosenTask(const TaskListNotifyMission& task);
/// A guide, or the flight of an unlocked function, has the player's attention.
[[nodiscard]] bool isPlayerBeingLed(const GameWorld& world);
