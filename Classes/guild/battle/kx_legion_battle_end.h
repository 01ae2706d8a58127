#pragma once

#include "Classes/ui/kit/panel.h"

/// Victory or defeat. A touch anywhere leaves the battlefield.
class KXLegionBattleEnd : public Panel, public OneOfAKind<KXLegionBattleEnd> {
  public:
    /// 1 is a victory.
    static KXLegionBattleEnd* node(int result) { return initPanel(new KXLegionBattleEnd(result == 1)); }
    bool init() override;

  private:
    explicit KXLegionBattleEnd(bool won) : won_(won) {}

    const bool won_;
};
