/*
 * Passes requests on to the scene, the panel manager or the message singleton. The first two are
 * looked up per call and may be absent, which makes the request a no-op.
 */
#include "Classes/ui/kit/game.h"

#include "Classes/app/game_scene.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "kxtek/net/net_data_package.h"

void showPanel(MenuController* panel, bool closeCurrent) {
    if (MenuManage* const panels = running::panels()) panels->setMenuController(panel, closeCurrent, /*toFront=*/true);
}

bool isPanelOpen(std::string_view className) { return running::panels() && running::panels()->findOpen(className); }

void showRecharge() {
    if (GameScene* const scene = GameScene::getInstance()) scene->showRechargeLayer(/*closeCurrent=*/false, 0);
}

void warn(const Text& text, int rgb) { KXTopMessage::getInstance()->setWarning(text, rgb, 0, 20); }

// Takes the string out of the package, so whoever reads on after a refusal starts behind it.
void warnOf(NetDataPackage* package) { warn(markup(package->popString())); }

bool refused(NetDataPackage* reply) {
    if (reply->getResult() != 0) warnOf(reply);
    return reply->getResult() != 0;
}

void inform(const Text& text) { KXTopMessage::getInstance()->setInfo(text, {}); }
