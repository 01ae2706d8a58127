// The frame in which a mall's goods arrive, with four areas of 60 beside one; and a frame of the loot auction with 20
// running rows beside 20 that have ended.

#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/auction/kx_team_auction.h"
#include "Classes/shop/auction/kx_team_auction_data.h"
#include "Classes/shop/mall/shopping.h"
#include "bench/classes/measured_game.h"
#include "engine/base/clock.h"

namespace {

void closeShopPanel(MenuController* panel) {
    panel->setClosed(true);
    for (int i = 0; i < 3; ++i) gameFrame();
}

template <class Write>
void tellMall(u16 code, Write write) {
    const auto package = NetDataPackage::packWithAutoSize();
    package->setType(code);
    write(package.get());
    KXSenderHandler::checkPackages(package.get());
}

void tellMallOfArea(u16 area) {
    tellMall(0x4E03, [area](NetDataPackage* package) {
        writeFields(package, area, std::string(), u16{60});
        for (u16 id = 1; id <= 60; ++id) {
            writeFields(package, id, std::string("Peach"), u8{2}, std::string(), u8{}, u32{}, u32{25}, u16{}, u16{14});
            for (int zeros = 0; zeros < 43; ++zeros) writeField(package, u8{});
        }
    });
}

double goodsArrive(std::initializer_list<u16> areas) {
    Shopping* const mall = Shopping::createShopping();
    showPanel(mall);
    for (int i = 0; i < 60; ++i) gameFrame();
    tellMall(0x4E01, [](NetDataPackage* package) {
        const std::string none;
        for (const u16 area : {u16{1}, u16{2}}) writeFields(package, u16{1}, area, none, none, none);
        writeField(package, none);
    });
    const double time = microsecondsOf([areas] {
        for (const u16 area : areas) tellMallOfArea(area);
        gameFrame();
    });
    closeShopPanel(mall);
    return time;
}

double auctionFrame(u32 duration) {
    KXTeamAuction* const panel = KXTeamAuction::create();
    showPanel(panel);
    AuctionItem item;
    item.itemId = 2;
    item.name = "River Sword";
    item.startTime = engine::clock::wallSeconds();
    item.duration = duration;
    item.bidders = {{1, "Rowan", kMoneyBid, 0, kUndecided}};
    for (item.uid = 1; item.uid <= 20; ++item.uid) KXTeamAuctionData::getInstance()->addAuctionData(item);
    for (int i = 0; i < 60; ++i) gameFrame();
    const double time = microsecondsOf([] {
        for (int i = 0; i < 200; ++i) gameFrame();
    });
    closeShopPanel(panel);
    return time / 200;
}

Figures measureShop() {
    goodsArrive({4});  // loads the pictures
    return {{"one_area_us", goodsArrive({4})},
            {"four_areas_us", goodsArrive({1, 2, 4, 5})},
            {"ended_rows_us", auctionFrame(0)},
            {"running_rows_us", auctionFrame(600)}};
}

const MeasuredGame<measureShop> kMeasuredShop("shop");

void BM_ShopFrames(benchmark::State& state) { kMeasuredShop.report(state); }
BENCHMARK(BM_ShopFrames)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
