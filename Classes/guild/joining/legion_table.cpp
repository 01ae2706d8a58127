/*
 * Shows players without a guild the list of guilds, where they can apply, withdraw, join quickly
 * or found their own. GuildList does the paging, sorting and searching and calls back for what is
 * particular to this panel: the request for a page, the buttons of a row and the order. Replies to
 * joining either lead into the guild or change the row concerned. While the founding panel is
 * open, entering is left to it.
 */
#include "Classes/guild/joining/legion_table.h"

#include "Classes/guild/legion_manager.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/soft_guide.h"
#include "Classes/ui/panel/menu_manage.h"

namespace {

const PanelLayout kGuildTableLayout{
    "pelk_zongmen/ui_zongmen1-1.gui.xml",
    {"shuru", "ss", "xsqb", "createBtn", "kuaisujiaru", "backBtn", "ye3", "ye5", "ye6", "nrk", "li"}};
constexpr SoftGuide kFoundingGuide{"legion"};
constexpr TextId kJoinAtOnce{1, 1014};
constexpr u16 kQuickJoined = 0x38BC;

void enterGuild() {
    LegionManager::Intance()->LM_GetUserInfo();
    LegionManager::Intance()->getLegionInfo();
}

void showApplied(Widget row, bool applied) {
    row["sq"].show(!applied);
    row["cancel"].show(applied);
}

}  // namespace

LegionTable* LegionTable::node(LegionNotifyCenter* center, bool closeCurrent) {
    // One list at a time: a second call gets the open one, and its arguments have no effect.
    if (LegionTable* const open = getInstance()) return open;
    LegionTable* const table = initPanel(new LegionTable(center));
    showPanel(table, closeCurrent);
    return table;
}

bool LegionTable::init() {
    if (!openFullScreen(kGuildTableLayout)) return false;
    setGrowing();
    ui.disableAll({"totalcontainers", "dikuang", "wk"});  // they lie over the widgets
    onTap({{"xsqb", &LegionTable::showAll},
           {"createBtn", &LegionTable::create},
           {"kuaisujiaru", &LegionTable::quickJoin},
           {"More", [this](Widget button) { TablePage(pageBehind(button, list_.page())); }}});
    onReply({{LTableResponse::kCode, &LegionTable::HandleTablePage},
             {LJoinResponse::kCode, &LegionTable::HandleJoin},
             {LCancelJoinResponse::kCode, [this] { showAnswered(/*applied=*/false); }},
             {kQuickJoined, &LegionTable::HandleJoin},
             {LCreateResponse::kCode, &LegionTable::onFounded}});
    // This has to come before the first page is asked for, since it gives list_ its widgets and
    // its requests.
    list_.attach(ui, requests,
                 {.askForPage = std::bind_front(&LegionTable::askForPage, this),
                  .finishRow = std::bind_front(&LegionTable::finishRow, this),
                  .sort = std::bind_front(&LegionTable::sort, this),
                  .searchColor = kSand,
                  .grid = {.gap = {0, 10}, .origin = {5, 0}}});
    TablePage(1);
    guideDue_ = kFoundingGuide.isDue();
    kFoundingGuide.pointAt(ui["createBtn"]);
    return true;
}

void LegionTable::onUIHandler(_LegionUIType type, int) {
    if (type == kLegionDismissed || type == kLegionDisbanded) setClosedEvent();
    if (type == kLegionJoined) onAdmitted();
}

/// What he has opened over the list stays, and an open founding panel enters the guild by itself.
void LegionTable::onAdmitted() {
    if (isPanelOpen("LegionCreate")) return;
    // The guild is entered from here just when this list is the panel in front; otherwise the list
    // closes beneath what lies over it.
    if (running::panels() && running::panels()->getController() == this)
        enterGuild();
    else
        setClosedEvent();
}

// ---- The list ----

void LegionTable::askForPage(int page) {
    LTableRequest(static_cast<u16>(page), GuildList::kPageSize, sortOrder_, 0).send();
}

void LegionTable::HandleTablePage(NetDataPackage* package) {
    const auto& reply = readLegionReply<LTableResponse>(package);
    // A plain return wouldn't do: keepPage tells the pager that no new page is coming.
    if (package->failed() || reply.body.guilds.empty()) return list_.keepPage();
    // Taken from a good reply and sent along when sorting; turning pages and showAll send 0
    // instead.
    nation_ = reply.nation;
    list_.ShowPageEx(reply.body);
}

void LegionTable::finishRow(Widget row, const TE& guild) {
    row["8"].setColor(kWarningRed);
    row["noNeed"]
        .show(!guild.hasCondition)
        .setText(guild.joinState ? GuildList::kJoinsByApproval : kJoinAtOnce)
        .setColor(guild.joinState ? kWarningRed : kLeafGreen);
    showApplied(row, guild.joinState == TE::kApplied);
    row["sq"].onTap(
        [this, id = guild.legionId] { requestQuietly(LJoinResponse::kCode, id, [id] { LJoinRequest(id).send(); }); });
    row["cancel"].onTap([this, id = guild.legionId] {
        requests.requestEach(LCancelJoinResponse::kCode, id, [id] { LCancelJoinRequest(id).send(); });
    });
}

void LegionTable::sort(int column) {
    // checkSort starts the lock when it lets a tap through, so it must be called once for each tap
    // and before the order changes.
    if (!list_.checkSort()) list_.sortBy(sortOrder_, GuildList::orderAfterTap(column, sortOrder_), nation_);
}

void LegionTable::showAll() {
    ui["shuru"].setText("");
    // Starts at page 1 but keeps the order chosen; fetch also drops a search that is still
    // awaited.
    list_.fetch(1, sortOrder_, 0);
}

// ---- Joining and founding ----

void LegionTable::changeStatus(u64 legionId, bool applied) const {
    showApplied(rowWithId(list_.rows(), legionId), applied);
}

void LegionTable::HandleJoin(NetDataPackage* package) {
    // Both the plain and the quick join end here. A true body means the player is in; a false one
    // means that the application now waits for approval.
    if (readLegionReply<LJoinResponse>(package).body)
        enterGuild();
    else
        showAnswered(/*applied=*/true);
}

/// Which guild a quick join has found only the list can tell, and so it is with an answer that comes very late.
void LegionTable::showAnswered(bool applied) {
    // An id of 0 counts as none. A withdrawal from guild 42 changes that row alone, while an
    // answer without an id has the page that shows fetched again.
    if (const u64 guild = requests.answered().value_or(0))
        changeStatus(guild, applied);
    else
        list_.refresh();
}

void LegionTable::quickJoin() {
    // No id goes with this request, as the server picks the guild; showAnswered therefore falls
    // back on a refresh.
    requestQuietly(kQuickJoined, KXSenderHandler::legionQuickJoin);
    ui["kuaisujiaru"].showFinger(false);
}

/// An open founding panel enters the guild by itself.
void LegionTable::onFounded(NetDataPackage* package) {
    if (package->getResult() == 0 && !isPanelOpen("LegionCreate")) enterGuild();
}

void LegionTable::create() {
    LegionManager::Intance()->createLegion();
    kFoundingGuide.used(ui["createBtn"]);
    ui["kuaisujiaru"].showFinger(false);
}
