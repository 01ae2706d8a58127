/*
 * Shows whether the player came first or second in a contest, with the awards of that place.
 */
#include "Classes/battlefield/contest/kx_compare_ui_result.h"

#include "Classes/battlefield/contest/compare_info.h"
#include "Classes/store/running.h"
#include "Classes/world/world_tools.h"

namespace {

const PanelLayout kContestResultLayout{"pelk_biping/ui_tanchu2.gui.xml", {"diyi", "dier", "gezi1", "queren"}};

}  // namespace

KXCompareUIResult* KXCompareUIResult::node(const CompareInfo& record) {
    KXCompareUIResult* const panel = initPanel(new KXCompareUIResult);
    if (!panel) return nullptr;
    // If player1 is not the player himself, player2 is taken to be. The result picks both the
    // picture and the list of awards, so the two agree.
    const bool won = (record.player1.roleId == ownRoleId() ? record.player1 : record.player2).isAhead();
    panel->ui["diyi"].show(won);
    panel->ui["dier"].show(!won);
    panel->showAwardItems("gezi", won ? record.firstAwards : record.secondAwards);
    return panel;
}

bool KXCompareUIResult::init() {
    onTap({{"queren", &Panel::setClosedEvent}});
    return static_cast<bool>(open(kContestResultLayout));
}
