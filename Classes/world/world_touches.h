#pragma once

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

namespace engine {
class Node;
}
class Unit;

/// A finger that lies on the player at whom the hero aims: `world.part<WorldTouches>()`.
struct WorldTouches {
    static constexpr float kNoHold = -1;

    /// Each frame. False in the one in which the hold runs out while the hero aims at no player.
    bool countHold(float dt, const Unit* aim);
    void removeDragIcon();

    float holdTime = kNoHold;  // seconds that are left
    float longTouchTime = 0;
    bool longTouch = false;
    /// Follows the finger, in the UI layer. Dropped on the tracker, it invites the dragged role into the team.
    engine::Ref<engine::Node> dragIcon;
    u32 draggedRoleId = 0;
    engine::Point onPlayer;  // where the finger last came down on one
};

/// Of several units that a finger or the target search finds, the one with the least value is meant.
[[nodiscard]] int getSelectOrderPriority(u8 mode, bool mapAllowsPk, bool heroCanPk, const Unit& unit);
