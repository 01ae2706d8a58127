#pragma once

#include "Classes/growth/cube/magic_cube_data.h"
#include "Classes/ui/kit/panel.h"

/// The cube's secret realms: up to six are woken with soul points, and can be entered until their time is over. It
/// tells the cube's panel how many there are.
class KXMagicCubeMijin : public Panel {
  public:
    static KXMagicCubeMijin* node(MagicCubeMijingUIData realms) {
        return initPanel(new KXMagicCubeMijin(std::move(realms)));
    }
    bool init() override;
    void setClosedEvent() override {}  // only its own button closes it

  private:
    explicit KXMagicCubeMijin(MagicCubeMijingUIData realms) : data_(std::move(realms)) {}
    void setUI();
    void updateList();
    void showRealm(Widget cell, const MagicMijingData& realm);
    void askToEnter(s32 realmId);
    void dropExpired();
    void onWoken(NetDataPackage* package);
    void showParticleEffect();
    void callbackSuccessEffectCompleted();
    [[nodiscard]] Widget cellOfNewestRealm() const;  // while there is one

    MagicCubeMijingUIData data_;
    std::vector<Widget> cells_;  // all six, the locked ones too
};
