#pragma once

#include "Classes/ui/kit/panel.h"

struct sGoStrengthData;

/// The guide to becoming stronger: the ways that the server has put into the store, each with its progress.
class KXGoStrength : public Panel, public OneOfAKind<KXGoStrength> {
  public:
    /// In the pool; null without its layout.
    static KXGoStrength* node() { return initPanel(new KXGoStrength); }

  private:
    bool init() override;
    void updateStrengthContent() const;
    static void showWay(Widget row, const sGoStrengthData& way);
};
