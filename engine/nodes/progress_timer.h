#pragma once

#include "engine/nodes/colored.h"
#include "engine/nodes/node.h"

namespace engine {

class Sprite;

/// The numbers stand in calls of the layers above.
enum class ProgressType {
    Radial = 0,     // clockwise from the top, about the midpoint
    Bar = 1,        // as midpoint and change rate say
    FromLeft = 2,   // a bar with midpoint (0, 1) and change rate (1, 0)
    FromRight = 3,  // a bar with midpoint (1, 1) and change rate (1, 0)
};

/// Shows a share of a sprite's picture; anchor (0.5, 0.5). The content size starts as the sprite's unscaled one, and
/// the picture fills it. Of the sprite only picture, flips, colour and opacity count; the timer shows the last two as
/// its own. The sprite is held, but is no child.
class ProgressTimer : public Node, public Colored {
  public:
    static ProgressTimer* create(Sprite* sprite);  // null without a sprite
    ~ProgressTimer() override;

    virtual void setPercentage(float percentage);  // clamped to 0..100
    [[nodiscard]] float getPercentage() const { return percentage_; }
    void setType(ProgressType type);
    [[nodiscard]] ProgressType getType() const { return type_; }
    /// As fractions of the picture: what the sweep turns about, or the point that a bar grows from.
    void setMidpoint(const Point& fraction);
    /// Share of each direction that the percentage governs: (1, 0) for a horizontal bar, (0, 1) for a vertical one.
    void setBarChangeRate(const Point& rate) { changeRate_ = rate; }
    void setSprite(Sprite* sprite);  // takes its size; null is ignored
    [[nodiscard]] Sprite* getSprite() const { return sprite_.get(); }

    void setColor(const Color3& color) override;
    const Color3& getColor() const override;
    std::uint8_t getOpacity() const override;
    void setOpacity(std::uint8_t opacity) override;
    void setOpacityModifyRGB(bool on) override;
    bool isOpacityModifyRGB() const override;

    void draw() override;

  private:
    explicit ProgressTimer(Sprite* sprite);

    Ref<Sprite> sprite_;
    ProgressType type_ = ProgressType::Radial;
    float percentage_ = 0;
    Point midpoint_{0.5f, 0.5f};
    Point changeRate_{1, 1};
};

}  // namespace engine
