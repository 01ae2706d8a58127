#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// The scores of a guild battle, under the minimap. Its origin is its top left corner.
class KXLegionBattleScore : public UIComponent {
  public:
    static KXLegionBattleScore* node() { return nullptr; }                       // in the pool
    [[nodiscard]] static KXLegionBattleScore* getInstance() { return nullptr; }  // null for none

    [[nodiscard]] virtual engine::Size getLegionBattleScoreContentSize() const = 0;
    virtual void updateScore() = 0;  // from the player store
};
