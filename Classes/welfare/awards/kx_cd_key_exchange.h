#pragma once

#include <vector>

#include "Classes/ui/kit/steady_panel.h"
#include "kxtek/ui/text/ime_listener.h"

/// One of the things that a code has brought.
struct kxcdk_item {
    void read(NetDataPackage* package);

    u64 longId = 0;
    u32 itemId = 0;  // 0: it has no detail
    s32 iconId = 0;
    s32 count = 0;
    u8 quality = 0;
};

/// The hub's panel for gift codes: a page for the code, and one for what it has brought.
class KXCDKeyExchange : public SteadyPanel, private IMEListener {
  public:
    static KXCDKeyExchange* node() { return initPanel(new KXCDKeyExchange); }
    ~KXCDKeyExchange() override;

    bool init() override;

  private:
    KXCDKeyExchange() = default;
    void redeem();
    void onAnswer(NetDataPackage* package);
    void setUI(const std::vector<kxcdk_item>& rewards) const;
    void setControlVisible(bool rewards);
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override { return true; }
};
