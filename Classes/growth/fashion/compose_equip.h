#pragma once

#include "Classes/growth/fashion/over_detail_panel.h"
#include "Classes/net/records/items/compose_material.h"

/// The choice among several pieces that a recipe can take. A piece is confirmed from its own detail; the recipe's
/// detail, which lies below, does the composing.
class ComposeEquip : public OverDetailPanel {
  public:
    static ComposeEquip* node() { return initPanel(new ComposeEquip); }
    bool init() override;
    void updateList(const COMPOSE_MATERIAL& material);
    void goBack(int uiType, int flag) override;

  private:
    ComposeEquip() = default;
    void lookAt(u64 uid, u8 place);
    /// As the recipe's detail knows it now; null when it doesn't.
    [[nodiscard]] const CM_ITEM* selectedPiece() const;
    void compose(u64 uid, u8 place);

    u64 selectedUid_ = 0;
};
