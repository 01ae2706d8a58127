/*
 * Offers the present name for editing, limited to eight characters, and sends the text on yes.
 */
#include "Classes/market/stall/shop_change_name.h"

#include "Classes/net/kx_sender_handler.h"

namespace {

const PanelLayout kStallRenameLayout{"pelk_baitan/ui_gaiming.gui.xml", {"tw_name", "yes", "close"}};

}  // namespace

bool Shop_ChangeName::init() {
    constexpr u16 kMostStallNameCharacters = 8;
    if (!openWindow(kStallRenameLayout)) return false;
    // Made only now because the input exists once the layout is open.
    nameInput_.emplace(ui["tw_name"].setText(presentName_), kMostStallNameCharacters);
    onTap({{"yes", [this] {
                KXSenderHandler::AskChangeName(nameInput_->text());
                leave();
            }}});
    return true;
}
