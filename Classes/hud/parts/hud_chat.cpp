/*
 * Switches between two chat strips, each made when its mode is first needed and kept from then on.
 * updateChatPanel makes the one that fits the setting, and updateChatPanelMode changes over later:
 * the strip beside the wheel is shown or hidden, while the one in the corner slides in and out.
 */
#include "Classes/hud/parts/hud_chat.h"

#include <algorithm>

#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/settings/game_set_data.h"
#include "Classes/ui/kit/chat_strip.h"
#include "Classes/ui/panel/hud_guests.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"
#include "kxtek/layout/canvas.h"

void HudChat::updateChatPanel() {
    if (GameSetData::getInstance()->isTouchWheel())
        addBesideWheel();
    else
        addInCorner(/*slideIn=*/false);
}

void HudChat::updateChatPanelMode(bool joystick) {
    showNode(miniChatPanel, joystick);
    if (joystick && !miniChatPanel) addBesideWheel();
    // Comes before the creation below, because a new corner strip starts its own slide and would
    // otherwise be sent off twice.
    if (widgetMiniChat) slideCornerStrip(!joystick);
    if (!joystick && !widgetMiniChat) addInCorner(/*slideIn=*/true);
    showNode(hud_.getTouchWheel(), joystick);
}

void HudChat::add(engine::Node* strip, float x) {
    const engine::Node* const expBar = hud_.getExpPanel();
    strip->setPosition({x, expBar ? expBar->getPosition().y : MainUI::screen().minY()});
    hud_.getParentCanvas_()->addChild(strip, -1);
    if (store().isInSingleMode()) strip->setVisible(false);
}

void HudChat::addBesideWheel() {
    constexpr float kWheelMargin = 25;
    miniChatPanel = hudGuests::makeChatBesideWheel();
    if (!miniChatPanel) return;
    add(miniChatPanel, screenMiddle().x);
    const engine::Rect screen = MainUI::screen();
    const engine::Node* const skills = hud_.getFastSkillPanel();
    // With the screen's edge at 0 and a wheel 200 wide, the room begins at 225. It ends at the
    // skill panel, or at the screen's right edge when there is none.
    const float left = screen.minX() + kWheelMargin + sizeOf(widgetOf(surfaceOf(hud_.getTouchWheel()), "yaogan")).width;
    const float room = (skills ? skills->getPosition().x : screen.maxX()) - left;
    miniChatPanel->setChatWidth(std::max(miniChatPanel->getPanelSize().width - room, 0.0f));
}

void HudChat::addInCorner(bool slideIn) {
    widgetMiniChat = hudGuests::makeChatInCorner();
    // Has to precede cornerStripWidth, which reads the strip without a check.
    if (!widgetMiniChat) return;
    const float width = cornerStripWidth();
    // A strip 600 wide is placed at 300 when it appears at once, and at -300 when it is to slide
    // in.
    add(widgetMiniChat, MainUI::screen().minX() + (slideIn ? -width : width) / 2);
    widgetMiniChat->setChatWidth(width);
    if (slideIn) slideCornerStrip(/*in=*/true);
}

// Stops a slide still under way, so a quick change of mode starts from where the strip is. For a
// width of 600 the goal is 300 on the way in and -600 on the way out, measured from the screen's
// left edge.
void HudChat::slideCornerStrip(bool in) {
    const float x = MainUI::screen().minX() + cornerStripWidth() * (in ? 0.5f : -1);
    widgetMiniChat->stopAllActions();
    widgetMiniChat->runAction(engine::moveTo(0.5f, {x, widgetMiniChat->getPositionY()}));
}

float HudChat::cornerStripWidth() const { return sizeOf(surfaceOf(widgetMiniChat)->getMainRoot()).width; }
