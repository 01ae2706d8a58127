#include "Classes/hud/panels/tracker/team_page.h"

#include <algorithm>

#include "Classes/hud/panels/hud_layout.h"
#include "Classes/hud/panels/tracker/tracker_list.h"
#include "Classes/store/team_info.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/player.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/edit_decode.h"
#include "engine/nodes/sprite.h"
#include "kxtek/base/strings.h"
#include "kxtek/layout/label.h"
#include "kxtek/ui/scroll_node.h"

namespace {

constexpr char kMemberRow[] = "duiyuan1";
constexpr TextId kMemberIsOffline{4, 35};
constexpr TextId kMemberIsDead{4, 36};
constexpr int kMemberBarTag = 100;
constexpr int kMemberHeadTag = 101;

/// Who was in the team when names were last coloured.
struct ColouredMates {
    std::vector<u32> roleIds;
};

void writeOnRow(KXUIEComponent& row, const char* name, const std::string& text, const Color& colour) {
    auto* const label = dynamic_cast<KXUILabel*>(row.findChild(name, true));
    if (!label) return;
    label->setText(text);
    label->setTextColor(colour);
}

}  // namespace

TeamPage::TeamPage(TopUIEditNode& surface)
    : surface_(surface), list_(addTrackerList(surface, "duiyuan1232")), maxHeight_(list_->getContentSize().height) {
    uiShowNode(&surface, kMemberRow, false);
}

float TeamPage::rowHeight() const { return surface_.getUINode(kMemberRow)->getContentSize().height; }

const TeamInfo* TeamPage::memberOf(const KXUIEComponent& row) {
    return team::find(static_cast<u32>(row.getEditUserTag()));
}

void TeamPage::show(bool shown) {
    uiShowNode(&surface_, "duiyuan1232", shown);
    uiShowNode(&surface_, "mianban", shown && g_vTeamInfo.empty());
    uiShowNode(&surface_, "likaiduiwu", shown && !g_vTeamInfo.empty());
    if (!shown) return;
    initTeam();
    for (std::size_t i = 0; i < rows_.size(); ++i) fill(*rows_[i], g_vTeamInfo[i]);
    fitTrackerList(*list_, static_cast<float>(rows_.size()) * rowHeight(), maxHeight_);
    fitTrackerBackground(surface_, *list_);
}

void TeamPage::initTeam() {
    const auto shows = [](const KXUIEComponent* row, const TeamInfo& member) { return memberOf(*row) == &member; };
    if (std::equal(rows_.begin(), rows_.end(), g_vTeamInfo.begin(), g_vTeamInfo.end(), shows)) return;
    rows_.clear();
    list_->removeAllComponent(true);
    for (const TeamInfo& member : g_vTeamInfo) {
        const int index = static_cast<int>(rows_.size());
        auto* const row =
            dynamic_cast<KXUIEComponent*>(KXUIEditDecode::getInstance()->copyWithSurface(&surface_, kMemberRow, index));
        if (!row) return;
        row->setPosition(0, static_cast<float>(index) * rowHeight());
        row->setVisible(true);
        row->setUEUserTag(static_cast<int>(member.roleId));
        list_->addComponent(rows_.emplace_back(row));
    }
}

void TeamPage::fill(KXUIEComponent& row, const TeamInfo& member) {
    const Color kPale{0.87f, 0.84f, 0.78f, 1};
    const Color kGreen{0.63f, 0.94f, 0.54f, 1};
    const Color kRed{0.84f, 0.38f, 0.38f, 1};
    constexpr engine::Color3 kGrey{166, 166, 166};

    const bool dead = member.online && member.hp == 0;
    const std::string hp = !member.online ? kMemberIsOffline.str()
                           : dead         ? kMemberIsDead.str()
                                          : std::to_string(member.hp) + "/" + std::to_string(member.maxHp);
    writeOnRow(row, "duiwuname1", member.name, member.online && !dead ? kGreen : kPale);
    writeOnRow(row, "duiyuanxueliang1", hp, dead ? kRed : kPale);
    uiSetText2(&row, "duiwudengji1", std::to_string(member.level));
    uiShowNode2(&row, "nvshen", member.certified);
    for (const char* const mark : {"duizhang1", "duizhangtex"})
        uiShowNode2(&row, mark, member.isLeader || member.roleId == store().teamLeaderId);
    if (KXUIEComponent* const figure = row.findChild("player", true)) figure->setEnable(member.online, -128, true);

    engine::Sprite* const head =
        updateIcon(row.findChild("duiwuplayer1", true),
                   kxStringFormat("pelkui/res/picture/zudui/player_touxiang/{0%d}_1.png", member.portrait),
                   kMemberHeadTag, /*fit=*/true, /*inside=*/true);
    if (head && !member.online) head->setColor(kGrey);
    constexpr int kSteps = 1000;
    const float percent = member.online ? percentOf(member.hp, member.maxHp) : 0;
    updateProgress(static_cast<int>(std::min(percent, 100.0f) * kSteps / 100), kSteps,
                   row.findChild("duiwuxuetiao1", true), "pelkui/res/picture/zudui/xuetiao.png", kMemberBarTag);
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
    if (heroLeads) return {kBefriend, kTellPlace, kRemove, kLeave};
    if (member.isLeader) return {kFollow, kBefriend, kDetails, kChat, kLeave};
    return {kBefriend, kDetails, kChat, kLeave};
}

void TeamPage::colourNames() {
    constexpr engine::Color3 kMateColour{163, 240, 139};
    GameWorld* const world = running::world();
    if (!world) return;
    std::vector<u32>& coloured = world->part<ColouredMates>().roleIds;
    for (const u32 roleId : std::exchange(coloured, {})) {
        Player* const former = team::inTeam(roleId) ? nullptr : world->getPlayerFromRoleId(roleId);
        if (!former) continue;
        former->resetDrawNameType();
        former->setShowName(true);
    }
    for (const TeamInfo& member : g_vTeamInfo) {
        coloured.push_back(member.roleId);
        const Player* const mate = world->getPlayerFromRoleId(member.roleId);
        if (auto* const name = dynamic_cast<engine::Colored*>(mate ? mate->getNameNode() : nullptr))
            name->setColor(kMateColour);
    }
}
