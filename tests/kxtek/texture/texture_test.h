#pragma once

#include <cmath>

#include "engine/gl/matrix.h"
#include "kxtek/texture/engine_hooks.h"
#include "kxtek/texture/texture_2d_ext.h"
#include "kxtek/texture/texture_2d_manager.h"
#include "tests/kxtek/files/file_places.h"
#include "tests/support/gl_surface.h"

/// A surface, if nothing else is said of the size of the sample's lotus, with y down as in the UI, and all files in
/// their places.
class TextureTest : public GLSurface {
  protected:
    explicit TextureTest(int width = 128, int height = 64) : GLSurface(width, height) {
        installKxtekHooks();
        KXTexture2DManager::getInstance()->listSupportCompressedFormats();
    }

    /// The texture alone, on the colour that the sample's JPEG has behind it.
    template <class Draw>
    engine::Ref<engine::Image> drawn(Draw draw) {
        clear({0x28, 0x30, 0x3F, 255});
        const engine::MatrixScope scope;
        engine::translateMatrix(0, static_cast<float>(height_));
        engine::scaleMatrix(1, -1);
        draw();
        return picture();
    }
    engine::Ref<engine::Image> drawn(CCTexture2DExt& texture) {
        return drawn([&] { texture.drawAtPoint({}); });
    }
    engine::Ref<engine::Image> drawnFile(const std::string& name) {
        CCTexture2DExt texture(engine::PixelFormat::RGBA8888, true, GL_CLAMP_TO_EDGE);
        EXPECT_TRUE(texture.initWithImageFile(name)) << name;
        return drawn(texture);
    }

    FilePlaces places_;
};

/// Mean distance of the channels of two pictures of one size.
inline double difference(const engine::Image& a, const engine::Image& b) {
    const std::size_t count = std::size_t(a.width()) * a.height() * 4;
    double sum = 0;
    for (std::size_t i = 0; i < count; ++i) sum += std::abs(a.pixels()[i] - b.pixels()[i]);
    return sum / static_cast<double>(count);
}
