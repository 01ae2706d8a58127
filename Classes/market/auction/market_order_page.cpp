/*
 * Shows the player's purchase orders in one scrolling list, which holds either the running orders
 * or the past ones. A tap or a chosen tab leads to fetch(), which sends a request; the reply is
 * read by onOrders() or onHistory(), and these switch the mode and fill the rows. Publishing and
 * cancelling are answered with an order list as well, so those replies also run through
 * onOrders(), while collecting is followed by a new fetch. orderHistoryMode_ names the list on
 * screen, not the one last asked for.
 */
#include "Classes/market/auction/market_order_page.h"

#include <algorithm>

#include "Classes/items/item_slots.h"
#include "Classes/market/auction/market_order_tip.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/ui/kit/common_texts.h"
#include "Classes/ui/kit/controls.h"
#include "Classes/ui/kit/rows.h"
#include "Classes/world/red_points.h"

namespace {

constexpr TextId kOrderHours{4, 41};
constexpr TextId kOrderMinutes{4, 42};
constexpr Grid kOrderGrid{.columns = 2};

// From one hour on the seconds are dropped: 3725 gives 1 hour and 2 minutes, while 125 gives 2
// minutes and 5 seconds. Minutes are written even when they are 0.
Text orderTimeText(int seconds) {
    const Text minutes = Text(std::to_string(seconds % 3600 / 60)) + kOrderMinutes;
    if (seconds >= 3600) return Text(std::to_string(seconds / 3600)) + kOrderHours + minutes;
    return minutes + Text(std::to_string(seconds % 60)) + kSecondsWord;
}

void showOrderedItem(Widget canvas, const OrderInfo& order) {
    showReward(canvas,
               {.iconId = static_cast<int>(order.iconId), .quality = order.quality, .detail = Reward::kNoDetail});
}

void showPastOrder(Widget row, const OrderInfo& order) {
    showOrderedItem(row["item_c"], order);
    row["item_name11"].setText(order.itemName);
    row["shougou_num"].setText(order.count);
    row["danjia_num"].setText(unitPriceText(order.totalPrice, order.count, /*roundLarge=*/true));
    // A state that is neither of these two leaves both marks hidden.
    row["sgchenggong"].show(order.state == OrderInfo::kSucceeded);
    row["yijieshu"].show(order.state == OrderInfo::kEnded);
}

}  // namespace

MarketOrderPage::MarketOrderPage(Widget ui, Requests& requests) : ui_(ui), requests_(requests) {
    for (const u16 code : {kOrdersReply, kOrderPublishedReply})
        requests.listen(code, std::bind_front(&MarketOrderPage::onOrders, this));
    const auto fetchAnew = [this](u8) { fetch(/*history=*/false); };  // it has ended by itself
    requests.listen(kOrderCancelledReply, std::bind_front(&MarketOrderPage::onOrders, this), fetchAnew);
    requests.listen(kOrderHistoryReply, std::bind_front(&MarketOrderPage::onHistory, this));
    const auto collected = [this](NetDataPackage* reply) {
        warnOf(reply);
        fetch(/*history=*/false);
    };
    // The fetch follows whatever the result was, so the rows show the server's present counts.
    requests.listen(kOrderCollectedReply, collected);
    ui.hideAll({"kuai_aa", "kuai_bb", "sg_tishi"});
    withoutPressEffect(ui["shougoubtn"]).onTap([this] { fetch(/*history=*/false); });
    withoutPressEffect(ui["jilubtn"]).onTap([this] { fetch(/*history=*/true); });
}

// The mode outlasts a change of tab, so coming back asks for the same list again.
void MarketOrderPage::showOrderCanvas() {
    RedPoints::funcRedClicked(kRedPoint);
    fetch(orderHistoryMode_);
}

void MarketOrderPage::fetch(bool history) {
    showMode(orderHistoryMode_);  // the toggles move with the list, once it is there
    if (history)
        requests_.request(kOrderHistoryReply, KXSenderHandler::getMarketOrderHistory);
    else
        requests_.request(kOrdersReply, KXSenderHandler::getMarketOrderList);
}

void MarketOrderPage::showMode(bool history) {
    // This has to be compared before the mode is overwritten. A reply for the list already shown
    // keeps the player's scroll position; a change of list starts at the top.
    if (orderHistoryMode_ != history) ui_["gundong_bb"].scrollTo(0, 0);
    orderHistoryMode_ = history;
    ui_["shougoubtn"].check(!history);
    ui_["jilubtn"].check(history);
    ui_["txt_aa"].show(!history);
    ui_["txt_bb"].show(history);
}

void MarketOrderPage::onOrders(NetDataPackage* reply) {
    // The limit stands in front of the list, so it must be taken first or the list would be read
    // one byte too early.
    const std::size_t orderLimit = reply->popAnByte();
    std::vector<OrderInfo> orders;
    readList<u8>(reply, orders);
    if (!reply->failed()) refreshOrderList(orders, orderLimit);
}

void MarketOrderPage::refreshOrderList(const std::vector<OrderInfo>& orders, std::size_t orderLimit) {
    showMode(/*history=*/false);
    // With a limit of 5 and 3 orders there are 5 rows, of which the last 2 show the empty frame.
    // With a limit of 2 and 3 orders there are 3 rows, so no order is lost.
    const auto rows = makeRows(ui_["gundong_bb"], ui_["kuai_aa"], std::max(orderLimit, orders.size()), kOrderGrid);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i]["kuang_a"].show(i < orders.size());
        rows[i]["kuang_b"].show(i >= orders.size());
        if (i < orders.size()) showOrder(rows[i], orders[i]);
    }
    ui_["sg_tishi"].hide();
    ui_["fabu_num"].setText(kxStringFormat("{0%d}/{1%d}", orders.size(), orderLimit));
}

void MarketOrderPage::onHistory(NetDataPackage* reply) {
    std::vector<OrderInfo> orders;
    readList<u8>(reply, orders, [reply](OrderInfo& order) { order.readFromHistory(reply); });
    // Leaving before showMode() keeps the old list and its toggles together when the reply can't
    // be read.
    if (reply->failed()) return;
    showMode(/*history=*/true);
    // The entry that came last is shown first.
    std::ranges::reverse(orders);
    fillRows(ui_["gundong_bb"], ui_["kuai_bb"], orders, showPastOrder, kOrderGrid);
    ui_["sg_tishi"].show(orders.empty());
}

void MarketOrderPage::showOrder(Widget row, const OrderInfo& order) {
    // The callbacks below run long after this call, so they capture the id by value and not the
    // reference to the order.
    const u64 id = order.orderId;
    showOrderedItem(row["item_a"], order);
    row["item_name"].setText(order.itemName);
    row["num_1"].setText(order.collectCount);
    row["shougou_num"].setText(unitPriceText(order.totalPrice, order.count, /*roundLarge=*/true));
    row["jindu_num"].setText(kxStringFormat("{0%d}/{1%d}", order.doneCount, order.count));
    row["jindu_a"]
        .clearFrame()
        .clearAll()  // the layout's is only a sample
        .setProgress(order.doneCount, order.count, "pelkui/res/picture/jiaoyih/jdu2.png");
    row["shengyu_num"].countDown(
        CoolDown::told(order.timeLeft), [this, id] { cancelExpired(id); }, orderTimeText);
    row["quxiao"].onTap([order] { showPanel(MarketOrderTip::createWithType(MarketOrderTip::kCancel, order)); });
    row["lingqu"].onTap(
        [this, id] { requests_.request(kOrderCollectedReply, [id] { KXSenderHandler::getMarketOrderItem(id); }); });
}

void MarketOrderPage::cancelExpired(u64 orderId) {
    // A list that arrives after the request may still hold the expired order, and its countdown
    // would run out again. insert() reports false for a known id, which ends that circle after one
    // request per order.
    if (!cancelled_.insert(orderId).second) return;
    requests_.stopWaiting(kOrderCancelledReply);  // two may run out together
    requests_.request(kOrderCancelledReply, [orderId] { KXSenderHandler::cancelMarketOrder(orderId); });
}
