#pragma once

#include "Classes/chat/room/chat_room.h"
#include "Classes/store/lasting.h"

// The two rooms. Each node() answers the open one, if there is one; else a new one in the pool, or null.

/// Fills the screen; for players with the joystick.
class ChatRoomUI : public ChatRoom, public OneOfAKind<ChatRoomUI> {
  public:
    static ChatRoomUI* node() { return getInstance() ? getInstance() : initPanel(new ChatRoomUI); }

  private:
    ChatRoomUI();

    inline static PerPlayer<int> lastSendChannel_ = kWorldChannel;
};

/// Slides in from the left; for players without.
class KXWidgetChatRoomUI : public ChatRoom, public OneOfAKind<KXWidgetChatRoomUI> {
  public:
    static KXWidgetChatRoomUI* node() { return getInstance() ? getInstance() : initPanel(new KXWidgetChatRoomUI); }
    void setUIAppearEffect() override;

  private:
    KXWidgetChatRoomUI();
    bool init() override;
    void prepareChannel(int channel) override;
    void channelRead(int channel) override;

    inline static PerPlayer<int> lastSendChannel_ = kWorldChannel;
};
