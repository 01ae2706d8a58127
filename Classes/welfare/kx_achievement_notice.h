#pragma once

#include "engine/nodes/node.h"

class TopUIEditNode;

/// The banner of the first of the store's achievement notices.
class KXAchievementNotice : public engine::Node {
  public:
    /// In the pool. Null while the game has no achievements.
    static KXAchievementNotice* node() { return nullptr; }
    [[nodiscard]] virtual TopUIEditNode* getCurrentSurfaceNode() const = 0;  // null without its layout
};
