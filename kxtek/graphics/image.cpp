/*
 * Makes images from a file, one colour or a text, or around a texture that belongs to someone
 * else. The file and text factories load the texture first and build the image only on success.
 * For one colour the image comes first, because it has to own the Canvas that the texture asks for
 * its pixels.
 */
#include "kxtek/graphics/image.h"

#include <algorithm>
#include <bit>
#include <vector>

namespace {

constexpr int kLargestSide = 1 << 14;  // no device takes more

std::unique_ptr<CCTexture2DExt> newTexture() {
    return std::make_unique<CCTexture2DExt>(engine::kDefaultAlphaFormat, true, GL_CLAMP_TO_EDGE);
}

/// One colour all over, also beside the content: scaled up, its edges stay sharp.
class Canvas : public KXTexture2DListener {
  public:
    Canvas(int width, int height, const Color& color)
        : width_(static_cast<u32>(width)), height_(static_cast<u32>(height)), color_(engine::premultiplied(color)) {}

    // Only size and colour are kept between calls; the pixels are built anew for each request and
    // freed on return.
    bool onContentReload(CCTexture2DExt* texture) override {
        // 100 x 30 becomes 128 x 32 pixels, with 100 x 30 passed on as the content size.
        const u32 width = std::bit_ceil(width_);
        const u32 height = std::bit_ceil(height_);
        const std::vector<engine::Color4> pixels(std::size_t{width} * height, color_);
        return texture->initWithData(pixels.data(), engine::PixelFormat::RGBA8888, width, height,
                                     {static_cast<float>(width_), static_cast<float>(height_)});
    }

  private:
    u32 width_;
    u32 height_;
    engine::Color4 color_;
};

}  // namespace

// own_ is declared before texture_ and so is already filled when texture_ reads it; the parameter
// is empty by then. The texture must not be null.
KXImage::KXImage(std::unique_ptr<CCTexture2DExt> texture) : own_(std::move(texture)), texture_(own_.get()) {}

std::unique_ptr<KXImage> KXImage::wrap(CCTexture2DExt* texture) {
    return std::unique_ptr<KXImage>(texture ? new KXImage(texture) : nullptr);
}

std::unique_ptr<KXImage> KXImage::createFromFile(const std::string& path) {
    auto texture = newTexture();
    return texture->initWithImageFile(path) ? std::make_unique<KXImage>(std::move(texture)) : nullptr;
}

std::unique_ptr<KXImage> KXImage::createWithSize(int width, int height, const Color& color) {
    if (std::min(width, height) < 1 || std::max(width, height) > kLargestSide) return nullptr;
    auto image = std::make_unique<KXImage>(newTexture());
    // Stored in the image before the texture gets the bare pointer, so the Canvas lives as long as
    // the texture may call it.
    image->filler_ = std::make_unique<Canvas>(width, height, color);
    return image->texture_->initWithLoader(image->filler_.get()) ? std::move(image) : nullptr;
}

std::unique_ptr<KXImage> KXImage::createWithText(const std::string& text, const std::string& font, float size,
                                                 bool antiAlias, int outline, const Color& color) {
    auto texture = newTexture();
    engine::TextStyle style;
    style.font = font;
    style.size = size;
    style.hAlign = engine::HAlign::Left;
    style.outline = std::max(0, outline);
    style.outlineColor = color.toARGB();
    if (!texture->initWithStringCBG(text, style)) return nullptr;
    if (!antiAlias) texture->setAliasTexParameters();
    return std::make_unique<KXImage>(std::move(texture));
}
