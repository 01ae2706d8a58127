/*
 * Runs the friends list and the blacklist, as a page or as a picker. A list reply replaces
 * entries_, which pages_ then shows fifteen at a time; a chosen row is handed to the waiting
 * callback in a picker and opens a menu otherwise. Additions are followed by a new request, while
 * a deletion is taken out of entries_ at once. The nearby view is a child laid over the hidden
 * list, and it must report back through backToHere before the list can be used again.
 */
#include "Classes/social/friends/friend_list_ui.h"

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/social/player_list_response.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/social/child_menu_ui.h"
#include "Classes/social/friends/name_inputs.h"
#include "Classes/social/friends/near_player.h"
#include "Classes/social/function_menu.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "kxtek/net/net_data_package.h"
#include "kxtek/ui/scroll_node.h"

namespace {

const PanelLayout kFriendsLayout{"pelk_shejiao/ui_haoyou.gui.xml", {"flist", "nrk"}};
const PanelLayout kFriendPickerLayout{"pelk_shejiao/ui_haoyoutanchu.gui.xml", {"flist", "nrk"}};

constexpr TextId kWithinTheHour{0, 211};
constexpr TextId kHoursAgo{0, 212};
constexpr TextId kDaysAgo{0, 213};
constexpr TextId kIsOnline{0, 214};
constexpr TextId kOverAMonthAgo{0, 1105};
constexpr TextId kReallyDeleteFriend{6, 338};

constexpr std::size_t kFriendsPerPage = 15;
constexpr std::size_t kMostFriends = 200;
constexpr std::size_t kMostBlacklisted = 100;
constexpr short kUpAndDown = 2;

}  // namespace

// Another receiver may have registered since, so the pointer is cleared just when it still points
// here. Without this a later pick would call a dead object.
FriendNameCallBack::~FriendNameCallBack() {
    if (FriendListUI::friendNameCallBack == this) FriendListUI::friendNameCallBack = nullptr;
}

// The reply handlers are set up in openLayout, before the first request goes out. A panel of kind
// kNearbyList goes straight to the nearby view and asks for no list of its own.
FriendListUI* FriendListUI::node(char listKind, char mode, bool openNearby) {
    FriendListUI* const panel = engine::autoreleased(new FriendListUI(listKind, mode));
    if (!panel->openLayout()) return nullptr;
    if (openNearby || listKind == kNearbyList)
        panel->openNearPlayerList();
    else
        panel->askForList();
    return panel;
}

bool FriendListUI::openLayout() {
    if (!openList(isPopUp() ? kFriendPickerLayout : kFriendsLayout)) return false;
    ui["totalcontainers"].enable(isPopUp());
    ui["flist"].hide();
    pages_.attach(ui["nrk"], [this](int page) { setIndexPage(page); });
    onTap({{"btn1", &FriendListUI::addPlayer},
           {"btn3", &FriendListUI::addPlayer},
           {"btn2", &FriendListUI::openNearPlayerList},
           {"btn4", &FriendListUI::cancelPick},
           {"close", &FriendListUI::cancelPick},
           {"bt1", [this] { turnPage(&KXUIScrollNode::setPrePage); }},
           {"bt2", [this] { turnPage(&KXUIScrollNode::setNextPage); }}});
    const auto onListed = [this](NetDataPackage* reply) {
        if (reply->getResult() == 0) askForList();
    };
    // delPlayer has already taken the entry out when kPlayerUnlisted comes, so the first handler
    // has nothing left to do; the second fetches the server's list anew.
    onReply({{kPlayerListReply, &FriendListUI::initList},
             {kPlayerListed, onListed},
             {kPlayerUnlisted, [] {}, &FriendListUI::askForList}});
    showKind();
    return true;
}

void FriendListUI::showKind() {
    // The two buttons both call addPlayer. At most one of them shows, depending on the kind of
    // list, and neither does in the modes without adding.
    const bool adds = mode_ != kWithoutAdding && mode_ != kAlsoWithoutAdding;
    ui["btn1"].show(adds && listKind_ == kFriendList && !isPopUp());
    ui["btn3"].show(adds && listKind_ == kBlackList);
    if (isPopUp()) ui["btn4"].show();
    showHero();
}

// A picker closes itself; in the other modes the request to close is ignored, as the page belongs
// to the window.
void FriendListUI::setClosedEvent() {
    if (isPicker()) setClosed();
}

// ---- The list ----

void FriendListUI::askForList() {
    if (listKind_ != kNearbyList) request(kPlayerListReply, [this] { KXSenderHandler::getPlayerList(listKind_, 1); });
}

// entries_ stays untouched until the reply has proved to be a list of the kind on display. The
// roles are moved out of the local record, which isn't used afterwards.
void FriendListUI::initList(NetDataPackage* reply) {
    PlayerListResponse list;
    list.read(reply);
    if (isNoList(reply) || list.listKind != listKind_) return;  // the chat asks for the friends too
    entries_.clear();
    for (const auto& role : list.roles) entries_.push_back(std::move(*role));
    pages_.fetch(1);
}

void FriendListUI::setIndexPage(int page) {
    const int pageCount = pagesFor(entries_.size(), kFriendsPerPage);
    // Pages count from 1 here and from 0 in entriesOfPage. With 31 entries there are 3 pages, and
    // page 4 falls back to 1, as does a page that a deletion has emptied. An empty list has 0
    // pages and shows an empty page 1.
    if (page < 1 || page > pageCount) page = 1;
    pages_.show(page, pageCount, ui["flist"], entriesOfPage(entries_, page - 1, kFriendsPerPage),
                std::bind_front(&FriendListUI::createListInfo, this));
    showListCount(ui["hysl"], entries_.size(), listKind_ == kFriendList ? kMostFriends : kMostBlacklisted);
}

void FriendListUI::turnPage(void (KXUIScrollNode::*turn)(short, bool)) const {
    // There may be no scroll node yet, and then the tap on the arrow does nothing.
    if (KXUIScrollNode* const list = pages_.list().scrollNode()) (list->*turn)(kUpAndDown, /*animate=*/true);
}

void FriendListUI::createListInfo(Widget row, const ROLE_INFO& entry) {
    showListedPlayer(row, entry, entry.online ? kIsOnline.str() : getOfflineTime(entry.offlineSeconds));
    // The entry is copied into the action, since entries_ can be replaced or shortened while the
    // row still stands.
    onChosen(row, [this, entry] {
        if (isPicker())
            pick(entry.name);
        else
            createMenuTop(entry);
    });
}

// Whole hours decide, rounded down: 3599 s is within the hour, 86400 s gives 24 hours, 90000 s is
// 25 hours and so 1 day, and 720 hours are 30 days. From 721 hours on it is over a month. The cast
// makes values from 2^31 up negative, which then count as within the hour.
std::string FriendListUI::getOfflineTime(u32 seconds) {
    const s32 hours = static_cast<s32>(seconds) / 3600;
    if (hours <= 0) return kWithinTheHour.str();
    if (hours <= 24) return std::to_string(hours) + kHoursAgo.str();
    if (hours <= 30 * 24) return std::to_string(hours / 24) + kDaysAgo.str();
    return kOverAMonthAgo.str();
}

// ---- What the player does with it ----

void FriendListUI::createMenuTop(const ROLE_INFO& entry) {
    using enum FunctionMenu::Function;
    FunctionMenu* const menu = FunctionMenu::node();
    if (entry.online) menu->addMenu(kLookAt);
    if (listKind_ == kFriendList) {
        if (entry.online) menu->addMenu(kInvite);
        menu->addMenu(kChat);
        menu->addMenu(kDeleteFriend, "friend_del");
        menu->addMenu(kWriteMail);
        menu->addMenu(kBlacklist);
    } else {
        // A player of one's own nation isn't offered as a foe.
        if (entry.nation != store().nation) menu->addMenu(kAddFoe);
        menu->addMenu(kBefriend);
        menu->addMenu(kUnblock, "black_del");
    }
    menu->createMenu(FunctionMenu::kOfFriends, this);
    menu->setName(entry.name);
    // itemAction learns the action but not the player, so the id is kept here for it.
    menu->setId(menuRoleId_ = entry.roleId);
    menu->setXY(touchPoint);
    showAbove(menu);
}

// Handles the entries that were added with an action name. Unblocking happens at once, while
// deleting a friend has to be confirmed first. The dialog's answer holds a copy of the id, so a
// menu opened on someone else meanwhile can't change who is deleted.
void FriendListUI::itemAction(UIComponent*, ActionEvent* event) {
    const std::string action = event && event->action ? event->action->toString() : "";
    if (action == "btn1") return addPlayer();
    if (action != "friend_del" && action != "black_del") return;
    if (listKind_ != kFriendList) return delPlayer(menuRoleId_);
    YQPopComponent* const dialog =
        ask({.text = kReallyDeleteFriend, .yes = [this, roleId = menuRoleId_] { delPlayer(roleId); }});
    if (dialog) dialog->setTouchUnable();
}

void FriendListUI::addPlayer() { showAbove(FriendNameInput::node(static_cast<char>(listKind_))); }

// The entry vanishes from the page without waiting for the server's answer, which arrives as
// kPlayerUnlisted.
void FriendListUI::delPlayer(u32 roleId) {
    KXSenderHandler::delPlayerList(static_cast<s32>(roleId), listKind_);
    std::erase_if(entries_, [roleId](const ROLE_INFO& entry) { return entry.roleId == roleId; });
    pages_.refresh();
}

void FriendListUI::pick(const std::string& name) {
    // The pointer is cleared before the call, so a registration serves one pick, and a receiver
    // that registers again inside setFriendName isn't wiped out afterwards.
    if (FriendNameCallBack* const callback = std::exchange(friendNameCallBack, nullptr)) callback->setFriendName(name);
    setClosedEvent();
}

// Forgets the receiver too, or the next picker's choice would go to someone who no longer expects
// it.
void FriendListUI::cancelPick() {
    friendNameCallBack = nullptr;
    setClosedEvent();
}

// ---- Nearby players ----

void FriendListUI::markTab(int tab) const {
    const ChildMenuUI* const window = ChildMenuUI::getInstance();
    // The tabs are marked only if the window holds this very panel; a picker elsewhere must not
    // change them.
    if (window && window->holds(this)) window->markTab(tab);
}

void FriendListUI::openNearPlayerList() {
    // A second tap while the nearby view is open does nothing, and if the view can't be made the
    // list stays visible.
    if (nearby_ || !(nearby_ = NearPlayer::node(this))) return;
    ui.hide();
    addChild(nearby_);
    markTab(ChildMenuUI::kNearbyTab);
}

void FriendListUI::backToHere() {
    nearby_ = nullptr;
    ui.show();
    // A panel opened for nearby players has no list to return to, so it becomes the friends list.
    // This must come before askForList, which sends nothing for kNearbyList.
    if (listKind_ == kNearbyList) {
        listKind_ = kFriendList;
        showKind();
    }
    markTab(listKind_ == kBlackList ? ChildMenuUI::kBlacklistTab : ChildMenuUI::kFriendsTab);
    askForList();
}
