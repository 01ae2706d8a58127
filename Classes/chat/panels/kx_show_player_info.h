#pragma once

#include "Classes/net/records/social/kx_player_info_response.h"
#include "Classes/ui/kit/steady_panel.h"

/// Another player's card: his figure and what he wears. The world opens it on the server's answer, which it then hears
/// itself.
class KXShowPlayerInfo : public SteadyPanel, public OneOfAKind<KXShowPlayerInfo> {
  public:
    static KXShowPlayerInfo* node() { return getInstance() ? getInstance() : initPanel(new KXShowPlayerInfo); }

  private:
    KXShowPlayerInfo() = default;
    bool init() override;
    void onPlayer(NetDataPackage* reply);
    void onGuildName(NetDataPackage* reply);
    void showEquipment();
    void showFigure() const;
    void showTab(bool appearance) const;
    void inspect(const KXPlayerInfoResponse::Worn& worn) const;
    void addToList(u8 listKind) const;
    void whisper();

    KXPlayerInfoResponse player_;
};
