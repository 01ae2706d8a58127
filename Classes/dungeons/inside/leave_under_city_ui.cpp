/*
 * Opens a confirmation window, picks the one warning label that fits the stored map, and on
 * agreement hands the panel to leaveDungeonNow.
 */
#include "Classes/dungeons/inside/leave_under_city_ui.h"

#include "Classes/dungeons/way_out.h"
#include "Classes/store/map_kinds.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/openers.h"

namespace {

const PanelLayout kLeaveLayout{"pelk_guanqia/ui_leave_1.gui.xml", {"agree", "close0", "tishi2", "wst", "llt", "dsj"}};
const PanelOpener kLeaveOpener{"LeaveUnderCityUI", [](const OpenerArgs&) { return LeaveUnderCityUI::node(); }};

}  // namespace

// The order of the tests matters: a tower is settled first, so the match realm and the big world
// count only outside towers, and whatever is left gets "tishi2".
const char* LeaveUnderCityUI::warningFor(u32 mapSubKind, u32 mapInstance) {
    if (mapSubKind == map_sub_kind::kTower) return mapInstance == map_instance::kGuardedRealm ? "wst" : "llt";
    if (mapInstance == map_instance::kMatchRealm) return "wst";
    return mapSubKind == map_sub_kind::kBigWorld ? "dsj" : "tishi2";
}

bool LeaveUnderCityUI::init() {
    if (!openWindow(kLeaveLayout)) return false;
    onTap({{"close#", [this] { setClosed(); }}, {"agree", &LeaveUnderCityUI::agree}});
    // Everything is hidden first, so that just the label chosen next is seen.
    ui.hideAll({"text1", "tishi2", "wst", "llt", "dsj"});
    ui[warningFor(store().mapSubKind, store().mapInstance)].show();
    return true;
}

void LeaveUnderCityUI::agree() { leaveDungeonNow(*this); }
