/*
 * Shows three percentages from the server. init() sets the handler for the reply before it sends
 * the request, and onBonuses() writes the numbers into their labels.
 */
#include "Classes/battlefield/big_world/big_world_buff_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/ui/panel/openers.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kBonusesLayout{"pelk_dashijie/ui_buffcengshu.gui.xml", {"guanbi"}};
const PanelOpener kBonusesOpener{"BigWorldBuffUI", [](const OpenerArgs&) { return BigWorldBuffUI::node(); }};

constexpr u16 kBonusesListed = 0x542D;

}  // namespace

BigWorldBuffUI* BigWorldBuffUI::node() { return getInstance() ? getInstance() : initPanel(new BigWorldBuffUI); }

bool BigWorldBuffUI::init() {
    if (!openWindow(kBonusesLayout)) return false;
    onReply({{kBonusesListed, &BigWorldBuffUI::onBonuses}});
    request(kBonusesListed, [] { KXSenderHandler::reqBigWorldScoreUi(1); });
    return true;
}

void BigWorldBuffUI::onBonuses(NetDataPackage* package) const {
    // The labels stand in the order of the numbers in the package: 5, 10 and 15 show as 5%, 10%
    // and 15%.
    for (const char* const label : {"shuijingjiacheng2", "qitashuij2", "zonggongxun2"})
        ui[label].setText(std::to_string(package->popU32()) + "%");
}
