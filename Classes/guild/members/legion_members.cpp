/*
 * Shows the guild's members page by page and turns taps on rows and buttons into requests. Each
 * page that is read well also brings the player's rights, and the buttons and the member menu go
 * by those last received. Replies about posts and dismissals ask for the page again instead of
 * altering rows. Building the rows notes the player's own post on the way, which the menu is given
 * later.
 */
#include "Classes/guild/members/legion_members.h"

#include "Classes/guild/guild_widgets.h"
#include "Classes/guild/legion_help.h"
#include "Classes/guild/members/legion_add_member.h"
#include "Classes/guild/members/legion_check.h"
#include "Classes/guild/window/legion_get_info.h"
#include "Classes/net/records/guild/member_requests.h"
#include "Classes/social/function_menu.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/attached.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/world/red_points.h"

namespace {

const PanelLayout kMembersLayout{"pelk_zongmen/ui_zongmen2-1.gui.xml",
                                 {"nrk", "li", "dqzx", "sh", "tjcy", "tuichuzongmen"}};
constexpr u8 kMembersPerPage = 12;
constexpr u16 kBattleChoiceMade = 0x387C;
constexpr TextId kMemberDemoted{24, 113};
constexpr TextId kMemberDismissed{24, 114};
constexpr TextId kGuildHandedOver{24, 115};
constexpr TextId kPostResigned{24, 116};
constexpr TextId kIsOnline{24, 123};
constexpr TextId kHoursAgo{24, 124};
constexpr TextId kDaysAgo{24, 125};
constexpr TextId kOverAMonthAgo{24, 211};

}  // namespace

bool LegionMembers::init() {
    RedPoints::funcRedClicked(kGuildMembersPoint);
    if (!openPart(kMembersLayout)) return false;
    onTap({{"sh", &LegionMembers::openApplicants},
           {"tjcy", &LegionMembers::openInvitation},
           {"tuichuzongmen", &LegionMembers::askToLeave},
           {"shezhicanzhan", &LegionMembers::showBattleChoice},
           {"xx", [this] { CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true); }},
           {"More", [this](Widget button) { MembersPage(pageBehind(button, pages_.page())); }}});
    // Makes the row for a reply whose contents aren't read: it tells the player and fetches the
    // page again. The inner lambda copies done, because it runs long after this parameter is gone.
    const auto change = [this](u16 code, const TextId& done) {
        const auto report = [this, done] {
            warn(done);
            refresh();
        };
        return ReplyRow(code, report, &LegionMembers::refresh);  // who is refused may have an old list
    };
    onReply({{LMembersResponse::kCode, &LegionMembers::HandleMembersPage},
             {LPromotionResponse::kCode, &LegionMembers::onAppointed, &LegionMembers::refresh},
             change(LDemotionResponse::kCode, kMemberDemoted),
             change(LTransferResponse::kCode, kGuildHandedOver),
             change(LKickOutResponse::kCode, kMemberDismissed),
             change(LResignResponse::kCode, kPostResigned),
             {kBattleChoiceMade}});
    ui.hideAll({"li", "shezhicanzhan"});
    withoutPressEffect(ui["shezhicanzhan"]);
    // rights_ is still all zero here, so both buttons stay hidden until the first page brings the
    // real rights.
    showRights();
    // The pager has to know how to send its request before MembersPage asks it for the first page.
    pages_.attach(ui["nrk"], requests, LMembersResponse::kCode,
                  [](int page) { LMembersRequest(static_cast<u16>(page), kMembersPerPage).send(); });
    MembersPage(1);
    ui["sh"].showRedPoint(kGuildApplicantsPoint);
    return true;
}

void LegionMembers::setUIAppearEffect() { growFromCorner(); }

void LegionMembers::onUIHandler(_LegionUIType type, int) {
    if (type == kLegionPostChanged) refresh();  // only a page tells his new rights
}

void LegionMembers::openApplicants() {
    // A second tap adds no second panel. The child gets this page as its owner, to refresh it on
    // closing.
    if (!childOfClass<LegionCheck>(this)) Widget(this).add(LegionCheck::node(this));
}

void LegionMembers::openInvitation() {
    if (!childOfClass<LegionAddMember>(this)) Widget(this).add(LegionAddMember::node());
}

/// The page stays, for he may be refused; the window closes when he is out.
void LegionMembers::askToLeave() {
    ask({.text = kReallyLeaveGuild, .yes = [] { LQuitRequest().send(); }, .priority = 1});
}

// ---- The list ----

void LegionMembers::HandleMembersPage(NetDataPackage* package) {
    const LegionMembersPage& page = readLegionReply<LMembersResponse>(package).body;
    if (package->failed()) return pages_.giveBack();
    // Taken before the checks below, so the rights are up to date even when this reply shows no
    // rows.
    rights_ = page.rights;
    if (page.memberTotal == 0) return pages_.giveBack();
    // The last page may have emptied since it was counted. If page 3 comes back empty, page 2 is
    // asked for, and so on down. An empty page 1 is shown as it is, which ends the stepping back;
    // max turns a page of 0 into 1.
    if (page.members.empty() && page.page != 1) return MembersPage(std::max(page.page - 1, 1));
    ShowPageEx(page);
}

void LegionMembers::ShowPageEx(const LegionMembersPage& page) {
    pages_.show(page.page, page.pageCount, ui["li"], page.members,
                std::bind_front(&LegionMembers::CreateLegionItem, this), {.origin = {5, 0}});
    ui["dqzx"].setText(markup("{0%d}/{1%d}", page.onlineCount, page.memberTotal));
    ui["biaoti"].show();
    showRights();
}

void LegionMembers::showRights() const {
    ui["sh"].show(may(LegionMembersPage::kApprove));
    ui["tjcy"].show(may(LegionMembersPage::kInvite));
}

// Up to and including 24 hours it counts hours, then whole days, rounded down. 25 hours give 1
// day; 743 hours still give 30 days, while 744 give 31 and so the text for over a month.
Text LegionMembers::presenceOf(const ME& member) {
    const u32 days = member.offlineHours / 24;
    if (member.online) return kIsOnline;
    if (member.offlineHours <= 24) return Text(std::to_string(member.offlineHours)) + kHoursAgo;
    return days <= 30 ? Text(std::to_string(days)) + kDaysAgo : kOverAMonthAgo;
}

void LegionMembers::CreateLegionItem(Widget row, const ME& member) {
    // Set only when the player's own row is built, so it keeps its last value while other pages
    // are shown.
    if (member.id == ownRoleId()) ownPost_ = member.position;
    // The mark counts only if the layout has the widget for it. The name is written to both
    // labels, but just one of them is shown.
    const bool goddess = member.goddessMark && row["nvshen"];
    row["1"].setText(member.name).show(!goddess);
    row["10"].setText(member.name).show(goddess);
    row["nvshen"].show(goddess);
    row["2"].setText(member.position);
    row["3"].setText(member.level);
    row["4"].setText(member.column4Value);
    row["5"].setText(member.column5Value);
    row["6"].setText(presenceOf(member));
    row["huoyuedu8"].setText(member.vitality);
    // Being offline outranks being oneself: the player's own row is green only while it is marked
    // online. Label 10 isn't in the list below and keeps the colour of the layout.
    const int colour = !member.online ? kGuildGrey : member.name == store().name ? kLeafGreen : kParchment;
    for (const char* const label : {"1", "2", "3", "4", "5", "6", "huoyuedu8"}) row[label].setColor(colour);
    withoutPressEffect(row["xuanze"]).onTap([id = member.id] { KXSenderHandler::reqSetLegionMemberBattleState(id); });
    showBattleMark(row);
    // bind_front stores a copy of the member, so the tap still has its data when the page's reply
    // is gone.
    makeSelectable(row, std::bind_front(&LegionMembers::choose, this, member));
}

void LegionMembers::showBattleChoice() const {
    for (const Widget& row : rowsOf(pages_.list())) showBattleMark(row);
}

/// While the switch is on each row has its check box; afterwards those who were checked wear a mark.
void LegionMembers::showBattleMark(Widget row) const {
    // The check box keeps its state while hidden, and the mark is read from it. The choice
    // therefore lives in the rows themselves, and rows built anew start from the layout's state.
    const bool choosing = ui["shezhicanzhan"].isChecked();
    row["xuanze"].show(choosing);
    row["zhan1"].show(!choosing && row["xuanze"].isChecked());
}

// ---- One member ----

void LegionMembers::resetItemCheckState() const { selectRow(pages_.list(), {}); }

// Clears the old selection first, so a tap that is then turned down leaves no row selected. While
// a page is turning or awaited no menu opens, as the rows are about to be replaced.
void LegionMembers::choose(const ME& member, Widget toggle) const {
    resetItemCheckState();
    const auto* const touched = toggle.as<UIBaseComponent>();
    if (!touched || pages_.isTurning() || requests.isWaiting(LMembersResponse::kCode)) return;
    toggle.check();
    // The touch is relative to the touched widget; the menu needs it in world coordinates to open
    // at the finger.
    createMenuTop(member, touched->convertToWorldSpace({touched->getTouchX(), touched->getTouchY()}));
}

void LegionMembers::createMenuTop(const ME& member, const engine::Point& at) const {
    using enum FunctionMenu::Function;
    const bool other = member.id != ownRoleId();
    // The order here is the order in the menu. The player's own row offers only leaving. For an
    // online member, a player whose sole right is to dismiss gets kKickFromGuild, kChat, kLookAt
    // and kBefriend.
    const std::pair<int, bool> offers[] = {{kQuitGuild, !other},
                                           {kAppoint, other && may(LegionMembersPage::kAppoint)},
                                           {kKickFromGuild, other && may(LegionMembersPage::kKick)},
                                           {kHandOverGuild, other && may(LegionMembersPage::kTransfer)},
                                           {kChat, other && member.online},
                                           {kLookAt, other},
                                           {kBefriend, other}};
    std::vector<int> entries;
    for (const auto& [entry, offered] : offers)
        if (offered) entries.push_back(entry);
    FunctionMenu* const menu = FunctionMenu::ofPlayer(FunctionMenu::kOfMembers, entries, member.id, member.name, at);
    if (!menu) return;
    menu->updateMasterMenuName(getLegionMasterPosStr());
    menu->setLegionMemberData(member);
    showPanel(menu);
}

// Unlike the replies made by change, this one is announced in the server's own words.
void LegionMembers::onAppointed(NetDataPackage* package) {
    warn(markup(readLegionReply<LPromotionResponse>(package).GetMsg()));
    refresh();
}
