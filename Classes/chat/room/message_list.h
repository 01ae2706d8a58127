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

    /// Begins anew with the stored messages of a channel index, at their end.
    void fliterMessage(int channel);
    void releaseCurrentMessage();
    /// With `follow` the view goes to the new line, and lines far above it are let go. Without, a flood only waits
    /// below the view.
    void append(const CHAT_MESSAGE& message, bool follow);
    /// Each frame: one more line at the end that the view is near, which stands still meanwhile.
    void loadNearLines();
    void roomToBottom();

    [[nodiscard]] KXUIScrollNode& view() const { return view_; }
    [[nodiscard]] bool overflows() const;
    /// The last of all messages is in view.
    [[nodiscard]] bool isAtBottom() const;

  private:
    [[nodiscard]] std::size_t nextNewerIndex() const { return nextOlderIndex_ + lines_.size(); }
    [[nodiscard]] bool hasNewestLine() const { return nextNewerIndex() == messages_.size(); }
    void showMessage();
    void removeLines();
    chatLine::MessageInfo addMessageToScroll(const CHAT_MESSAGE& message, float y);
    float addMessToScrollView();  // the next older one, at the top; answers its height
    void appendNewer();
    void dropOldestLines();
    void shift(float dy);

    KXUIScrollNode& view_;
    const bool withChannel_;
    TextLinkListener* const links_;
    std::deque<CHAT_MESSAGE> messages_;
    std::deque<chatLine::MessageInfo> lines_;  // of messages that follow each other
    std::size_t nextOlderIndex_ = 0;           // how many messages lie above these
    float height_ = 0;                         // of all lines
};
