#pragma once

#include <memory>
#include <string>

#include "kxtek/graphics/blend_mode.h"
#include "kxtek/graphics/codes.h"
#include "kxtek/graphics/shapes.h"

class KXGraphics;
class KXImage;

/// A part of an image, for widgets that draw single pictures. It shares the image.
class UIBaseImage {
  public:
    UIBaseImage(const std::string& name, std::shared_ptr<KXImage> image, const KXRect& clip);
    virtual ~UIBaseImage() = default;
    UIBaseImage(const UIBaseImage&) = delete;
    UIBaseImage& operator=(const UIBaseImage&) = delete;
    /// The whole picture of a file, under its path as name. Null when it can't be loaded.
    [[nodiscard]] static std::unique_ptr<UIBaseImage> createFromPath(const std::string& path);
    [[nodiscard]] std::unique_ptr<UIBaseImage> copy() const;  // with the usual blend

    void render(KXGraphics* graphics, float x, float y) const;
    void render(KXGraphics* graphics, float x, float y, float width, float height) const;  // stretched
    void renderAnchor(KXGraphics* graphics, float x, float y, float width, float height, KXImgAnchor anchor) const;

    [[nodiscard]] const std::shared_ptr<KXImage>& getImage() const { return image_; }
    [[nodiscard]] const std::string& getName() const { return name_; }
    [[nodiscard]] const KXRect& getClip() const { return clip_; }

    // Only kept: nothing in the game calls this.
    void setBlend(BlendMode blend) { blend_ = blend; }

  private:
    std::string name_;
    std::shared_ptr<KXImage> image_;
    KXRect clip_;
    BlendMode blend_;
};
