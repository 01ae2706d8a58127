/*
 * Gathers quads into one pending batch and sends it as a single draw call when the material
 * changes, when the batch is full or when a flush is asked for. Vertices are multiplied by the
 * model-view matrix on the CPU as they come in, so that matrix may change freely between adds. The
 * projection is read at the flush, so what waits must go out before it changes. The pending batch
 * and the counters are static and have no lock.
 */
#include "engine/gl/batch.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "engine/gl/matrix.h"
#include "engine/gl/program.h"
#include "engine/gl/state.h"
#include "engine/gl/witness.h"

namespace engine {
namespace {

// 16384 quads have 65536 corners, so the last index is 65535, the largest that std::uint16_t
// holds.
constexpr std::size_t kMostQuads = 65536 / 4;  // what 16-bit indices reach

// The quads share `material` and are already transformed. The program is chosen with the first of
// them, and the Ref holds it until the flush.
struct Waiting {
    Ref<Program> program;
    Batch::Material material;
    std::vector<Quad> quads;
};
Waiting& waiting() {
    static auto* const all = new Waiting;  // objects that die at the very end still flush
    return *all;
}
Batch::Counts drawn;

/// Two triangles a quad.
const std::vector<std::uint16_t>& quadIndices() {
    static const std::vector<std::uint16_t> indices = [] {
        // Quad 1 starts at corner 4 and gets 4, 5, 6, 6, 5, 7. A draw uses the front part of the
        // list.
        std::vector<std::uint16_t> all;
        all.reserve(kMostQuads * 6);
        for (std::size_t first = 0; first < kMostQuads * 4; first += 4)
            for (const std::size_t corner : {0, 1, 2, 2, 1, 3})
                all.push_back(static_cast<std::uint16_t>(first + corner));
        return all;
    }();
    return indices;
}

Program* programFor(const Batch::Material& material) {
    static Program* const plain = Program::named(Program::kPositionColor);
    static Program* const textured = Program::named(Program::kPositionTextureColor);
    static Program* const masked = Program::named(Program::kPositionTextureColorMask);
    static Program* const straight = Program::named(Program::kPositionTextureColorStraight);
    // A given program beats all else. Without a texture the mask is ignored, and with a mask the
    // straight test isn't made.
    if (material.program) return material.program;
    if (!material.texture) return plain;
    if (material.mask) return masked;
    return gl::isStraight(material.texture) ? straight : textured;
}

void transform(Quad* quads, std::size_t count) {
    const std::array<float, 16> m = modelViewMatrix().m;
    for (std::size_t i = 0; i < count; ++i) {
        for (Vertex& v : quads[i].corners) {
            // x and y wait in locals because the z row still reads the old ones. The bottom row of
            // the matrix is ignored, so perspective would be lost.
            const float x = m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12];
            const float y = m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13];
            v.z = m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14];
            v.x = x;
            v.y = y;
        }
    }
}

void draw(const std::vector<Quad>& quads) {
    const auto* const first = reinterpret_cast<const char*>(quads.data());
    // With no buffer bound, the pointers below are addresses in `quads`, which must stay put until
    // glDrawElements returns.
    gl::bindArrayBuffer(0);
    gl::enableAttributes(1u << gl::kPositionAttribute | 1u << gl::kColorAttribute | 1u << gl::kTexCoordAttribute);
    glVertexAttribPointer(gl::kPositionAttribute, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), first + offsetof(Vertex, x));
    glVertexAttribPointer(gl::kColorAttribute, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          first + offsetof(Vertex, r));
    glVertexAttribPointer(gl::kTexCoordAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), first + offsetof(Vertex, u));
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(quads.size() * 6), GL_UNSIGNED_SHORT, quadIndices().data());
}

}  // namespace

Color4 premultiplied(Color4 c) {
    // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100. Alpha 255
    // changes nothing.
    const auto part = [&c](std::uint8_t channel) { return static_cast<std::uint8_t>((channel * c.a + 127) / 255); };
    return {part(c.r), part(c.g), part(c.b), c.a};
}

Quad Quad::of(const Rect& target, const Rect& source, Color4 color) {
    const Color4 c = premultiplied(color);
    const auto corner = [&c](float x, float y, float u, float v) { return Vertex{x, y, 0, c.r, c.g, c.b, c.a, u, v}; };
    return {{corner(target.minX(), target.minY(), source.minX(), source.maxY()),
             corner(target.maxX(), target.minY(), source.maxX(), source.maxY()),
             corner(target.minX(), target.maxY(), source.minX(), source.minY()),
             corner(target.maxX(), target.maxY(), source.maxX(), source.minY())}};
}

void Batch::add(const Material& material, const Quad* quads, std::size_t count) {
    if (DrawWitness::present) DrawWitness::present->onQuads(material, {quads, count});
    if (!gl::painting) return;
    Waiting& all = waiting();
    if (!(material == all.material)) {
        flush();
        all.material = material;
    }
    while (count > 0) {
        // From an empty batch, 20000 quads go as 16384 and then 3616. The second part picks its
        // program anew, as the flush took the old one.
        if (all.quads.size() == kMostQuads) flush();
        if (all.quads.empty()) all.program = programFor(material);
        const std::size_t part = std::min(count, kMostQuads - all.quads.size());
        all.quads.insert(all.quads.end(), quads, quads + part);
        // Just the new tail: the quads before it have been through their own matrix, and the
        // caller's stay as they were.
        transform(all.quads.data() + all.quads.size() - part, part);
        quads += part;
        count -= part;
    }
}

void Batch::flush() {
    Waiting& all = waiting();
    if (all.quads.empty()) return;
    // What follows changes state and so comes back here: nothing waits by then.
    static std::vector<Quad> quads;
    quads.swap(all.quads);
    const Ref<Program> program = std::move(all.program);
    // When apply fails, the quads are dropped and not counted.
    if (program->apply(projectionMatrix())) {
        gl::bindTexture(all.material.texture);
        if (program->usesMask()) gl::bindTexture(all.material.mask, 1);
        draw(quads);
        countDrawCall(static_cast<unsigned>(quads.size()));
    }
    quads.clear();
}

Batch::Counts Batch::counts() { return drawn; }

void Batch::resetCounts() { drawn = {}; }

void countDrawCall(unsigned quads) {
    ++drawn.calls;
    drawn.quads += quads;
}

}  // namespace engine
