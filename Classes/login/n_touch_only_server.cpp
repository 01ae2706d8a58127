/*
 * A popup that logs in by itself after a countdown. node() opens the layout and starts the count
 * at once, so its caller has only to add the popup to the scene. From then on update() runs until
 * the count is over or onTouchInUE() cuts it short. On both paths close() hides the popup and
 * stops the updates before login() hands over to the login menu.
 */
#include "Classes/login/n_touch_only_server.h"

#include "Classes/login/n_login_menu.h"
#include "Classes/login/n_login_scene.h"
#include "Classes/settings/text_parse.h"
#include "Classes/ui/kit/text.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/base/string_format.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"

namespace {
const PanelLayout kOnlyServerLayout{"pelk_denglu/ui_tankuang.gui.xml", {"daojishi", "but1", "close"}};
constexpr TextId kShownSeconds{27, 11};
constexpr TextId kSecondsLeft{27, 12};

}  // namespace

N_TouchOnlyServer* N_TouchOnlyServer::node() {
    auto* const popup = engine::autoreleased(new N_TouchOnlyServer);
    return popup->init() ? popup : nullptr;
}

bool N_TouchOnlyServer::init() {
    surface_ = kOnlyServerLayout.open(this);
    if (!surface_) return false;
    addChild(surface_);
    setCountDownNum(true);
    return true;
}

void N_TouchOnlyServer::setCountDownNum(bool start) {
    countDown_ = stringToInt(kShownSeconds.str());
    second_ = 0;
    if (start) scheduleUpdate();
}

void N_TouchOnlyServer::update(float dt) {
    // Asked before the count goes on, so a 0 is shown until the next update, which then logs in.
    if (countDown_ <= 0) {
        close();
        return login();
    }
    second_ += dt;
    if (second_ >= 1) {
        --countDown_;
        // The rest is dropped: a frame of 2.5 seconds takes a single second off the count.
        second_ = 0;
    }
    Widget(surface_)["daojishi"].setText(kxStringFormat(kSecondsLeft.str(), countDown_));
}

void N_TouchOnlyServer::onTouchInUE(TopUIEditNode*, KXUIEComponent* widget) {
    const bool enter = widget->getName() == "but1";
    if (!enter && widget->getName() != "close") return;
    close();
    if (enter) login();
}

void N_TouchOnlyServer::close() {
    setVisible(false);
    unscheduleUpdate();
}

void N_TouchOnlyServer::login() {
    N_LoginScene* const scene = N_LoginScene::getInstance();
    if (N_LoginMenu* const menu = scene ? scene->get_Loginmenu() : nullptr) menu->loginServer();
}
