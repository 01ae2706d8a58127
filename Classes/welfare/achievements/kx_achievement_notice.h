#pragma once

#include "Classes/ui/kit/panel.h"

/// The banner of the first of the store's achievement notices. The game scene moves it and takes it away.
class KXAchievementNotice : public engine::Node, public PanelCore, public OneOfAKind<KXAchievementNotice> {
  public:
    /// In the pool. Null without a notice, and without its layout.
    static KXAchievementNotice* node() { return initPanel(new KXAchievementNotice); }

    bool init() override;
    /// It lies above what asks the player, and takes no tap from it.
    engine::Node* on_ccTouchBegan(engine::Touch*) override { return nullptr; }
    [[nodiscard]] TopUIEditNode* getCurrentSurfaceNode() const { return getSurface(); }

  private:
    KXAchievementNotice() = default;
};
