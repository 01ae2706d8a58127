#pragma once

#include "Classes/store/hook.h"
#include "Classes/store/lasting.h"
#include "kxtek/base/int_types.h"

class Teleport;
class Unit;

// What units ask of the features.

// Dungeons: whether a gate lets in who follows his leader, and the countdown before it does.
inline constinit Hook<bool(Teleport*)> canOpenUnderCityUI;
inline constinit Hook<bool()> isEnterCountDownOpen;
inline constinit Hook<bool()> isEnterCountDownNeeded;

// Scripts.
inline constinit Hook<void()> handleFlyCompletedAutoRun;  // the hero has landed
/// A state of this kind has ended on a monster, or with null on the hero, in the offline prologue.
inline constinit Hook<void(u32 kindId, Unit* monster)> prologueStateEnded;

// Set by the entry panels of these activities once the hero runs there; they end with his run.
inline PerLogin<bool> isBigWorldAutoRun = false;
inline PerLogin<bool> isCengjinAutoRun = false;
