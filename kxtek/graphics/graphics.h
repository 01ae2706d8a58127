#pragma once

#include <array>
#include <cstddef>
#include <vector>

#include "kxtek/graphics/blend_mode.h"
#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/color.h"
#include "kxtek/graphics/shapes.h"

class CCTexture2DExt;

/// Paints where the node that draws stands: lines, shapes and pictures, in the order of the calls. Rectangles are x, y,
/// width, height; a picture's first row lies at the smaller y. Textures passed in must live until the next beginImage.
///
/// Shapes have the colour, pictures the draw colour; the two share one opacity. What is pushed is popped within the
/// same draw.
class KXGraphics {
  public:
    /// The object that nodes share. Others are for a state of one's own.
    [[nodiscard]] static KXGraphics* getInstance();
    KXGraphics();

    [[nodiscard]] float getOpacity() const { return opacity_; }
    // Both return the former opacity, to be set again afterwards.
    float setOpacity(float opacity);
    float setMultiOpacity(float factor);

    void setColor(const Color& color);
    void setColor(float r, float g, float b, float a) { setColor({r, g, b, a}); }
    void pushDrawColor();  // the colour of shapes, in spite of its name
    void popDrawColor();
    /// Its alpha becomes the opacity; shapes keep theirs until the next setColor.
    void setDrawColor(float r, float g, float b, float a);
    [[nodiscard]] const std::array<float, 4>& getDrawColor() const { return drawColor_; }

    void setBlend(BlendMode blend);
    [[nodiscard]] BlendMode getBlend() const { return blend_; }
    void pushBlend();
    void popBlend();

    // Each step acts on what is drawn after it, in the coordinates that the former steps left.
    void translate(float x, float y);
    void setRotate(float degrees);  // from the x axis to the y axis
    void setScale(float x, float y);
    void pushTransform();
    void popTransform();

    // Outlines and lines are one pixel wide and fade with the opacity; filled shapes don't.
    void drawLine(float x1, float y1, float x2, float y2);
    void drawRect(float x, float y, float w, float h);
    void fillRect(float x, float y, float w, float h);
    /// Always the whole ellipse, but for the last of its 32 sides; it begins at `start` degrees.
    void drawArc(float x, float y, float w, float h, float start, float sweep);
    void fillArc(float x, float y, float w, float h, float start, float sweep);
    void drawOval(float x, float y, float w, float h) { drawArc(x, y, w, h, 0, 360); }
    void fillOval(float x, float y, float w, float h) { fillArc(x, y, w, h, 0, 360); }
    void drawPolygon(const KXPoint* points, std::size_t count);  // open
    void fillPolygon(const KXPoint* points, std::size_t count);  // the closed outline: nothing is filled

    /// The picture of the draws that name none.
    void beginImage(CCTexture2DExt* texture);
    // A clip is a rectangle in the picture's pixels.
    void drawClipImage(const KXRect& clip, float x, float y);
    void drawImageWithClipSize(const KXRect& clip, const KXRect& target);
    // Fill the target with copies of the clip: in both directions, only along x (as high as the target), only along y.
    // The last copies are cut to fit. Without `loop` one copy is stretched.
    void drawClipLoop(const KXRect& clip, const KXRect& target, bool loop);
    void drawClipLoopH(const KXRect& clip, const KXRect& target, bool loop);
    void drawClipLoopV(const KXRect& clip, const KXRect& target, bool loop);
    /// What the ellipse covers when it lies on the picture, drawn at the ellipse's own place. The draw colour doesn't
    /// count.
    void drawClipImageWithShape(const KXOvalFanTriangle& shape);

    // The same after beginImage(texture).
    void drawImage(CCTexture2DExt* texture, float x, float y);
    void drawScaleImage(CCTexture2DExt* texture, float x, float y, float scaleX, float scaleY);
    void drawImageSize(CCTexture2DExt* texture, float x, float y, float w, float h);
    void drawClipImage(CCTexture2DExt* texture, const KXRect& clip, float x, float y);
    void drawImageWithClipSize(CCTexture2DExt* texture, const KXRect& clip, const KXRect& target);
    void drawClipImageWithShape(CCTexture2DExt* texture, const KXOvalFanTriangle& shape);
    /// The clip in its own size, somewhere in the box.
    void drawClipWithAnchor(CCTexture2DExt* texture, const KXRect& clip, const KXRect& box, KXImgAnchor anchor);

    // Only kept: nothing in the game calls these.
    [[nodiscard]] const Color& getColor() const { return color_; }
    void drawImage(float x, float y);
    void drawScaleImage(float x, float y, float scaleX, float scaleY);
    void drawImageSize(float x, float y, float w, float h);

  private:
    void drawCopies(const KXRect& clip, const KXRect& target, float stepX, float stepY);

    float opacity_ = 1;
    Color color_;
    std::array<float, 4> drawColor_{1, 1, 1, 1};
    BlendMode blend_;
    std::vector<BlendMode> blends_;
    std::vector<Color> colors_;
    CCTexture2DExt* image_ = nullptr;
    engine::Size textureSize_{1, 1};
    engine::Size contentSize_{1, 1};
};
