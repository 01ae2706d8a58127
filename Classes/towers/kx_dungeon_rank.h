#pragma once

#include "VarskMobileCom/Ui/base_ui/component.h"

/// Who does how much damage in a dungeon. It hangs from a button of the HUD.
class KXDungeonRank : public UIComponent {
  public:
    static KXDungeonRank* node(const engine::Point& /*button*/) { return nullptr; }  // in the pool
    [[nodiscard]] static KXDungeonRank* getInstance() { return nullptr; }            // null while it isn't shown

    virtual void updateRankData() = 0;  // from the store
};
