/*
 * Lists absent players five to a page and sends a recall for the ticked ones. Each time the panel
 * enters, it asks for the list; readCallBackList stores the units and the count, and
 * createShowList draws the current page. doCallBack matches rows to units by their place on that
 * page, so any change to units_ or currentPage_ must be followed by a redraw.
 */
#include "Classes/social/friends/call_friends_back.h"

#include <algorithm>

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/social/friends/player_rows.h"

namespace {

const PanelLayout kRecallLayout{"pelk_zhaohuan/ui_zhaohui.gui.xml", {"tiaomu0", "cishu", "zhaohui"}};

enum RecallReply : u16 { kAbsentFriends = 0xD031, kRecalled = 0xD033 };
constexpr int kRecallRows = 5;

}  // namespace

void CallFriendsBack_ListUnit::read(NetDataPackage* package) {
    readFields(package, roleId, name, shortNumber, text, number, iconId, longNumber);
}

bool CallFriendsBack::init() {
    if (!open(kRecallLayout)) return false;
    ui["root"].clip();
    onTap({{"huan", &CallFriendsBack::changeToNextPage},
           {"quanxuan", &CallFriendsBack::selectAll},
           {"zhaohui", &CallFriendsBack::doCallBack}});
    // doCallBack removes the recalled players before the server has answered. If the recall is
    // refused, asking for the list again fetches the server's state.
    onReply({{kAbsentFriends, &CallFriendsBack::readCallBackList},
             {kRecalled, &CallFriendsBack::onRecalled, &CallFriendsBack::askForList}});
    // With no units yet, this hides all five rows until the reply comes.
    createShowList();
    return true;
}

void CallFriendsBack::onEnter() {
    askForList();
    Panel::onEnter();
}

void CallFriendsBack::askForList() { request(kAbsentFriends, KXSenderHandler::requestGetCallFriendBackList); }

void CallFriendsBack::readCallBackList(NetDataPackage* reply) {
    readList<u32>(reply, units_);
    recallCount_ = reply->popU32();
    createShowList();
}

void CallFriendsBack::onRecalled(NetDataPackage* reply) { ui["cishu"].setText(recallCount_ = reply->popU32()); }

void CallFriendsBack::createShowList() {
    // The list may have shrunk since the last drawing: going from 11 units to 10 turns page index
    // 2 into 1. The outer max keeps the index at 0 when the list is empty.
    currentPage_ = std::max(0, std::min(currentPage_, pagesFor(units_.size(), kRecallRows) - 1));
    // place runs on into the second loop: two units on the page fill rows 0 and 1, and rows 2 to 4
    // are hidden.
    int place = 0;
    for (const CallFriendsBack_ListUnit& unit : entriesOfPage(units_, currentPage_, kRecallRows)) {
        const Widget row = ui.at("tiaomu", place++).show();
        row["txt1"].setText(unit.name);
        row["txt2"].setText(unit.shortNumber);
        row["txt3"].setText(unit.text);
        row["txt4"].setText(unit.longNumber);
        row["pic1"].setPicture(kxStringFormat("icons/{0%d}.png", unit.iconId));
        // Every redraw clears the ticks, so a selection does not survive a change of page.
        row["gou"].check(false);
    }
    while (place < kRecallRows) ui.at("tiaomu", place++).hide();
    ui["cishu"].setText(recallCount_);
}

void CallFriendsBack::changeToNextPage() {
    if (++currentPage_ >= pagesFor(units_.size(), kRecallRows)) currentPage_ = 0;
    createShowList();
}

void CallFriendsBack::selectAll() {
    // Hidden rows are ticked too, which has no effect because doCallBack looks only at rows that
    // have a unit.
    for (int place = 0; place < kRecallRows; ++place) ui.at("tiaomu", place)["gou"].check();
}

void CallFriendsBack::doCallBack() {
    std::vector<u32> ticked;
    int place = 0;
    for (const CallFriendsBack_ListUnit& unit : entriesOfPage(units_, currentPage_, kRecallRows))
        if (ui.at("tiaomu", place++)["gou"].isChecked()) ticked.push_back(unit.roleId);
    if (ticked.empty()) return;
    // At most five rows can be ticked, so the count fits into a u8.
    KXSenderHandler::requestCallFriendBack(static_cast<u8>(ticked.size()), ticked);
    std::erase_if(units_, [&](const auto& unit) { return std::ranges::count(ticked, unit.roleId) > 0; });
    createShowList();
}
