#pragma once

#include <GLES2/gl2.h>

#include <cstddef>
#include <cstdint>

#include "engine/base/geometry.h"

namespace engine {

class Program;

/// The colour is premultiplied.
struct Vertex {
    float x = 0, y = 0, z = 0;
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    float u = 0, v = 0;
};
[[nodiscard]] Color4 premultiplied(Color4 straight);

/// Corners in strip order: origin, +x, +y, opposite.
struct Quad {
    Vertex corners[4];

    /// A picture that stands upright where y points up: the top of `source` (in 0..1, v down) lies at the upper edge of
    /// `target`. A source of negative width or height mirrors it. The colour is straight.
    static Quad of(const Rect& target, const Rect& source, Color4 color);
};

/// Collects quads and sends consecutive ones of one program, texture and blend as one draw call. Nothing
/// is reordered. Quads are transformed by the model-view matrix of the moment they are added, and drawn
/// with the blend that is set then.
class Batch {
  public:
    struct Material {
        Program* program = nullptr;  // null: the built-in one that fits the two textures
        GLuint texture = 0;          // 0: only the colour shows
        GLuint mask = 0;
        friend bool operator==(const Material&, const Material&) = default;
    };

    static void add(const Material& material, const Quad* quads, std::size_t count);
    /// Sends what waits. State changes do this by themselves.
    static void flush();

    /// Draw calls and quads since the last reset: the statistics line and tests read them.
    struct Counts {
        unsigned calls = 0;
        unsigned quads = 0;
    };
    [[nodiscard]] static Counts counts();
    static void resetCounts();
};

/// Counts a draw call that did not go through the batch.
void countDrawCall(unsigned quads = 1);

}  // namespace engine
