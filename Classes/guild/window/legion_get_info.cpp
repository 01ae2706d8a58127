/*
 * Runs the window of the player's guild, in which one page at a time stands under the tabs.
 * createLegionMenu makes a page, hands it to contents_ and keeps a weak link to it, by which a
 * second tap on the same tab becomes a refresh. The welfare tab has to wait for its list, so its
 * page is made in onWelfare. News of the guild reach onUIHandler, which closes the window or asks
 * for the record anew.
 */
#include "Classes/guild/window/legion_get_info.h"

#include "Classes/guild/hall/legion_manor.h"
#include "Classes/guild/hall/legion_mission.h"
#include "Classes/guild/hall/legion_skills.h"
#include "Classes/guild/legion_help.h"
#include "Classes/guild/members/legion_members.h"
#include "Classes/guild/window/kx_legion_info.h"
#include "Classes/net/records/guild/legion_requests.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/panel/close_child.h"

namespace {

const PanelLayout kGuildWindowLayout{"pelk_zongmen/ui_zongmen6-1.gui.xml", {"xx", "cy", "lb", "fl", "backBtn"}};
constexpr u16 kWelfareList = 0x38A1;
constexpr int kOtherPageTag = 100;
constexpr const char* kTabs[] = {"xx", "cy", "lb", "fl"};  // by legionContent_Index

}  // namespace

bool LegionGetInfo::init() {
    if (!openFullScreen(kGuildWindowLayout)) return false;
    setGrowing();
    ui.disableAll({"totalcontainers", "wk"});  // they lie over the tabs
    ui["totalcontainers"].show();
    ui.makeTabs({"xx", "cy", "lb", "fl"});
    onTap({{"xx", &LegionGetInfo::showInfoTab},
           {"cy", [this] { createLegionMenu(kLegionMembersTab); }},
           {"lb", [this] { createLegionMenu(kLegionListTab); }},
           {"fl", &LegionGetInfo::askForWelfare}});
    onReply({{kWelfareList, &LegionGetInfo::onWelfare}});
    ui["cy"].showRedPoint(kGuildMembersPoint);
    ui["fl"].showRedPoint(kGuildWelfarePoint);
    // update() passes each frame on to contents_, which has no other source of time here.
    scheduleUpdate();
    return true;
}

void LegionGetInfo::appearDone(UIAppear* done) {
    Panel::appearDone(done);
    // A tab may have been tapped before the window had fully appeared; its page then stays.
    if (currentContent_.get()) return;
    createLegionMenu(kLegionInfoTab);
    // The record from the opening fills the page, so no request is needed yet.
    if (KXLegionInfo* const page = KXLegionInfo::getInstance()) page->updateLegionInfo(legionInfo_);
}

void LegionGetInfo::createLegionMenu(legionContent_Index index) {
    auto* const shown = static_cast<LegionPage*>(currentContent_.get());
    // A page that is already closing can't be refreshed, so the same tab then gets a new one.
    if (shown && !shown->getClosed() && index == currentContentIndex_) return shown->refresh();
    LegionPage* const page = KXLegionItemFactory::createLegionContentMenu(index, news_.center());
    // The former page is closed only once there is another to take its place.
    if (!page) return;
    if (shown) shown->setClosed();
    contents_.setMenuController(page, /*closeCurrent=*/true, /*toFront=*/true);
    currentContent_ = page->link();
    currentContentIndex_ = index;
}

void LegionGetInfo::showInfoTab() {
    createLegionMenu(kLegionInfoTab);
    // The first page has no refresh() of its own; this request is what brings it up to date.
    if (KXLegionInfo::getInstance()) GetInfo();
}

void LegionGetInfo::askForWelfare() {
    requests.requestTab(kWelfareList, KXSenderHandler::reqLegionWelfareInfo, [this] { markTab(); });
}

void LegionGetInfo::onWelfare(NetDataPackage* package) {
    std::vector<sLegionWelfareData> facilities = readLegionWelfare(package);
    // The tap moved the mark to "fl", so it goes back to the page that still shows.
    if (package->failed()) return markTab();
    // Stored before the page is made, because the page reads its facilities from the store.
    store().legionWelfare = std::move(facilities);
    // If he has gone to another tab meanwhile, the list is kept but doesn't pull him back.
    if (ui["fl"].isChecked()) createLegionMenu(kLegionWelfareTab);
}

/// That of the page which is shown.
void LegionGetInfo::markTab() const {
    for (int index = kLegionInfoTab; const char* const tab : kTabs) ui[tab].check(index++ == currentContentIndex_);
}

void LegionGetInfo::GetInfo() { LGetInfoRequest().send(); }

void LegionGetInfo::QuitInfo() {
    if (openType_ == kOnLayer) return setClosedEvent();
    CloseChild::closeChild(this, nullptr, nullptr, /*remove=*/true);
}

void LegionGetInfo::onUIHandler(_LegionUIType type, int) {
    if (endsMembership(type)) {
        closeAllAbove();
        QuitInfo();
    }
    // The window may just have been told to close, and then a new record has no use.
    if (type == kLegionPostChanged && !isClosing()) GetInfo();
}

/// What was opened from the window is of no use without a guild.
void LegionGetInfo::closeAllAbove() {
    // A panel that holds the game stays open, but the walk goes on to those above it.
    for (MenuController* above = getChild(); above; above = above->getChild())
        if (!above->getHoldsGame()) above->setClosedEvent();
}

// ---- The pages without a tab ----

void LegionGetInfo::setOtherTableUnSelected(tELegionType page, Widget button) {
    const Widget former = std::exchange(selectedTab_, button);
    former.check(false);
    button.check();
    // The same button again changes nothing. An empty one never counts as the same, so its page is
    // laid anew.
    if (button && button.node() == former.node()) return;
    if (engine::Node* const shown = getChildByTag(kOtherPageTag)) {
        // The old page gives up the tag first, so that the tag finds the new one even if the old
        // is still there.
        shown->setTag(kNoTag);
        CloseChild::closeChild(shown, nullptr, nullptr, /*remove=*/true);
    }
    const bool announcement = page == kAnnouncementPage;
    ui.showAll({"nk", "nrk"}, announcement);
    ui["xggg"].show(announcement && LegionHelp::LHGetRight(store().guildRights, kMayEditAnnouncement));
    Widget(this).add(Widget(makeOtherPage(page)).setTag(kOtherPageTag).node());
}

// Null for the announcement, which has no node of its own: the window's "nk" and "nrk" are shown
// for it.
engine::Node* LegionGetInfo::makeOtherPage(tELegionType page) {
    if (page == kMembersPage) return LegionMembers::node(news_.center());
    if (page == kSkillsPage) return LegionSkills::node(this);
    if (page == kManorPage) return LegionManor::node(this);
    return page == kMissionsPage ? LegionMission::node(this) : nullptr;
}
