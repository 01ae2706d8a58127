// What the server tells the world of a contest between two players.

#include "Classes/battlefield/contest/kx_compare_icon.h"
#include "Classes/battlefield/contest/kx_compare_start.h"
#include "Classes/battlefield/contest/kx_compare_ui.h"
#include "Classes/battlefield/contest/kx_compare_ui_result.h"
#include "Classes/net/packet_age.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/panel/menu_manage.h"
#include "Classes/world/game_world.h"
#include "Classes/world/waiting_panels.h"
#include "Classes/world/world_messages.h"

namespace {

/// The player has tapped for it: it waits only for what is in the way.
void showAfterOthers(MenuController* panel) {
    if (MenuManage* const panels = running::panels())
        panels->setMenuController(panel, /*closeCurrent=*/false, /*toFront=*/!panels->getInTheWay());
}

/// Unless the contest is over. A newer challenge takes the place of the one that is shown.
MenuController* showChallenge(const std::string& challenger, int p, int q) {
    if (!store().compareRecord) return nullptr;
    const KXCompareStart* const open = KXCompareStart::getInstance();
    if (!open) return KXCompareStart::create(challenger, p, q);
    open->show(challenger, p, q);
    return nullptr;
}

void onChallenged(GameWorld& world, NetDataPackage& package) {
    u8 noPopup = 0, p = 0, q = 0;
    PlayerName challenger;
    u64 contestId = 0;
    u32 seconds = 0;
    readFields(&package, noPopup, challenger, contestId, seconds, p, q);
    if (package.failed()) return;
    KXCompareIcon::start(static_cast<float>(seconds - PacketAge::wholeSeconds()), contestId);
    world.addCompare();
    if (noPopup == 0) WaitingPanels::showUnasked(std::bind_front(showChallenge, challenger, p, q), /*toFront=*/false);
}

void onContestRecord(GameWorld&, NetDataPackage& package) {
    CompareInfo record;
    record.read(&package);
    if (package.failed()) return;
    if (record.state == CompareInfo::kRunning) {
        WaitingPanels::showContestResult(nullptr);  // of an earlier contest
        return showAfterOthers(KXCompareUI::node(std::move(record)));
    }
    if (record.state == CompareInfo::kTimeIsOver) KXCompareIcon::stop();
    store().stopCompare();
    if (KXCompareUI* const live = KXCompareUI::getInstance()) live->setClosedEvent();
    WaitingPanels::showContestResult([record] { return KXCompareUIResult::node(record); });
}

const WorldMessages kContestMessages{{0x3A00, onChallenged}, {kContestRecord, onContestRecord}};

}  // namespace
