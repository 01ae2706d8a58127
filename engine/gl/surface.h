#pragma once

#include <string>

#include "engine/base/object.h"
#include "engine/gl/image.h"

namespace engine {

/// Called when a GL context exists, first and after each loss: state, programs, textures, then the hooks.
void restoreGL();

/// The picture on the surface, before it is shown.
[[nodiscard]] Ref<Image> readSurface(int width, int height);

}  // namespace engine
