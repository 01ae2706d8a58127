#pragma once

#include <deque>

#include "Classes/chat/room/chat_line.h"

class KXUIScrollNode;

/// The messages of a channel in a scroll node, the newest at the bottom. Only those that the player has come near are
/// built.
class MessageList {
  public:
    /// The scroll node and the listener outlive the list.
    MessageList(KXUIScrollNode& view, bool withChannel, TextLinkListener* links);

    /// Begins anew with the stored messages of a channel, at their end.
    void showMessage(int channel);
    void clear();
    /// With `follow` the view goes to the new line, and lines far above it are let go.
    void append(const CHAT_MESSAGE& message, bool follow);
    /// Each frame: one more line when the view is near the top, which stands still meanwhile.
    void loadOlder();
    void roomToBottom();

    [[nodiscard]] KXUIScrollNode& view() const { return view_; }
    [[nodiscard]] bool overflows() const;
    [[nodiscard]] bool isAtBottom() const;

  private:
    chatLine::MessageInfo build(const CHAT_MESSAGE& message, float y);
    float prependOlder();
    void dropOldestLines();
    void shift(float dy);

    KXUIScrollNode& view_;
    const bool withChannel_;
    TextLinkListener* const links_;
    std::deque<CHAT_MESSAGE> messages_;
    std::deque<chatLine::MessageInfo> lines_;  // of the last messages
    float height_ = 0;                         // of all lines
};
