#pragma once

#include "Classes/chat/strip/mini_chat.h"

/// The strip between joystick and skills: three lines, or six when it is expanded.
class KXMiniChatPanel : public MiniChat {
  public:
    static KXMiniChatPanel* node() { return initPanel(new KXMiniChatPanel); }

    /// Gives up so much of its width.
    void setChatWidth(float cut) override;

  private:
    static constexpr int kFewLines = 3;
    static constexpr int kManyLines = 6;

    KXMiniChatPanel() : MiniChat(FriendOffer::AnyNation) {}
    bool init() override;
    [[nodiscard]] int getMiniDisplayLineCount() const override { return expanded ? kManyLines : kFewLines; }
};
