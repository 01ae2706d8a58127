#pragma once

#include <string>

#include "engine/gl/state.h"
#include "engine/nodes/colored.h"
#include "engine/nodes/node.h"
#include "engine/nodes/sprite_frame.h"

namespace engine {

/// A corner of a piece of a picture: where it stands and what it shows there, both as fractions from the lower left.
struct PieceCorner {
    Point at;
    Point shows;
};

/// Shows a texture or a piece of it; anchor (0.5, 0.5). Without a texture it fills its rectangle with its colour.
class Sprite : public WithColor<Node> {
  public:
    Sprite();

    // In the pool. File names go through readFile; null when the picture can't be loaded.
    static Sprite* create();
    static Sprite* create(const std::string& file);
    static Sprite* create(const std::string& file, const Rect& rect);
    static Sprite* create(Texture* texture);
    static Sprite* create(Texture* texture, const Rect& rect);
    static Sprite* create(SpriteFrame* frame);
    static Sprite* createWithFrameName(const std::string& name);

    /// Shows the whole texture from now on, or none.
    virtual void setTexture(Texture* texture);
    [[nodiscard]] virtual Texture* getTexture() const { return texture_.get(); }
    /// In pixels of the picture, from its top left. Sets the content size.
    virtual void setTextureRect(const Rect& rect);
    [[nodiscard]] const Rect& getTextureRect() const { return rect_; }
    virtual void setDisplayFrame(SpriteFrame* frame);

    virtual void setFlipX(bool flip) { flipX_ = flip; }
    virtual void setFlipY(bool flip) { flipY_ = flip; }
    virtual void setBlend(gl::Blend blend) { blend_ = blend; }
    [[nodiscard]] gl::Blend getBlend() const { return blend_; }

    void draw() override;
    /// Draws the picture in pieces, four corners each (origin, +x, +y, opposite), spread over `size` in the space of
    /// the node that is being drawn: for nodes that show parts of a sprite or bend it.
    void drawPieces(const PieceCorner* corners, std::size_t pieces, const Size& size, Color4 color) const;

  protected:
    void drawWhole(Color4 color) const;

  private:
    Ref<Texture> texture_;
    Rect rect_;
    gl::Blend blend_;
    bool flipX_ = false;
    bool flipY_ = false;
};

}  // namespace engine
