#include "Classes/hud/parts/hud_chat.h"

#include <algorithm>

#include "Classes/chat/strip/kx_mini_chat_panel.h"
#include "Classes/chat/strip/kx_widget_mini_chat.h"
#include "Classes/hud/panels/kx_fast_skill_panel.h"
#include "Classes/hud/panels/touch_wheel.h"
#include "Classes/settings/game_set_data.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"
#include "kxtek/layout/canvas.h"

void HudChat::build() {
    if (GameSetData::getInstance()->isTouchWheel())
        addBesideWheel();
    else
        addInCorner(/*slideIn=*/false);
}

void HudChat::updateChatPanelMode(bool joystick) {
    showNode(besideWheel, joystick);
    if (joystick && !besideWheel) addBesideWheel();
    if (inCorner) slideCornerStrip(!joystick);
    if (!joystick && !inCorner) addInCorner(/*slideIn=*/true);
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
    besideWheel = KXMiniChatPanel::node();
    if (!besideWheel) return;
    add(besideWheel, screenMiddle().x);
    const engine::Rect screen = MainUI::screen();
    const engine::Node* const skills = hud_.getFastSkillPanel();
    const float left = screen.minX() + kWheelMargin + sizeOf(widgetOf(surfaceOf(hud_.getTouchWheel()), "yaogan")).width;
    const float room = (skills ? skills->getPosition().x : screen.maxX()) - left;
    besideWheel->setChatWidth(std::max(besideWheel->getPanelSize().width - room, 0.0f));
}

void HudChat::addInCorner(bool slideIn) {
    inCorner = KXWidgetMiniChat::node();
    if (!inCorner) return;
    const float width = cornerStripWidth();
    add(inCorner, MainUI::screen().minX() + (slideIn ? -width : width) / 2);
    inCorner->setChatWidth(width);
    if (slideIn) slideCornerStrip(true);
}

void HudChat::slideCornerStrip(bool in) {
    const float x = MainUI::screen().minX() + cornerStripWidth() * (in ? 0.5f : -1);
    inCorner->stopAllActions();
    inCorner->runAction(engine::moveTo(0.5f, {x, inCorner->getPositionY()}));
}

float HudChat::cornerStripWidth() const { return sizeOf(surfaceOf(inCorner)->getMainRoot()).width; }
