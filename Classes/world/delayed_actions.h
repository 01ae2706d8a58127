#pragma once

/// Seconds that the world's timers have waited: `world.part<DelayedActions>()`.
struct DelayedActions {
    float death = 0;  // in a tower, until the fallen hero goes home
    float reward = 0;
    float friendBuff = 0;
};
