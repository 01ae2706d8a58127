/*
 * Opens the room manager, whose two buttons put the password panel and the invitation form above
 * it, and defines that form, which does no more than open its layout.
 */
#include "Classes/welfare/hot_spring/bath_house_manager_ui.h"

#include "Classes/welfare/hot_spring/pass_word_ui.h"

namespace {

const PanelLayout kRoomManagerLayout{"pelk_wenquan/ui_wenquanmanage.gui.xml", {"pwsetting", "invite", "close"}};
const PanelLayout kRoomInviteLayout{"pelk_wenquan/ui_wenquaninvite.gui.xml", {"close"}};

}  // namespace

bool BathHouseManagerUI::init() {
    onTap({
        {"pwsetting", [this] { showAbove(PassWordUI::node()); }},
        {"invite", [this] { showAbove(BathHouseInviteUI::node()); }},
    });
    return static_cast<bool>(open(kRoomManagerLayout));
}

bool BathHouseInviteUI::init() { return static_cast<bool>(open(kRoomInviteLayout)); }
