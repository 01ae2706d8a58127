/*
 * Shows one channel's messages in a scroll view through a window of built lines: messages_ holds
 * them all, lines_ the run that starts at nextOlderIndex_. The oldest built line begins at y 0 and
 * the others follow downwards, so a change at the top moves the rest, while one at the bottom only
 * adds to the height. Filling goes backwards from the newest message. loadNearLines() then extends
 * either end, and append() trims the top when it follows.
 */
#include "Classes/chat/room/message_list.h"

#include <algorithm>

#include "Classes/chat/chat_data.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr float svHeight = 1.1f;  // the lines built at first fill so many heights of the view
constexpr float kListDragThreshold = 5;
constexpr std::size_t kMostBuiltLines = 40;
constexpr std::size_t kLinesKept = 30;  // several go at once, as all the others have to move then

void moveDown(engine::Node& node, float dy) { node.setPosition(node.getPosition() + engine::Point{0, dy}); }

}  // namespace

MessageList::MessageList(KXUIScrollNode& view, bool withChannel, TextLinkListener* links)
    : view_(view), withChannel_(withChannel), links_(links) {
    view_.setMoveThreshold(kListDragThreshold);
}

void MessageList::fliterMessage(int channel) {
    messages_.clear();
    for (const CHAT_MESSAGE& message : ChatData::getInstance()->getMessage())
        if (getChannelIndex(message.channel) == channel) messages_.push_back(message);
    showMessage();
}

void MessageList::releaseCurrentMessage() {
    // Cleared first, since removeLines() takes nextOlderIndex_ from the number of messages.
    messages_.clear();
    removeLines();
}

void MessageList::showMessage() {
    removeLines();
    while (nextOlderIndex_ > 0 && height_ <= svHeight * view_.getContentSize().height) addMessToScrollView();
    roomToBottom();
}

void MessageList::removeLines() {
    view_.removeAllComponent(/*cleanup=*/true);
    view_.resetBounds();
    lines_.clear();
    // With no lines, both ends of the window stand behind the newest message: hasNewestLine()
    // holds, and building goes backwards from there.
    nextOlderIndex_ = messages_.size();
    height_ = 0;
}

void MessageList::append(const CHAT_MESSAGE& message, bool follow) {
    // Asked before the message is stored, as hasNewestLine() would be false afterwards.
    const bool joinsLines = hasNewestLine() && (follow || lines_.size() < kMostBuiltLines);
    messages_.push_back(message);
    if (joinsLines) appendNewer();
    if (!follow) return;
    // A 41st line lets 11 go, and the next ten then come without moving the others.
    if (joinsLines && lines_.size() > kMostBuiltLines) dropOldestLines();
    roomToBottom();
}

void MessageList::loadNearLines() {
    const float near = (svHeight - 1) * view_.getContentSize().height;
    if (!hasNewestLine() && view_.getBottomEdge() < near) appendNewer();
    if (nextOlderIndex_ == 0 || view_.getTopEdge() >= near) return;
    const float y = view_.getWindowRect().y;
    // The older line pushes the others down by its height. The camera goes the same way, so what
    // the player reads stays in place.
    view_.setCameraAt(0, y + addMessToScrollView(), /*center=*/false);
}

void MessageList::roomToBottom() {
    // showMessage() calls this again at its end, but by then the window reaches the newest
    // message, so it doesn't go round twice.
    if (!hasNewestLine()) return showMessage();
    const KXRect& bounds = view_.getLocalBounds();
    view_.setCameraAt(0, bounds.y + bounds.height - view_.getWindowRect().height, /*center=*/false);
}

bool MessageList::overflows() const { return view_.getUsedLocalBounds().height > view_.getContentSize().height; }

bool MessageList::isAtBottom() const { return hasNewestLine() && view_.getBottomEdge() < 1; }

chatLine::MessageInfo MessageList::addMessageToScroll(const CHAT_MESSAGE& message, float y) {
    // The model knows what the player has done with it since it came.
    const auto& stored = ChatData::getInstance()->getMessage();
    // Found by localId. If the model no longer has the message, the list's own copy is drawn.
    const auto current = std::ranges::find(stored, message.localId, &CHAT_MESSAGE::localId);
    chatLine::MessageInfo line = chatLine::createPerMessage(current == stored.end() ? message : *current,
                                                            view_.getContentSize(), withChannel_, links_);
    for (const auto& node : line.nodes) {
        moveDown(*node, y);
        view_.addComponent(node.get());
    }
    return line;
}

float MessageList::addMessToScrollView() {
    lines_.push_front(addMessageToScroll(messages_[--nextOlderIndex_], 0));
    const chatLine::MessageInfo& line = lines_.front();
    for (const auto& node : line.nodes) moveDown(*node, -line.height);
    shift(line.height);
    return line.height;
}

void MessageList::appendNewer() {
    lines_.push_back(addMessageToScroll(messages_[nextNewerIndex()], height_));
    height_ += lines_.back().height;
}

void MessageList::dropOldestLines() {
    float dropped = 0;
    for (; lines_.size() > kLinesKept; lines_.pop_front(), ++nextOlderIndex_) {
        // Out of the view before shift(), which moves whatever components the view still has.
        for (const auto& node : lines_.front().nodes) view_.removeComponent(node.get(), /*cleanup=*/true);
        dropped += lines_.front().height;
    }
    shift(-dropped);
}

void MessageList::shift(float dy) {
    for (const auto& node : view_.getComponents()) moveDown(*node, dy);
    height_ += dy;
    view_.resetBounds();
}
