/*
 * Turns a chat message into placed nodes for a room's list, and offers its head and its content
 * separately as text to append. A LineBuilder serves a single message: x_ and y_ move on from the
 * portrait to the head, the body and the rating buttons, while place() mirrors own lines, collects
 * the nodes and keeps the height. Nodes are drawn in the order of placing, so a bubble goes in
 * before its words. build() moves the result out, so it can run only once for each builder.
 */
#include "Classes/chat/room/chat_line.h"

#include <algorithm>
#include <cmath>

#include "Classes/chat/chat_markup.h"
#include "Classes/chat/chat_nodes.h"
#include "Classes/chat/room/chat_bubble.h"
#include "Classes/chat/room/chat_evaluate.h"
#include "Classes/chat/room/chat_head_icon.h"
#include "Classes/chat/voice/voice_room_show.h"
#include "Classes/settings/public_const.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"

namespace chatLine {
namespace {

constexpr TextId kYou{0, 42};
constexpr TextId kTo{0, 43};
constexpr TextId kInPrivate{0, 44};
constexpr TextId kFirstCountry{1, 183};
constexpr TextId kOtherCountry{1, 184};
constexpr int kRoomFontSize = 22;
constexpr float kGap = 10;
constexpr float kPadding = 5;  // between a bubble's edge and its words

TextAttribute createMessageInfo(const CHAT_MESSAGE& message, int fontSize) {
    return {{0, 0, 0, 0}, static_cast<float>(fontSize), "", "", "", nameLink(message)};
}

std::string senderText(const CHAT_MESSAGE& message) {
    const std::string& name = message.senderName;
    // Outside the private channel a message from Ann gives "Ann: ", or nothing when showName is
    // off or the name is empty.
    if (message.channel != channelCode(kPrivateChannel)) return message.showName && !name.empty() ? name + ": " : "";
    // In private the name is that of the other side, whichever way the line went: it stands last
    // on an own line and first on a received one.
    const std::string way = message.ownPrivate ? kYou.str() + kTo.str() + name : name + kTo.str() + kYou.str();
    return way + kInPrivate.str() + ": ";
}

/// Places the nodes of one line. x counts from the sender's side: on the player's own lines that is the right one.
class LineBuilder {
  public:
    LineBuilder(const CHAT_MESSAGE& message, const engine::Size& list, TextLinkListener* links)
        : message_(message), list_(list), links_(links), own_(message.isOwn()) {}

    MessageInfo build(bool withChannel) {
        const bool ofPlayer = message_.senderId != 0;
        if (ofPlayer) addPortrait();

        KXTextShow* const head = text(list_.width - x_);
        createMessageHead(message_, *head, kRoomFontSize, own_, withChannel);
        const engine::Size headSize = place(fitted(head), x_, 0);
        // A player's words go below the head, indented by the gap; without a player they follow
        // the head in the same row. Beside a portrait 60 wide the head starts at 65 and the words
        // at 75.
        x_ += ofPlayer ? kGap : headSize.width;
        y_ = ofPlayer ? headSize.height + kGap : 0;

        ChatEvaluate* const evaluate =
            ofPlayer && !own_ ? ChatEvaluate::create(message_.senderId, message_.localId, message_.evaluated) : nullptr;
        // Width the words must leave free at the far side: for the rating buttons, for the
        // bubble's edge, or none. In a list 400 wide, with x_ at 75 and buttons 50 wide, the words
        // get 265, and the buttons then end exactly at 400.
        const float kept = evaluate ? evaluate->getContentSize().width + kGap : ofPlayer ? kPadding : 0;
        const engine::Size body = message_.isVoice() ? addVoice() : addWords(list_.width - x_ - kept, ofPlayer);
        if (evaluate) place(evaluate, x_ + body.width + kGap, y_ + (body.height - evaluate->getHeigh()) / 2);
        return std::move(line_);
    }

  private:
    KXTextShow* text(float width) const {
        // Portrait and buttons can use up a narrow list, so the width never falls below the font
        // size.
        KXTextShow* const block = chatText(std::max(width, float{kRoomFontSize}));
        block->setTouch(links_);
        return block;
    }

    static KXTextShow* fitted(KXTextShow* block) {
        // Narrows the block from the width it wraps at to the width its text takes, which the
        // bubble and the mirroring go by. The text has to be in it already.
        block->setContentSize({std::ceil(block->getLayer()->getContentWidth()), block->getContentSize().height});
        return block;
    }

    void addPortrait() {
        ChatHeadIcon* const headIcon = ChatHeadIcon::create(message_.gender);
        place(headIcon, x_, 0);
        x_ += headIcon->getIconSize().width + kPadding;
    }

    engine::Size addWords(float width, bool inBubble) {
        KXTextShow* const words = text(width);
        createMessageNode(message_, *words, kRoomFontSize);
        const engine::Size size = fitted(words)->getContentSize();
        if (inBubble) {
            // The bubble reaches 5 beyond the words on each side: words of 100 by 30 at (75, 40)
            // get a bubble of 110 by 40 at (70, 35). Its smaller margin makes both end the line at
            // the same height, 80.
            place(ChatBubble::create(size.width + 2 * kPadding, size.height + 2 * kPadding, own_), x_ - kPadding,
                  y_ - kPadding, kPadding);
        }
        return place(words, x_, y_);
    }

    engine::Size addVoice() {
        VoiceRoomShow* const voice = VoiceRoomShow::node(message_);
        voice->setTextWidth(list_.width - x_);
        voice->setContainerHeight(list_.height);
        const engine::Size size = place(voice, x_, y_);
        return {size.width + kGap, size.height};  // with its red dot
    }

    engine::Size place(engine::Node* node, float x, float y, float margin = kGap) {
        const engine::Size size{node->getContentSize().width * node->getScaleX(), node->getContentSize().height};
        // On an own line x is the distance from the right edge: in a list 400 wide, a node 100
        // wide at x 75 lands at 225.
        node->setPosition({std::round(own_ ? list_.width - x - size.width : x), std::round(y)});
        line_.nodes.emplace_back(node);
        // The lowest node decides, so a portrait taller than the text beside it still fits into
        // the line.
        line_.height = std::max(line_.height, std::ceil(y + size.height + margin));
        return size;
    }

    const CHAT_MESSAGE& message_;
    const engine::Size list_;
    TextLinkListener* const links_;
    const bool own_;
    MessageInfo line_;
    float x_ = 0;
    float y_ = 0;
};

}  // namespace

std::string nameLink(const CHAT_MESSAGE& message) {
    if (message.senderName.empty()) return {};
    std::string name = message.senderName;
    // The bar separates the pairs of a link; one inside the name would end the name early. "An|n"
    // becomes "Ann".
    std::erase(name, '|');
    // followChatLink looks for these keys by their exact spelling. An own line carries the id of
    // its target, as its name in private is the partner's too.
    return "name=" + name +
           kxStringFormat("|r={0%d}|f={1%d}|server={2%d}|nation={1%d}|",
                          static_cast<s32>(message.isOwn() ? message.targetId : message.senderId), int{message.nation},
                          int{message.server});
}

const std::string& getChannelName(u32 code) {
    return PublicConst::getInstance()->chatChannelNames[static_cast<std::size_t>(getChannelIndex(code))];
}

std::string getCountryName(int country) { return "<" + (country == 1 ? kFirstCountry : kOtherCountry).str() + "> "; }

void createMessageHead(const CHAT_MESSAGE& message, MultiText& text, int fontSize, bool mirrored, bool withChannel) {
    const TextAttribute attribute = createMessageInfo(message, fontSize);
    const auto add = [&](const std::string& words, int rgb) { text.addText(words, rgb, TEXT_ANCHOR_LEFT, &attribute); };
    const std::string& channel = getChannelName(message.channel);
    const int channelColour = CHANNEL_CONFIG[static_cast<std::size_t>(getChannelIndex(message.channel))].color;

    if (withChannel && !mirrored) add(channel + " ", channelColour);
    // The badge gets no attribute and so carries no link to the sender.
    if (message.badge) text.addText(markup(chatMarkup::picture("face/nvs.png")));
    // Sender 0 means that no player stands behind the line, which gives it the warning colour.
    add(senderText(message), message.senderId == 0 ? kWarningRed : kParchment);
    if (withChannel && mirrored) add(channel, channelColour);
}

void createMessageNode(const CHAT_MESSAGE& message, MultiText& text, int fontSize) {
    const TextAttribute attribute = createMessageInfo(message, fontSize);
    text.addText(MultiText::xmlToAtext(Markup(chatMarkup::getContentString(message.content, kParchment, fontSize))),
                 TEXT_ANCHOR_LEFT, &attribute, /*replaceLink=*/false);
}

MessageInfo createPerMessage(const CHAT_MESSAGE& message, const engine::Size& list, bool withChannel,
                             TextLinkListener* links) {
    return LineBuilder(message, list, links).build(withChannel);
}

}  // namespace chatLine
