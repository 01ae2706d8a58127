/*
 * Shows the stored team as rows in the tracker. show() switches the parts of the layout, has
 * initTeam() rebuild the rows if the members or their order changed, and then lets fill() write
 * the current values into them. Rows and g_vTeamInfo are matched by index, while a role id kept on
 * the row lets memberOf() find the member again later.
 */
#include "Classes/hud/panels/tracker/team_page.h"

#include <algorithm>

#include "Classes/hud/panels/hud_panel.h"
#include "Classes/hud/panels/tracker/tracker_list.h"
#include "Classes/social/team/team_texts.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/actors/player.h"
#include "Classes/world/game_world.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/component.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr char kMemberRow[] = "duiyuan1";
constexpr int kMemberHeadTag = 101;

}  // namespace

// The pattern row stays hidden; what the player sees are the copies that initTeam() makes of it.
TeamPage::TeamPage(Widget ui) : ui_(ui), list_(addTrackerList(ui["duiyuan1232"])) { ui_[kMemberRow].hide(); }

float TeamPage::rowHeight() const {
    constexpr float kWithoutPattern = 30;
    const float height = ui_[kMemberRow].size().height;
    // Keeps the rows apart even if the pattern is missing or has no height: three rows then take
    // 90.
    return height > 0 ? height : kWithoutPattern;
}

const TeamInfo* TeamPage::memberOf(Widget row) {
    // The tag holds the role id as an int. An id above 2147483647 is negative there, and this cast
    // gives it back unchanged.
    return team::find(static_cast<u32>(row.as<KXUIEComponent>()->getEditUserTag()));
}

void TeamPage::show(bool shown) {
    ui_["duiyuan1232"].show(shown);
    ui_["mianban"].show(shown && g_vTeamInfo.empty());
    ui_["likaiduiwu"].show(shown && !g_vTeamInfo.empty());
    // A hidden page isn't updated; the next show(true) catches up with whatever changed meanwhile.
    if (!shown) return;
    initTeam();
    // Bounded by the rows, since initTeam() may stop early and leave fewer rows than members.
    // Those it made stand in the team's order, so the index fits both.
    for (std::size_t i = 0; i < rows_.size(); ++i) fill(rows_[i], g_vTeamInfo[i]);
    const float height = static_cast<float>(rows_.size()) * rowHeight();
    // The height serves as its own limit, so this list is as high as all its rows.
    fitTrackerList(*list_, height, height);
    fitTrackerBackground(ui_, *list_);
}

void TeamPage::initTeam() {
    // Compares addresses: the row's role id must lead to this very element. For a member who has
    // left, memberOf() gives null, which matches nobody.
    const auto shows = [](Widget row, const TeamInfo& member) { return memberOf(row) == &member; };
    // With both ends given, std::equal is also false when the numbers of rows and members differ.
    if (std::equal(rows_.begin(), rows_.end(), g_vTeamInfo.begin(), g_vTeamInfo.end(), shows)) return;
    rows_.clear();
    list_->removeAllComponent(/*cleanup=*/true);
    for (const TeamInfo& member : g_vTeamInfo) {
        const int index = static_cast<int>(rows_.size());
        const Widget row = ui_[kMemberRow].copy(index);
        if (!row) return;
        row.moveTo(0, static_cast<float>(index) * rowHeight());
        row.as<KXUIEComponent>()->setUEUserTag(static_cast<int>(member.roleId));
        list_->addComponent(row.node());
        rows_.push_back(row);
    }
}

void TeamPage::fill(Widget row, const TeamInfo& member) {
    constexpr engine::Color3 kGrey{166, 166, 166};
    // Being offline comes first: a member who is away with 0 hit points counts as offline, not as
    // dead.
    const bool dead = member.online && member.hp == 0;
    const Text hp = !member.online ? Text(kMateIsOffline)
                    : dead         ? Text(kMateIsDead)
                                   : markup("{0%u}/{1%u}", member.hp, member.maxHp);
    row["duiwuname1"].setText(member.name).setColor(member.online && !dead ? kLeafGreen : kParchment);
    row["duiwudengji1"].setText(member.level);
    row["duiyuanxueliang1"].setText(hp).setColor(dead ? kWarningRed : kParchment);
    row["duiwuxuetiao1"].setProgress(member.online ? member.hp : 0, member.maxHp,
                                     "pelkui/res/picture/zudui/xuetiao.png");
    row["player"].enable(member.online);
    row["nvshen"].show(member.certified);
    row.showAll({"duizhang1", "duizhangtex"}, member.isLeader);
    engine::Sprite* const head =
        updateIcon(row["duiwuplayer1"].node(),
                   kxStringFormat("pelkui/res/picture/zudui/player_touxiang/{0%d}_1.png", member.portrait),
                   kMemberHeadTag, /*fit=*/true, /*inside=*/true);
    if (head && !member.online) head->setColor(kGrey);
}

std::vector<int> TeamPage::menuEntries(const TeamInfo& member, bool heroLeads) {
    enum {
        kChat = 0,
        kBefriend = 3,
        kRemove = 7,
        kHandOver = 8,
        kFollow = 38,
        kLeave = 39,
        kSummon = 42,
        kTellPlace = 43,
        kDetails = 44
    };
    if (heroLeads && member.online)
        return {kHandOver, kBefriend, kSummon, kTellPlace, kRemove, kDetails, kChat, kLeave};
    // Just offline members get this far, so what needs them present, such as chat or a summons, is
    // left out.
    if (heroLeads) return {kBefriend, kTellPlace, kRemove, kLeave};
    // From here on the hero isn't the leader, so nothing that manages the team is offered. Only
    // the leader can be followed, be he online or not.
    if (member.isLeader) return {kFollow, kBefriend, kDetails, kChat, kLeave};
    return {kBefriend, kDetails, kChat, kLeave};
}
