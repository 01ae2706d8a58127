/*
 * Shows a prompt where qx merely closes it and qd closes it before calling showRecharge, and
 * registers an opener that creates the prompt under the name RechargeConfirm.
 */
#include "Classes/shop/recharge/recharge_confirm.h"

#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kRechargePromptLayout{"pelk_shangcheng/ui_chongzhi2.gui.xml", {"qd", "qx"}};
const PanelOpener kRechargePromptOpener{"RechargeConfirm", [](const OpenerArgs&) { return RechargeConfirm::create(); }};

}  // namespace

bool RechargeConfirm::init() {
    onTap({{"qx", [this] { setClosed(true); }}, {"qd", [this] {
                                                     setClosed(true);
                                                     showRecharge();
                                                 }}});
    return static_cast<bool>(open(kRechargePromptLayout));
}
