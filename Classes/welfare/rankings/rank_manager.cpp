/*
 * Shows a tree of ranking lists and the rows of the chosen one. A choice in the tree or a tap on a
 * weapon button ends in seachRankInfo(), which asks the server; onRanking() takes the answer,
 * replaces ranking_ whole and binds its first page. Later pages are cut from that copy without
 * asking again. Headings and buttons change with the choice, before the rows do, so shown_
 * remembers which choice the rows belong to and keepShown() can go back to it. loadData() must run
 * before anything that looks into titles_, because it fills that optional.
 */
#include "Classes/welfare/rankings/rank_manager.h"

#include <algorithm>
#include <span>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/social/function_menu.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/ui/panel/openers.h"
#include "engine/run/director.h"
#include "kxtek/layout/scroll_pan.h"
#include "kxtek/net/net_data_package.h"

namespace {

const PanelLayout kRankingLayout{
    "pelk_paihang/pelk_paihang.gui.xml",
    {"zceng", "title", "xialakuang", "gggg", "taskPos", "biaoti", "ygun", "ss1", "q", "c", "z", "num", "backBtn"}};
const PanelOpener kRankingOpener{"RankManager", [](const OpenerArgs&) { return RankManager::node(); }};

constexpr u16 kRankingReply = 0xD0D1;
constexpr int kRowsPerPage = 10;
constexpr int kRanksWithMedal = 3;
constexpr TextId kRankTitles{1, 300}, kRankBoards{1, 307}, kNotRanked{1, 308};
constexpr TextId kPowerHeader{1, 303}, kLevelHeader{1, 304}, kFloorHeader{1, 306};
// Genders count on from 301 under TextId 1, nations from 300 under TextId 7: value 3 becomes {7,
// 302}.
constexpr int kFirstGenderText = 301, kFirstNationText = 300;
constexpr int kHeaderBronze = 0xCFB877;
constexpr int kNationColours[] = {kGoldYellow, kSkyBlue, kWarningRed};
constexpr const char* kWeaponFilters[] = {"q", "c", "z"};  // of the weapon types from 1

/// What is peculiar to the list at a place of the tree, whatever its ids.
struct RankColumns {
    // Places in the tree, compared with titleIndex() and childIndex(); the ids in the JSON play no
    // part here.
    std::size_t title, child;
    const TextId* levelHeader = nullptr;
    const TextId* valueHeader = nullptr;
    bool byWeapon = false;
    bool plainValue = false;  // in the others 1 to 3 are nations
};
constexpr RankColumns kRankColumns[] = {
    {0, 0, &kLevelHeader, &kPowerHeader},
    {0, 1, &kPowerHeader, &kLevelHeader},
    {0, 2, &kLevelHeader, &kPowerHeader, true, true},
    {1, 0, &kFloorHeader, &kLevelHeader},
    {1, 1, &kFloorHeader, &kLevelHeader, true, true},
    {1, 2, nullptr, nullptr, false, true},
};

RankColumns columnsOf(const RankTitleColumn& tree) {
    for (const RankColumns& columns : kRankColumns)
        if (columns.title == tree.titleIndex() && columns.child == tree.childIndex()) return columns;
    // A place without an entry gets empty headings, no weapon buttons and nation names for the
    // values 1 to 3.
    return {};
}

void showRankValue(Widget label, u32 value, bool plain) {
    // Value 2 shows text {7, 301} in kSkyBlue, while 0 or 4 lies outside the colour table and is
    // shown as a number, as is each value of a plain list.
    if (plain || value < 1 || value > std::size(kNationColours))
        label.setText(value);
    else
        label.setText(TextId{7, kFirstNationText + static_cast<int>(value) - 1}).setColor(kNationColours[value - 1]);
}

}  // namespace

RankManager::~RankManager() {
    // Another reference may keep the view alive longer than this panel, and it must not call a
    // listener that is gone.
    if (pageView_) pageView_->SetPageListener(nullptr);
}

bool RankManager::init() {
    if (!openFullScreen(kRankingLayout)) return false;
    pageView_ = ScrollPageView::create(ui["ygun"].as<UIEScrollPan>());
    if (pageView_) pageView_->SetPageListener(this);
    ui.hideAll({"dq", "num", "s", "m", "sh"});
    ui.makeTabs({"q", "c", "z"});
    // The number is bound by value at each turn, so "q" asks for weapon type 1, "c" for 2 and "z"
    // for 3.
    for (int weaponType = 1; const char* const filter : kWeaponFilters)
        ui[filter].onTap(std::bind_front(&RankManager::seachRankInfo, this, weaponType++));
    onReply({{kRankingReply, &RankManager::onRanking}});
    loadData();
    // Building the column doesn't report its first choice, so the first list is asked for here,
    // after the reply handler is in place.
    onListChosen();
    return true;
}

void RankManager::loadData() {
    titles_.emplace(ui, parseRankTitles(kRankTitles.str()), [this] { onListChosen(); });
    for (const sRankMap& board : parseRankBoards(kRankBoards.str())) {
        if (board.id != store().mapId) continue;
        ui["bangname"].setText(board.name);
        ui["s3"].setText(board.desc);
    }
}

void RankManager::onListChosen() {
    showHeadings();
    seachRankInfo(getMinType());
}

void RankManager::showHeadings() const {
    const RankColumns columns = columnsOf(*titles_);
    const Widget header = ui["biaoti"].show();
    const auto head = [&header](const char* column, const TextId* caption) {
        // A missing caption is written as empty text, which clears the one that the former list
        // left in the header.
        header[column].setText(caption ? Text(*caption) : Text()).setColor(kHeaderBronze);
    };
    head("dengji", columns.levelHeader);
    head("zhenying", columns.valueHeader);
    ui.showAll({"q", "c", "z"}, columns.byWeapon);
}

u8 RankManager::getMinType() const {
    // Lists that aren't split by weapon are asked for with 0 and leave the buttons alone, which
    // are hidden then.
    if (!columnsOf(*titles_).byWeapon) return 0;
    checkFilter(store().weaponType);
    return store().weaponType;
}

void RankManager::checkFilter(int weaponType) const {
    // Type 2 checks "c"; a type outside 1 to 3, such as 0, falls back to the first button, which
    // also keeps the index inside the array.
    const bool hasFilter = weaponType >= 1 && weaponType <= std::ssize(kWeaponFilters);
    ui[kWeaponFilters[hasFilter ? weaponType - 1 : 0]].check();
}

void RankManager::seachRankInfo(int filterType) {
    // Without a sub-title there is nothing to ask for, and title() and child() below would be
    // null.
    if (!titles_->child()) return;
    requests.stopWaiting(kRankingReply);  // the last choice counts
    filterType_ = filterType;
    const auto ask = [&] {
        // The request counts from 1 where the JSON counts from 0: id 0 is sent as 1, and a missing
        // id, -1, as 0.
        KXSenderHandler::getRankInfo(static_cast<u8>(titles_->title()->id + 1u),
                                     static_cast<u8>(titles_->child()->id + 1u), static_cast<u8>(filterType),
                                     store().mapId);
    };
    request(kRankingReply, ask, [this] { keepShown(); });
}

/// No other list has come.
void RankManager::keepShown() {
    // Before the first list has come there is no choice to restore. kNoChild then leaves each
    // sub-title unchecked, so a tap on one counts as a new choice and asks again.
    const Choice shown = shown_.value_or(Choice{titles_->titleIndex(), RankTitleColumn::kNoChild, 0});
    titles_->choose(shown.title, shown.child);
    showHeadings();
    checkFilter(shown.filterType);
}

void RankManager::onRanking(NetDataPackage* package) {
    Ranking ranking;
    ranking.read(package);
    // Reading into a local first means that a reply cut short leaves the old rows, and the paging
    // over them, intact.
    if (package->failed()) return;
    ranking_ = std::move(ranking);
    // The reply names no list, so it is booked under the choice that stands now; that holds
    // because seachRankInfo() stops waiting for an earlier request.
    shown_ = {titles_->titleIndex(), titles_->childIndex(), filterType_};
    // With -1 both widgets are hidden, with 0 they say that the player isn't ranked, with 5 they
    // show 5.
    ui.showAll({"dq", "num"}, ranking_.ownRank >= 0);
    ui["num"].setText(ranking_.ownRank > 0 ? Text(std::to_string(ranking_.ownRank)) : kNotRanked);
    if (!pageView_) return;
    pageView_->giveBack();
    bindRankList(pageView_->getCurrencyPageView(), 1);
    pageView_->SetScrollDirection(/*canPageUp=*/false, pageCount() > 1);
}

int RankManager::pageCount() const {
    // Rounds up: 20 rows make 2 pages, 21 make 3, and an empty list makes 0, though onRanking()
    // still binds page 1 to clear the view.
    return (static_cast<int>(ranking_.rows.size()) + kRowsPerPage - 1) / kRowsPerPage;
}

void RankManager::OnPageEvent(ScrollPageView*, std::string event) {
    const bool forward = event == "PageDown";
    const int page = currentPage_ + (forward ? 1 : -1);
    // Past either end the page is given back, and currentPage_ stays as it was.
    if (page < 1 || page > pageCount()) return pageView_->giveBack();
    // The next view is filled before the turn begins, so it slides in with its rows.
    bindRankList(pageView_->getNextPageView(), page);
    pageView_->NextPage(forward);
    pageView_->SetScrollDirection(page > 1, page < pageCount());
}

void RankManager::bindRankList(Widget view, int page) {
    currentPage_ = page;
    // The start must not lie beyond the end of the rows. Page 3 of 21 rows starts at 20 and holds
    // one; page 1 of an empty list starts at 0, which is still allowed.
    const auto rest = std::span(ranking_.rows).subspan(static_cast<std::size_t>((page - 1) * kRowsPerPage));
    view.as<UIScrollNodeExt>()->resetPageButton();
    fillRows(view, ui["ss1"], rest.first(std::min<std::size_t>(rest.size(), kRowsPerPage)),
             std::bind_front(&RankManager::fillRow, this));
    view.scrollTo(0, page == 1 ? 0 : -20);
}

void RankManager::fillRow(Widget row, const sRankInfo& entry) {
    if (entry.rank <= kRanksWithMedal)
        row["pm"].setPicture(kxStringFormat("pelkui/res/picture/paihang/pm{0%d}.png", entry.rank), /*stretch=*/false);
    else
        row["pm"].setText(entry.rank);
    row["name"].setText(entry.name);
    row["xingbie"].setText(TextId{1, kFirstGenderText + (entry.gender != 0)});
    row["dengji"].setText(entry.level);
    showRankValue(row["zhenying"], entry.value, columnsOf(*titles_).plainValue);
    // Ranks start at 1, so an ownRank of 0 or less marks no row. The "zhenying" cell is left out
    // and keeps its nation colour.
    if (entry.rank == ranking_.ownRank)
        for (const char* const cell : {"pm", "name", "xingbie", "dengji"}) row[cell].setColor(kLeafGreen);

    // The tap holds its own copy of the entry, since the next reply replaces ranking_. The check
    // is cleared because choosePlayer() may have set it on this row.
    withoutPressEffect(row["dk"]).check(false).enable().onTap([this, row, entry] { choosePlayer(row, entry); });
}

void RankManager::choosePlayer(Widget row, const sRankInfo& entry) {
    for (const Widget& other : rowsOf(pageView_->getCurrencyPageView())) other["dk"].check(other.node() == row.node());
    // The player's own row is checked like the others but opens no menu.
    if (entry.rank != ranking_.ownRank)
        createMenuTop(entry.id, entry.name, engine::Director::get().touches().getTouchingPoint());
}

void RankManager::createMenuTop(u32 roleId, const std::string& name, const engine::Point& at) const {
    using enum FunctionMenu::Function;
    showAbove(FunctionMenu::ofPlayer(FunctionMenu::kOfStrangers,
                                     {kChat, kLookAt, kInvite, kBefriend, kWriteMail, kBlacklist}, roleId, name, at));
}
