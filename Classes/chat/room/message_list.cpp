#include "Classes/chat/room/message_list.h"

#include <algorithm>

#include "Classes/chat/chat_data.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr float kFillFactor = 1.1f;  // of the view's height
constexpr float kListDragThreshold = 5;
constexpr std::size_t kMostBuiltLines = 60;

void moveDown(engine::Node& node, float dy) { node.setPosition(node.getPosition() + engine::Point{0, dy}); }

}  // namespace

MessageList::MessageList(KXUIScrollNode& view, bool withChannel, TextLinkListener* links)
    : view_(view), withChannel_(withChannel), links_(links) {
    view_.setMoveThreshold(kListDragThreshold);
}

void MessageList::clear() {
    view_.removeAllComponent(true);
    view_.resetBounds();
    messages_.clear();
    lines_.clear();
    height_ = 0;
}

void MessageList::showMessage(int channel) {
    clear();
    for (const CHAT_MESSAGE& message : ChatData::getInstance()->getMessage())
        if (getChannelIndex(message.channel) == channel) messages_.push_back(message);
    while (lines_.size() < messages_.size() && height_ <= kFillFactor * view_.getContentSize().height) prependOlder();
    roomToBottom();
}

void MessageList::append(const CHAT_MESSAGE& message, bool follow) {
    messages_.push_back(message);
    lines_.push_back(build(message, height_));
    height_ += lines_.back().height;
    if (!follow) return;
    dropOldestLines();
    roomToBottom();
}

void MessageList::loadOlder() {
    if (lines_.size() == messages_.size()) return;
    if (view_.getTopEdge() >= (kFillFactor - 1) * view_.getContentSize().height) return;
    const float y = view_.getWindowRect().y;
    view_.setCameraAt(0, y + prependOlder(), /*center=*/false);
}

void MessageList::roomToBottom() {
    view_.resetBounds();
    const KXRect& bounds = view_.getLocalBounds();
    view_.setCameraAt(0, bounds.y + bounds.height - view_.getWindowRect().height, /*center=*/false);
}

bool MessageList::overflows() const { return view_.getUsedLocalBounds().height > view_.getContentSize().height; }

bool MessageList::isAtBottom() const { return view_.getBottomEdge() < 1; }

chatLine::MessageInfo MessageList::build(const CHAT_MESSAGE& message, float y) {
    // The model knows what the player has done with it since it came.
    const auto& stored = ChatData::getInstance()->getMessage();
    const auto current = std::ranges::find(stored, message.localId, &CHAT_MESSAGE::localId);
    chatLine::MessageInfo line = chatLine::createPerMessage(current == stored.end() ? message : *current,
                                                            view_.getContentSize(), withChannel_, links_);
    for (const auto& node : line.nodes) {
        moveDown(*node, y);
        view_.addComponent(node.get());
    }
    return line;
}

float MessageList::prependOlder() {
    lines_.push_front(build(messages_[messages_.size() - lines_.size() - 1], 0));
    const chatLine::MessageInfo& line = lines_.front();
    for (const auto& node : line.nodes) moveDown(*node, -line.height);
    shift(line.height);
    return line.height;
}

void MessageList::dropOldestLines() {
    for (; lines_.size() > kMostBuiltLines; lines_.pop_front()) {
        for (const auto& node : lines_.front().nodes) view_.removeComponent(node.get(), true);
        shift(-lines_.front().height);
    }
}

void MessageList::shift(float dy) {
    for (const auto& node : view_.getComponents()) moveDown(*node, dy);
    height_ += dy;
    view_.resetBounds();
}
