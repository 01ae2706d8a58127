/*
 * Puts the question with two buttons: bt1 sends the request and closes without waiting for the
 * reply, bt2 closes and sends nothing.
 */
#include "Classes/market/stall/ask_change_decorate.h"

#include "Classes/net/kx_sender_handler.h"

namespace {

const PanelLayout kDecorationLayout{"pelk_baitan/ui_gexing.gui.xml", {"bt1", "bt2"}};

}  // namespace

bool Ask_Change_Decorate::init() {
    if (!openWindow(kDecorationLayout)) return false;
    const auto decorate = [this] {
        KXSenderHandler::reqChangeDecoration();
        leave();
    };
    onTap({{"bt1", decorate}, {"bt2", [this] { leave(); }}});
    return true;
}
