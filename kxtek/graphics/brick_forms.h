#pragma once

#include "kxtek/graphics/bricks.h"

/// All bricks in one image, "name.png".
class BricksGroup : public KXBricks {
  public:
    using KXBricks::KXBricks;
    /// Null before the first load and when the image is missing.
    [[nodiscard]] CCTexture2DExt* getKXTextuer() const { return firstTexture(); }

  private:
    [[nodiscard]] std::optional<Source> sourceOf(int index, const KXRect& clip) const override;
};

/// One large image cut into square pieces, "name_column_row.png". A brick lies within one of them.
class BricksSplitGroup : public KXBricks {
  public:
    BricksSplitGroup(const KXImageConfig& record, const std::string& directory);

  private:
    [[nodiscard]] std::optional<Source> sourceOf(int index, const KXRect& clip) const override;
    int split_;  // side of a piece in pixels
};

/// Each brick an image of its own, "name/index.png".
class BricksClips : public KXBricks {
  public:
    using KXBricks::KXBricks;
    /// Null for a brick without an image.
    [[nodiscard]] CCTexture2DExt* getABrick(int index) const { return textureOf(index); }

  private:
    [[nodiscard]] std::optional<Source> sourceOf(int index, const KXRect& clip) const override;
};
