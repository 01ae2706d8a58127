#pragma once

#include <functional>
#include <string>

#include "kxtek/base/int_types.h"

class GameWorld;

/// Why the hero runs by himself. The store has one at a time; units/hero/errands.h sends him, acts on his arrival and
/// ends it.
struct Errand {
    u16 map = 0;  // 0: none. The hero's own map has its number, too
    u16 tileX = 0;
    u16 tileY = 0;
    u32 line = 0;                            // 0: any
    std::string place;                       // for the question about the line
    std::function<void(GameWorld&)> arrive;  // holds values only: world, HUD and panels are new on each map
    bool aims = false;                       // talks, fights or gathers: a tap on a unit empties `arrive`
    bool overMap = false;                    // the world map doesn't keep `arrive` waiting, as other panels may
    bool opensGates = false;                 // of dungeons, also those that he only passes
    bool hasFlown = false;                   // only his way leads him over a fly point again
    bool onEntry = false;                    // `arrive` is due once he is on that map, and he runs on
    u32 task = 0;                            // listed: the errand ends when it leaves the list or this state
    u8 taskState = 0;

    explicit operator bool() const { return map != 0; }
};
