#pragma once

#include "Classes/social/friends/player_list_panel.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/ui/kit/pager.h"

class NearPlayer;

/// Gets the name that the player picks. One that dies is forgotten.
class FriendNameCallBack {
  public:
    virtual void setFriendName(const std::string& name) = 0;

  protected:
    ~FriendNameCallBack();
};

/// The friends or the blacklist, as a page of the social window or as a picker:
///
///     FriendListUI::setFriendNameCallBack(this);
///     showAbove(FriendListUI::node(kFriendList, FriendListUI::kPopUpPicker, /*openNearby=*/false));
class FriendListUI : public PlayerListPanel, public ActionListener {
  public:
    /// The first two pickers are alike: both have the small layout.
    enum Mode : char { kInWindow, kSmallPicker, kPopUpPicker, kPagePicker, kWithoutAdding, kAlsoWithoutAdding };

    static FriendListUI* node(char listKind, char mode, bool openNearby);
    /// For the next pick alone.
    static void setFriendNameCallBack(FriendNameCallBack* callback) { friendNameCallBack = callback; }
    inline static FriendNameCallBack* friendNameCallBack = nullptr;
    [[nodiscard]] static std::string getOfflineTime(u32 seconds);

    void openNearPlayerList();
    /// The nearby view has gone.
    void backToHere();

    void setClosedEvent() override;
    void itemAction(UIComponent* source, ActionEvent* event) override;

  private:
    FriendListUI(char listKind, char mode) : listKind_(static_cast<u8>(listKind)), mode_(mode) {}
    bool openLayout();
    [[nodiscard]] bool isPicker() const { return isPopUp() || mode_ == kPagePicker; }
    [[nodiscard]] bool isPopUp() const { return mode_ == kSmallPicker || mode_ == kPopUpPicker; }
    void showKind();
    void markTab(int tab) const;
    void askForList();
    void initList(NetDataPackage* reply);
    void setIndexPage(int page);
    void turnPage(void (KXUIScrollNode::*turn)(short axis, bool animate)) const;
    void createListInfo(Widget row, const ROLE_INFO& entry);
    void createMenuTop(const ROLE_INFO& entry);
    void pick(const std::string& name);
    void cancelPick();
    void addPlayer();
    void delPlayer(u32 roleId);

    u8 listKind_;
    const char mode_;
    std::vector<ROLE_INFO> entries_;
    u32 menuRoleId_ = 0;  // whom the last menu was opened on
    Pager pages_;
    NearPlayer* nearby_ = nullptr;  // a child
};
