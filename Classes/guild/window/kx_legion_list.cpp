/*
 * Lists the other guilds page by page, by nation and in a chosen order. The taps go through list_,
 * whose requests for a page come back to askForPage and leave with sortMode_ and filter_.
 * HandleTablePage takes the nation from the reply, so the switches follow what the list holds and
 * not what was tapped.
 */
#include "Classes/guild/window/kx_legion_list.h"

#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/ui/kit/common_texts.h"

namespace {

const PanelLayout kOtherGuildsLayout{
    "pelk_zongmen/ui_zongmenliebiao-1.gui.xml",
    {"shuru", "ss", "xsqb", "ye3", "ye5", "ye6", "shenguo", "shengguo", "moguo", "nrk", "li"}};
constexpr const char* kNationSwitches[] = {"shenguo", "shengguo", "moguo"};  // from 1
constexpr u8 kFirstColumnFalling = 8;

void finishOtherGuildRow(Widget row, const TE& guild) {
    row["8"].setColor(kParchment);
    row["noneed"]
        .show(!guild.hasCondition)
        .setText(guild.joinState ? GuildList::kJoinsByApproval : kOpenWord)
        .setColor(guild.joinState ? kWarningRed : kParchment);
}

}  // namespace

bool KXLegionList::init() {
    if (!openPart(kOtherGuildsLayout)) return false;
    ui["kuang"].disable();
    onTap({{"xsqb", &KXLegionList::showAll}});
    onReply({{LTableResponse::kCode, &KXLegionList::HandleTablePage, &KXLegionList::keepPage}});
    // The number is bound by value before it grows, so "shenguo" filters by 1 and "moguo" by 3.
    for (u8 nation = 1; const char* const name : kNationSwitches)
        ui[name].onTap(std::bind_front(&KXLegionList::filter, this, nation++));
    list_.attach(ui, requests,
                 {.askForPage = std::bind_front(&KXLegionList::askForPage, this),
                  .finishRow = finishOtherGuildRow,
                  .sort = std::bind_front(&KXLegionList::sort, this),
                  .searchColor = kParchment,
                  .grid = {.origin = {5, 0}}});
    if (list_.view()) list_.view()->setIsAnim(false);
    // Comes last: the reply needs its handler, and the list needs askForPage.
    TablePage(1);
    return true;
}

void KXLegionList::askForPage(int page) {
    LTableRequest(static_cast<u16>(page), GuildList::kPageSize, sortMode_, filter_).send();
}

// Without a usable page the switches return to filter_, and a pending reset of the arrows is
// dropped.
void KXLegionList::keepPage() {
    showFilter();
    resetArrows_ = false;
    list_.keepPage();
}

void KXLegionList::HandleTablePage(NetDataPackage* package) {
    const auto& reply = readLegionReply<LTableResponse>(package);
    if (package->failed()) return keepPage();
    filter_ = reply.nation;
    showFilter();
    // Taken and cleared at once, so that a change of nation resets the arrows for one reply only.
    const bool resetArrows = std::exchange(resetArrows_, false);
    if (reply.body.guilds.empty()) {
        sortMode_ = kFirstOrder;
        list_.showArrows(sortMode_);
        list_.keepPage();
    } else if (resetArrows) {
        list_.showArrows(kFirstColumnFalling);
    }
    list_.ShowPageEx(reply.body);
}

// In the first column, order 3 turns into 8, while 1 and 8 follow the rule of GuildList.
u8 KXLegionList::orderAfterTap(int column, u8 order) {
    const bool falls = column == 0 && order != kFirstOrder && order != kFirstColumnFalling;
    return falls ? kFirstColumnFalling : GuildList::orderAfterTap(column, order);
}

void KXLegionList::sort(int column) {
    if (rowsOf(list_.rows()).empty() || list_.checkSort()) return;
    list_.sortBy(sortMode_, orderAfterTap(column, sortMode_), filter_);
}

/// Each nation has an order of its own, which follows its number.
void KXLegionList::filter(u8 nation) {
    // Nations 1, 2 and 3 are asked for in orders 2, 3 and 4.
    if (list_.fetch(1, nation + 1, nation)) resetArrows_ = true;
    showFilter();
}

void KXLegionList::showFilter() const {
    // A filter_ of 0 matches no switch, so all three are unchecked.
    for (u8 nation = 1; const char* const name : kNationSwitches) ui[name].check(nation++ == filter_);
}

void KXLegionList::showAll() {
    ui["shuru"].setText("");
    // Only the search text goes; the order and the nation stay.
    list_.fetch(1, sortMode_, filter_);
}
