#pragma once

// Both draw from the C library's lrand48, which the application seeds. GL thread.

/// From `min` up to, not including, `max`; `min` when the range is empty.
[[nodiscard]] int getRandomInt(int min, int max);
[[nodiscard]] float getRandomFloat(float min, float max);
