/*
 * Shows two merit rankings in a list that is pulled to refresh. A tab or a pull asks the server,
 * onRanking() takes the reply if its ranking is still the one wanted, and setInfo() fills the
 * page. keepShown() goes back to the earlier ranking when no new one comes. kind_ is the ranking
 * asked for and shown_ the one on view, while pulled_ marks a pull that must end either in
 * giveBack() or in the page turn of setInfo().
 */
#include "Classes/battlefield/big_world/big_world_rank_ui.h"

#include "Classes/items/item_slots.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "VarskMobileCom/Ui/ui_edit/scroll_node_ext.h"
#include "engine/base/clock.h"
#include "kxtek/layout/scroll_pan.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kMeritRankLayout{"pelk_dashijie/ui_paihang_1.gui.xml",
                                   {"huadong", "tiaomu1", "zonggongxun", "dangzonggongxun", "backBtn"}};
const PanelOpener kMeritRankOpener{"BigWorldRankUI", [](const OpenerArgs&) { return BigWorldRankUI::node(); }};

constexpr TextId kRefreshAgainIn{6, 1203};

enum MeritRankCode : u16 { kTotalRanking = 0x5418, kCurrentRanking = 0x5425 };
constexpr s64 kRefreshPauseSeconds = 10;
constexpr int kPullParts = 3;  // the list follows the finger for a third of its height

}  // namespace

BigWorldRankUI::~BigWorldRankUI() {
    // The pages must not report to a panel that is gone. They are null if init() failed before
    // making them.
    if (pages_) pages_->SetPageListener(nullptr);
}

bool BigWorldRankUI::init() {
    setGrowing();
    if (!openFullScreen(kMeritRankLayout)) return false;
    onTap({{"zonggongxun", [this] { showTab(kTotal); }}, {"dangzonggongxun", [this] { showTab(kCurrent); }}});
    onReply({{kTotalRanking, [this](NetDataPackage* reply) { onRanking(kTotal, reply); }},
             {kCurrentRanking, [this](NetDataPackage* reply) { onRanking(kCurrent, reply); }}});
    pages_ = ScrollPageView::create(ui["huadong"].scrollVertically().as<UIEScrollPan>());
    if (!pages_) return false;
    pages_->SetPageListener(this);
    pages_->setGoTop(true);
    ui["tiaomu1"].hide();
    ui.makeTabs({"zonggongxun", "dangzonggongxun"});
    showTab(kTotal);
    return true;
}

void BigWorldRankUI::showTab(RankKind kind) {
    kind_ = kind;
    // A pull still open belongs to the old request; left so, the new tab's reply would be laid out
    // as its answer.
    if (std::exchange(pulled_, false)) pages_->giveBack();
    askForRanking();
}

void BigWorldRankUI::askForRanking() {
    request(
        kind_ == kTotal ? kTotalRanking : kCurrentRanking,
        [this] { KXSenderHandler::reqGetBigWorldRank(store().mapInstance, kind_); }, [this] { keepShown(); });
}

/// No other ranking has come.
void BigWorldRankUI::keepShown() {
    if (std::exchange(pulled_, false)) pages_->giveBack();
    // If the total ranking is on view and the current one doesn't come, the choice and the check
    // mark return to the total. Before the first reply there is nothing to return to, so kind_
    // stays.
    kind_ = shown_.value_or(kind_);
    markShown();
}

void BigWorldRankUI::markShown() const {
    ui["zonggongxun"].check(shown_ == kTotal);
    ui["dangzonggongxun"].check(shown_ == kCurrent);
}

void BigWorldRankUI::OnPageEvent(ScrollPageView*, std::string event) {
    if (event != "PageUp") return;
    pulled_ = true;
    const s64 now = engine::clock::steadyMilliseconds();
    // The first pull counts as having waited long enough. One 4 seconds after the last is told to
    // wait 10 - 4 = 6 more, and setInfo() lays out the rows already here to end the pull. Changing
    // tabs doesn't touch this time.
    const s64 waited = refreshedAt_ ? (now - *refreshedAt_) / 1000 : kRefreshPauseSeconds;
    if (waited < kRefreshPauseSeconds) {
        warn(kRefreshAgainIn(kRefreshPauseSeconds - waited));
        return setInfo();
    }
    refreshedAt_ = now;
    askForRanking();
}

void BigWorldRankUI::onRanking(RankKind kind, NetDataPackage* package) {
    // A late reply for the tab that the player has left is dropped, or it would replace the one
    // wanted.
    if (kind != kind_) return;
    BigWorldRankItems ranking;
    ranking.read(package);
    if (package->failed()) return;
    shown_ = kind;
    markShown();
    ui["paiming"].setText(ranking.ownPlace);
    ui["gongxun"].setText(ranking.ownMerit);
    ui["jianglij"].show(kind == kTotal);
    ui["jianglij2"].show(kind != kTotal);

    setItemInfo(ranking.rewards);
    rows_ = std::move(ranking.rows);
    setInfo();
}

void BigWorldRankUI::setItemInfo(const std::vector<RewardItems>& rewards) const {
    std::vector<Reward> prizes;
    for (const RewardItems& prize : rewards)
        prizes.push_back(
            {prize.itemId, static_cast<int>(prize.iconId), prize.count, prize.quality, Reward::kByTemplate});
    showRewardsAmongSlots(ui, "lingqu", prizes);
}

void BigWorldRankUI::setInfo() {
    // After a pull the rows go onto the next page, which then slides in for the old one; otherwise
    // the page on view is filled in place.
    UIScrollNodeExt* const list = pulled_ ? pages_->getNextPageView() : pages_->getCurrencyPageView();
    list->setNumGoToTop(kPullParts);
    list->resetPageButton();
    fillRows(Widget(list).scrollTo(0, 0), ui["tiaomu1"], rows_, [](Widget row, const bigworldrankitems& entry) {
        row["txt11"].setText(entry.place);
        row["txt10"].setText(entry.name);
        row["txt9"].setText(entry.number);
        row["txt12"].setText(entry.text);
        row["txt13"].setText(entry.value);
    });
    if (std::exchange(pulled_, false)) {
        Widget(list).scrollTo(0, list->getLocalBounds().height);  // going back begins at the end, and ends at the top
        pages_->NextPage(/*forward=*/false);
    }
    pages_->SetScrollDirection(/*canPageUp=*/true, /*canPageDown=*/false);
}
