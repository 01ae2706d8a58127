/*
 * Looks up a floor's daily rewards in the configuration and lays them out in numbered slots. The
 * button sends the claim, and readClaim handles the answer: on success it hides the tower's reward
 * button, announces the claim and closes the panel.
 */
#include "Classes/towers/war_god/kx_wizard_dialy_reward.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/towers/war_god/wizard_config.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kDailyRewardLayout{"pelk_pata/ui_wushentazhanlingjiang.gui.xml", {"wenzi3", "kuang1", "lingjiang1"}};
constexpr u16 kDailyRewardClaimed = 0x4D20;
constexpr TextId kRewardClaimed{35, 46};

}  // namespace

bool KXWizardDialyReward::init() {
    if (!openWindow(kDailyRewardLayout)) return false;
    onTap({{"guanbi1", &Panel::setClosedEvent},
           {"lingjiang1", [this] { request(kDailyRewardClaimed, KXSenderHandler::reqGetWizardDailyReward); }}});
    onReply({{kDailyRewardClaimed, &KXWizardDialyReward::readClaim}});
    ui["wenzi3"].setText(floor_);
    // Everything starts hidden, so a floor with fewer rewards, or without a record, shows no empty
    // slots.
    ui.hideAll({"kuang1", "kuang2", "kuang3", "kuang4", "jifenjiangli", "shuliang111"});
    showRewardsOfFloor();
    return true;
}

void KXWizardDialyReward::showRewardsOfFloor() const {
    const guanqia* const record = WizardConfig::getInstance(/*clear=*/false)->getguanqiaItem(floor_);
    if (!record) return;
    int number = 0;
    for (const dropItem& item : record->meirijiangliList) {
        // The number rises for an entry with id 0 too. If the second of three entries is one,
        // kuang2 is left out and the third goes to kuang3.
        const Widget slot = ui.at("kuang", ++number);
        if (item.id != 0) {
            towers::showPrize(slot, {static_cast<u64>(item.id), item.icon, item.num, item.quality});
        } else {
            ui["jifenjiangli"].show();
            ui["shuliang111"].setText(item.num).show();
        }
    }
}

void KXWizardDialyReward::readClaim(NetDataPackage* package) {
    // After a refusal the panel stays open.
    if (package->popAnByte() != 1) return;
    // The tower's own panel may have closed before the answer came.
    if (const KXWizardUI* const tower = KXWizardUI::getInstance()) tower->hideDailyReward();
    towers::announce(kRewardClaimed);
    setClosedEvent();
}
