#pragma once

#include "Classes/welfare/steady_panel.h"
#include "kxtek/ui/text/ime_listener.h"

/// The answer to a gift code, which both of its panels hear.
inline constexpr u16 kGiftCodeReply = 0x4C0D;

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
    void setControlVisible(bool rewards);
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override { return true; }
};
