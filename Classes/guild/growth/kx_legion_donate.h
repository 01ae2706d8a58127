#pragma once

#include "Classes/store/guild_activity_records.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/timer.h"

/// Three ways to donate, and the boxes that open as more members have. It shows the record of the player store.
class KXLegionDonate : public Panel, public OneOfAKind<KXLegionDonate> {
  public:
    static constexpr u16 kReply = 0x38B1;  // to a donation

    static KXLegionDonate* node() { return getInstance() ? getInstance() : initPanel(new KXLegionDonate); }
    bool init() override;
    void setClosedEvent() override;
    using Panel::onTouchInUE;
    void onTouchInUE(const std::string& name, UIBaseComponent* widget) override;

    void updateDonateInfo();
    /// Shows what is in a box.
    void processBoxClicked(std::size_t index);

  private:
    void showProgress();
    void showOption(std::size_t index);
    void showCooldown() const;
    void contributeCDTick();

    void onDonated(NetDataPackage* package);
    void offerReset(NetDataPackage* package);
    void onReset(NetDataPackage* package);
    void onClaimed(NetDataPackage* package);

    float barWidth_ = 0;  // when it is full
    int openBox_ = -1;    // the id of the one in the pop-up
    Timer cooldown_;
};
