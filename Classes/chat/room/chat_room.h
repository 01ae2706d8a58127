#pragma once

#include <optional>
#include <string_view>

#include "Classes/chat/room/chat_input.h"
#include "Classes/chat/room/chat_links.h"
#include "Classes/chat/room/message_list.h"
#include "Classes/chat/room/private_partners.h"
#include "Classes/chat/voice/hold_to_talk.h"
#include "Classes/ui/kit/panel.h"
#include "Classes/ui/kit/unanswered.h"
#include "Classes/ui/text/text_link_listener.h"
#include "VarskMobileCom/Ui/base_ui/action.h"
#include "kxtek/ui/scroll_node.h"

/// The chat's panel: channel tabs, their messages, and the input. Each control mode has its own; see chat_rooms.h.
class ChatRoom : public Panel,
                 public ActionListener,
                 private ChatListener,
                 private TextLinkListener,
                 private UIScrollNodeDelegate {
  public:
    ~ChatRoom() override;

    /// The open room of the present control mode, or null.
    [[nodiscard]] static ChatRoom* current();
    /// Opens that room, or brings it to the front, for a private talk with this player.
    static void whisperTo(const std::string& name);

    /// The index of the channel whose tab has this name; -1 when none has.
    [[nodiscard]] static int getChannelByBtnName(std::string_view name);
    /// As a tap on that tab.
    void updateChannelByBtnName(std::string_view name);
    /// An empty name does nothing.
    void toPrivateChannel(const std::string& name);
    [[nodiscard]] ChatInput& input() { return *input_; }
    /// While it is locked, new lines don't move the list but count as unread.
    void setScreenLocked(bool locked);

    /// "insertItem" and "insertFace" open the pickers.
    void itemAction(UIComponent*, ActionEvent* event) override;
    void visit() override;
    void onExit() override;
    void dismissed() override { input_->clear(); }

    // Only kept: nothing in the game calls this.
    [[nodiscard]] u32 getUnreadCount() const { return unreadCount_; }

  protected:
    /// What the rooms differ in.
    struct Kind {
        const PanelLayout& layout;
        int mostCharacters;
        FriendOffer friendOffer;
        int& lastSendChannel;  // the next room of its class begins there
    };

    explicit ChatRoom(const Kind& kind) : kind_(kind) { setGivesWay(true); }
    bool init() override;
    /// Before the lists are filled for another channel.
    virtual void prepareChannel(int /*channel*/) {}
    /// The player has seen all that was unread there.
    virtual void channelRead(int /*channel*/) {}

  private:
    bool initLists();
    void initTabs();
    void initControls();

    void initChannel();
    void setChannel(int channel);
    void showInputArea() const;
    void resetTiShiCount(int channel);
    void upTiShiCount() const;

    [[nodiscard]] MessageList& mainList() {
        return currentChannel_ == kGeneralChannel ? *comprehensiveList_ : *channelList_;
    }
    void newMessage(const CHAT_MESSAGE& message) override;
    void textLink(const std::string& link, engine::Point point) override;
    void setUnreadCount(u32 count);
    void jumpToNewest();
    void checkScreenLock(KXUIScrollNode* list);
    void scrollNodeMove(KXUIScrollNode* list) override { checkScreenLock(list); }
    void scrollNodeMoveFinish(KXUIScrollNode* list) override { checkScreenLock(list); }
    bool scrollNodeMoving(KXUIScrollNode* list, float, float) override;

    void doSendChat();
    [[nodiscard]] bool send(const ChatDraft& draft) const;
    void onAnswered(NetDataPackage* reply);
    void switchToVoice();
    void openItemPicker();
    void openFacePicker();
    void openInsertMenu(Widget button) const;

    const Kind kind_;
    // These have their widgets from init() on.
    std::optional<MessageList> comprehensiveList_;  // the general channel alone
    std::optional<MessageList> channelList_;
    std::optional<MessageList> sideList_;  // the general channel beside another
    std::optional<ChatInput> input_;
    std::optional<PrivatePartners> partners_;
    Unanswered<ChatDraft> unanswered_;  // sent, and neither shown nor refused yet
    HoldToTalk talk_;
    int currentChannel_ = -1;
    bool screenLocked_ = false;
    u32 unreadCount_ = 0;
};
