/*
 * Sizes the strip in whole text lines: init() measures one line, makes the label six high and
 * xiahua three, and starts folded. The text node is made in setChatWidth(), so messages that come
 * before that call aren't shown.
 */
#include "Classes/chat/strip/kx_mini_chat_panel.h"

#include <cmath>

#include "Classes/ui/panel/hud_guests.h"
#include "Classes/world/red_points.h"
#include "Classes/world/world_texts.h"
#include "engine/nodes/label.h"

namespace {

const PanelLayout kWheelStripLayout{
    "pelk_mainui/ui_liaotian_1.gui.xml", {"clipCan", "liaotian", "xiahua", "ltbtn", "ltbtn1", "ltbtn2"}, {"label"}};
constexpr TextId kMeasuredText = kProtectionQuestion;  // any line would do

/// Its lower edge stays.
void growUpward(Widget canvas, float height) {
    if (!canvas) return;
    // Moved before the resize, as the old height is needed. From y 100 and height 90 to height
    // 156, y becomes 34 and the lower edge stays at 190.
    canvas.moveTo(canvas.position().x, canvas.position().y + canvas.size().height - height);
    canvas.node()->setContentSize({canvas.size().width, height});
}

const HookFilling kWheelStripHook{hudGuests::makeChatBesideWheel,
                                  []() -> ChatStrip* { return KXMiniChatPanel::node(); }};

}  // namespace

bool KXMiniChatPanel::init() {
    if (!openStrip(kWheelStripLayout)) return false;
    const float line =
        std::trunc(engine::Label::create(kMeasuredText.str(), "Helvetica-Bold", 22)->getContentSize().height);
    growUpward(label.enable(), kManyLines * line);
    growUpward(ui["xiahua"], kFewLines * line);
    // openStrip() noted the place before the label grew; updateShowButton() needs the new one.
    labelRestY = label.position().y;
    updateShowButton();
    addVoiceButtons(label);
    onTap({{"ltbtn1", [this] {
                // Asked before appearTextShow(), which sets expanded at once.
                if (!expanded) RedPoints::funcRedClicked(kStripRedPoint);
                appearTextShow();
            }}});
    return true;
}

void KXMiniChatPanel::setChatWidth(float cut) {
    label.node()->setContentSize({label.size().width - cut, label.size().height});
    // One x for both buttons, read before the loop moves ltbtn itself.
    const float x = ui["ltbtn"].position().x - cut;
    for (const char* const button : {"ltbtn", "ltbtn1"}) ui[button].moveTo(x, ui[button].position().y);
    createText(label.size().width - ui["ltbtn"].size().width);
}
