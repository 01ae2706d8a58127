/*
 * Shows the entrances to both towers and marks them by what the server reports. init asks for both
 * standings and names a reader for each reply; showLingLong and showWarGod then set the signs
 * independently, so the order of the replies doesn't matter. The level for the war-god tower comes
 * from the store and is checked for the mask and again on entering. Going in opens the tower's
 * panel and closes this one.
 */
#include "Classes/towers/kx_climb_tower.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/settings/colours.h"
#include "Classes/store/user_data.h"
#include "Classes/towers/common/tower_art.h"
#include "Classes/towers/ling_long/kx_ling_long_tower.h"
#include "Classes/towers/war_god/kx_wizard_ui.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/welfare/activites_ui.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kChoiceLayout{"pelk_pata/ui_rukou.gui.xml", {"qianwang", "qianwang2", "guanbianniu", "pipeicishu"}};
const PanelOpener kChoiceOpener{"KXClimbTower", [](const OpenerArgs&) { return KXClimbTower::node(); }};

constexpr towers::Number kLingLongFloorCount{{33, 30}};
constexpr towers::Number kWarGodLevel{{35, 42}};
constexpr TextId kAllFloorsCleared{33, 29};
constexpr TextId kTooLowForWarGod{35, 44};
constexpr TextId kMatchesLeft{35, 60};

bool mayEnterWarGod() { return store().level >= kWarGodLevel(); }

}  // namespace

KXClimbTower::~KXClimbTower() { ActivitesUI::childClosed(); }

bool KXClimbTower::init() {
    if (!open(kChoiceLayout)) return false;
    KXUtilExt::getInstance()->backgroundAdaptation(this);
    onTapBeside("totalcontainers", &KXClimbTower::close);
    onTap({{"qianwang", &KXClimbTower::enterLingLong}, {"qianwang2", &KXClimbTower::enterWarGod}});
    onReply({{KXLingLongTower::kStanding, &KXClimbTower::showLingLong, [this] { ui["mengban0"].show(); }},
             {WizardStanding::kCode, &KXClimbTower::showWarGod, [this] { ui["mengban"].show(); }}});
    request({KXLingLongTower::kStanding, WizardStanding::kCode}, [] {
        KXSenderHandler::reqGetLingLongTowerInfo(1);
        KXSenderHandler::reqGetWizardPveInfo();
    });
    ui.hideAll({"mengban0", "tg", "jiaobiao", "jiaobiao2", "pipeicishu"});
    ui["mengban"].show(!mayEnterWarGod());
    if (!mayEnterWarGod()) ui["dj2"].setColor(kWarningRed);
    return true;
}

void KXClimbTower::showLingLong(NetDataPackage* package) {
    ui["mengban0"].hide();
    const bool cleared = package->popAnByte() >= kLingLongFloorCount();
    // Once set, lingLongCleared_ stays set for this panel, so a later, lower number doesn't take
    // "tg" away, while "jiaobiao" follows the latest reply.
    lingLongCleared_ |= cleared;
    ui["tg"].show(lingLongCleared_);
    ui["jiaobiao"].show(!cleared);
}

void KXClimbTower::showWarGod(NetDataPackage* package) {
    WizardStanding standing;
    standing.read(package);
    // What was read from a failed package can't be relied on, so the signs stay as they were.
    if (package->failed()) return;
    // floorsCleared + 1 is the floor that comes next. Before the first match floor the number of
    // matches plays no part: the sign depends on the level alone, and the count isn't touched.
    if (standing.floorsCleared + 1 < WizardProgress::kFirstMatchFloor) {
        if (mayEnterWarGod()) ui["jiaobiao2"].show();
        return;
    }

    const bool mayMatch = standing.matchCount > 0;
    ui["jiaobiao2"].show(mayMatch);
    ui["pipeicishu"]
        .setText(kMatchesLeft(int{standing.matchCount}))
        .setColor(mayMatch ? kLeafGreen : kWarningRed)
        .show();
}

void KXClimbTower::enterLingLong() {
    if (lingLongCleared_) return warn(kAllFloorsCleared);
    setClosed();
    showPanel(KXLingLongTower::node());
}

void KXClimbTower::enterWarGod() {
    if (!mayEnterWarGod()) return warn(kTooLowForWarGod);
    showPanel(KXWizardUI::node());
    setClosed();
}
