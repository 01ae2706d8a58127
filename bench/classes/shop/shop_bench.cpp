// The frame in which a mall's goods arrive, with four areas of 60 beside one; and a frame of the loot auction with 20
// running rows beside 20 that have ended.

#include "Classes/net/kx_sender_handler.h"
#include "Classes/shop/auction/kx_team_auction.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/shop/mall/shopping.h"
#include "Classes/ui/kit/rows.h"
#include "bench/classes/measured_game.h"
#include "engine/base/clock.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

// Runs three more frames after closing, outside any measured time, before the next panel is
// opened.
void closeShopPanel(MenuController* panel) {
    panel->setClosed(true);
    gameFrames(3);
}

constexpr std::size_t kGoodsAnArea = 60;

// Lets the handler take the reply as if it had come from the server. The package is a temporary
// that lives until checkPackages has returned.
void tellMall(u16 code, const WireText& body) {
    KXSenderHandler::checkPackages(receivedPackage(code, 0, body.bytes).get());
}

// The number of goods goes in twice, as a field and as the count of the repeated group: area 4
// gives "2=4 s 2=60 60x( ... )".
WireText goodsOfArea(int area) {
    const std::string goods =
        "2 s=Peach 1=2 s 1 4 4=25 1 1=0 2=14 1=0 2 2=0 1=0 2=0 1=0 4=1 2 1=1 1=1 2=0 4 4=0 1=0 1=0 2=0 2=0 4=0 4=0";
    return WireText("2=" + std::to_string(area) + " s 2=" + std::to_string(kGoodsAnArea) + " " +
                    std::to_string(kGoodsAnArea) + "x( " + goods + " )");
}

/// Area 4 is that of the tab which is shown.
double goodsArrive(std::initializer_list<int> areas) {
    Shopping* const mall = Shopping::createShopping();
    showPanel(mall);
    gameFrames(60);
    tellMall(0x4E01, WireText("2=1 2=1 s s s 2=1 2=2 s s s s="));
    // The replies are written out before the clock starts, so that only their handling and the one
    // frame after them are measured.
    std::vector<WireText> replies;
    for (const int area : areas) replies.push_back(goodsOfArea(area));
    const double time = microsecondsOf([&] {
        for (const WireText& reply : replies) tellMall(0x4E03, reply);
        gameFrame();
    });
    // Guards against measuring a mall that shows nothing. Only the goods of area 4 can be counted
    // here, so each list of areas must contain 4.
    require(rowsOf(mall->widgets()[kMallTabs[kDressTab].pane]).size() == kGoodsAnArea, "the goods are shown");
    closeShopPanel(mall);
    return time;
}

// Each row starts now, so the duration alone decides whether it is running: 600 leaves it time,
// while 0 makes its end equal its start.
double auctionFrame(u32 duration) {
    KXTeamAuction* const panel = KXTeamAuction::create();
    showPanel(panel);
    AuctionItem item;
    item.itemId = 2;
    item.name = "River Sword";
    item.startTime = engine::clock::wallSeconds();
    item.duration = duration;
    item.bidders = {{1, "Rowan", kMoneyBid, 0, kUndecided}};
    // The uid is itself the loop counter, so the 20 rows differ in nothing else.
    for (item.uid = 1; item.uid <= 20; ++item.uid) KXTeamAuctionData::getInstance()->addAuctionData(item);
    gameFrames(60);
    const double time = meanMicroseconds(200, gameFrame);
    closeShopPanel(panel);
    return time;
}

Figures measureShop() {
    Figures figures;
    // Four replies bring 240 goods and one brings 60, yet both runs end with the same 60 rows on
    // the screen.
    compare(
        5,
        [] {
            return goodsArrive({1, 2, 4, 5});
        },
        [] { return goodsArrive({4}); })
        .addTo(figures, "four_areas");
    compare(
        5, [] { return auctionFrame(600); }, [] { return auctionFrame(0); })
        .addTo(figures, "running_rows");
    return figures;
}

const MeasuredGame kMeasuredShop("shopFrames", measureShop);

}  // namespace
