// The frame of the team window, and its page of members.
#include "Classes/social/team/team_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/social/social_hooks.h"
#include "Classes/social/team/team_texts.h"
#include "Classes/store/hud_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/digits.h"
#include "Classes/ui/panel/openers.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/util/kx_util_ext.h"
#include "Classes/ui/util/ui_functions.h"
#include "Classes/units/hero/user.h"
#include "Classes/world/functions.h"
#include "Classes/world/game_world.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "kxtek/layout/ui_sound.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

// Builds the team window's frame, its tabs and the page with the members' cards. init opens both
// layouts, makes the cards and registers the listeners; node then picks the first step. Replies
// and notices from the server lead to updateTeamList or to a single card's updateGrid, which draw
// from g_vTeamInfo by index. The selection is kept as a role id instead, and the buttons look the
// member up again at each tap.
const PanelLayout kTeamFrameLayout{"pelk_zudui/ui_zuduiyq_1.gui.xml", {"duiwuxinxianniu", "duiwutuichu"}};
const PanelLayout kTeamMembersLayout{"pelk_zudui/ui_duiwu_1.gui.xml", {"duiwuxinxigd", "duiwuxinxi01"}};

// Each of these redraws the whole team. An answered invitation and a change to one mate have
// handlers of their own in listenToMembers.
constexpr u16 kTeamChanges[] = {
    KXDATA_NT_TEAMMEMBER,       kApplicationAnswered, kHandOverTeamReply,  KXDATA_NT_TEAMCHANGELEADER, kLeaveTeamReply,
    kRemoveTeammateReply,       kTeamReply,           KXDATA_NT_TEAMLEAVE, kRemovedFromTeam,           kTeamDisbanded,
    KXDATA_NT_TEAMMEMBEROFFLINE};

// Indexed by TeamUI::Step, so the order must follow that enum.
constexpr const char* kTeamTabs[] = {"duiwuxinxianniu", "shenqingliebiaoanniu", "fujinduiwuanniu", "fujinwanjiaanniu"};

constexpr int kVitalsColour = 0xDED6C7;
constexpr engine::Color3 kOfflineTint{166, 166, 166};
constexpr engine::Color3 kNoTint{255, 255, 255};
constexpr int kTeamBacking = 76;
constexpr int kJoinSound = 201;
// updateIcon puts the portrait under this tag, and drawValues finds it there again to tint it.
constexpr int kPortraitTag = 100;
constexpr DigitFont kPowerDigits{"res://pelkui/res/picture/zudui/zhandoulishuizi.png", 10, 13};

std::string shareText(u32 value, u32 most) { return std::to_string(value) + "/" + std::to_string(most); }

// Gives the hero the shape of a member, so that drawValues serves both. The role id and the
// portrait aren't filled in: his card can't be selected, and updateGrid passes his portrait
// separately.
TeamInfo heroAsMember(const User& hero) {
    TeamInfo member;
    member.isLeader = g_bIsLeader();
    member.name = hero.getPlayerName();
    member.level = store().level;
    member.hp = hero.getHP();
    member.maxHp = hero.getMaxHP();
    member.mp = hero.getMP();
    member.maxMp = hero.getMaxMP();
    member.power = store().fightPower;
    member.certified = hero.getCertification() != 0;
    return member;
}

const PanelOpener kTeamOpener{"TeamUI", [](const OpenerArgs& args) { return TeamUI::node(args[0]); }};
// Lets other code ask for a redraw without knowing the window. Nothing happens while none is open.
const HookFilling kTeamRefreshHook{refreshTeamPanel, [] {
                                       if (TeamUI* const panel = TeamUI::getInstance()) panel->updateTeamList();
                                   }};

}  // namespace

TeamUI* TeamUI::node(int step) {
    TeamUI* const panel = initPanel(new TeamUI);
    // Needs the pages that init has made, hence the check. Only kRequests is taken as asked:
    // kNearTeams, for example, opens the members when there is a team and the nearby players when
    // there is none.
    if (panel) panel->showStep(step == kRequests ? kRequests : g_vTeamInfo.empty() ? kNearPlayers : kMembers);
    return panel;
}

bool TeamUI::init() {
    GameWorld::funcRedClicked(kTeamFunction);
    KXUtilExt::getInstance()->setBlackScreen(this, kTeamBacking);
    // Either layout failing ends init before any listener is registered.
    if (!openWindow(kTeamFrameLayout) || !(memberPage_ = openPart(kTeamMembersLayout))) return false;
    memberPage_["duiwuxinxida"].disable();
    // The strip that scrolls is the holder, so the copied cards move along with it.
    cards_ = makeCards(memberPage_, "duiwuxinxi01", memberPage_["duiwuxinxigd"].showSideBar(false).bounce(false));
    for (const Card& card : cards_)
        for (const char* const text : {"duiwuxinxi05", "duiwuxinxi06"})
            card.canvas[text].setOrder(1);  // over their bars
    for (int step = kMembers; step <= kNearPlayers; ++step) {
        uiSpecialBtn(getSurface(), kTeamTabs[step]);
        ui[kTeamTabs[step]].onTap([this, step] {
            // A tap on the open tab is ignored; otherwise its list page would be torn down and
            // built again.
            if (step != step_) showStep(step);
        });
    }
    const auto askToLeave = [this] {
        confirm(kReallyLeaveTeam, [this] { request(kLeaveTeamReply, KXSenderHandler::quitTeam); });
    };
    const auto findPlayers = [this] {
        // The hint is shown only without a team, so a tap on the background leads on to the nearby
        // players just then.
        if (ui["tishi"].isShown()) showStep(kNearPlayers);
    };
    onTap({{"duiwutuichu", &TeamUI::setClosedEvent}, {"diban", findPlayers}, {"likaiduiwu", askToLeave}});
    listenToMembers();
    listenToLists();
    listenToSettings();
    // inTeam_ starts as false, so opening the window within a team already counts as a change and
    // clears the requests.
    updateTeamList();
    return true;
}

void TeamUI::listenToMembers() {
    // Three groups of buttons, of which updateSelect shows one at most. That is why the same
    // action stands under several names.
    static constexpr struct {
        const char* button;
        void (TeamUI::*action)(const TeamInfo&);
    } kActions[] = {
        {"duizhanganniu1", &TeamUI::handOver}, {"duizhanganniu2", &TeamUI::befriend},
        {"duizhanganniu4", &TeamUI::dismiss},  {"duizhanganniu5", &TeamUI::lookAt},
        {"duizhanganniu6", &TeamUI::chatWith}, {"duiyuananniua1", &TeamUI::befriend},
        {"duiyuananniua2", &TeamUI::follow},   {"duiyuananniua3", &TeamUI::lookAt},
        {"duiyuananniua4", &TeamUI::chatWith}, {"duiyuananniub1", &TeamUI::befriend},
        {"duiyuananniub2", &TeamUI::lookAt},   {"duiyuananniub3", &TeamUI::chatWith},
    };
    for (const auto& row : kActions) onTap({{row.button, [this, action = row.action] { act(action); }}});
    for (std::size_t index = 0; index < cards_.size(); ++index)
        cards_[index].canvas["duiyuan1"].onTap([this, index] {
            // Checked at the tap, not when the listener is made, because the team may have shrunk
            // since. A card past the end leaves the selection as it was.
            if (index < g_vTeamInfo.size()) selectedRoleId_ = g_vTeamInfo[index].roleId;
            updateSelect();
        });

    for (const u16 code : kTeamChanges) onReply({{code, &TeamUI::updateTeamList}});
    const auto onJoinAnswered = [this](NetDataPackage* reply) {
        playUISound(kJoinSound);
        // The sound goes with any answer, the redraw only with a success.
        if (reply->getResult() == 0) updateTeamList();
    };
    const auto onMateChanged = [this](NetDataPackage* notice) {
        // find points into g_vTeamInfo, so the distance from its start is the card's index: the
        // third member gives 2. An unknown id is skipped.
        if (const TeamInfo* const member = team::find(notice->popU32()))
            updateGrid(static_cast<std::size_t>(member - g_vTeamInfo.data()));
    };
    onReply({{kInvitationAnswered, onJoinAnswered},
             {kTeammateChanged, onMateChanged},
             {kTeamRequestCount, [this](NetDataPackage* reply) { ui["jiaobiao"].show(reply->popU32() > 0); }}});
}

void TeamUI::showStep(int step) {
    if (step < kMembers || step > kNearPlayers) return;
    KXSenderHandler::getTeamRequestNum();
    // Set before the drawing below, since updateTeamList reads it to decide what to draw.
    step_ = step;
    for (int tab = kMembers; tab <= kNearPlayers; ++tab) ui[kTeamTabs[tab]].check(tab == step);
    // The member is emptied first and the old page removed after that, so listPage_ never refers
    // to a page that is going. The members' page is only hidden and is used again.
    if (listPage_) std::exchange(listPage_, {}).hide().as<TopUIEditNode>()->safeRemoveFromParent(/*cleanup=*/true);
    memberPage_.show(step == kMembers);
    if (step == kMembers)
        updateTeamList();
    else
        openListPage();
}

void TeamUI::confirm(const Text& question, std::function<void()> yes) {
    YQPopComponent* const dialog = ask({.text = question, .yes = std::move(yes), .priority = 2});
    if (dialog) dialog->setTouchUnable();
}

// ---- Cards ----

TeamUI::Cards TeamUI::makeCards(Widget page, const std::string& first, Widget holder) {
    Cards cards;
    // The layout's own widget is both the first card and the pattern for the others.
    const Widget pattern = cards[0].canvas = page[first];
    for (int i = 1; i < kCardCount; ++i) {
        const Widget copy = pattern.copy(i);
        // Places the copies edge to edge. With the pattern at x 10 and 120 wide, copy 2 stands at
        // 10 + 2 * 120 = 250.
        copy.moveTo(pattern.position().x + static_cast<float>(i) * pattern.size().width, pattern.position().y);
        holder.add(copy.node());
        cards[static_cast<std::size_t>(i)].canvas = copy;
    }
    return cards;
}

void TeamUI::Card::showFace(Widget holder, const std::string& file) {
    // Redraws are frequent, and most leave the portrait as it is.
    if (file == portraitFile) return;
    portraitFile = file;
    updateIcon(holder.node(), file, kPortraitTag, /*fit=*/true, /*inside=*/true);
}

void TeamUI::Card::showPower(const char* holder, u32 power) const {
    // Digits are added to the holder, so it is emptied first; otherwise each redraw would leave
    // the old number beneath the new one.
    addDigits(canvas[holder].setText("").clear(), kPowerDigits, power);
}

void TeamUI::updateTeamList() {
    const bool inTeam = !g_vTeamInfo.empty();
    ui.showAll({"likaiduiwu", "ldwz"}, inTeam);
    // Zero means that nobody is chosen, so the next team starts with its first member selected.
    if (!inTeam) selectedRoleId_ = 0;
    // Stores the new state and compares it with the old in one step. Joining or leaving a team
    // drops the requests; a mere change among the members doesn't.
    if (std::exchange(inTeam_, inTeam) != inTeam) forgetRequests();
    if (step_ == kRequests) drawList();  // only a leader decides
    // What follows belongs to the members' page. The steps above must run whichever page is open.
    if (step_ != kMembers) return;
    // Runs over all cards, not just the members, so that cards left over from a larger team are
    // hidden.
    for (std::size_t index = 0; index < cards_.size(); ++index) updateGrid(index);
    updateSelect();
    memberPage_["dzzz"].show(team::getTeamLeaderRoleId() != 0);
    memberPage_["duiwushezhi"].show();
    memberPage_.showAll({"zuiduiyaoqingkaiguan", "zuduiyaoqingwenzi"}, g_bIsLeader());
    const Widget strip = memberPage_["duiwuxinxigd"].show(inTeam).enable(inTeam);
    Widget(strip.scrollNode()).enable(inTeam);
    ui["tishi"].show(!inTeam);
    ui["diban"].enable(!inTeam);
}

/// The hero's card stands behind those of the members.
void TeamUI::updateGrid(std::size_t index) {
    // A notice may concern a member for whom there is no card.
    if (index >= cards_.size()) return;
    Card& card = cards_[index];
    const User* const hero = running::hero();
    const bool ofMember = index < g_vTeamInfo.size();
    // With three members, cards 0 to 2 are theirs, card 3 is the hero's and card 4 is hidden.
    // Without a team the size is 0, and index > 0 keeps him off the first card.
    const bool ofHero = hero && index > 0 && index == g_vTeamInfo.size();
    // The hero's card is shown but not enabled, so he can't be selected and none of the buttons
    // can act on him.
    card.canvas.show(ofMember || ofHero).enable(ofMember);
    card.canvas["duiyuan1"].enable(ofMember);
    card.canvas["duiwuxinxi001"].disable().check(ofMember && index == 0);
    if (ofMember) drawValues(card, g_vTeamInfo[index], playerPortrait(g_vTeamInfo[index].portrait));
    if (ofHero) drawValues(card, heroAsMember(*hero), playerPortrait(hero->getGender(), hero->getWeaponType()));
}

void TeamUI::drawValues(Card& card, const TeamInfo& member, const std::string& portraitFile) const {
    const Widget canvas = card.canvas, face = canvas["duiwuxinxi02"];
    canvas.showAll({"duiwuxinxi02", "duiwuxinxi03", "duiwuxinxi04", "duiwuxinxi05", "duiwuxinxi07"});
    card.showFace(face, portraitFile);
    // Has to follow showFace, which puts the sprite there. The tint is set at each redraw because
    // a mate may go offline while his portrait stays the same.
    if (auto* const sprite = Widget(face ? face.node()->getChildByTag(kPortraitTag) : nullptr).as<engine::Sprite>())
        sprite->setColor(member.online ? kNoTint : kOfflineTint);
    canvas["duiwuxinxi03"].setText(member.name);
    canvas["duiwuxinxi04"].setText(member.level);
    canvas["nvshen"].show(member.certified);
    canvas["uizhangbiaozhi"].show(member.isLeader);
    card.showPower("duiwuxinxi0d", member.power);

    // An offline mate counts as neither dead nor active, whatever his health says.
    const bool dead = member.online && member.hp == 0, active = member.online && !dead;
    const std::string health =
        active ? shareText(member.hp, member.maxHp) : (dead ? kMateIsDead : kMateIsOffline).str();
    // An active mate with 300 of 1200 reads "300/1200". The dead and the offline get a word
    // instead, and only the dead get it in red.
    canvas["duiwuxinxi05"].setText(health).setColor(dead ? kWarningRed : kVitalsColour);
    canvas["duiwuxinxi06"].show(active).setText(shareText(member.mp, member.maxMp));
    // This bar stays in view and is empty for the dead and the offline, while the mana bar below
    // is hidden for them.
    canvas["duiwuxinxi07"].setProgress(active ? member.hp : 0, member.maxHp, "pelkui/res/picture/mainui1/xuetiao.png");
    canvas["duiwuxinxi08"].show(active).setProgress(member.mp, member.maxMp, "pelkui/res/picture/mainui1/lantiao.png");
    canvas["di12"].show(active);
}

// ---- The selected member ----

/// The first one until one is chosen. When that one has gone nobody takes his place under the buttons.
const TeamInfo* TeamUI::selectedMember() const {
    // The pointer leads into g_vTeamInfo, so it holds only until that list changes. It is null
    // without a team or when the chosen member has left.
    return selectedRoleId_ == 0 && !g_vTeamInfo.empty() ? &g_vTeamInfo.front() : team::find(selectedRoleId_);
}

void TeamUI::updateSelect() {
    const TeamInfo* const selected = selectedMember();
    // Also pins the first member, taken by default, to his id.
    if (selected) selectedRoleId_ = selected->roleId;  // the cards may change places
    // Also true without a team, but then nobody is selected and all three groups of buttons stay
    // hidden.
    const bool heroLeads = team::getTeamLeaderRoleId() == 0;
    memberPage_["duizhanganniu"].show(selected && heroLeads);
    memberPage_["duiyuananniua"].show(selected && !heroLeads && selected->isLeader);
    memberPage_["duiyananniub"].show(selected && !heroLeads && !selected->isLeader);
    for (std::size_t index = 0; index < cards_.size(); ++index) {
        // Comparing addresses works because the selection points into this same vector. A null
        // selection marks no card.
        const bool marked = index < g_vTeamInfo.size() && &g_vTeamInfo[index] == selected;
        cards_[index].canvas["duiyuan1"].check(marked);
        cards_[index].canvas.showAll({"kuang", "dd"}, marked);
    }
}

void TeamUI::act(void (TeamUI::*action)(const TeamInfo&)) {
    // Looks the member up at the moment of the tap; if he has gone, the tap does nothing.
    if (const TeamInfo* const member = selectedMember()) (this->*action)(*member);
}

void TeamUI::handOver(const TeamInfo& member) {
    request(kHandOverTeamReply, [&] { KXSenderHandler::transferLeader(static_cast<s32>(member.roleId)); });
}

void TeamUI::dismiss(const TeamInfo& member) {
    request(kRemoveTeammateReply, [&] { KXSenderHandler::kickoutTeam(static_cast<s32>(member.roleId)); });
}

void TeamUI::befriend(const TeamInfo& member) {
    KXSenderHandler::addPlayerList(static_cast<s32>(member.roleId), kFriendList);
}

void TeamUI::lookAt(const TeamInfo& player) {
    // The world's handler for kPlayerCard opens the panel; here the card is only asked for.
    sendAndWait(kPlayerCard, [&] { KXSenderHandler::playerInfo(static_cast<s32>(player.roleId)); });
}

void TeamUI::chatWith(const TeamInfo& member) {
    // Comes before the closing, since it still needs this window's menu manager.
    socialHooks::openPrivateChat(getControllerMenuManage(), member.name);
    setClosedEvent();
}

// The argument isn't needed, because this button is shown only while the selected member is the
// leader.
void TeamUI::follow(const TeamInfo&) {
    if (GameWorld* const world = running::world()) world->upDataFollowLeader(true);
    setClosedEvent();
}
