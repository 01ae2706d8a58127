#pragma once

#include <string>

#include "Classes/ui/kit/widget.h"
#include "kxtek/ui/text/ime_listener.h"

class NetDataPackage;
class PlayerListResponse;
class SimpleTextInput;
struct ROLE_INFO;

/// Whom a room's private messages go to: the name that is typed, or picked from the last partners and the friends. The
/// chat model keeps it. This is a member of the room whose widgets it uses.
class PrivatePartners final : private IMEListener {
  public:
    explicit PrivatePartners(Widget ui);
    ~PrivatePartners();
    PrivatePartners(const PrivatePartners&) = delete;
    PrivatePartners& operator=(const PrivatePartners&) = delete;

    void setFriendName(const std::string& name);
    /// Takes over what stands in the input.
    void updateNameInput();
    /// It has the place of the screen lock.
    void showNameBlock(bool shown) const;
    void togglePopOut();
    /// Any list of players; only that of the friends counts.
    void onPlayerList(NetDataPackage* reply);

  private:
    bool attachWithIME(UIBaseComponent*) override;
    bool detachWithIME(UIBaseComponent*) override;
    void setLastPrivateChat();
    void updateFriendList(const PlayerListResponse& friends);
    void setFriendInfo(Widget row, const ROLE_INFO& role);
    void pickWith(Widget button, const std::string& name);

    const Widget ui_;
    SimpleTextInput* const nameInput_;  // null when the layout has none
};
