#pragma once

namespace engine {
class Node;
}
class GameScene;
class KXAchievementNotice;

/// Shows the store's achievement notices one after the other: a banner slides in, stays three seconds and is gone. One
/// that the scene's callBackAchievementDeleteAction cuts short comes again in the next scene.
class AchievementNotices {
  public:
    explicit AchievementNotices(GameScene& scene) : scene_(scene) {}
    /// Starts the next one when it is time. They wait while the hero is in a dungeon.
    void tick();

  private:
    void showAchievementNoticeAction(KXAchievementNotice* banner, bool withBadge);
    void callBackAchievementAction(KXAchievementNotice& banner);  // it has slid in: the badge pops up
    void callBackAchievementDeleteAction(engine::Node* banner);   // the notice is over; null without a banner

    GameScene& scene_;
    bool showing_ = false;
};
