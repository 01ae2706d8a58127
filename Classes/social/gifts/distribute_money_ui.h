#pragma once

#include "Classes/ui/kit/panel.h"

/// Sends red packets of diamonds to the friends, the guild or both. All limits are the server's.
class DistributeMoneyUI : public Panel {
  public:
    static DistributeMoneyUI* node() { return initPanel(new DistributeMoneyUI); }

    bool init() override;

  private:
    /// The number of packets, or their sum.
    struct Choice {
        const char* label;
        TextId tooLow;
        u32 least = 0;
        u32 most = 0;
        u32 value = 0;
    };

    DistributeMoneyUI();
    void onInfo(NetDataPackage* reply);
    void edit(Choice& choice, u32 most);
    void choose(Choice& choice, u32 value) const;
    void send();
    void onSent();

    Choice count_, amount_;
    u16 sendsLeft_ = 0;
    u16 friendCount_ = 0;
    u16 guildCount_ = 0;
};
