/*
 * Holds the colour, opacity, blend and picture that later draws use, and hands the drawing to the
 * engine or to the current texture. Outlines take the colour that setColor last gave the engine,
 * filled shapes take color_, and pictures pass drawColor_ with their quads. beginImage chooses the
 * texture and its sizes; picture methods that take a texture call it first and then the form
 * without one. Apart from the fan shape, pictures end in drawImageWithClipSize, which turns pixels
 * into texture coordinates.
 */
#include "kxtek/graphics/graphics.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/gl/matrix.h"
#include "engine/gl/primitives.h"
#include "kxtek/graphics/util_tool.h"
#include "kxtek/texture/texture_2d_ext.h"

namespace {

constexpr float kWhite[4] = {1, 1, 1, 1};

/// In strip order.
std::array<float, 8> cornersOf(const KXRect& r) {
    // {10, 20, 30, 40} gives (10, 20), (40, 20), (10, 60), (40, 60): two triangles that share the
    // middle two corners.
    return {r.x, r.y, r.x + r.width, r.y, r.x, r.y + r.height, r.x + r.width, r.y + r.height};
}

// The first point isn't repeated at the end, so an open outline through the 32 points lacks the
// side that would lead back to it.
std::array<KXPoint, 32> ellipse(float x, float y, float w, float h, float start) {
    std::array<KXPoint, 32> points;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const float angle = UtilTool::degree2Radian(start) + static_cast<float>(i) * 0.19634954f;  // a 32nd of the turn
        // Half the size stretches the unit circle and the box's centre moves it: x 10 and w 20
        // give values from 10 to 30.
        points[i] = {std::cos(angle) * w / 2 + x + w / 2, std::sin(angle) * h / 2 + y + h / 2};
    }
    return points;
}

}  // namespace

KXGraphics* KXGraphics::getInstance() {
    static auto* const instance = new KXGraphics;  // nodes that die at the very end may still draw
    return instance;
}

// Takes over the engine's blend, so that a pushBlend before any setBlend has a true value to save.
KXGraphics::KXGraphics() : blend_(engine::gl::blend()) {}

// ---- Colour, blend, transform ----

float KXGraphics::setOpacity(float opacity) {
    const float former = opacity_;
    opacity_ = opacity;
    // Pictures read their alpha from drawColor_, so it is kept equal to opacity_ here and in
    // setDrawColor.
    drawColor_[3] = opacity;
    // The engine still has the shape colour multiplied by the former opacity, so it is sent again.
    setColor(color_);
    return former;
}

// Nested factors multiply: 0.5 within 0.5 gives 0.25. Going back means setting the returned value,
// not dividing, which also works after a factor of 0.
float KXGraphics::setMultiOpacity(float factor) { return setOpacity(opacity_ * factor); }

void KXGraphics::setColor(const Color& color) {
    // Kept without the opacity. If the product were stored, each setOpacity would multiply the
    // alpha once more.
    color_ = color;
    engine::setPrimitiveColor({color.r, color.g, color.b, color.a * opacity_});
}

void KXGraphics::pushDrawColor() { colors_.push_back(color_); }

// A pop without a push changes nothing. The colour returns through setColor and so gets the
// opacity of this moment, not that of the push.
void KXGraphics::popDrawColor() {
    if (colors_.empty()) return;
    // setColor receives a reference into the stack, so the entry may go only afterwards.
    setColor(colors_.back());
    colors_.pop_back();
}

void KXGraphics::setDrawColor(float r, float g, float b, float a) {
    drawColor_ = {r, g, b, a};
    // A later setMultiOpacity starts from this alpha: 0.8 and a factor of 0.5 give 0.4.
    opacity_ = a;
}

// pushBlend saves what is recorded here, so a blend set directly in the engine would not be
// restored by popBlend.
void KXGraphics::setBlend(BlendMode blend) {
    blend_ = blend;
    engine::gl::setBlend(blend);
}

void KXGraphics::pushBlend() { blends_.push_back(blend_); }

void KXGraphics::popBlend() {
    if (blends_.empty()) return;
    setBlend(blends_.back());
    blends_.pop_back();
}

void KXGraphics::translate(float x, float y) { engine::translateMatrix(x, y); }
void KXGraphics::setRotate(float degrees) { engine::rotateMatrix(degrees); }
void KXGraphics::setScale(float x, float y) { engine::scaleMatrix(x, y); }
void KXGraphics::pushTransform() { engine::pushMatrix(); }
void KXGraphics::popTransform() { engine::popMatrix(); }

// ---- Shapes ----

void KXGraphics::drawLine(float x1, float y1, float x2, float y2) { engine::drawLine({x1, y1}, {x2, y2}); }

void KXGraphics::drawRect(float x, float y, float w, float h) { engine::drawRectOutline({x, y, w, h}); }

// Passes color_ as it was set, without opacity_; outlines use the multiplied colour that the
// engine holds.
void KXGraphics::fillRect(float x, float y, float w, float h) { engine::drawSolidRect({x, y, w, h}, color_); }

void KXGraphics::drawArc(float x, float y, float w, float h, float start, float /*sweep*/) {
    const auto points = ellipse(x, y, w, h, start);
    engine::drawPolygonOutline(points.data(), points.size(), false);
}

void KXGraphics::fillArc(float x, float y, float w, float h, float start, float /*sweep*/) {
    const auto points = ellipse(x, y, w, h, start);
    engine::drawSolidPolygon(points.data(), points.size(), color_);
}

void KXGraphics::drawPolygon(const KXPoint* points, std::size_t count) {
    engine::drawPolygonOutline(points, count, /*closed=*/false);
}

void KXGraphics::fillPolygon(const KXPoint* points, std::size_t count) {
    engine::drawPolygonOutline(points, count, /*closed=*/true);
}

// ---- Pictures ----

void KXGraphics::beginImage(CCTexture2DExt* texture) {
    image_ = texture;
    // Reset first, so that without a texture, or when beginRender fails, the sizes of the former
    // picture don't linger.
    textureSize_ = contentSize_ = {1, 1};
    if (!texture || !texture->beginRender()) return;
    textureSize_ = {static_cast<float>(texture->getPow2W()), static_cast<float>(texture->getPow2H())};
    contentSize_ = {static_cast<float>(texture->getContentW()), static_cast<float>(texture->getContentH())};
}

void KXGraphics::drawImageWithClipSize(const KXRect& clip, const KXRect& target) {
    if (!image_) return;
    const auto [width, height] = textureSize_;
    const auto places = cornersOf(target);
    // Divides by the whole texture, not by the content: the right edge of a picture 100 wide in a
    // texture 128 wide lies at 100 / 128 = 0.78125.
    const auto texCoords = cornersOf({clip.x / width, clip.y / height, clip.width / width, clip.height / height});
    image_->drawQuard(places.data(), texCoords.data(), drawColor_.data());
}

void KXGraphics::drawImage(float x, float y) { drawScaleImage(x, y, 1, 1); }

// The corner at x, y stays in place; the picture grows away from it.
void KXGraphics::drawScaleImage(float x, float y, float scaleX, float scaleY) {
    drawImageSize(x, y, contentSize_.width * scaleX, contentSize_.height * scaleY);
}

void KXGraphics::drawImageSize(float x, float y, float w, float h) {
    drawImageWithClipSize({0, 0, contentSize_.width, contentSize_.height}, {x, y, w, h});
}

void KXGraphics::drawClipImage(const KXRect& clip, float x, float y) {
    drawImageWithClipSize(clip, {x, y, clip.width, clip.height});
}

/// Copies as large as the steps, the last ones cut. A step may be the whole target: the clip is stretched to it then.
void KXGraphics::drawCopies(const KXRect& clip, const KXRect& target, float stepX, float stepY) {
    // The looping callers use the clip's size as a step, and with a step of 0 the loops below
    // would never end.
    if (clip.width <= 0 || clip.height <= 0) return;
    // Places are multiples of the step, not a running sum, so rounding errors don't add up. A
    // target without width gets no pass.
    for (int column = 0; column * stepX < target.width; ++column) {
        const float x = column * stepX;
        const float width = std::min(stepX, target.width - x);
        for (int row = 0; row * stepY < target.height; ++row) {
            const float y = row * stepY;
            const float height = std::min(stepY, target.height - y);
            // The clip shrinks in proportion to the copy. A clip 10 wide on a target 25 wide gives
            // copies at 0, 10 and 20; the last is 5 wide and shows 10 * 5 / 10 = 5 pixels.
            drawImageWithClipSize({clip.x, clip.y, clip.width * width / stepX, clip.height * height / stepY},
                                  {target.x + x, target.y + y, width, height});
        }
    }
}

void KXGraphics::drawClipLoop(const KXRect& clip, const KXRect& target, bool loop) {
    if (!loop) return drawImageWithClipSize(clip, target);
    drawCopies(clip, target, clip.width, clip.height);
}

// With the target's height as the step there is exactly one row, since 1 * height is no longer
// below height; the clip is stretched to it.
void KXGraphics::drawClipLoopH(const KXRect& clip, const KXRect& target, bool loop) {
    if (!loop) return drawImageWithClipSize(clip, target);
    drawCopies(clip, target, clip.width, target.height);
}

void KXGraphics::drawClipLoopV(const KXRect& clip, const KXRect& target, bool loop) {
    if (!loop) return drawImageWithClipSize(clip, target);
    drawCopies(clip, target, target.width, clip.height);
}

void KXGraphics::drawClipImageWithShape(const KXOvalFanTriangle& shape) {
    if (!image_) return;
    const std::vector<KXPoint>& points = shape.points();
    // Two triangles of the fan make one quad.
    for (std::size_t i = 1; i + 1 < points.size(); i += 2) {
        // In strip order the triangles are a, b, c and b, c, d, both with the centre b. An odd
        // number of slices leaves one over: with 9 there are 11 points, the last pass has i = 9,
        // and d is held at points[10], the same as c, so its second triangle has no area.
        const KXPoint &a = points[i], &b = points[0], &c = points[i + 1],
                      &d = points[std::min(i + 2, points.size() - 1)];
        const float places[] = {a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y};
        float texCoords[8];
        // The places serve as picture pixels as well: x 64 in a texture 128 wide becomes 0.5. Odd
        // k are the y values.
        for (std::size_t k = 0; k < 8; ++k)
            texCoords[k] = places[k] / (k % 2 ? textureSize_.height : textureSize_.width);
        image_->drawQuard(places, texCoords, kWhite);
    }
}

// As with the other forms that take a texture, it remains the current picture afterwards, and
// draws that name none will use it.
void KXGraphics::drawImage(CCTexture2DExt* texture, float x, float y) {
    beginImage(texture);
    drawImage(x, y);
}

void KXGraphics::drawScaleImage(CCTexture2DExt* texture, float x, float y, float scaleX, float scaleY) {
    beginImage(texture);
    drawScaleImage(x, y, scaleX, scaleY);
}

void KXGraphics::drawImageSize(CCTexture2DExt* texture, float x, float y, float w, float h) {
    beginImage(texture);
    drawImageSize(x, y, w, h);
}

void KXGraphics::drawClipImage(CCTexture2DExt* texture, const KXRect& clip, float x, float y) {
    beginImage(texture);
    drawClipImage(clip, x, y);
}

void KXGraphics::drawImageWithClipSize(CCTexture2DExt* texture, const KXRect& clip, const KXRect& target) {
    beginImage(texture);
    drawImageWithClipSize(clip, target);
}

void KXGraphics::drawClipImageWithShape(CCTexture2DExt* texture, const KXOvalFanTriangle& shape) {
    beginImage(texture);
    drawClipImageWithShape(shape);
}

void KXGraphics::drawClipWithAnchor(CCTexture2DExt* texture, const KXRect& clip, const KXRect& box,
                                    KXImgAnchor anchor) {
    // Anchors are read row by row in threes, so the remainder is the column and the quotient the
    // row. Unknown values go to the corner at box.x, box.y.
    const bool known = anchor >= L_T && anchor <= R_B;
    const auto column = static_cast<float>(known ? anchor % 3 : 0);
    const auto row = static_cast<float>(known ? anchor / 3 : 0);
    // Column 0, 1 or 2 takes none, half or all of the free space: a clip 40 wide in a box 100 wide
    // starts at 0, 30 or 60. A clip larger than the box sticks out, on both sides when centred.
    drawClipImage(texture, clip, box.x + (box.width - clip.width) * column / 2,
                  box.y + (box.height - clip.height) * row / 2);
}
