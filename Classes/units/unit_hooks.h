#pragma once

#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"

class Teleport;
class Unit;

// What units ask of the features.

// Dungeons: whether a gate lets in who follows his leader, and the countdown before it does.
inline constinit Hook<bool(Teleport*)> canOpenUnderCityUI;
inline constinit Hook<bool()> isEnterCountDownOpen;
inline constinit Hook<bool()> isEnterCountDownNeeded;

// Scripts.
/// A state of this kind has ended on a monster, or with null on the hero, in the offline prologue.
inline constinit Hook<void(u32 kindId, Unit* monster)> prologueStateEnded;
