/*
 * Gives the tower panels their pictures, effects and file paths, and adds small movements to
 * widgets that already have their place. The functions keep no state of their own, and a picture
 * that can't be had comes back as null for the caller to check.
 */
#include "Classes/towers/common/tower_art.h"

#include "Classes/settings/colours.h"
#include "Classes/ui/text/scroll_message.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/effects/kx_blink_skill.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/run/action.h"

namespace towers {

engine::Sprite* loadPicture(const std::string& name) {
    return UIResourcesManage::spriteWithFile("pelkui/res/picture/" + name);
}

std::string iconFile(int iconId) { return kxStringFormat("icons/{0%d}.png", iconId); }

std::string qualityFrameFile(int quality) {
    return kxStringFormat("pelkui/res/picture/beibao/dikuang{0%d}.png", quality);
}

engine::Sprite* fadeInPicture(Widget canvas, const std::string& file, int tag, float wait, float seconds) {
    engine::Sprite* const picture = updateIcon(canvas.node(), file, tag, /*fit=*/true, /*inside=*/true);
    if (!picture) return nullptr;
    // The picture has to start transparent, or it would show during the wait. With a wait of 1 and
    // a fade of 0.5 it is fully visible after 1.5 seconds.
    picture->setOpacity(0);
    picture->runAction(engine::sequence({engine::delay(wait), engine::fadeTo(seconds, 255)}));
    return picture;
}

void showPrize(Widget slot, const Reward& prize) {
    if (ItemShow* const shown = showReward(slot.show(), prize)) shown->setAction("c");
}

void slideIn(Widget widget, float fromX, float seconds) {
    if (!widget) return;
    // The place is read before the widget moves, since afterwards it would be the starting point.
    const engine::Point place = widget.position();
    widget.moveTo(fromX, place.y).node()->runAction(engine::moveTo(seconds, place));
}

KXBlinkSkill* makeFlash(const std::string& name, const engine::Point& at) {
    KXBlinkSkill* const flash = KXBlinkSkill::initBlinkSKill();
    flash->setShowByPath(uiEffectFile(name), name);
    flash->setPosition(at);
    return flash;
}

void announce(const Text& text) {
    constexpr int kFontSize = 24;
    if (ScrollMessage* const notices = ScrollMessage::getInstance()) notices->addInfo(text, kFontSize, kLeafGreen, 0);
}

}  // namespace towers
