/*
 * Takes the layer through the loss and return of a GL context, and copies the surface into an
 * opaque image.
 */
#include "engine/gl/surface.h"

#include <algorithm>

#include "engine/gl/batch.h"
#include "engine/gl/state.h"
#include "engine/gl/texture.h"

namespace engine {

void restoreGL() {
    // Vertices left from the old context are dropped here, before a new one gets its number.
    dropGL();
    gl::resetState();
    Texture::reloadAll();
    if (onTexturesReloaded) onTexturesReloaded();
}

void dropGL() { gl::forgetContext(); }

Ref<Image> readSurface(int width, int height) {
    Batch::flush();
    auto image = Ref<Image>::adopt(new Image(width, height));
    image->setHasAlpha(false);
    std::uint8_t* const pixels = image->pixels();
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    // Four bytes a pixel; an odd middle row stays in place.
    const std::size_t row = std::size_t(width) * 4;
    for (int y = 0; y < height / 2; ++y)  // GL's rows come from the bottom
        std::swap_ranges(pixels + row * y, pixels + row * (y + 1), pixels + row * (height - 1 - y));
    for (std::size_t i = 3; i < row * height; i += 4) pixels[i] = 255;
    return image;
}

}  // namespace engine
