#pragma once

#include "engine/base/object.h"
#include "engine/gl/image.h"

namespace engine {

/// Call it when a GL context exists, the first one and each after a loss: sets the state, then brings back programs and
/// textures, then calls the hooks.
void restoreGL();
/// Call it when the context is gone, for a while or for good. Until restoreGL nothing of this layer reaches GL;
/// textures made meanwhile appear then.
void dropGL();

/// The picture on the surface as a player sees it (opaque), before it is shown.
[[nodiscard]] Ref<Image> readSurface(int width, int height);

}  // namespace engine
