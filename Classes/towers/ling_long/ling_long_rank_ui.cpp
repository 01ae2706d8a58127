/*
 * Asks for the ranking when the panel opens and fills the rows once the reply arrives. The same
 * reply code also serves the friends' blessings and the other tower, so setInfo() checks the
 * leading byte before it reads on. An empty or broken ranking leaves the panel as it was.
 */
#include "Classes/towers/ling_long/ling_long_rank_ui.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/towers/linglong_rank.h"
#include "Classes/towers/common/tower_rules.h"
#include "Classes/ui/kit/rows.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kClimbersLayout{"pelk_pata/ui_patapaihang.gui.xml", {"nrk", "nk", "cg", "close"}};

constexpr int kLastListedRank = 1000;
constexpr TextId kFloorUnit{33, 10};
constexpr TextId kAheadOfShare{33, 11};

void showClimber(Widget row, const LingLong_Rank& climber) {
    row["1"].setText(climber.rank);
    row["2"].setText(climber.name);
    row["3"].setText(climber.value);
    row["4"].setText(std::to_string(climber.floor) + kFloorUnit.str());
    row["5"].setText(fullClockText(climber.seconds));
}

}  // namespace

// Whole percent, rounded down: rank 1 gives 1000 / 10 = 100, rank 12 gives 989 / 10 = 98, and rank
// 1500 is held at 0.
int LingLongRankUI::shareBehind(int rank) { return std::max(kLastListedRank + 1 - rank, 0) / 10; }

bool LingLongRankUI::init() {
    if (!open(kClimbersLayout)) return false;
    ui["nk"].hide();
    onTap({{"totalcontainers", &LingLongRankUI::close}});
    onReply({{towers::kRankingReply, &LingLongRankUI::setInfo}});
    request(towers::kRankingReply, [] { KXSenderHandler::reqGetLingLongTowerRank(towers::kLingLong); });
    return true;
}

void LingLongRankUI::setInfo(NetDataPackage* package) {
    if (package->popAnByte() != towers::kLingLong) return;
    LinglongRank ranking;
    ranking.read(package);
    if (package->failed() || ranking.rows.empty()) return;
    // The last row is taken as the player's own. Its rank is read before the row may be dropped,
    // as the share below needs it even when the player is too far down to be listed.
    const int ownRank = ranking.rows.back().rank;
    if (ownRank > kLastListedRank) ranking.rows.pop_back();
    fillRows(ui["nrk"], ui["nk"], ranking.rows, showClimber, {.gap = {0, 1}});
    ui["cg"].setText(kAheadOfShare(std::to_string(shareBehind(ownRank))));
}
