/*
 * Lists the manor's buildings and raises one at a tap. init asks for the list, the reply fills the
 * rows, and each row's tap leads to UpdateManor. When that isn't refused, the list is asked for
 * again, since the reply brings a count and no new figures for the rows. Taps between that second
 * request and its reply are dropped.
 */
#include "Classes/guild/hall/legion_manor.h"

#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/net/records/guild/legion_responses.h"
#include "Classes/store/user_data.h"

bool LegionManor::init() {
    if (!LegionUpgradePage::init()) return false;
    ui.hideAll({"grgx", "grgx1"});
    onReply({{LLookDemesneResponse::kCode, &LegionManor::HandleLookManors},
             {LUpdateDemesneResponse::kCode, &LegionManor::HandlerUpdateManor}});
    LookManors();
    return true;
}

void LegionManor::LookManors() {
    request(LLookDemesneResponse::kCode, [] { LLookDemesneRequest().send(); });
}

void LegionManor::UpdateManor(u32 buildingId) {
    if (requests.isWaiting(LLookDemesneResponse::kCode)) return;  // the row's price is past
    request(LUpdateDemesneResponse::kCode, [buildingId] { LUpdateDemesneRequest(buildingId).send(); });
}

void LegionManor::HandleLookManors(NetDataPackage* package) {
    const RowKind building{"7", "LegionItem", "8", kGuildCostKeys, std::bind_front(&LegionManor::UpdateManor, this)};
    const LegionManorList& manor = readLegionReply<LLookDemesneResponse>(package).body;
    // Checked before the page is touched, so a broken reply leaves the rows as they were.
    if (package->failed()) return;
    ui["nrk"].scrollTo(0, 0);
    // Row and building go together by position, so ShowPage must not give more rows than the count
    // it is passed.
    for (std::size_t i = 0; const Widget& row : ShowPage(manor.figures, manor.buildings.size()))
        fillRow(row, manor.buildings[i++], building);
}

void LegionManor::HandlerUpdateManor(NetDataPackage* package) {
    if (refused(package)) return;
    const u8 count = readLegionReply<LUpdateDemesneResponse>(package).body;
    // An unreadable count stays out of the store, but the list is loaded anew either way.
    if (!package->failed()) store().setlegionRewardCanPublishCount(count);
    LookManors();
}
