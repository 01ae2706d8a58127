#pragma once

#include "engine/nodes/node.h"

class KXAchievementNotice;

/// Shows the store's achievement notices one after the other: a banner slides in, stays three seconds and is gone. One
/// that the scene's end cuts short comes again in the next scene.
class AchievementNotices {
  public:
    explicit AchievementNotices(engine::Node& scene) : scene_(scene) {}
    /// Starts the next one when it is time. They wait while the hero is in a dungeon.
    void tick();

  private:
    void slideIn(KXAchievementNotice* banner, bool withBadge);
    void addBadge(KXAchievementNotice& banner);
    void end(engine::Node* banner);

    engine::Node& scene_;
    bool showing_ = false;
};
