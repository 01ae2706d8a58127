#pragma once

#include "Classes/store/hook.h"

class GameWorld;

/// The flash on the hero, one of the scripts' effects.
inline constinit Hook<void(GameWorld&)> showMissionCompletedEffect;
/// Hides the guide's finger on the front panel, if that is the task panel or an NPC's dialogue.
inline constinit Hook<void()> hideTaskPanelFinger;
/// Shows it again, if that panel has one: a plot or a guide is over.
inline constinit Hook<void()> showTaskPanelFinger;
