#pragma once

#include "Classes/app/panels/invite_code_panel.h"

/// The invite code with an icon of the player's choice, its link, and how many have followed it. The server hears of
/// what he does with it.
class KXTwoDCode : public InviteCodePanel, public OneOfAKind<KXTwoDCode> {
  public:
    /// The open one, or a new one in the pool.
    static KXTwoDCode* node() { return getInstance() ? getInstance() : initPanel(new KXTwoDCode); }
    bool init() override;

    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

  private:
    KXTwoDCode() : InviteCodePanel(0.8f) {}
    void showIcons();
    void setScrollInfo();
    void setShareIcon();
    void btnsShow(bool shown) const;
    void onCounters(NetDataPackage* reply);
    void onCodeShown() override;
    void saveCode() override;

    u32 rewardItemId_ = 0;
};
