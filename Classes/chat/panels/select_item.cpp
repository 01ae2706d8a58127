/*
 * Shows the bag so that one of its items can go into a chat line. The bag is a child of this
 * panel, and an item's detail reaches the panel through the hook that handToPicker fills. addItem
 * then hands the item to the open room's draft and closes the picker.
 */
#include "Classes/chat/panels/select_item.h"

#include "Classes/chat/room/chat_room.h"
#include "Classes/hud/main_ui.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/detail/detail_hooks.h"
#include "Classes/ui/helper/running.h"

namespace {

// The result tells the caller whether the panel was a picker at all; with another panel nothing
// happens.
bool handToPicker(MenuController* panel, u64 id, const std::string& name, int rgb, bool worn) {
    auto* const picker = dynamic_cast<SelectItem*>(panel);
    if (picker) picker->addItem(id, name, rgb, worn);
    return picker;
}

const HookFilling kPickerHook{detailHooks::addToPicker, handToPicker};

}  // namespace

bool SelectItem::init() {
    RoleBag* const bag = RoleBag::node(manage_, Packsack::kChatPicker);
    if (!bag || bag->getParent()) return false;  // there is only one, and it is open below the room
    setBackGound(true);
    if (MainUI* const hud = running::hud()) hud->moveBKAdaptation(/*show=*/true);
    addChild(bag);
    bag->setUIAppearEffect();
    return true;
}

void SelectItem::addItem(u64 id, const std::string& name, int rgb, bool worn) {
    if (ChatRoom* const room = ChatRoom::current()) {
        // The room is made visible before the item goes in, so that the player sees his draft
        // again.
        room->setVisible(true);
        room->input().addItem({id, name, rgb, worn});
    }
    setClosed();
}

void SelectItem::addPet(u64 id, const std::string& name, int rgb) {
    if (ChatRoom* const room = ChatRoom::current()) room->input().addPet({id, name, rgb});
    setClosed();
}
