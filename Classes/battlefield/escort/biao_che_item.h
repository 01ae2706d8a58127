#pragma once

#include "Classes/ui/kit/widget.h"
#include "kxtek/base/int_types.h"

struct YQ_BIAOCHE_INFO;

/// One cart in the row of an escort's carts.
class BiaoCheItem {
  public:
    /// Fills the card, which is a row of the panel and outlives this object.
    BiaoCheItem(Widget card, const YQ_BIAOCHE_INFO& cart);

    [[nodiscard]] u8 getLevel() const { return level_; }
    /// Marks it as the player's, or not. Unless `quiet`, the player's flashes.
    void setSelected(bool selected, bool quiet) const;

  private:
    void createEffect() const;

    Widget card_;
    u8 level_;
};
