/*
 * Shows a button with the number of waiting notices, as last told by the server. onCount stores
 * the number and has showCount draw it; init draws the stored one, so a new bar needs no fresh
 * reply to be right.
 */
#include "Classes/hud/panels/kx_notify_tool_bar.h"

#include "Classes/device/game_sound_system.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/world/functions.h"
#include "VarskMobileCom/Ui/base_ui/resources_manage.h"
#include "engine/nodes/label.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kNotifyLayout{"pelk_ditu/ui_kuaijietishi_1.gui.xml", {"diban", "btn2"}};

constexpr u16 kNoticeCount = 0x4A04;
constexpr int kNoticeSound = 202;

void openMailUI() {
    if (!isPanelOpen("KXMailUI")) openFunction(kFriendFunction);
}

}  // namespace

KXNotifyToolBar* KXNotifyToolBar::node() { return instance_ = initPanel(new KXNotifyToolBar); }

KXNotifyToolBar::~KXNotifyToolBar() {
    if (instance_ == this) instance_ = nullptr;
}

bool KXNotifyToolBar::init() {
    if (!openHud(kNotifyLayout, {"diban"})) return false;
    onTap({{"btn2", &openMailUI}});
    onReply({{kNoticeCount, &KXNotifyToolBar::onCount}});
    // Must come before showCount: in the other order the strip's children would be hidden after
    // the count had been shown.
    resetAllStates();
    showCount();
    return true;
}

void KXNotifyToolBar::resetAllStates() {
    if (engine::Node* const strip = ui["diban"].node())
        strip->eachChild([](engine::Node* button) { button->setVisible(false); });
}

void KXNotifyToolBar::showCount() {
    const int count = store().notifyToolBarValue;
    ui["btn2"].show(count > 0);
    // At zero the label keeps its old text, unseen, until the next positive count replaces it.
    if (count <= 0 || !ui["btn2"]) return;
    if (!countLabel_) addBadge();
    countLabel_->setString(std::to_string(count));
}

void KXNotifyToolBar::addBadge() {
    engine::Sprite* badge = UIResourcesManage::spriteWithFile("pelkui/res/pelk_picture/jiaose/new_47.png");
    // An empty sprite takes the place of a missing picture, so that the label still has a parent.
    if (!badge) badge = engine::Sprite::create();
    const engine::Size room = ui["btn2"].size();
    const engine::Size& size = badge->getContentSize();
    addUpright(ui["btn2"], badge, 1);
    // A button of 60 by 60 and a badge of 20 by 20 give the position (50, 20).
    badge->setPosition({room.width - size.width / 2, room.height / 2 - size.height / 2});
    countLabel_ = engine::Label::create("", "Helvetica-Bold", 20);
    countLabel_->setPosition({size.width / 2, size.height / 2});
    badge->addChild(countLabel_);
}

void KXNotifyToolBar::onCount(NetDataPackage* package) {
    // Taken as signed: 0xFFFF becomes -1 and hides the button instead of showing 65535.
    const auto count = static_cast<s16>(package->popU16());
    if (package->failed()) return;
    store().notifyToolBarValue = count;
    showCount();
    // Sounds on any positive reply, even when the number hasn't changed.
    if (count > 0) GameSoundSystem::getInstance()->playUIEffect(kNoticeSound);
}
