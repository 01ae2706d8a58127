/*
 * Shows six quick slots as buttons and lets the player choose, move or clear one. init fills the
 * icons from the store's fast bar; from then on drags only send requests, and an icon is taken off
 * when the server's reply says so. A tap goes through choose, which tells the father and closes
 * the panel.
 */
#include "Classes/items/fast_show.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/fast.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "engine/nodes/sprite.h"
#include "engine/run/director.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kQuickSlotsLayout{"kuang/ui_kuaijieshezhi.gui.xml", {"queding", "button11", "button16"}};
constexpr u16 kQuickSlotCleared = 0x340D;
constexpr int kShownQuickSlots = 6;
// Slot 0 is button11 and slot 5 is button16; slotButton adds this number and the tap handler takes
// it off again.
constexpr int kFirstSlotButton = 11;
constexpr int kQuickIconTag = 50;

const PanelOpener kFastShowOpener{"FastShow",
                                  [](const OpenerArgs& args) { return FastShow::node(static_cast<char>(args[0])); }};

}  // namespace

bool FastShow::init() {
    setInterceptTouch(true, engine::Director::get().getWinSize());
    addChild(KXUtilExt::getInstance()->createMaskLayer(200));
    if (!open(kQuickSlotsLayout)) return false;
    ui["queding"].setPicture("pelkui/res/big_picture/bui/zjm60.png", /*stretch=*/false);
    ui["bukechumo"].disable();
    for (int slot = 0; slot < kShownQuickSlots; ++slot) {
        // The tag is the slot's number, which onStopDragDropInUE reads back from both buttons.
        if (auto* const button = slotButton(slot).setTag(slot).as<UIBaseComponent>())
            button->setEnableAcceptDragDrop(true, slot);
        showIcon(slot, store().fastBar[static_cast<std::size_t>(slot)]->getIcon());
    }
    onTap({{"queding", &FastShow::setClosedEvent},
           {"button#", [this](int number) { choose(number - kFirstSlotButton); }}});
    onReply({{kQuickSlotCleared, [this](NetDataPackage* reply) { removeFastIcon(reply->popAnByte()); }}});
    return true;
}

Widget FastShow::slotButton(int slot) const { return ui.at("button", kFirstSlotButton + slot); }

void FastShow::showIcon(int slot, engine::Sprite* icon) const {
    auto* const button = slotButton(slot).as<UIBaseComponent>();
    // A slot without an icon isn't made draggable, though it still accepts a drop.
    if (!button || !icon) return;
    button->setEnableDragDrop(true);
    icon->setScaleY(-1);
    icon->setPosition(Widget(button).middle());
    button->addChild(icon, 0, kQuickIconTag);
}

void FastShow::removeFastIcon(int slot) const {
    auto* const button = slotButton(slot).as<UIBaseComponent>();
    if (!button) return;
    button->removeChildByTag(kQuickIconTag);
    // An empty slot has nothing to drag, so this undoes what showIcon has switched on.
    button->setEnableDragDrop(false);
}

void FastShow::choose(int slot) {
    // The father is told before the panel closes. One that isn't a FastSlotTaker is passed over,
    // and the panel closes all the same.
    if (auto* const taker = dynamic_cast<FastSlotTaker*>(getFather()); taker && mode_ == 0) taker->doSetFast(slot);
    setClosedEvent();
}

void FastShow::itemAction(UIComponent* source, ActionEvent* event) {
    const std::string name = event->action ? event->action->toString() : "";
    // Here the action's tag is already the slot's number, so nothing is subtracted.
    if (name == "button" && source) choose(static_cast<int>(source->getEventActionTag()));
    if (name == "ok") setClosedEvent();
}

// No receiver means a drop outside the slots, which clears the dragged one. A drop on the same
// slot sends nothing; from slot 0 to slot 3 it sends (0, 3).
void FastShow::onStopDragDropInUE(UIBaseComponent* receiver, UIBaseComponent* dragged) {
    const auto from = static_cast<u8>(dragged->getTag());
    if (!receiver)
        KXSenderHandler::delFast(from);
    else if (receiver != dragged)
        KXSenderHandler::updateFast(from, static_cast<u8>(receiver->getTag()));
}
