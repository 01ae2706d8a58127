/*
 * Shows a rectangle of a texture, or a plain coloured one, as quads handed to the batch. Factories
 * and setters end in setTextureRect, which also sets the content size, so an override of it sees
 * each change of the picture. Drawing goes through drawPieces, which turns fractions of the
 * rectangle into positions and texture coordinates and applies flips and premultiplied colour.
 * Other nodes call it to show a sprite cut or bent.
 */
#include "engine/nodes/sprite.h"

#include <vector>

#include "engine/gl/batch.h"
#include "engine/gl/texture.h"
#include "engine/nodes/texture_cache.h"

namespace engine {

Sprite::Sprite() { setAnchorPoint({0.5f, 0.5f}); }

Sprite* Sprite::create() { return autoreleased(new Sprite); }

Sprite* Sprite::create(const std::string& file) {
    Texture* const texture = TextureCache::shared().addImage(file);
    return texture ? create(texture) : nullptr;
}

Sprite* Sprite::create(const std::string& file, const Rect& rect) {
    Texture* const texture = TextureCache::shared().addImage(file);
    return texture ? create(texture, rect) : nullptr;
}

Sprite* Sprite::create(Texture* texture) {
    Sprite* const sprite = create();
    sprite->setTexture(texture);
    return sprite;
}

// The texture comes first, since setting it resets the rectangle to the whole picture.
Sprite* Sprite::create(Texture* texture, const Rect& rect) {
    Sprite* const sprite = create(texture);
    sprite->setTextureRect(rect);
    return sprite;
}

// Null passes through, so a frame name that the cache doesn't know gives no sprite.
Sprite* Sprite::create(SpriteFrame* frame) { return frame ? create(frame->getTexture(), frame->getRect()) : nullptr; }

Sprite* Sprite::createWithFrameName(const std::string& name) {
    return create(SpriteFrameCache::shared().frameByName(name));
}

void Sprite::setTexture(Texture* texture) {
    texture_ = texture;
    // Without a texture the rectangle becomes empty and nothing is drawn. A plain coloured sprite
    // needs its rectangle set after this.
    setTextureRect(texture ? Rect({}, texture->contentSize()) : Rect());
}

void Sprite::setTextureRect(const Rect& rect) {
    rect_ = rect;
    setContentSize(rect.size);
}

void Sprite::setDisplayFrame(SpriteFrame* frame) {
    if (!frame) return;
    // Stored directly, so that the rectangle is set once, straight to the frame's. An override of
    // setTexture isn't called here.
    texture_ = frame->getTexture();
    setTextureRect(frame->getRect());
}

void Sprite::draw() { drawWhole(straightColor()); }

void Sprite::drawWhole(Color4 color) const {
    // Each corner shows its own place, in the order that drawPieces expects.
    static constexpr PieceCorner kWhole[] = {{{0, 0}, {0, 0}}, {{1, 0}, {1, 0}}, {{0, 1}, {0, 1}}, {{1, 1}, {1, 1}}};
    if (!rect_.empty()) drawPieces(kWhole, 1, rect_.size, color);
}

void Sprite::drawPieces(const PieceCorner* corners, std::size_t pieces, const Size& size, Color4 straight) const {
    const Texture* const texture = getTexture();
    if (texture && !texture->glName()) return;  // it holds no picture
    // Without a texture the coordinates mean nothing, but the division still needs a size that
    // isn't 0.
    const Size whole = texture ? texture->glSize() : Size{1, 1};
    const Color4 color = premultiplied(straight);
    const auto vertex = [&](const PieceCorner& corner) {
        // A flip mirrors what is shown within the rectangle and leaves the positions alone.
        const float right = flipX_ ? 1 - corner.shows.x : corner.shows.x;
        const float up = flipY_ ? 1 - corner.shows.y : corner.shows.y;
        // Fractions count from the bottom but the rectangle from the top, so the height is taken
        // off its lower edge. For y 10 and height 20 in a texture 100 high, the bottom corners get
        // 30/100 and the top ones 10/100.
        return Vertex{corner.at.x * size.width,
                      corner.at.y * size.height,
                      0,
                      color.r,
                      color.g,
                      color.b,
                      color.a,
                      (rect_.minX() + right * rect_.size.width) / whole.width,
                      (rect_.maxY() - up * rect_.size.height) / whole.height};
    };
    gl::setBlend(blend_);
    const Batch::Material material{getShaderProgram(), texture ? texture->glName() : 0,
                                   texture ? texture->maskName() : 0};
    // Each piece takes four corners of the array, so the caller must supply four times `pieces`.
    for (; pieces > 0; --pieces, corners += 4) {
        const Quad quad{{vertex(corners[0]), vertex(corners[1]), vertex(corners[2]), vertex(corners[3])}};
        Batch::add(material, &quad, 1);
    }
}

}  // namespace engine
