#include "Classes/hud/panels/kx_notify_tool_bar.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/hud/panels/hud_layout.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "VarskMobileCom/Ui/ui_edit/panel_layout.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "engine/nodes/label.h"
#include "kxtek/layout/component.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kNotifyLayout{"pelk_ditu/ui_kuaijietishi_1.gui.xml", {"diban", "btn2"}};

constexpr u16 kNoticeCount = 0x4A04;
constexpr int kNoticeSound = 202;

}  // namespace

KXNotifyToolBar* KXNotifyToolBar::node() {
    auto* const bar = engine::autoreleased(new KXNotifyToolBar);
    return bar->init() ? instance_ = bar : nullptr;
}

KXNotifyToolBar::KXNotifyToolBar() : notices_(this, {kNoticeCount}) {}

KXNotifyToolBar::~KXNotifyToolBar() {
    if (instance_ == this) instance_ = nullptr;
}

bool KXNotifyToolBar::init() {
    surface_ = openHudLayout(kNotifyLayout, *this, this, {"diban"});
    if (!surface_) return false;
    surface_->getUINode("diban")->eachChild([](engine::Node* button) { button->setVisible(false); });
    showCount();
    return true;
}

engine::Size KXNotifyToolBar::getNotifyToolBarContentSize() const { return surface_->getMainRoot()->getContentSize(); }

void KXNotifyToolBar::showCount() {
    const int count = store().notifyToolBarValue;
    surface_->getUINode("btn2")->setVisible(count > 0);
    if (count <= 0) return;
    if (!countLabel_) addBadge();
    countLabel_->setString(std::to_string(count));
}

void KXNotifyToolBar::addBadge() {
    engine::Node* const button = surface_->getUINode("btn2");
    engine::Sprite* badge = UIResourcesManage::spriteWithFile("pelkui/res/pelk_picture/jiaose/new_47.png", false);
    if (!badge) badge = engine::Sprite::create();
    const engine::Size& room = button->getContentSize();
    const engine::Size& size = badge->getContentSize();
    addUpright(*button, badge, 1);
    badge->setPosition({room.width - size.width / 2, room.height / 2 - size.height / 2});
    countLabel_ = engine::Label::create("", "Helvetica-Bold", 20);
    countLabel_->setPosition({size.width / 2, size.height / 2});
    badge->addChild(countLabel_);
}

void KXNotifyToolBar::onTouchInUE(const std::string& name, UIBaseComponent*) {
    if (name == "btn2" && !isPanelOpen("KXMailUI")) openFunction(kFriendFunction);
}

void KXNotifyToolBar::onReceived(NetDataPackage* package) {
    if (refused(package)) return;
    const auto count = static_cast<s16>(package->popU16());
    if (package->failed()) return;
    store().notifyToolBarValue = count;
    showCount();
    if (count > 0) GameSoundSystem::getInstance()->playUIEffect(kNoticeSound);
}
