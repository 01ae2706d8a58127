#pragma once

#include <vector>

#include "Classes/chat/chat_message.h"
#include "engine/nodes/node.h"

class MultiText;
class TextLinkListener;

/// How messages look, in the rooms and in the strips.
namespace chatLine {

/// What a tap on the sender's name or words means. Empty without a name.
[[nodiscard]] std::string nameLink(const CHAT_MESSAGE& message);
/// Of a channel's code.
[[nodiscard]] const std::string& getChannelName(u32 code);
/// Appends channel, badge and name. On a mirrored line the channel comes last.
void createMessageHead(const CHAT_MESSAGE& message, MultiText& text, int fontSize, bool mirrored, bool withChannel);
/// Appends the content and ends the line.
void createMessageNode(const CHAT_MESSAGE& message, MultiText& text, int fontSize);

/// The nodes of a message in a room, in the order of drawing and placed from y 0 down.
struct MessageInfo {
    std::vector<engine::Ref<engine::Node>> nodes;
    float height = 0;  // with the gap below it
};
/// For a list of this size. The listener outlives the nodes.
[[nodiscard]] MessageInfo createPerMessage(const CHAT_MESSAGE& message, const engine::Size& list, bool withChannel,
                                           TextLinkListener* links);

// Only kept: nothing in the game calls this.
/// In angle brackets, as plain text.
[[nodiscard]] std::string getCountryName(int country);

}  // namespace chatLine
