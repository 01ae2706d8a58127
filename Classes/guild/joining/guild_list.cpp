/*
 * Runs a paged list of guilds that can be sorted and searched, on the widgets of the panel that
 * owns it. Paging goes through pages_, which asks either the owner for the full list or the server
 * for found guilds. Two texts keep the sources apart: searchedFor_ belongs to the request under
 * way, foundBy_ to the rows that show. Asking for the full list drops a search, so its late answer
 * can't replace the newer rows.
 */
#include "Classes/guild/joining/guild_list.h"

#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/ui/kit/game.h"
#include "kxtek/ui/text/simple_text_input.h"

namespace {

constexpr TextId kSortAgainIn{24, 411};
constexpr int kSortSeconds = 10;

/// The orders of each column, as the server counts them, and the one that a first tap asks for.
constexpr struct {
    const char* head;
    u8 rising, falling, first;
} kSortColumns[] = {{"ye3", 7, 8, 7}, {"ye5", 9, 10, 10}, {"ye6", 5, 6, 5}};

}  // namespace

void GuildList::attach(Widget ui, Requests& requests, Owner owner) {
    ui_ = ui;
    requests_ = &requests;
    owner_ = std::move(owner);
    ui.hideAll({"li", "xsqb"});
    showArrows(/*order=*/0);
    keyboard_.watch(limitToName(ui["shuru"], owner_.searchColor), [ui](bool open) { ui["xsqb"].show(!open); });
    pages_.attach(ui["nrk"], requests, LTableResponse::kCode, [this](int page) {
        // What shows decides, not what was last typed: page 2 of found guilds has to be sought by
        // the same text as page 1.
        if (!foundBy_.empty()) return askForFound(foundBy_, page);
        forgetSearch();
        owner_.askForPage(page);
    });
    const auto onRefused = [this](u8) {
        if (searchedFor_.empty()) return;
        // The pager waits under the list's code even for a page of found guilds, whose answer has
        // the search's code, so that wait must be ended by hand.
        requests_->stopWaiting(LTableResponse::kCode);
        keepPage();
    };
    requests.listen(LSearchTableResponse::kCode, std::bind_front(&GuildList::handleSearchTable, this), onRefused);
    ui["ss"].onTap([this] { search(); });
    for (int column = 0; const auto& each : kSortColumns) ui[each.head].onTap(std::bind_front(owner_.sort, column++));
}

bool GuildList::fetch(int page, u8 order, u8 nation, std::function<void()> onFailure) {
    // The search is forgotten inside send, so a request that isn't sent leaves it standing. The
    // lambda refers to the parameters and must run before fetch returns.
    const auto send = [&] {
        forgetSearch();
        LTableRequest(static_cast<u16>(page), kPageSize, order, nation).send();
    };
    return requests_->request(LTableResponse::kCode, send, std::move(onFailure));
}

void GuildList::sortBy(u8& order, u8 next, u8 nation) {
    // The old values have to be copied before the order changes. The arrows are saved apart from
    // it, as attach clears them whatever order the owner starts with. The owner's variable is held
    // by reference and must outlive the request.
    const auto giveBack = [this, &order, before = order, shown = shownOrder_] {
        order = before;
        showArrows(shown);
    };
    order = next;
    showArrows(order);
    fetch(page(), order, nation, giveBack);
}

void GuildList::search() {
    if (const std::string text = ui_["shuru"].text(); !text.empty())
        requests_->requestQuietly(LSearchTableResponse::kCode, [&] { askForFound(text, 1); });
}

/// Its answer, which may still come, changes nothing any more.
void GuildList::forgetSearch() {
    searchedFor_.clear();
    requests_->stopWaiting(LSearchTableResponse::kCode);
}

void GuildList::askForFound(const std::string& text, int page) {
    searchedFor_ = text;
    LSearchTableRequest(text, static_cast<u16>(page), kPageSize).send();
}

void GuildList::handleSearchTable(NetDataPackage* package) {
    if (searchedFor_.empty()) return;
    requests_->stopWaiting(LTableResponse::kCode);
    const auto& reply = readLegionReply<LSearchTableResponse>(package);
    // A search without a find keeps the rows and foundBy_, so turning pages goes on with what
    // shows.
    if (package->failed() || reply.body.guilds.empty())
        keepPage();
    else
        showGuilds(reply.body, searchedFor_);
}

void GuildList::showGuilds(const LegionListPage& page, const std::string& foundBy) {
    // The field is emptied just when a full list replaces found guilds; a text being typed over a
    // full list stays.
    if (foundBy.empty() && !foundBy_.empty()) ui_["shuru"].setText("");
    foundBy_ = foundBy;
    pages_.show(page.page, page.pageCount, ui_["li"], page.guilds, std::bind_front(&GuildList::CreateLegionItem, this),
                owner_.grid);
}

void GuildList::CreateLegionItem(Widget row, const TE& guild) {
    setRowId(row, guild.legionId);
    makeSelectable(row, [this, row](Widget) { selectRow(rows(), row); });
    row["1"].setText(guild.name);
    row["2"].setText(guild.secondText);
    row["3"].setText(guild.thirdText);
    row["4"].setText(guild.memberCount);
    row["4b"].setText(guild.memberLimit);
    if (guild.memberCount == guild.memberLimit)
        for (const char* const label : {"4", "4a", "4b"}) row[label].setColor(kWarningRed);
    row["8"].setText(guild.conditionValue);
    row.showAll({"6", "8"}, guild.hasCondition);
    owner_.finishRow(row, guild);
}

bool GuildList::checkSort() {
    if (sortLock_.isRunning()) {
        warn(kSortAgainIn(sortCountdown_));
        return true;
    }
    // This refusal gives no message and doesn't start the lock.
    if (requests_->isWaiting(LTableResponse::kCode)) return true;
    sortCountdown_ = kSortSeconds;
    sortLock_.every(1, [this] { checkSortTick(); });
    return false;
}

void GuildList::checkSortTick() {
    // The value is tested before it is lowered: ten ticks take it from 10 to 0, and the eleventh
    // finds 0 and stops the timer.
    if (sortCountdown_-- == 0) sortLock_.stop();
}

// A column that isn't sorted by its first order gets that one, otherwise the opposite: taps on
// column 1 lead from 0 to 10, then 9, then 10 again.
u8 GuildList::orderAfterTap(int column, u8 order) {
    const auto& orders = kSortColumns[column];
    if (order != orders.first) return orders.first;
    return order == orders.rising ? orders.falling : orders.rising;
}

void GuildList::showArrows(u8 order) {
    shownOrder_ = order;
    for (int number = 1; const auto& column : kSortColumns) {
        // Order 10 shows "xia" 2 alone, and 0 belongs to no column and hides all arrows. The
        // number may rise only after both arrows of a column are set.
        ui_.at("shang", number).show(order == column.rising);
        ui_.at("xia", number++).show(order == column.falling);
    }
}
