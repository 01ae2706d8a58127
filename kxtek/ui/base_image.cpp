/*
 * Draws a clipped part of a shared image at its own size, stretched to a box or anchored in one.
 * Both ways of drawing set the blend first and then pass the image's texture and the clip to the
 * graphics.
 */
#include "kxtek/ui/base_image.h"

#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/image.h"
#include "kxtek/texture/texture_2d_manager.h"

UIBaseImage::UIBaseImage(const std::string& name, std::shared_ptr<KXImage> image, const KXRect& clip)
    : name_(name), image_(std::move(image)), clip_(clip), blend_(KXTexture2DManager::getOpacityBlend()) {}

std::unique_ptr<UIBaseImage> UIBaseImage::createFromPath(const std::string& path) {
    std::shared_ptr<KXImage> image = KXImage::createFromFile(path);
    if (!image) return nullptr;
    // Measured before the next line moves the image away.
    const KXRect whole(0, 0, static_cast<float>(image->getWidth()), static_cast<float>(image->getHeight()));
    return std::make_unique<UIBaseImage>(path, std::move(image), whole);
}

// The copy shares the image but takes its blend from the constructor, so one set with setBlend
// isn't carried over.
std::unique_ptr<UIBaseImage> UIBaseImage::copy() const { return std::make_unique<UIBaseImage>(name_, image_, clip_); }

void UIBaseImage::render(KXGraphics* graphics, float x, float y) const {
    render(graphics, x, y, clip_.width, clip_.height);
}

void UIBaseImage::render(KXGraphics* graphics, float x, float y, float width, float height) const {
    // Without an image nothing is drawn, and the blend in force stays as it was.
    if (!image_) return;
    graphics->setBlend(blend_);
    graphics->drawImageWithClipSize(image_->getTexture2D(), clip_, {x, y, width, height});
}

void UIBaseImage::renderAnchor(KXGraphics* graphics, float x, float y, float width, float height,
                               KXImgAnchor anchor) const {
    if (!image_) return;
    graphics->setBlend(blend_);
    graphics->drawClipWithAnchor(image_->getTexture2D(), clip_, {x, y, width, height}, anchor);
}
