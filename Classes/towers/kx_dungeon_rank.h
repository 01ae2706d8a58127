#pragma once

#include "Classes/ui/kit/panel.h"

/// Who does how much damage in a dungeon. It hangs from a button of the HUD, and takes no touches.
class KXDungeonRank : public PanelPart, public OneOfAKind<KXDungeonRank> {
  public:
    static KXDungeonRank* node(const engine::Point& button) { return initPanel(new KXDungeonRank(button)); }
    /// Large numbers go by ten thousands or hundred millions, with one decimal.
    [[nodiscard]] static std::string damageText(u32 damage);

    bool init() override;
    void updateRankData();  // from the store
    void setClosedEvent() { removeFromParent(); }

  private:
    explicit KXDungeonRank(const engine::Point& button) : button_(button) {}
    void resetUIData();

    const engine::Point button_;
};
