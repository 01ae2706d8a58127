// Fifty lines a second for a minute, with room and strip open. The yardstick is the same texts in bare rich text.

#include <chrono>

#include "Classes/chat/chat_data.h"
#include "Classes/chat/room/chat_rooms.h"
#include "Classes/ui/text/kx_text_show.h"
#include "bench/classes/measured_game.h"

namespace {

constexpr int kBusyChatLines = 50 * 60;

std::string busyChatText(int number) {
    return "Line " + std::to_string(number) + ": who comes to the cave with me? /sm";
}

template <class Work>
double chatMicroseconds(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count();
}

Figures measureBusyChat() {
    showPanel(ChatRoomUI::node());
    for (int i = 0; i < 60; ++i) gameFrame();
    CHAT_MESSAGE head;
    head.channel = channelCode(kWorldChannel);
    head.senderId = 9;
    head.senderName = "Aster";

    Figures figures;
    KXTextShow* const bare = KXTextShow::node(500, 0, {0, 0, 0, 1});
    const engine::Ref<KXTextShow> held(bare);
    for (int line = 0; line < kBusyChatLines; ++line) {
        const std::string text = busyChatText(line);
        const double adding = chatMicroseconds([&] { ChatData::getInstance()->addMessage(head, text); });
        double& longest = figures[line < kBusyChatLines / 2 ? "longest_early_frame_us" : "longest_late_frame_us"];
        longest = std::max(longest, adding + chatMicroseconds(gameFrame));
        figures["line_us"] += adding / kBusyChatLines;
        figures["bare_text_us"] += chatMicroseconds([&] { bare->setText(text, kParchment); }) / kBusyChatLines;
    }
    figures["drawn_nodes"] = ChatRoomUI::getInstance()->widgets()["lk1"].scrollNode()->getRenderChildsNum();
    return figures;
}

const MeasuredGame<measureBusyChat> kBusyChat("busy_chat");

void BM_BusyChat(benchmark::State& state) { kBusyChat.report(state); }
BENCHMARK(BM_BusyChat)->Iterations(1);

}  // namespace
