#pragma once

#include <string>
#include <vector>

#include "engine/nodes/sprite.h"

namespace engine {

/// A picture like a water surface: it lies on a mesh whose waves bend it. Calm, it costs what a sprite does.
class RippleSprite : public Sprite {
  public:
    /// `cell` is the width of the mesh in pixels. Null when the picture can't be loaded.
    static RippleSprite* create(const std::string& file, float cell = 8);

    /// Pushes the surface down around a world point. Depth 512 makes waves that shift the picture by some pixels; the
    /// radius is in pixels of the picture.
    void touch(const Point& world, float depth, float radius);
    [[nodiscard]] bool isCalm() const { return calm_; }

    void setTextureRect(const Rect& rect) override;
    void update(float dt) override;
    void draw() override;

  private:
    explicit RippleSprite(float cell);
    void step();
    [[nodiscard]] std::size_t at(int column, int row) const { return std::size_t(row) * columns_ + column; }
    [[nodiscard]] PieceCorner corner(int column, int row) const;

    float cell_;
    int columns_ = 0;  // of mesh points
    int rows_ = 0;
    std::vector<float> heights_;
    std::vector<float> previous_;
    float elapsed_ = 0;
    bool calm_ = true;
};

}  // namespace engine
