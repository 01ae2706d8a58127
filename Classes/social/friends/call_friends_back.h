#pragma once

#include <vector>

#include "Classes/net/records/player_name.h"
#include "Classes/net/records/server_text.h"
#include "Classes/ui/kit/panel.h"

struct CallFriendsBack_ListUnit {
    void read(NetDataPackage* package);

    u32 roleId = 0;
    PlayerName name;
    u16 shortNumber = 0;
    ServerText text;
    u32 number = 0;
    u32 iconId = 0;
    u32 longNumber = 0;
};

/// Friends who have been away for long, five to a page, for the player to call back. Only kept: nothing in the game
/// opens it.
class CallFriendsBack : public Panel {
  public:
    static CallFriendsBack* node() { return initPanel(new CallFriendsBack); }

    bool init() override;
    void onEnter() override;

  private:
    CallFriendsBack() = default;
    void askForList();
    void readCallBackList(NetDataPackage* reply);
    void onRecalled(NetDataPackage* reply);
    void createShowList();
    void changeToNextPage();
    void selectAll();
    void doCallBack();

    std::vector<CallFriendsBack_ListUnit> units_;
    u32 recallCount_ = 0;
    int currentPage_ = 0;
};
