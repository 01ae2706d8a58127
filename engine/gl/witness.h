#pragma once

#include <span>
#include <string>

#include "engine/base/geometry.h"
#include "engine/gl/batch.h"

namespace engine {

class Node;

/// Reads a frame as a player would, for programs that play in his place. It is called while the frame is drawn: the
/// model-view matrix and the scissor are those of the thing that it hears of.
class DrawWitness {
  public:
    struct Piece {
        std::string text;
        Rect box;
    };

    /// Just before the node draws itself.
    virtual void onNode(Node& node) = 0;
    /// A text of that node, in pieces that are read one after another.
    virtual void onText(std::span<const Piece> pieces, float opacity) = 0;
    /// What that node hands to the batch, painted or not.
    virtual void onQuads(const Batch::Material& material, std::span<const Quad> quads) = 0;

    inline static DrawWitness* present = nullptr;  // not owned
    /// For a visit() that calls draw() itself.
    static void tell(Node& node) {
        if (present) present->onNode(node);
    }

  protected:
    ~DrawWitness() = default;
};

namespace gl {
/// Off: frames run as ever, but nothing is drawn into the surface.
inline bool painting = true;
}  // namespace gl

}  // namespace engine
