#pragma once

#include "kxtek/base/int_types.h"

// What the skill buttons and the gamepad both do.

/// The normal attack. The next change of target begins with the nearest unit again.
void attackNormally();
/// Aims at the nearest enemy who wasn't aimed at in this round: a player (EntityId::kPlayer), or a monster or boss
/// (EntityId::kMonster). Nothing happens when there is no other.
void aimAtNextEnemy(u8 type);

/// When the story gives the player a button: with a plot or with a task.
struct StoryLock {
    int plot;
    int task;
    [[nodiscard]] bool isOpen() const;
};
