/*
 * Shows nearby players under three filter tabs and lets the player tick several to befriend at
 * once. Each reload drops the ticks and asks for the chosen filter; the reply is given distances,
 * sorted and shown page by page. Ticks are kept by role id, apart from the rows, so they outlast
 * turning a page but not a new list. Leaving removes the view and tells the host to show its own
 * list again.
 */
#include "Classes/social/friends/near_player.h"

#include <algorithm>
#include <tuple>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/player_name.h"
#include "Classes/net/records/social/social_codes.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/social/friends/friend_list_ui.h"
#include "Classes/social/function_menu.h"
#include "Classes/store/user_data.h"

namespace {

const PanelLayout kNearbyLayout{"pelk_shejiao/ui_fujinwanjia.gui.xml", {"flist", "nrk", "btn1", "btn2"}};

enum NearbyReply : u16 { kNearbyPlayers = 0x220B, kManyBefriended = 0x2219 };

constexpr TextId kFriendRequestsSent{1, 2048};
constexpr TextId kInUnderCity{1, 2052};
constexpr std::size_t kNearbyPerPage = 10;
constexpr s32 kKindOfFilter[] = {2, 0, 1};

}  // namespace

void NearInfo::read(NetDataPackage* package) {
    // The fields are read in exactly this order, which has to match the order in the package.
    readFields(package, unitId, roleId, gender, level, name, age, longitude, latitude, nation);
}

// The keys compare from left to right, and false comes before true. For own nation 2, a player of
// nation 2 at 500 m gets (false, false, 500), one of nation 2 without a distance (false, true, 0),
// and one of nation 1 at 10 m (true, false, 10), so they stand in that order. Equal keys keep the
// order they came in.
void sortNearPlayers(std::vector<NearInfo>& players, u8 ownNation) {
    std::ranges::stable_sort(players, {}, [ownNation](const NearInfo& player) {
        return std::tuple(player.nation != ownNation, !player.distance, player.distance.value_or(0));
    });
}

bool NearPlayer::init() {
    if (!openList(kNearbyLayout)) return false;
    showHero();
    ui["flist"].hide();
    ui.makeTabs({"b1", "b2", "b3"});
    pages_.attach(ui["nrk"], [this](int page) { showPage(page); });
    onTap({{"b#", &NearPlayer::chooseFilter}, {"btn1", &NearPlayer::addFriendList}, {"btn2", &NearPlayer::leave}});
    const auto onManyBefriended = [this] {
        warn(kFriendRequestsSent);
        reload();
    };
    const auto onListed = [this](NetDataPackage* reply) {
        if (reply->getResult() == 0) reload();
    };
    onReply({{kNearbyPlayers, &NearPlayer::onList},
             {kManyBefriended, onManyBefriended, &NearPlayer::reload},
             {kPlayerListed, onListed}});
    request(
        kNearbyPlayers, [this] { reload(); }, [this] { markNoFilter(); });
    return true;
}

void NearPlayer::chooseFilter(int tab) {
    // Tabs count from 1 and index kKindOfFilter at tab - 1, so a number outside 1 to 3 must not
    // get through.
    if (tab < 1 || tab > std::ssize(kKindOfFilter)) return;
    filterTab_ = tab;
    // The old filter's players go at once, so that they don't stand under the new tab while its
    // list is awaited.
    entries_.clear();
    pages_.fetch(1);
    requests.requestTab(
        kNearbyPlayers, [this] { reload(); }, [this] { markNoFilter(); });
}

/// No list has come: each tab can be tapped again.
void NearPlayer::markNoFilter() {
    for (int tab = 1; tab <= std::ssize(kKindOfFilter); ++tab) ui.at("b", tab).check(false);
}

// Ticked players may be missing from the new list, so the selection is emptied and its button
// hidden before asking. Tab 1 asks for kind 2, tab 2 for kind 0 and tab 3 for kind 1.
void NearPlayer::reload() {
    selectedRoleIds_.clear();
    setDeleteButton();
    KXSenderHandler::getNearInfo(kKindOfFilter[filterTab_ - 1]);
}

void NearPlayer::onList(NetDataPackage* reply) {
    readList<u16>(reply, entries_);
    if (isNoList(reply)) {
        // While another request for the list is still waiting, the tabs are left alone.
        if (entries_.empty() && !requests.isWaiting(kNearbyPlayers)) markNoFilter();
        return;
    }
    // The distances have to be set before sorting, which uses them as a key.
    for (NearInfo& player : entries_) player.distance = distanceFromHero(player.longitude, player.latitude);
    sortNearPlayers(entries_, store().nation);
    ui.at("b", filterTab_).check();
    pages_.fetch(1);
}

void NearPlayer::showPage(int page) {
    pages_.show(page, pagesFor(entries_.size(), kNearbyPerPage), ui["flist"],
                entriesOfPage(entries_, page - 1, kNearbyPerPage), std::bind_front(&NearPlayer::fillRow, this));
}

// The record has no map or line, so the hero's own are shown for each player.
void NearPlayer::fillRow(Widget row, const NearInfo& player) {
    showPlayer(row, player.name, player.level, player.age, player.gender);
    row["3"].setText(store().mapName);
    row["4"].setText(store().isInDungeon() ? kInUnderCity.str() : store().lineName);
    row["7"].setText(distanceText(player.distance));
    row["zhongzu"].hide();
    // showPlayer has just hidden the checkbox, so it is shown after that call. Its tick is
    // restored from selectedRoleIds_, since the row may have been filled for another page.
    const Widget box = row["checkbox0"].show();
    box.check(std::ranges::count(selectedRoleIds_, static_cast<s32>(player.roleId)) > 0);
    box.onTap([this, box, roleId = player.roleId] {
        if (box.isChecked())
            addRoleId(roleId);
        else
            removeRoleId(roleId);
        setDeleteButton();
    });
    onChosen(row, [this, roleId = player.roleId, name = player.name] { createMenuTop(roleId, name); });
}

void NearPlayer::addRoleId(u32 roleId) {
    removeRoleId(roleId);  // each only once
    selectedRoleIds_.push_back(static_cast<s32>(roleId));
}

void NearPlayer::removeRoleId(u32 roleId) { selectedRoleIds_.remove(static_cast<s32>(roleId)); }

void NearPlayer::addFriendList() {
    // Hidden while the request runs, so that the same players aren't sent twice; setDeleteButton
    // brings it back if some are still ticked.
    ui["btn1"].hide();
    request(
        kManyBefriended, [this] { KXSenderHandler::addFriendList(selectedRoleIds_); }, [this] { setDeleteButton(); });
}

void NearPlayer::createMenuTop(u32 roleId, const std::string& name) {
    using enum FunctionMenu::Function;
    setControllerMenuManage(host_->getControllerMenuManage());
    showAbove(FunctionMenu::ofPlayer(FunctionMenu::kOfStrangers,
                                     {kChat, kLookAt, kInvite, kBefriend, kWriteMail, kBlacklist}, roleId, name,
                                     touchPoint));
}

void NearPlayer::leave() {
    setVisible(false);
    safeRemoveFromParent(/*cleanup=*/true);
    host_->backToHere();
}
