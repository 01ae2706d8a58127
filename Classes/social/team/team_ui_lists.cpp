// The team window's lists: requests, nearby teams and nearby players.
#include "Classes/hud/main_ui.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/team_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/net/sender/player.h"
#include "Classes/social/friends/player_rows.h"
#include "Classes/social/team/team_ui.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/kit/tap_mark.h"
#include "kxtek/layout/component.h"

namespace {

const PanelLayout kTeamRequestsLayout{"pelk_zudui/ui_shenqing_1.gui.xml", {"sqliebiao", "shenqingliebiao11"}};
const PanelLayout kNearTeamsLayout{"pelk_zudui/ui_fujin_1.gui.xml", {"fujinduiwu", "fujinwanjian11"}};
const PanelLayout kNearPlayersLayout{"pelk_zudui/ui_fujinwj_1.gui.xml", {"fujinwanjiaadd", "fujinwanjian11"}};

enum TeamListReply : u16 {
    kNearTeamList = 0x2404,
    kNearPlayerList = 0x240C,
    kRequestList = 0xD0B7,
    kAllRefused = 0xD0BD,
};

// What sets one list step apart from the others. drawList and updateGrid work for all of them by
// looking up widget names here; rowPrefix with a number behind it names a row or a part of it, so
// "shenqingliebiao" and 12 give the place of the portrait.
struct TeamListPage {
    const PanelLayout& layout;
    const char* outerCanvas;
    const char* listCanvas;
    std::string rowPrefix;
    const char* pageLabel;
    void (*ask)();
    u16 reply;
};

const TeamListPage& pageOfStep(int step) {
    static const TeamListPage kPages[] = {
        {kTeamRequestsLayout, "sqliebiaoall", "sqliebiao", "shenqingliebiao", "sqfyn", KXSenderHandler::getTeamRequest,
         kRequestList},
        {kNearTeamsLayout, "fjdwall", "fujinduiwu", "fujinwanjian", "fjfyn", KXSenderHandler::getTeamNear,
         kNearTeamList},
        {kNearPlayersLayout, "fjdwall", "fujinwanjiaadd", "fujinwanjian", "fjfynwj", KXSenderHandler::getTeamNearPlayer,
         kNearPlayerList},
    };
    // The rows have to stand in the order of the steps, from kRequests on without a gap. A step
    // outside the table would read past its end, so the list page has to be opened with step_ on
    // one of these.
    return kPages[step - TeamUI::kRequests];
}

constexpr TextId kReallyRefuseAll{0, 1201};
constexpr float kSwipeWay = 10;

// Count is the type in which the message gives the number of entries: u8 for requests, u32 for
// both nearby lists. A wrong one would shift all that is read after it. The member pointer chooses
// how a single entry is read.
template <class Count>
std::vector<TeamInfo> readTeamList(NetDataPackage* reply, void (TeamInfo::*read)(NetDataPackage*)) {
    std::vector<TeamInfo> entries;
    readList<Count>(reply, entries, [&](TeamInfo& entry) { (entry.*read)(reply); });
    return entries;
}

}  // namespace

void TeamUI::listenToLists() {
    // Asks for the requests even while a nearby list is in view, since takeList also sets the mark
    // "jiaobiao" by them.
    const auto askAgain = [this] {
        if (listPage_) askForList(kRequests);
    };
    onReply({
        {kRequestList,
         [this](NetDataPackage* reply) { takeList(kRequests, readTeamList<u8>(reply, &TeamInfo::readRequest)); }},
        {kNearTeamList,
         [this](NetDataPackage* reply) { takeList(kNearTeams, readTeamList<u32>(reply, &TeamInfo::readNear)); }},
        {kNearPlayerList,
         [this](NetDataPackage* reply) {
             takeList(kNearPlayers, readTeamList<u32>(reply, &TeamInfo::readNearPlayer));
         }},
        {kTeamInvitation, askAgain},
        {kTeamApplication, askAgain},
        {kAllRefused, askAgain},
    });
    onTap({{"sqquanbujuejue", [this] { confirm(kReallyRefuseAll, [this] { refuseAll(); }); }}});
}

void TeamUI::openListPage() {
    const TeamListPage& page = pageOfStep(step_);
    ui["tishi"].hide();
    // Without the page there is nothing to draw on, and drawList and askAgain both test listPage_
    // for that.
    if (!(listPage_ = openPart(page.layout))) return;
    listPage_[page.outerCanvas].disable();
    listPage_[page.listCanvas].show();
    rows_ = makeCards(listPage_, page.rowPrefix + "11", listPage_[page.listCanvas]);
    // Shows what is stored from an earlier reply at once; the answer to the request below then
    // replaces it through takeList.
    drawList();
    askForList(static_cast<Step>(step_));
}

void TeamUI::askForList(Step step) { request(pageOfStep(step).reply, pageOfStep(step).ask); }

void TeamUI::takeList(Step step, std::vector<TeamInfo> entries) {
    // Has to come before the move below, which takes the entries away.
    if (step == kRequests) ui["jiaobiao"].show(!entries.empty());
    // A new list starts on its first page, as the old page number may lie beyond its end. Replies
    // for a step that isn't in view are stored without drawing.
    lists_[step] = {std::move(entries), 0};
    if (step == step_) drawList();
}

/// Outside a team they were invitations, inside they are applications, and the other way round.
void TeamUI::forgetRequests() {
    closeQuestion();  // it was about them, or about the former team
    lists_[kRequests] = {};
    if (step_ == kRequests) askForList(kRequests);
}

void TeamUI::drawList() {
    if (!listPage_) return;
    const List& list = lists_[static_cast<std::size_t>(step_)];
    const auto shown = entriesOfPage(list.entries, list.page, kCardCount);
    // Goes through the rows, not the entries, so that rows left over on a short last page are
    // hidden.
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        rows_[i].canvas.show(i < shown.size());
        if (i < shown.size()) updateGrid(rows_[i], shown[i]);
    }
    // Pages count from 0 inside and from 1 on the label: page 0 of three shows as "1/3". An empty
    // list hides the label.
    listPage_[pageOfStep(step_).pageLabel]
        .show(!shown.empty())
        .setText(kxStringFormat("{0%d}/{1%d}", list.page + 1, pagesFor(list.entries.size(), kCardCount)));
    listPage_["sqquanbujuejue"].show(!shown.empty());
}

void TeamUI::updateGrid(Card& row, const TeamInfo& entry) {
    const Widget canvas = row.canvas;
    const std::string& prefix = pageOfStep(step_).rowPrefix;
    row.showFace(canvas.at(prefix, 12).show(), playerPortrait(entry.portrait));
    canvas.at(prefix, 13).show().setText(entry.name);
    canvas.at(prefix, 14).show().setText(entry.level);
    row.showPower("duiwuxinxi1d", entry.power);

    const u32 roleId = entry.roleId;
    if (step_ == kRequests) {
        // Outside a team the player answers his own invitations; inside one, the leader alone
        // answers applications. For others both buttons are hidden.
        const bool decides = g_vTeamInfo.empty() || g_bIsLeader();
        for (const bool accept : {true, false}) {
            // Part 10 accepts and part 19 refuses. The role id is captured by value because the
            // row shows another player after a page turn.
            const Widget button = canvas.at(prefix, accept ? 10 : 19).show(decides);
            button.onTap([this, roleId, accept] { answer(roleId, accept); });
            detach<TapMark>(button.node());  // it is another player's now
        }
        return;
    }
    const bool ofTeam = step_ == kNearTeams;
    if (ofTeam) canvas.at(prefix, 19).setText(entry.memberCount);
    canvas[ofTeam ? "fujinwanjian10" : "fujinwanjianadd10"].show().onTap(
        [roleId] { KXSenderHandler::inviteTeam(static_cast<s32>(roleId)); });
    // Keeps a copy of the entry: the next reply replaces the list that the reference points into.
    canvas[ofTeam ? "chakanfj10" : "chakan10"].onTap([this, entry] { lookAt(entry); });
}

void TeamUI::onTouchBeganInUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) {
    if (!widget || !event) return;
    // Kept in world coordinates, so that it can be compared with later points whatever widget they
    // are local to.
    swipeStartX_ = widget->convertToWorldSpace(event->localPoint).x;
    swipeArmed_ = true;
}

void TeamUI::onTouchMovedIUE(TopUIEditNode*, KXUIEComponent* widget, const UETouchEvent* event) {
    if (!swipeArmed_ || !listPage_ || !widget || !event) return;
    const float way = widget->convertToWorldSpace(event->localPoint).x - swipeStartX_;
    List& list = lists_[static_cast<std::size_t>(step_)];
    // To the left is forward. From 300 to 285 the way is -15, which adds 1 to the page; to 315 it
    // takes 1 off; at exactly 10 either way nothing happens.
    const int page = list.page + (way < -kSwipeWay) - (way > kSwipeWay);
    if (page == list.page || page < 0 || page >= pagesFor(list.entries.size(), kCardCount)) return;
    list.page = page;
    // One touch turns one page; the next touch arms it again. At the first or last page the swipe
    // stays armed, so the finger can still turn back.
    swipeArmed_ = false;
    drawList();
}

void TeamUI::answer(u32 roleId, bool accept) {
    // The check holds back accepting alone; a refusal goes out in any case.
    if (accept && !sender::checkTeamsHere()) return;
    // A leader who is left alone has nobody in his list, and yet a team.
    const u32 kind = store().teamNoticeKind;
    // With a notice kind set, that decides between invitation and application; at 0, having no
    // team members means invitation. The two need different replies to the server.
    const bool invited = kind == 0 ? g_vTeamInfo.empty() : kind == kTeamInvitation;
    const auto reply = invited ? KXSenderHandler::teamInviteReply : KXSenderHandler::teamAddReply;
    reply(accept, static_cast<s32>(roleId));
    askForList(kRequests);
    if (MainUI* const hud = running::hud())
        hud->updateTeamState(static_cast<int>(roleId), "", 0, /*invitation=*/true, /*add=*/false);
}

void TeamUI::refuseAll() {
    // The list isn't emptied here: the reply kAllRefused runs askAgain, which fetches it anew if
    // the page is there.
    request(kAllRefused, KXSenderHandler::refuseAllTeamApply);
    if (MainUI* const hud = running::hud()) hud->forgetTeamInvites();
}
