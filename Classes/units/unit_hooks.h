#pragma once

#include "Classes/store/hook.h"
#include "kxtek/base/int_types.h"

class Teleport;
class Unit;

// What units ask of the features.

// Dungeons.
inline constinit Hook<bool(Teleport*)> canOpenUnderCityUI;
/// A follower has come to the gate. If his leader has gone in, he goes after him, or is asked.
inline constinit Hook<void(const Teleport&)> followThroughGate;

// Scripts.
/// A state of this kind has ended on a monster, or with null on the hero, in the offline prologue.
inline constinit Hook<void(u32 kindId, Unit* monster)> prologueStateEnded;
