#pragma once

#include "Classes/ui/kit/panel.h"
#include "Classes/welfare/awards/icon_info.h"

/// The compensations that wait, in pages of six. It closes when none is left.
class KXMaintainReward : public Panel, public OneOfAKind<KXMaintainReward> {
  public:
    /// The open one, or a new one in the pool; null without its layout.
    static KXMaintainReward* node();

    bool init() override;
    /// One has been claimed: fetches the list anew, and celebrates when it comes.
    void refreshAfterClaim();

  private:
    KXMaintainReward() = default;
    void updatePanel(NetDataPackage* package);
    void fillIcon(Widget icon, const IconInfo& entry, int index);
    void refreshPanel(engine::Node* = nullptr);

    int entryCount_ = 0;
    bool claimed_ = false;
};
