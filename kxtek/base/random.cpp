/*
 * Maps draws of lrand48, from 0 to 2147483647, onto a wanted range.
 */
#include "kxtek/base/random.h"

#include <cstdlib>

#include "kxtek/base/int_types.h"

int getRandomInt(int min, int max) {
    if (max <= min) return min;
    // In 64 bits, since the distance between two ints can exceed an int.
    const s64 range = s64{max} - min;
    return static_cast<int>(min + lrand48() % range);
}

float getRandomFloat(float min, float max) {
    return min + (max - min) * (static_cast<float>(lrand48()) / 2147483648.0f);
}
