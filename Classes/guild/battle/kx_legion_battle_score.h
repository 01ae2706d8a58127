#pragma once

#include "Classes/ui/kit/panel.h"

/// The scores of a guild battle, under the minimap. Its origin is its top left corner.
class KXLegionBattleScore : public PanelPart, public OneOfAKind<KXLegionBattleScore> {
  public:
    static KXLegionBattleScore* node() { return getInstance() ? getInstance() : initPanel(new KXLegionBattleScore); }
    bool init() override;

    [[nodiscard]] engine::Size getLegionBattleScoreContentSize() const;
    void updateScore() const;  // from the player store
};
