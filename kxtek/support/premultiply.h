#pragma once

#include <vector>

#include "engine/gl/texture.h"
#include "kxtek/base/int_types.h"

/// Files hold straight colour; on screen it is multiplied by its alpha. Pixels in the format's GL layout.
void premultiply(engine::PixelFormat format, std::vector<u8>& pixels);

/// Turns B, G, R, A into R, G, B, A.
void swapRedAndBlue(std::vector<u8>& pixels);
