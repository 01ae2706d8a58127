#pragma once

#include "engine/base/geometry.h"

namespace engine {

/// What fade and tint actions drive, found by a checked cast. Not a node: classes mix it in. Values apply to the
/// object alone, never to its children.
class Colored {
  public:
    virtual void setColor(const Color3& color) = 0;
    [[nodiscard]] virtual const Color3& getColor() const = 0;
    [[nodiscard]] virtual std::uint8_t getOpacity() const = 0;
    virtual void setOpacity(std::uint8_t opacity) = 0;
    virtual void setOpacityModifyRGB(bool on) = 0;
    [[nodiscard]] virtual bool isOpacityModifyRGB() const = 0;

  protected:
    ~Colored() = default;
};

/// The plain form of it, for classes that only keep the values.
template <class Base>
class WithColor : public Base, public Colored {
  public:
    using Base::Base;
    void setColor(const Color3& color) override { color_ = color; }
    const Color3& getColor() const override { return color_; }
    std::uint8_t getOpacity() const override { return opacity_; }
    void setOpacity(std::uint8_t opacity) override { opacity_ = opacity; }
    void setOpacityModifyRGB(bool on) override { opacityModifiesRGB_ = on; }
    bool isOpacityModifyRGB() const override { return opacityModifiesRGB_; }

  protected:
    [[nodiscard]] Color4 straightColor() const { return {color_.r, color_.g, color_.b, opacity_}; }

  private:
    Color3 color_;
    std::uint8_t opacity_ = 255;
    bool opacityModifiesRGB_ = true;
};

}  // namespace engine
