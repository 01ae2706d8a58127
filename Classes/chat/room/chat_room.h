#pragma once

#include <optional>

#include "Classes/chat/room/chat_input.h"
#include "Classes/chat/room/chat_links.h"
#include "Classes/chat/room/message_list.h"
#include "Classes/chat/room/private_partners.h"
#include "Classes/chat/voice/hold_to_talk.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/text/text_link_listener.h"
#include "kxtek/ui/scroll_node.h"

/// The chat's panel: channel tabs, their messages, and the input. Each control mode has its own; see chat_rooms.h.
class ChatRoom : public Panel, private ChatListener, private TextLinkListener, private UIScrollNodeDelegate {
  public:
    ~ChatRoom() override;

    /// The open room of the present control mode, or null.
    [[nodiscard]] static ChatRoom* current();
    /// Opens that room, unless it is open, for a private talk with this player.
    static void whisperTo(const std::string& name);

    /// An empty name does nothing.
    void toPrivateChannel(const std::string& name);
    [[nodiscard]] ChatInput& input() { return *input_; }
    [[nodiscard]] u32 getUnreadCount() const { return unreadCount_; }

    void visit() override;
    void onExit() override;

  protected:
    /// What the rooms differ in.
    struct Kind {
        const PanelLayout& layout;
        int mostCharacters;
        FriendOffer friendOffer;
        int& lastSendChannel;  // the next room of its class begins there
    };

    explicit ChatRoom(const Kind& kind) : kind_(kind) {}
    bool init() override;
    /// Before the lists are filled for another channel.
    virtual void prepareChannel(int /*channel*/) {}
    /// The player has seen all that was unread there.
    virtual void channelRead(int /*channel*/) {}

  private:
    bool initLists();
    void initControls();

    void selectChannel(int channel);
    void setChannel(int channel);
    void showInputArea() const;
    void markRead(int channel);
    void upTiShiCount() const;

    [[nodiscard]] MessageList& mainList() {
        return currentChannel_ == kGeneralChannel ? *comprehensiveList_ : *channelList_;
    }
    void newMessage(const CHAT_MESSAGE& message) override;
    void textLink(const std::string& link, engine::Point point) override;
    void setScreenLocked(bool locked);
    void setUnreadCount(u32 count);
    void jumpToNewest();
    void checkScreenLock(KXUIScrollNode* list);
    void scrollNodeMove(KXUIScrollNode* list) override { checkScreenLock(list); }
    void scrollNodeMoveFinish(KXUIScrollNode* list) override { checkScreenLock(list); }
    bool scrollNodeMoving(KXUIScrollNode* list, float, float) override;

    void doSendChat();
    void switchToVoice();
    void openInsertMenu(Widget button) const;

    const Kind kind_;
    // These have their widgets from init() on.
    std::optional<MessageList> comprehensiveList_;  // the general channel alone
    std::optional<MessageList> channelList_;
    std::optional<MessageList> sideList_;  // the general channel beside another
    std::optional<ChatInput> input_;
    std::optional<PrivatePartners> partners_;
    HoldToTalk talk_;
    int currentChannel_ = -1;
    bool screenLocked_ = false;  // new lines don't scroll the list
    u32 unreadCount_ = 0;
};
