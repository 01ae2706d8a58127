/*
 * Draws the background of a component as a plain colour, one frame of an animation, or an image
 * cut into pieces. render moves the origin to the frame's corner, hands over to the drawing method
 * for the style and moves the origin back. For images, drawImage selects the texture and lets a
 * short-lived Pieces object lay corners, edges and middle over the wanted size. The setters only
 * store what is to be shown, so a change takes effect with the next render. A sprite's current
 * frame number lives in the object and advances with drawing.
 */
#include "kxtek/ui/base_rect.h"

#include "kxtek/graphics/collision_shape.h"
#include "kxtek/graphics/graphics.h"
#include "kxtek/graphics/image.h"
#include "kxtek/graphics/sprite_data.h"
#include "kxtek/texture/texture_2d_manager.h"

namespace {

/// Filled shapes know nothing of the opacity.
void fill(KXGraphics* graphics, const KXRect& area, Color color) {
    // An inset by thick borders can make the area empty or negative; then nothing is filled and
    // the colour of the graphics stays as it was.
    if (area.width <= 0 || area.height <= 0) return;
    // The colour came by value, so the frame's own colour keeps its alpha however often it is
    // drawn.
    color.a *= graphics->getOpacity();
    graphics->setColor(color);
    graphics->fillRect(area.x, area.y, area.width, area.height);
}

/// Lays the pieces of one image part over a frame of any size. In the code below W, H is the size of the part, w, h
/// that of the frame, and c the side of the corners and caps.
class Pieces {
  public:
    Pieces(KXGraphics* graphics, const KXRect& clip, u16 clipSize, float width, float height, bool repeat)
        : graphics_(graphics), clip_(clip), c(clipSize), w(width), h(height), repeat_(repeat) {}

    void all9() const {
        // With a part of 30 x 30, corners of 10 and a frame of 100 x 50, the inner 10 x 10 pixels
        // go over the 80 x 30 that start at 10, 10.
        lay({c, c, W - 2 * c, H - 2 * c}, {c, c, w - 2 * c, h - 2 * c});
        border();
    }

    void all8(const Color& middle) const {
        // The fill comes before the border, and the part's own middle is never read.
        fill(graphics_, {c, c, w - 2 * c, h - 2 * c}, middle);
        border();
    }

    void row() const {
        // A frame narrower than two caps shares its width between them and has no middle. With c =
        // 10 and w = 12 each cap is 6 wide, cut from the outer ends of the part, so the rounded
        // ends stay visible.
        const float cap = std::min(c, w / 2);
        if (w > 2 * c) layAcross({c, 0, W - 2 * c, H}, {c, 0, w - 2 * c, h});
        stretch({0, 0, cap, H}, {0, 0, cap, h});
        stretch({W - cap, 0, cap, H}, {w - cap, 0, cap, h});
    }

    void column() const {
        layDown({0, c, W, H - 2 * c}, {0, c, w, h - 2 * c});
        stretch({0, 0, W, c}, {0, 0, w, c});
        stretch({0, H - c, W, c}, {0, h - c, w, c});
    }

    void leftHalf() const {
        // The part ends at the seam, so its middle reaches from c to its right border, W - c wide.
        // This one piece covers the frame's whole middle; only the left edge with its corners is
        // drawn twice, once mirrored.
        lay({c, c, W - c, H - 2 * c}, {c, c, w - 2 * c, h - 2 * c});
        lay({c, 0, W - c, c}, {c, 0, w - 2 * c, c});
        lay({c, H - c, W - c, c}, {c, h - c, w - 2 * c, c});
        const auto side = [this] {
            lay({0, c, c, H - 2 * c}, {0, c, c, h - 2 * c});
            corner(0, 0, 0, 0);
            corner(0, H - c, 0, h - c);
        };
        mirrored(w, 0, side);
        side();
    }

    void topHalf() const {
        // The same as leftHalf turned by a quarter: middle and side edges use the part down to its
        // lower border, which is the seam, and the top edge with its corners is repeated at the
        // bottom.
        lay({c, c, W - 2 * c, H - c}, {c, c, w - 2 * c, h - 2 * c});
        lay({0, c, c, H - c}, {0, c, c, h - 2 * c});
        lay({W - c, c, c, H - c}, {w - c, c, c, h - 2 * c});
        const auto side = [this] {
            lay({c, 0, W - 2 * c, c}, {c, 0, w - 2 * c, c});
            corner(0, 0, 0, 0);
            corner(W - c, 0, w - c, 0);
        };
        mirrored(0, h, side);
        side();
    }

    void whole() const { stretch({0, 0, W, H}, {0, 0, w, h}); }
    void center() const { stretch({0, 0, W, H}, {(w - W) / 2, (h - H) / 2, W, H}); }

  private:
    using Draw = void (KXGraphics::*)(const KXRect& clip, const KXRect& target, bool loop);

    // Edges go first and the corners over them. Edges follow the repeat setting, while corners
    // keep their size c and are never tiled.
    void border() const {
        lay({c, 0, W - 2 * c, c}, {c, 0, w - 2 * c, c});
        lay({c, H - c, W - 2 * c, c}, {c, h - c, w - 2 * c, c});
        lay({0, c, c, H - 2 * c}, {0, c, c, h - 2 * c});
        lay({W - c, c, c, H - 2 * c}, {w - c, c, c, h - 2 * c});
        corner(0, 0, 0, 0);
        corner(W - c, 0, w - c, 0);
        corner(0, H - c, 0, h - c);
        corner(W - c, H - c, w - c, h - c);
    }

    // Tiled when the frame repeats: both ways, across only, down only.
    void lay(const KXRect& piece, const KXRect& area) const { draw(&KXGraphics::drawClipLoop, piece, area, repeat_); }
    void layAcross(const KXRect& piece, const KXRect& area) const {
        draw(&KXGraphics::drawClipLoopH, piece, area, repeat_);
    }
    void layDown(const KXRect& piece, const KXRect& area) const {
        draw(&KXGraphics::drawClipLoopV, piece, area, repeat_);
    }
    void stretch(const KXRect& piece, const KXRect& area) const {
        draw(&KXGraphics::drawClipLoop, piece, area, /*loop=*/false);
    }
    void corner(float pieceX, float pieceY, float x, float y) const { stretch({pieceX, pieceY, c, c}, {x, y, c, c}); }

    /// A frame smaller than its corners has no edges.
    void draw(Draw how, const KXRect& piece, const KXRect& area, bool loop) const {
        // Also catches the negative sizes that w - 2 * c and h - 2 * c give, so callers need no
        // check of their own.
        if (area.width <= 0 || area.height <= 0) return;
        (graphics_->*how)({clip_.x + piece.x, clip_.y + piece.y, piece.width, piece.height}, area, loop);
    }

    /// About the middle of the given width, or height.
    template <class Side>
    void mirrored(float width, float height, const Side& side) const {
        graphics_->pushTransform();
        graphics_->translate(width, height);
        // After the translation a negative scale turns x into width - x. For a frame 100 wide with
        // c = 10 the left edge at 0 to 10 lands on 90 to 100. An axis given as 0 isn't flipped.
        graphics_->setScale(width > 0 ? -1.0f : 1.0f, height > 0 ? -1.0f : 1.0f);
        side();
        graphics_->popTransform();
    }

    KXGraphics* graphics_;
    KXRect clip_;
    // Initialised from clip_, which therefore has to stay declared before them.
    float W = clip_.width, H = clip_.height;
    float c, w, h;
    bool repeat_;
};

}  // namespace

UIBaseRect::UIBaseRect(UIBaseStyle style) : style_(style), blend_(KXTexture2DManager::getOpacityBlend()) {}

UIBaseRect::~UIBaseRect() = default;

std::unique_ptr<UIBaseRect> UIBaseRect::createWithColor(const Color& fill, const Color& border) {
    auto frame = std::make_unique<UIBaseRect>(UIBaseStyle::COLOR);
    frame->color_ = fill;
    frame->borderColor_ = border;
    // Replaces the default border of 2. The border colour is kept, so a later setBorderSize shows
    // it.
    frame->borderSize_ = 0;
    return frame;
}

std::unique_ptr<UIBaseRect> UIBaseRect::createWithImage(std::shared_ptr<KXImage> image, UIBaseStyle style,
                                                        u16 clipSize) {
    auto frame = std::make_unique<UIBaseRect>(image ? style : UIBaseStyle::COLOR);
    // The clip size is dropped here too; the frame keeps its default colours and its border of 2.
    if (!image) return frame;
    frame->clipSize_ = clipSize;
    frame->setImage(std::move(image));
    return frame;
}

std::unique_ptr<UIBaseRect> UIBaseRect::copy() const {
    // The constructor sets the blend anew. The copy of a SPRITE frame keeps that style, so it
    // draws nothing until it gets a sprite by setSprite.
    auto frame = std::make_unique<UIBaseRect>(style_);
    frame->image_ = image_;
    frame->imgName_ = imgName_;
    frame->clip_ = clip_;
    frame->clipSize_ = clipSize_;
    frame->repeat_ = repeat_;
    frame->color_ = color_;
    frame->borderColor_ = borderColor_;
    frame->borderSize_ = borderSize_;
    return frame;
}

// ---- What it shows ----

void UIBaseRect::setImage(const std::string& name, std::shared_ptr<KXImage> image, u16 clipSize, const KXRect& clip) {
    imgName_ = name;
    image_ = std::move(image);
    clipSize_ = clipSize;
    clip_ = clip;
}

void UIBaseRect::setImage(const std::string& name, std::shared_ptr<KXImage> image, u16 clipSize) {
    // The overloads it calls leave clipSize_ alone but reset the clip to the whole image.
    clipSize_ = clipSize;
    setImage(name, std::move(image));
}

void UIBaseRect::setImage(const std::string& name, std::shared_ptr<KXImage> image) {
    imgName_ = name;
    setImage(std::move(image));
}

void UIBaseRect::setImage(std::shared_ptr<KXImage> image) {
    image_ = std::move(image);
    // Without an image the former clip stays, and with it the preferred size.
    if (image_) clip_ = {0, 0, static_cast<float>(image_->getWidth()), static_cast<float>(image_->getHeight())};
}

void UIBaseRect::setSprite(const KXSpriteData* sprite, u16 action, std::shared_ptr<const void> owner) {
    sprite_ = sprite;
    // The former owner is let go only after sprite_ points elsewhere.
    spriteOwner_ = std::move(owner);
    spriteAction_ = action;
    spriteFrame_ = 0;
    // Null takes the sprite away but leaves style and size; a SPRITE frame then draws nothing.
    if (!sprite) return;
    style_ = UIBaseStyle::SPRITE;
    CollisionShap bounds;
    if (!sprite->getVisibleBounds(action, bounds)) return;
    // Only the size is taken over, for getPreferSize. If the action has no visible bounds, the
    // former size stays.
    clip_.width = static_cast<float>(bounds.getWidth());
    clip_.height = static_cast<float>(bounds.getHeight());
}

// ---- Drawing ----

void UIBaseRect::render(KXGraphics* graphics, float x, float y, float width, float height) {
    if (style_ == UIBaseStyle::NONE) return;
    graphics->translate(x, y);
    if (style_ == UIBaseStyle::COLOR)
        drawColor(graphics, width, height);
    else if (style_ == UIBaseStyle::SPRITE)
        drawSprite(graphics, width, height);
    else if (image_)
        drawImage(graphics, width, height);
    // Undoes the first translation, so the drawing methods must leave the origin where they found
    // it.
    graphics->translate(-x, -y);
}

void UIBaseRect::drawColor(KXGraphics* graphics, float width, float height) const {
    const float b = borderSize_;
    // The border is a full rectangle beneath the fill, so a translucent fill lets its colour
    // through. With 100 x 40 and a border of 2 the fill covers 96 x 36 from 2, 2.
    if (b > 0) fill(graphics, {0, 0, width, height}, borderColor_);
    fill(graphics, {b, b, width - 2 * b, height - 2 * b}, color_);
}

void UIBaseRect::drawSprite(KXGraphics* graphics, float width, float height) {
    const int frames = sprite_ ? sprite_->getFrameCount(spriteAction_) : 0;
    // Without frames there is nothing to show, and the remainder below would divide by zero.
    if (frames <= 0) return;
    graphics->setBlend(blend_);
    graphics->translate(width / 2, height / 2);
    sprite_->render(graphics, spriteAction_, spriteFrame_);
    graphics->translate(-width / 2, -height / 2);
    // Counts draws, not time: four frames run 0, 1, 2, 3, 0, and a frame object drawn in two
    // places runs twice as fast.
    spriteFrame_ = static_cast<u16>((spriteFrame_ + 1) % frames);
}

void UIBaseRect::drawImage(KXGraphics* graphics, float width, float height) const {
    graphics->setBlend(blend_);
    graphics->beginImage(image_->getTexture2D());
    const Pieces pieces(graphics, clip_, clipSize_, width, height, repeat_);
    switch (style_) {
        case UIBaseStyle::IMAGE_STYLE_ALL_9:
            return pieces.all9();
        case UIBaseStyle::IMAGE_STYLE_ALL_8:
            return pieces.all8(color_);
        case UIBaseStyle::IMAGE_STYLE_H_012:
            return pieces.row();
        case UIBaseStyle::IMAGE_STYLE_V_036:
            return pieces.column();
        case UIBaseStyle::IMAGE_STYLE_HLM:
            return pieces.leftHalf();
        case UIBaseStyle::IMAGE_STYLE_VTM:
            return pieces.topHalf();
        case UIBaseStyle::IMAGE_STYLE_BACK_4:
            return pieces.whole();
        default:
            // render keeps NONE, COLOR and SPRITE away from here, which leaves the centred style.
            return pieces.center();
    }
}
