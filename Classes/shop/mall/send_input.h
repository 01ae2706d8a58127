/*
 * Declares the present dialog, which takes what it needs from the goods when it is made and hears
 * of the chosen friend through FriendNameCallBack.
 */
#pragma once

#include "Classes/social/friends/friend_list_ui.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/panel.h"

struct SHOPDETAIL;

/// Buys goods of a mall as a present for another player.
class SendInput : public Panel, public FriendNameCallBack {
  public:
    static SendInput* node(const SHOPDETAIL& goods) { return initPanel(new SendInput(goods)); }

    void setFriendName(const std::string& name) override;

  private:
    explicit SendInput(const SHOPDETAIL& goods);
    bool init() override;
    void pickFriend();
    void send();
    void onSent(NetDataPackage* reply);

    // These are copies, so the dialog doesn't need the SHOPDETAIL after its constructor.
    const u16 goodsId_;
    const u32 unitPrice_;
    const std::string name_;
    CountChooser count_;
};
