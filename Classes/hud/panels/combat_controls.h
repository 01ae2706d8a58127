#pragma once

#include "kxtek/base/int_types.h"

// What the skill buttons and the gamepad both do.

/// The normal attack. The next change of target begins with the nearest unit again.
void attackNormally();
/// Aims at the next enemy of a type of EntityId, going round the world's units. Nothing happens when there is none.
void aimAtNextEnemy(u8 type);

/// When the story gives the player a button: with a plot or with a task.
struct StoryLock {
    int plot;
    int task;
    [[nodiscard]] bool isOpen() const;
};
