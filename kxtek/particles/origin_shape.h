#pragma once

#include <memory>

#include "kxtek/graphics/shapes.h"
#include "kxtek/graphics/util_tool.h"

class TemplateElement;

/// Where the particles of a layer are born.
class ParticleShapeGeneration {
  public:
    /// Null when the element names no shape.
    [[nodiscard]] static std::unique_ptr<ParticleShapeGeneration> create(const TemplateElement& element);
    virtual ~ParticleShapeGeneration() = default;
    /// An area that the effect's owner gave stands in for the template's measures; null for none.
    [[nodiscard]] virtual KXVValue getRandomPosition(const KXRect* area) const = 0;
};

/// Between two circles around the origin. The larger one takes the width of a given area.
class CircleParticle : public ParticleShapeGeneration {
  public:
    explicit CircleParticle(const TemplateElement& element);
    [[nodiscard]] KXVValue getRandomPosition(const KXRect* area) const override;

  private:
    float radius1_, radius2_;
};

/// In a rectangle, or near its border.
class RectParticle : public ParticleShapeGeneration {
  public:
    explicit RectParticle(const TemplateElement& element);
    [[nodiscard]] KXVValue getRandomPosition(const KXRect* area) const override;

  private:
    KXRect rect_;
    bool border_;
    float borderRange_;
};
