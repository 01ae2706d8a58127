#pragma once

#include <memory>

#include "kxtek/graphics/shapes.h"
#include "kxtek/graphics/util_tool.h"

class TemplateElement;

/// Where the particles of a layer are born: in a ring or a rectangle.
class ParticleShapeGeneration {
  public:
    /// Null when the element names no shape.
    [[nodiscard]] static std::unique_ptr<ParticleShapeGeneration> create(const TemplateElement& element);
    virtual ~ParticleShapeGeneration() = default;
    /// An area that the effect's owner gave stands in for the template's measures; null for none.
    [[nodiscard]] virtual KXVValue getRandomPosition(const KXRect* area) const = 0;
};
