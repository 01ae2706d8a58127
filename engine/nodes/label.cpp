/*
 * Shows a text through a texture that is rendered only when needed. Changes to text or style
 * measure the new size at once but merely mark the picture as stale; getTexture() renders it at
 * the next request. Colour is either baked into the picture or applied as a tint while drawing, as
 * holdsItsColors() decides, and setColor, getTexture and draw must agree on that.
 */
#include "engine/nodes/label.h"

#include <cmath>

#include "engine/gl/matrix.h"
#include "engine/gl/texture.h"
#include "engine/gl/witness.h"
#include "engine/nodes/census.h"

namespace engine {
namespace {

constexpr std::uint32_t kAlpha = 0xFF000000;

std::uint32_t rgb(const Color3& color) {
    return std::uint32_t{color.r} << 16 | std::uint32_t{color.g} << 8 | std::uint32_t{color.b};
}

/// Text of its own size is blurred between two pixels, where a centred one of odd width would stand.
Matrix4 onWholePixels(Matrix4 place) {
    auto& m = place.m;
    if (std::abs(m[0]) != 1 || std::abs(m[5]) != 1) return place;
    // Rounds up only from three quarters on: 10.5 becomes 10 and 10.75 becomes 11. A scaled or
    // turned label has left above, since its pixels don't match the screen's anyway.
    m[12] = std::floor(m[12] + 0.25f);
    m[13] = std::floor(m[13] + 0.25f);
    return place;
}

Color3 color3(std::uint32_t argb) {
    return {static_cast<std::uint8_t>(argb >> 16), static_cast<std::uint8_t>(argb >> 8),
            static_cast<std::uint8_t>(argb)};
}

std::size_t renderedLabels = 0;

}  // namespace

std::size_t countRenderedLabels() { return renderedLabels; }

// Each label has a texture object of its own, because getTexture() replaces the content in place.
Label::Label() { setTexture(Ref<Texture>::adopt(new Texture).get()); }

Label* Label::create(const std::string& text, const std::string& font, float size) {
    return create(text, {}, HAlign::Center, font, size);
}

Label* Label::create(const std::string& text, const Size& dimensions, HAlign alignment, const std::string& font,
                     float size) {
    TextStyle style;
    style.font = font;
    style.size = size;
    style.box = dimensions;
    style.hAlign = alignment;
    return create(text, style);
}

Label* Label::create(const std::string& text, const TextStyle& style) {
    auto* const label = autoreleased(new Label);
    label->text_ = text;
    label->setStyle(style);
    return label;
}

void Label::setString(const std::string& text) {
    if (text == text_) return;
    text_ = text;
    layOut();
}

void Label::setStyle(const TextStyle& style) {
    style_ = style;
    // A colour given without alpha counts as opaque: 0x00FF0000 becomes 0xFFFF0000.
    if ((style.color & kAlpha) == 0) style_.color |= kAlpha;
    if (style.outlineColor == 0) style_.outline = 0;
    // The base version suffices, as layOut() marks the picture stale in any case.
    Sprite::setColor(color3(style.color));
    layOut();
}

void Label::setUnderline(std::uint32_t color) {
    style_.underline = color;
    stale_ = true;
}

void Label::setColor(const Color3& color) {
    if (color == Sprite::getColor()) return;
    Sprite::setColor(color);
    // A tinted label needs no new picture for this; only baked colours do.
    if (holdsItsColors()) stale_ = true;
}

void Label::layOut() {
    // Measured right away so that the content size is correct before anything has been rendered.
    setTextureRect(Rect({}, measureText(text_, style_)));
    stale_ = true;
}

Texture* Label::getTexture() const {
    Texture* const texture = Sprite::getTexture();
    const bool lost = !texture->glName() && !text_.empty();  // with its GL context
    if (!stale_ && !lost) return texture;
    stale_ = false;
    ++renderedLabels;
    // Text of one colour is drawn white and tinted: a label that changes its colour keeps its picture.
    TextStyle style = style_;
    // The alpha comes from the style in both cases; only the RGB part switches between the label's
    // colour and white.
    style.color = (style_.color & kAlpha) | (holdsItsColors() ? rgb(Sprite::getColor()) : 0xFFFFFF);
    const auto image = Ref<Image>::adopt(text_.empty() ? nullptr : Image::fromText(text_, style));
    GLTexture pixels;
    Size size;
    if (image && pixels.upload(PixelFormat::RGBA8888, image->width(), image->height(), image->pixels()))
        size = {static_cast<float>(image->width()), static_cast<float>(image->height())};
    // Without text, or when the upload fails, this stores a size of zero and drops the former
    // picture.
    texture->setContent(std::move(pixels), GLTexture(), size, size);
    return texture;
}

void Label::draw() {
    if (DrawWitness::present) DrawWitness::present->onText({{{text_, {{}, getContentSize()}}}}, getOpacity() / 255.0f);
    const MatrixScope scope;
    loadMatrix(onWholePixels(modelViewMatrix()));
    // Baked colours are drawn with white, or they would be tinted a second time; the opacity
    // applies either way.
    drawWhole(holdsItsColors() ? Color4{255, 255, 255, getOpacity()} : straightColor());
}

}  // namespace engine
