#pragma once

#include "Classes/chat/strip/mini_chat.h"
#include "Classes/ui/kit/timer.h"

/// The strip where there is no joystick: four lines, which hide when the chat has gone quiet.
class KXWidgetMiniChat : public MiniChat {
  public:
    static KXWidgetMiniChat* node() { return initPanel(new KXWidgetMiniChat); }

    /// It keeps its own width.
    void setChatWidth(float) override { createText(label.size().width); }

  private:
    KXWidgetMiniChat() : MiniChat(FriendOffer::OwnNation) {}
    bool init() override;
    void newMessage(const CHAT_MESSAGE& message) override;
    [[nodiscard]] int getMiniDisplayLineCount() const override { return 4; }
    void isExistNewMessageTick();
    void showLines(bool shown) const { label.show(shown).enable(shown); }

    bool hasNewMessage_ = false;
    Timer quietTick_;
};
