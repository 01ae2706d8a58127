#pragma once

#include <memory>
#include <string>

#include "kxtek/base/int_types.h"
#include "kxtek/graphics/blend_mode.h"
#include "kxtek/graphics/color.h"
#include "kxtek/graphics/shapes.h"

class KXGraphics;
class KXImage;
class KXSpriteData;

/// How a frame is drawn. Layout files and callers know the numbers.
enum class UIBaseStyle : u32 {
    NONE,                      // nothing; "NULL" in layout files
    COLOR,                     // a colour with a border
    SPRITE,                    // an animation in the middle, one frame a draw
    IMAGE_STYLE_ALL_9,         // corners, edges, middle
    IMAGE_STYLE_ALL_8,         // corners, edges; the middle has the frame's colour
    IMAGE_STYLE_H_012,         // left cap, middle, right cap
    IMAGE_STYLE_V_036,         // top cap, middle, bottom cap
    IMAGE_STYLE_HLM,           // the image is the left half; the right one mirrors it
    IMAGE_STYLE_VTM,           // the image is the top half; the bottom one mirrors it
    IMAGE_STYLE_BACK_4,        // the whole image, stretched
    IMAGE_STYLE_BACK_4_CENTER  // the whole image in its own size, in the middle
};

/// The background of a component, or a part of one. It lays out from the top left corner, y down.
///
/// Frames share their image with whoever else uses it; the last one frees it. So there is no flag of ownership.
class UIBaseRect {
  public:
    explicit UIBaseRect(UIBaseStyle style);
    virtual ~UIBaseRect();
    UIBaseRect(const UIBaseRect&) = delete;
    UIBaseRect& operator=(const UIBaseRect&) = delete;

    /// Plain, without a border.
    [[nodiscard]] static std::unique_ptr<UIBaseRect> createWithColor(const Color& fill, const Color& border);
    /// Without an image a grey COLOR frame.
    [[nodiscard]] static std::unique_ptr<UIBaseRect> createWithImage(std::shared_ptr<KXImage> image, UIBaseStyle style,
                                                                     u16 clipSize);

    /// The copy has the usual blend and no sprite.
    [[nodiscard]] virtual std::unique_ptr<UIBaseRect> copy() const;
    virtual void render(KXGraphics* graphics, float x, float y, float width, float height);

    // The clip is the part of the image that holds the pieces, in its pixels; without one it is the whole image. The
    // clip size is the side of the corners and caps. What isn't given stays.
    void setImage(const std::string& name, std::shared_ptr<KXImage> image, u16 clipSize, const KXRect& clip);
    void setImage(const std::string& name, std::shared_ptr<KXImage> image, u16 clipSize);
    void setImage(const std::string& name, std::shared_ptr<KXImage> image);
    void setImage(std::shared_ptr<KXImage> image);
    [[nodiscard]] const std::shared_ptr<KXImage>& getImage() const { return image_; }
    void setImgName(const std::string& name) { imgName_ = name; }
    [[nodiscard]] const std::string& getImgName() const { return imgName_; }
    [[nodiscard]] u16 getClipSize() const { return clipSize_; }
    /// Of the image part, or of the animation.
    [[nodiscard]] engine::Size getPreferSize() const { return {clip_.width, clip_.height}; }

    /// Makes it a SPRITE frame. The sprite belongs to its resource, which outlives the frame or is held as its owner.
    void setSprite(const KXSpriteData* sprite, u16 action, std::shared_ptr<const void> owner = nullptr);

    [[nodiscard]] UIBaseStyle getStyle() const { return style_; }
    void setColor(const Color& fill) { color_ = fill; }
    // Border of COLOR frames.
    void setBorderColor(const Color& border) { borderColor_ = border; }
    [[nodiscard]] const Color& getBorderColor() const { return borderColor_; }
    void setBorderSize(u16 size) { borderSize_ = size; }
    [[nodiscard]] u16 getBorderSize() const { return borderSize_; }
    /// On: edges and middles are tiled instead of stretched.
    void setRepeat(bool repeat) { repeat_ = repeat; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const KXSpriteData* getSprite() const { return sprite_; }
    [[nodiscard]] const Color& getColor() const { return color_; }
    [[nodiscard]] bool isRepeat() const { return repeat_; }
    void setBlend(BlendMode blend) { blend_ = blend; }  // of images and sprites

  private:
    void drawColor(KXGraphics* graphics, float width, float height) const;
    void drawSprite(KXGraphics* graphics, float width, float height);
    void drawImage(KXGraphics* graphics, float width, float height) const;

    UIBaseStyle style_;
    BlendMode blend_;
    std::shared_ptr<KXImage> image_;
    std::string imgName_;
    KXRect clip_{0, 0, 0, 0};
    u16 clipSize_ = 0;
    bool repeat_ = false;
    u16 borderSize_ = 2;
    Color color_{0.5f, 0.5f, 0.5f, 1};
    Color borderColor_{0.87f, 0.84f, 0.78f, 1};
    const KXSpriteData* sprite_ = nullptr;
    std::shared_ptr<const void> spriteOwner_;
    u16 spriteAction_ = 0;
    u16 spriteFrame_ = 0;
};
