#pragma once

#include <array>

#include "engine/nodes/node.h"

namespace engine {
class Sprite;
class SpriteFrame;
}  // namespace engine

/// Shows how many hits followed each other: a bar, a caption, and digits that pulse with every hit. It counts nothing
/// itself. Only kept: nothing in the game uses it.
class UIComboHit : public engine::Node {
  public:
    static UIComboHit* create();  // in the pool; null when its pictures are missing
    static UIComboHit* node() { return create(); }
    ~UIComboHit() override;
    bool init() override;

    /// Has digits for 0 to 999; of other counts it shows that there was a hit.
    void updateComboHit(int count);
    void effectAction();

  private:
    UIComboHit() = default;

    engine::Ref<engine::Node> digitsNode_ = engine::Node::create();
    std::array<engine::Ref<engine::Sprite>, 3> digits_;  // the last one first
    std::array<engine::Ref<engine::SpriteFrame>, 10> digitFrames_;
};
