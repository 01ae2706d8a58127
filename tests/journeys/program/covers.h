#pragma once

#include <span>
#include <vector>

#include "engine/base/object.h"
#include "engine/gl/batch.h"
#include "engine/gl/matrix.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"

/// What the widgets of one frame have drawn, to tell afterwards whether it hides what lay below. Good until the next
/// frame, which may free its textures.
class Covers {
  public:
    /// While they are drawn, by the node with this order of drawing.
    void add(int order, const engine::Batch::Material& material, std::span<const engine::Quad> quads);
    /// Whether next to nothing shines through what was drawn after this order, at a pixel from the top left.
    [[nodiscard]] bool hides(int order, const engine::Point& pixel) const;

  private:
    struct Cover {
        int order;
        engine::Batch::Material material;
        engine::Ref<engine::Program> program;  // the material's
        engine::Matrix4 matrix;
        engine::gl::Blend blend;
        engine::gl::Scissor clip;
        std::size_t quads;  // so many, behind those of the covers before
    };
    [[nodiscard]] int redOver(float ground, int order, int x, int y) const;

    std::vector<Cover> covers_;
    std::vector<engine::Quad> quads_;
};
