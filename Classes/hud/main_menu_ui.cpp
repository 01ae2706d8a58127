/*
 * Slides the function menu in and out, and tells the HUD when it opens and when it has gone.
 * node() registers the one instance once its layout is open. closeMenu slides the frames out and
 * ends in setClosedEvent, while the "close" button goes there directly. onExit gives up the
 * instance and brings the HUD back.
 */
#include "Classes/hud/main_menu_ui.h"

#include <cmath>

#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/message.h"
#include "Classes/ui/kit/widget.h"
#include "Classes/ui/message/kx_top_message.h"
#include "Classes/ui/panel/menu_manage.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/run/action.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kMainMenuLayout{
    "kuang/ui_zhucaidan.gui.xml", {"totalcontainers", "close"}, /*needed=*/{"nk1", "nk2"}};

constexpr float kMenuSlideSpeed = 200;  // of the top frame, pixels a second
constexpr u16 kMenuOpenedRequest = 0x3418;
constexpr int kKeepMenuFunction = 9;

}  // namespace

MainMenuUI* MainMenuUI::node() {
    if (instance_) return instance_;
    MainMenuUI* const menu = engine::autoreleased(new MainMenuUI);
    // A menu without its layout is never registered, and the pool disposes of it.
    if (!menu->openLayout()) return nullptr;
    instance_ = menu;
    if (MainUI* const hud = MainUI::getInstance()) hud->hideMenuUI(/*closed=*/false);
    Request opened(kMenuOpenedRequest);
    KXSenderHandler::sendMessage(&opened);
    return menu;
}

MainMenuUI::~MainMenuUI() {
    if (instance_ == this) instance_ = nullptr;
}

bool MainMenuUI::openLayout() {
    surface_ = kMainMenuLayout.open(this);
    if (!surface_) return false;
    addChild(surface_);
    setEnable(true);
    surface_->setTouchEnable(false);
    Widget(surface_->getMainRoot()).disable();
    Widget(surface_)["totalcontainers"].disable();

    topFrame_ = surface_->getUINode("nk1");
    leftFrame_ = surface_->getUINode("nk2");
    // The resting places are cut to whole pixels and kept in openY_ and openX_, with which
    // isFullVisible compares exactly.
    const engine::Point top{topFrame_->getPosition().x, openY_ = std::trunc(topFrame_->getPosition().y)};
    const engine::Point left{openX_ = std::trunc(leftFrame_->getPosition().x), leftFrame_->getPosition().y};
    // Both frames take the time of the top one and so arrive together: a height of 100 gives half
    // a second.
    const float seconds = topFrame_->getContentSize().height / kMenuSlideSpeed;
    topFrame_->setPosition({top.x, top.y - topFrame_->getContentSize().height});
    topFrame_->runAction(engine::moveTo(seconds, top));
    leftFrame_->setPosition({left.x - leftFrame_->getContentSize().width, left.y});
    leftFrame_->runAction(engine::moveTo(seconds, left));
    return true;
}

void MainMenuUI::closeMenu() {
    if (closing_) return;
    closing_ = true;
    const float height = topFrame_->getContentSize().height;
    // Only the way that is left counts: with a height of 100, a frame at -50 needs a quarter of a
    // second, and one at 0 twice that.
    const float seconds = (height + topFrame_->getPosition().y) / kMenuSlideSpeed;
    // A slide that is still coming in would pull against the one going out.
    topFrame_->stopAllActions();
    // The top frame alone closes the menu at its end; the left one runs for the same time.
    topFrame_->runAction(engine::sequence({engine::moveTo(seconds, {topFrame_->getPosition().x, -height}),
                                           engine::callFunction([this] { setClosedEvent(); })}));
    leftFrame_->stopAllActions();
    leftFrame_->runAction(engine::moveTo(seconds, {-leftFrame_->getContentSize().width, leftFrame_->getPosition().y}));
}

bool MainMenuUI::isFullVisible() const {
    return topFrame_->getPosition().y == openY_ && leftFrame_->getPosition().x == openX_;
}

void MainMenuUI::setMenuVisible(const std::string& name, bool visible) { Widget(surface_)[name].show(visible); }

void MainMenuUI::doFunction(int function) {
    MenuManage* const panels = getControllerMenuManage();
    if (!panels) return;
    // Each function first shows the current panel again, and only number 9 then hides it.
    panels->setCurrentUnvisible(/*hidden=*/false);
    if (function == kKeepMenuFunction) panels->setCurrentUnvisible(/*hidden=*/true);
}

void MainMenuUI::setClosedEvent() { setClosed(); }

bool MainMenuUI::doCacheTouch(const UETouchEvent&) {
    closeMenu();
    return false;
}

void MainMenuUI::onTouchInUE(const std::string& name, UIBaseComponent* widget) {
    if (name == "close") return setClosedEvent();
    // Stands after "close", which therefore works even during the slide or while the net is
    // awaited.
    if (closing_ || KXTopMessage::getInstance()->getIsNetWaitting()) return;
    const auto* const button = dynamic_cast<KXUIEComponent*>(widget);
    // The name only has to be a number from 1 up, or the menu closes; the function itself comes
    // from the button's tag.
    if (!button || stringToInt(name) < 1) return setClosedEvent();
    doFunction(button->getEditUserTag());
}

void MainMenuUI::onExit() {
    MenuController::onExit();
    // Given up here and not only in the destructor, so that node() can't return a menu that has
    // left the scene.
    if (instance_ == this) instance_ = nullptr;
    if (MainUI* const hud = MainUI::getInstance()) hud->hideMenuUI(/*closed=*/true);
}
