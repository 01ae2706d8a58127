/*
 * Declares the page of foes, which builds on PlayerListPanel for the hero's part and the tap
 * position, and adds the request, the rows and the menu for a foe.
 */
#pragma once

#include "Classes/social/friends/player_list_panel.h"
#include "Classes/social/friends/player_rows.h"

/// The foes' page of the social window.
class FoeListUI : public PlayerListPanel {
  public:
    static FoeListUI* node() { return initPanel(new FoeListUI); }

    bool init() override;
    void copyList(const std::vector<ROLE_INFO>& foes);

  private:
    FoeListUI() = default;
    void askForList();
    void onList(NetDataPackage* reply);
    void onRemoved(NetDataPackage* reply);
    void createListInfo(Widget row, const ROLE_INFO& foe);
    void createMenuTop(const ROLE_INFO& foe);
};
