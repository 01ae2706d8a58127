/*
 * Shows the strip's lines on a new message and hides them by a five-second tick: the first tick
 * after a message only clears the flag, the next one hides the lines. With ticks at 15 and 20 s, a
 * message at 12 s goes at 20 if none follows.
 */
#include "Classes/chat/strip/kx_widget_mini_chat.h"

#include "Classes/ui/panel/hud_guests.h"

namespace {

const PanelLayout kCornerStripLayout{
    "pelk_mainui/ui_liaotian_1_1.gui.xml", {"clipCan", "liaotian", "xiahua", "ltbtn", "ltbtn1", "ltbtn2"}, {"label"}};
constexpr float kQuietSeconds = 5;

const HookFilling kCornerStripHook{hudGuests::makeChatInCorner,
                                   []() -> ChatStrip* { return KXWidgetMiniChat::node(); }};

}  // namespace

bool KXWidgetMiniChat::init() {
    if (!openStrip(kCornerStripLayout)) return false;
    showLines(false);
    const Widget roomButton = ui["ltbtn2"];
    // They lie in clipCan and not in the label, so they stay when the lines hide.
    addVoiceButtons(ui["clipCan"]).moveTo(0, roomButton.position().y + roomButton.size().height);
    quietTick_.every(kQuietSeconds, [this] { isExistNewMessageTick(); });
    return true;
}

void KXWidgetMiniChat::isExistNewMessageTick() { showLines(std::exchange(hasNewMessage_, false)); }

void KXWidgetMiniChat::newMessage(const CHAT_MESSAGE& message) {
    MiniChat::newMessage(message);
    hasNewMessage_ = true;
    showLines(true);
}
