/*
 * Runs the item detail window against a server played by the tests. A factory makes the window and
 * sends its request, reply hands the answer to the listeners, and open shows the window and waits
 * until it takes taps. Actions then start through tap, doFunction or getInputNum, and expectSent
 * compares the bytes of what goes out. Some actions ask first; answer presses a button of that
 * dialog. Most tests follow this order, as a window reacts differently before it is shown or
 * described.
 */
#include "Classes/items/detail/item_detail.h"

#include "Classes/items/detail/detail_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/listeners_by_code.h"
#include "Classes/net/records/shop/published_order_response.h"
#include "Classes/ui/helper/running.h"
#include "Classes/ui/popup/yq_pop_component.h"
#include "Classes/ui/popup/yq_pop_up_show.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "tests/classes/world/world_test.h"

namespace {

using namespace itemDetail;

class ItemDetailTest : public WorldTest {
  protected:
    ItemDetailTest() {
        // These values come back in the expected requests: slot 2, unit id 5 and template id 300.
        item_->slot = 2;
        item_->unitId = 5;
        item_->tempId = 300;
        item_->count = 1;
        item_->quality = 3;
        item_->name = "Peach";
    }

    // A result other than 0 stands for a refusal by the server.
    static void reply(u16 code, const std::string& wire = "", u8 result = 0) {
        KXSenderHandler::checkPackages(receivedPackage(code, result, WireText(wire).bytes).get());
    }
    static void describeItem(u16 code) {
        // Describes the same item as item_, with unit id 5 and template id 300. One body serves
        // all the codes that bring a description.
        reply(code,
              "8=5 4=300 2=14 s=Peach s=Sweet 4=1 1=1 s 4=0 4=0 1=0 4=50 4=4 1=0 4=0 4=0 2=0 s 1=0 1=2 2=0 1=1 4=0");
    }
    /// Shows it, and forgets what it has asked.
    ItemDetail& open(ItemDetail* detail, u16 describedBy = 0) {
        // Holds a reference, so that a test can still look at the window after it has closed.
        detail_ = detail;
        showPanel(detail);
        if (describedBy) describeItem(describedBy);
        // Taps are ignored while the window is opening, so this has to last until they count.
        run(0.6f);
        takeRequests();
        return *detail;
    }
    static void tap(ItemDetail& detail, const char* name) {
        detail.onTouchInUE(name, detail.widgets()[name].as<UIBaseComponent>());
    }
    void answer(const char* button) {
        // The dialog appears with a delay, and its buttons too need a moment.
        run(0.6f);
        for (const auto& child : GameScene::getInstance()->getPopUpNode()->getChildren())
            if (auto* const dialog = dynamic_cast<YQPopComponent*>(child.get()))
                return dialog->getSurfaceNode()->getTouchListener()->onTouchInUE(
                    button, Widget(dialog->getSurfaceNode())[button].as<UIBaseComponent>());
        // Reached only if no dialog was found. The test is marked as failed but runs on.
        ADD_FAILURE() << "nothing was asked";
    }
    /// The requests since the last call: each code, and its body in the words of WireText.
    static void expectSent(u16 code, const std::string& wire) {
        // Takes away everything that is waiting, also requests with other codes, so two requests
        // of one step cannot be checked by two calls.
        const auto sent = SocketController::takeWaitingPackages();
        const auto found = std::find_if(sent.begin(), sent.end(), [=](auto& one) { return one->getType() == code; });
        // Leaves this helper only; the calling test goes on.
        ASSERT_NE(found, sent.end()) << std::hex << code;
        const NetDataCache& bytes = *(*found)->getMemNode();
        // The body starts behind the 12 bytes of the head.
        constexpr std::size_t kHead = 12;
        EXPECT_EQ(std::string(bytes.getHead() + kHead, bytes.getUsedSize() - kHead), WireText(wire).bytes)
            << std::hex << code;
    }
    void close() {
        running::panels()->closeAllMenu();
        // The own reference has to go as well, or the window and its listeners would outlive the
        // closing.
        detail_ = nullptr;
        run(0.5f);
    }
    [[nodiscard]] PropItemDisplay* item() const { return item_.get(); }

    // Declared before detail_ and therefore destroyed after it.
    engine::Ref<PropItemDisplay> item_ = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
    engine::Ref<ItemDetail> detail_;
};

TEST_F(ItemDetailTest, EachFactoryHearsTheReplyToItsRequest) {
    using D = ItemDetail;
    const struct {
        // Made inside the loop, one at a time, because a factory sends its request at once.
        std::function<D*()> make;
        const char* request;
        u16 reply;
    } kCases[] = {
        {[] { return D::itemListNode(-103, 1, 0); }, "2524 ", 0x2525},
        {[] { return D::itemListNode(-102, 1, 0); }, "D077 ", 0x43D6},
        {[] { return D::itemListNode(-101, 1, 0); }, "1F1C ", 0x1F1D},
        {[] { return D::itemListNode(-99, 1, 0); }, "1F12 ", 0x1F13},
        {[] { return D::itemListNode(-2, 1, 0); }, "4010 ", 0x4011},
        {[] { return D::chatNodeByUnitId(1, 5); }, "800A ", 0x440A},
        {[] { return D::chatNodeByTempId(1); }, "2B50 ", 0x2B51},
        {[] { return D::otherPlayerNode(1, 5, 0, 0, 0); }, "220E ", 0x220F},
        {[] { return D::otherPlayerNode(1, 5, 1, 0, 0); }, "2B2A ", 0x2B2B},
        {[] { return D::mailItemNode(1, 5, 0); }, "2B18 ", 0x2B19},
        {[] { return D::missionRewardNode(1, nullptr, nullptr, 0); }, "2B1C ", 0x2B1D},
        {[] { return D::autoFightNode(1); }, "5914 ", 0x5915},
        {[] { return D::fashionCompNode(1, 1, 0, 7, 1); }, "5F16 ", 0x5F17},
        {[] { return D::ObtainNode(5, true, 2, true); }, "6812 ", 0x6813},
        {[] { return D::ucNode(1); }, "4318 ", 0x4319},
        {[] { return D::ceNode(1); }, "5F04 ", 0x5F05},
        {[] { return D::firstRechargeNode(1); }, "7605 ", 0x7606},
        {[] { return D::ActiveItemInfoNode(1); }, "5409 ", 0x540A},
        {[] { return D::rouletteItemNode(1); }, "6D04 ", 0x6D05},
        {[] { return D::RewardItemInfoNode(1, 1); }, "5306 ", 0x5307},
        {[] { return D::HuoDongItemInfoNode(1, 1); }, "3C09 ", 0x3C0A},
        {[this] { return D::depotAndSaleNode(1, item(), kFromDepot); }, "2907 ", 0x2908},
        {[this] { return D::marketNode(1, item(), kFromOrderBag, nullptr); }, "400E ", 0x400F},
        {[this] { return D::compareNode(item(), kFromBag, false, true, 1); }, "2808 ", 0x2809},
        {[this] { return D::compareNode(item(), kFromBag, true, true, 1); }, "6807 ", 0x6808},
    };
    // Counted before the first window: whatever a factory registers has to be gone when its window
    // has closed.
    const std::size_t listeners = countPackageListeners();
    for (const auto& c : kCases) {
        takeRequests();
        D* const detail = c.make();
        EXPECT_EQ(takeRequests(), c.request);
        // The code of the reply is often, but not always, the one after the request. The scroll
        // area shows that the window took this reply for its own.
        EXPECT_TRUE(open(detail, c.reply).widgets()["gundongqu"]) << c.request;
        close();
    }
    EXPECT_EQ(countPackageListeners(), listeners);
}

// Counts the node itself and everything below it.
std::size_t nodesFrom(const engine::Node& node) {
    std::size_t count = 1;
    for (const auto& child : node.getChildren()) count += nodesFrom(*child);
    return count;
}

TEST_F(ItemDetailTest, OpeningItAgainAndAgainLeavesNothingBehind) {
    const auto afterRounds = [this](int rounds) {
        while (rounds-- > 0) {
            showPanel(ItemDetail::compareNode(item(), kFromBag, true, false, 1));
            describeItem(0x250A);
            // Much shorter than in open, so the window is closed while it is still opening.
            run(0.05f);
            ItemDetail::getInstance()->setClosed(true);
            run(0.1f);
        }
        return std::pair(nodesFrom(*GameScene::getInstance()), countPackageListeners());
    };
    // The first round may create things that stay for good, so it sets the measure; 200 more must
    // add nothing to it.
    const auto atFirst = afterRounds(1);
    EXPECT_EQ(afterRounds(200), atFirst);
}

TEST_F(ItemDetailTest, TheSharedOneStaysAsItIsAndAsksItsOwnPackAgain) {
    ItemDetail& detail = open(ItemDetail::roleBagAndEquipNodeWithCache(item(), kFromPicker, true, true, 1), 0x6808);
    // An open shared window is handed back as it is, without a new request, although the arguments
    // differ.
    EXPECT_EQ(ItemDetail::compareNode(item(), kFromBag, true, false, 1), &detail);
    EXPECT_EQ(takeRequests(), "");
    (void)ItemDetail::detailNode(item(), kFromBag);
    run(0.2f);
    EXPECT_EQ(ItemDetail::getInstance(), &detail);
    // The request has to carry the slot of the moment, 9, and use the code that goes with the way
    // the window was first opened.
    item_->slot = 9;
    detail.reset(item());
    expectSent(0x6807, "2=9 8=5");
    detail.setClosedEvent();  // on its way out it is of no more use
    EXPECT_NE(ItemDetail::compareNode(item(), kFromBag, true, false, 1), &detail);
}

TEST_F(ItemDetailTest, NeitherAnEarlyTapNorASecondOneBuys) {
    ItemDetail* const detail = ItemDetail::itemListNode(ItemDetail::kOnSale, 77, 0);
    detail->setAuctionOffer({.item = item_, .id = 77, .price = 900});
    // The description has come, but the window has not been shown yet, so the tap below must not
    // buy.
    describeItem(0x4011);
    takeRequests();
    tap(*detail, "goumai");
    EXPECT_EQ(takeRequests(), "");
    EXPECT_EQ(open(detail).widgets()["jiage"].text(), "900");
    tap(*detail, "goumai");
    expectSent(0x4006, "8=77 2=1");
    // The first purchase has not been answered yet, so a second tap sends nothing.
    tap(*detail, "goumai");
    EXPECT_EQ(takeRequests(), "");
}

TEST_F(ItemDetailTest, AHiddenOneLastsAsLongAsItsAction) {
    // Putting on needs nothing more from the window, so it closes at once.
    open(ItemDetail::detailNode(item(), kFromBag)).doFunction(kPutOn);
    EXPECT_TRUE(detail_->getClosed());
    close();
    // Selling asks first. The hidden window has to live until the dialog is answered, as the
    // answer comes back to it; two seconds without one change nothing.
    open(ItemDetail::detailNode(item(), kFromNpcSale)).doFunction(kSell);
    run(2);
    EXPECT_FALSE(detail_->getClosed());
    answer("but2");
    run(2);
    EXPECT_TRUE(detail_->getClosed());
}

TEST_F(ItemDetailTest, APlainChildLeavesItsParentWhenRefused) {
    detail_ = ItemDetail::compareAwardNode(1, 5);
    // Put straight into the scene and not opened as a panel, so on a refusal it has to remove
    // itself from its parent.
    GameScene::getInstance()->put(detail_.get(), kWorldLayer);
    reply(0x250A, "s=Gone", 1);
    run(0.5f);
    EXPECT_FALSE(detail_->getParent());
}

TEST_F(ItemDetailTest, RepliesThatItNeverAskedForDoNoHarm) {
    // There is no item, so neither the replies nor the actions below may rely on one.
    open(ItemDetail::detailNode(nullptr, kFromBag));
    for (const int code : {0x2521, 0x5F0D, 0x404C, 0x400F, 0x251F}) reply(static_cast<u16>(code), "1=0");
    for (int action = -1; action <= 51; ++action) detail_->doFunction(action);
    EXPECT_TRUE(detail_->getClosed());
}

TEST_F(ItemDetailTest, EachReplyThatAnActionMayGetEndsItsWait) {
    const struct {
        int action;
        const char* request;
        u16 reply;
    } kCases[] = {{kUse, "2A00 ", 0x2A01},
                  {kUse, "2A00 ", 0x2A09},
                  {kWearOrTakeOff, "2802 ", 0x2803},
                  {kWearOrTakeOff, "2802 ", 0x2814},
                  {kWearOrTakeOff, "2802 ", 0x6806}};
    ItemDetail& detail = open(ItemDetail::roleBagAndEquipNode(item(), kFromBag, true, false), 0x250A);
    for (const auto& c : kCases) {
        detail.doFunction(c.action);
        // Still waiting for the first reply, so this one must send nothing.
        detail.doFunction(c.action);
        EXPECT_EQ(takeRequests(), c.request) << std::hex << c.reply;
        // A refusal leaves the window open and ends the wait. Without that the next case would
        // find no request.
        reply(c.reply, "s=No", 1);
    }
}

TEST_F(ItemDetailTest, AShopQuotesBeforeItSells) {
    ItemDetail& detail = open(ItemDetail::shoppingNode(300, 12, 3), 0x4E05);
    // The count 4 goes out with the shop's entry 12, first as a question for the price. The
    // purchase after the confirmation repeats the same body under another code.
    detail.getInputNum(4, kBuyFromShop);
    expectSent(0x4E12, "2=12 2=4");
    reply(0x4E13, "s=Really?");
    answer("but1");
    expectSent(0x4E06, "2=12 2=4");
    reply(0x4E07, "s=Bought");
    EXPECT_TRUE(detail.getClosed());
}

TEST_F(ItemDetailTest, TheContextSaysWhatACountIsFor) {
    // getInputNum is the same call in all four parts; the context decides on the request. Buying
    // names the template id 300, selling the unit id 5.
    open(ItemDetail::tradeNode(8, item(), 0, kFromNpcShop, 0), 0x260C).getInputNum(3, kBuyFromNpc);
    expectSent(0x2602, "8=8 8=300 2=3");
    close();
    open(ItemDetail::depotAndSaleNode(8, item(), kFromNpcSale), 0x250A).getInputNum(3, kSell);
    expectSent(0x2604, "8=8 8=5 2=3");
    close();
    open(ItemDetail::depotAndSaleNode(8, item(), kFromDepot), 0x2908).getInputNum(3, kDiscard);
    // Throwing away is confirmed first, and the request then names the slot 2 as well as the unit
    // id.
    answer("but1");
    expectSent(0x2905, "8=8 2=2 8=5 2=3");
    close();
    // The order is passed by pointer and has to outlive its window. Its id 44 appears in the
    // request.
    const OrderFormItem order{.id = 44, .item = item_};
    open(ItemDetail::supplyNode(8, 9, 300, &order, kFromOrder), 0x400F).getInputNum(3, kCountForOrder);
    expectSent(0x401C, "8=8 1=1 8=44 4=0 4=3");
}

TEST_F(ItemDetailTest, ASupplyIsQuotedAndThenDelivered) {
    ItemDetail& detail = open(ItemDetail::supplyNode(8, 9, 300, kFromSupply), 0x400F);
    detail.getInputNum(6, kCountForSupply);
    expectSent(0x401C, "8=8 1=2 8=8 4=300 4=6");
    // The quote makes the window ask for the description again, which has to arrive before the
    // delivery.
    reply(0xD043, "4=120");
    expectSent(0x400E, "4=300 1=2");
    describeItem(0x400F);
    detail.doFunction(kSupply);
    // The count 6 was kept from the quote. The two requests differ in one byte, 2 for asking and 3
    // for delivering.
    expectSent(0x401C, "8=8 1=3 8=8 4=300 4=6");
}

TEST_F(ItemDetailTest, AConfirmedGemComesOut) {
    ItemDetail& detail = open(ItemDetail::holeNode(300, 19, 1, 66, 2), 0x580D);
    detail.doFunction(kAskGemFee);
    // The last three arguments of holeNode return here; asking for the fee and taking the gem out
    // use the same body.
    expectSent(0x580E, "1=1 8=66 1=2");
    reply(0x580F, "4=0 4=15");
    answer("but1");
    expectSent(0x5808, "1=1 8=66 1=2");
    reply(0x5809);
    EXPECT_TRUE(detail.getClosed());
}

TEST_F(ItemDetailTest, AMeditationStoneSendsTheHeroToThePlace) {
    item_->itemType = 4;
    store().setLowSynchro(true);
    store().sitAreaFlag = true;
    // The place lies six tiles to the right, so the hero has to walk before he can begin.
    store().sitAreaTileX = kHomeX + 6;
    store().sitAreaTileY = kHomeY;
    store().sitAreaRadius = 32;
    open(ItemDetail::roleBagAndEquipNode(item(), kFromBag, true, false), 0x250A).doFunction(kUse);
    // Drops what the use itself has sent, so the request below must come during the walk or at its
    // end.
    takeRequests();
    run(3);
    EXPECT_NE(takeRequests().find("4601"), std::string::npos);
}

}  // namespace
