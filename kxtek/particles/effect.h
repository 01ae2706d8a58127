#pragma once

#include <memory>
#include <string>
#include <vector>

#include "kxtek/graphics/shapes.h"
#include "kxtek/particles/show_layer.h"

/// A particle effect of the content editor. It never changes, but for the pictures that its layers are bound to.
class CPEffect {
  public:
    /// Null when the file can't be read. One that holds no effect gives an effect without layers.
    [[nodiscard]] static std::unique_ptr<CPEffect> createFromFile(const std::string& path);
    explicit CPEffect(const TemplateElement& root);

    [[nodiscard]] const KXRect& getBounds() const { return bounds_; }
    /// The last one lies at the bottom.
    [[nodiscard]] const std::vector<std::unique_ptr<ParticleShowLayer>>& getLayers() const { return layers_; }

    // Only kept: nothing in the game calls these.
    [[nodiscard]] int getId() const { return id_; }
    [[nodiscard]] const std::string& getName() const { return name_; }

  private:
    int id_;
    std::string name_;
    KXRect bounds_;
    std::vector<std::unique_ptr<ParticleShowLayer>> layers_;
};
