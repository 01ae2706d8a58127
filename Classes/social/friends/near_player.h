#pragma once

#include <list>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "Classes/social/friends/player_list_panel.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/kit/pager.h"

class FriendListUI;

struct NearInfo {
    void read(NetDataPackage* package);

    u64 unitId = 0;
    u32 roleId = 0;
    u8 gender = 0;
    u16 level = 0;
    PlayerName name;
    u32 age = 0;
    ServerText longitude;  // degrees as decimal text
    ServerText latitude;
    u8 nation = 0;

    std::optional<float> distance;  // not on the wire
};

/// Those of this nation first; in both groups the nearest first, and last those without a distance.
void sortNearPlayers(std::vector<NearInfo>& players, u8 ownNation);

/// The players who are near in the real world. It lies in the friend list, in its place.
class NearPlayer : public PlayerListPanel, public OneOfAKind<NearPlayer> {
  public:
    /// For the host to add as its child.
    static NearPlayer* node(FriendListUI* host) { return initPanel(new NearPlayer(host)); }

    bool init() override;

  private:
    explicit NearPlayer(FriendListUI* host) : host_(host) {}
    void chooseFilter(int tab);
    void markNoFilter();
    void reload();
    void onList(NetDataPackage* reply);
    void showPage(int page);
    void fillRow(Widget row, const NearInfo& player);
    void addRoleId(u32 roleId);
    void removeRoleId(u32 roleId);
    void setDeleteButton() const { ui["btn1"].show(!selectedRoleIds_.empty()); }
    void addFriendList();
    void createMenuTop(u32 roleId, const std::string& name);
    void leave();

    FriendListUI* const host_;
    std::vector<NearInfo> entries_;
    std::list<s32> selectedRoleIds_;  // in the order of ticking
    Pager pages_;
    int filterTab_ = 1;
};
