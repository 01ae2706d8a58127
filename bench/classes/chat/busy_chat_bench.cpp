// Fifty lines a second for a minute, with room and strip open, and the same into a list that the player has paused. The
// yardstick is the same lines in bare rich text.

#include "Classes/chat/chat_data.h"
#include "Classes/chat/chat_markup.h"
#include "Classes/chat/room/chat_rooms.h"
#include "Classes/ui/kit/text.h"
#include "Classes/ui/text/kx_text_show.h"
#include "bench/classes/measured_game.h"

namespace {

constexpr int kBusyChatLines = 50 * 60;

std::string busyChatText(int number) {
    return "Line " + std::to_string(number) + ": who comes to the cave with me? /sm";
}

void receiveChatLine(const std::string& text) {
    CHAT_MESSAGE head;
    head.channel = channelCode(kWorldChannel);
    head.senderId = 9;
    head.senderName = "Aster";
    ChatData::getInstance()->addMessage(head, text);
}

struct ChatFlood {
    double line = 0;  // the mean
    double longestEarlyFrame = 0;
    double longestLateFrame = 0;
};

ChatFlood floodChat() {
    ChatFlood flood;
    for (int line = 0; line < kBusyChatLines; ++line) {
        const std::string text = busyChatText(line);
        const double adding = microsecondsOf([&] { receiveChatLine(text); });
        double& longest = line < kBusyChatLines / 2 ? flood.longestEarlyFrame : flood.longestLateFrame;
        longest = std::max(longest, adding + microsecondsOf(gameFrame));
        flood.line += adding / kBusyChatLines;
    }
    return flood;
}

/// With its face, in one block. Room and strip each need it once, and a head before it.
double bareChatText() {
    const engine::Ref<KXTextShow> bare(KXTextShow::node(500, 0, {0, 0, 0, 1}));
    double sum = 0;
    for (int line = 0; line < kBusyChatLines; ++line) {
        const Text content = markup(chatMarkup::getContentString(
            chatMarkup::parseContent(busyChatText(line), chatMarkup::Author::Player), kParchment, 22));
        sum += microsecondsOf([&] { bare->addText(content); });
        bare->clearText();
    }
    return sum / kBusyChatLines;
}

Figures measureBusyChat() {
    ChatRoomUI* const room = ChatRoomUI::node();
    showPanel(room);
    receiveChatLine(busyChatText(0));
    gameFrames(60);

    const ChatFlood followed = floodChat();
    const double drawn = room->widgets()["lk1"].scrollNode()->getRenderChildsNum();
    room->setScreenLocked(true);
    const ChatFlood paused = floodChat();
    room->setScreenLocked(false);
    const double catchingUp = microsecondsOf([] { receiveChatLine(busyChatText(0)); });
    return {{"line_us", followed.line},
            {"bare_text_us", bareChatText()},
            {"longest_early_frame_us", followed.longestEarlyFrame},
            {"longest_late_frame_us", followed.longestLateFrame},
            {"longest_paused_frame_us", std::max(paused.longestEarlyFrame, paused.longestLateFrame)},
            {"catching_up_us", catchingUp},
            {"drawn_nodes", drawn}};
}

const MeasuredGame kBusyChat("busyChat", measureBusyChat);

}  // namespace
