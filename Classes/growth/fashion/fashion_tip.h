#pragma once

#include "Classes/ui/kit/panel.h"

class FashionCompResponse;

/// Celebrates the piece that a composition has made.
class FashionTip : public Panel {
  public:
    /// In the pool; null without its layout.
    static FashionTip* node(const FashionCompResponse& compInfo);
    void setClosedEvent() override { setClosed(); }
    [[nodiscard]] bool checkController(MenuController* other) override;

  private:
    FashionTip() = default;
};
