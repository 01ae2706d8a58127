/*
 * Sends server packets, written as text, to the game and checks what the bag, the hero, the
 * balances, the tips and the open panels make of them. The fixture starts with an empty bag, and
 * its helpers build item records, lists and whole bags on top of each other. Packets that concern
 * panels go through both receivers, the others to the world alone. Much of the checking is about
 * input that must leave things as they were: cut packets, refusals and numbers out of range. The
 * last two tests read single records without a world.
 */
#include "Classes/hud/main_ui.h"
#include "Classes/items/character/role_bag.h"
#include "Classes/items/item_fast.h"
#include "Classes/items/item_show.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/net/records/character/personal_attribute_response.h"
#include "Classes/net/records/items/item_drop_src.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/store/pack.h"
#include "Classes/ui/helper/running.h"
#include "tests/classes/shown_texts.h"
#include "tests/classes/world/world_test.h"

namespace {

/// The hero with a bag of 20 open cells out of 40.
class PackMessagesTest : public WorldTest {
  protected:
    // One item as the tests describe it. The defaults let a test give just a slot and an id where
    // the rest does not matter.
    struct Thing {
        u64 slot;
        u64 id;
        u64 type = kConsumableItem;
        u64 count = 1;
        u64 score = 0;
        u64 part = 0;
        std::string name = "Ore";
    };

    // The requests are taken once the bag has arrived, so that a test sees only those it causes
    // itself.
    PackMessagesTest() {
        bring(0x2501, wholeBag({}));
        takeRequests();
    }

    // Fields are read by position, so their order and widths must match the reader: one field too
    // many or too few shifts everything behind it. The slot and count take two bytes, the id
    // eight, the score four, the type and part one each.
    static std::string record(const Thing& thing) {
        return word(2, thing.slot) + "4=7 " + word(8, thing.id) + word(2, thing.count) + "s=" + thing.name + " " +
               word(1, thing.type) + "1=0 " + word(1, thing.part) + "1=2 2=1 2 2 4 4=0 2 4=5 2=0 1 4 1 1 " +
               word(4, thing.score) + "s 1=0 1 2 1=0 1 4 1 1=0 ";
    }
    // The two-byte count in front must equal the number of records; a notice that promises more
    // than it holds is a cut one.
    static std::string list(const std::vector<Thing>& things) {
        std::string wire = word(2, things.size());
        for (const Thing& thing : things) wire += record(thing);
        return wire;
    }
    static std::string wholeBag(const std::vector<Thing>& things) { return "2=40 2=20 " + list(things) + "4=0"; }
    /// To the world and then to the panels, as the scene does it.
    static void bring(u16 code, const std::string& wire) {
        tell(code, wire);
        // The panels get a package of their own, built from the same text, and so start at its
        // first field.
        KXSenderHandler::checkPackages(receivedPackage(code, 0, WireText(wire).bytes).get());
    }
    static void change(PackChange how, const std::vector<Thing>& things) {
        bring(0x2504, word(1, static_cast<u64>(how)) + "1=1 " + list(things) + "2");
    }
    static Pack& bag() { return *store().getPacksack(); }
    static RoleBag* openBag() {
        RoleBag* const panel = RoleBag::node(running::panels(), Packsack::kOwnBag);
        showPanel(panel);
        return panel;
    }
    // Runs half a second so that waiting tips come up, then joins all texts of the main UI without
    // separators. Callers therefore search for a part of the result instead of comparing the
    // whole.
    std::string tips() {
        run(0.5f);
        std::string all;
        for (const std::string& text : shownTexts(MainUI::getInstance())) all += text;
        return all;
    }
};

TEST_F(PackMessagesTest, GainsAreToldWithTheirNamesAsTheyStand) {
    change(kItemAdded, {{0, 1, kConsumableItem, 5, 0, 0, "<Ore&Co"}, {1, 2, kEquipmentItem, 1, 0, 3, "Cap"}});
    EXPECT_EQ(takeRequests(), "2823 2823 ");
    // Slot 0 goes from 5 to 8, which is told as a gain of 3. In slot 1 another id takes the place,
    // so the Hat counts as wholly new.
    change(kItemReplaced, {{0, 1, kConsumableItem, 8, 0, 0, "<Ore&Co"}, {1, 3, kEquipmentItem, 1, 0, 3, "Hat"}});
    // Neither of these is a gain to tell: slot 0 falls from 8 to 2, and slot 2 held nothing that
    // could be replaced.
    change(kItemReplaced, {{0, 1, kConsumableItem, 2, 0, 0, "Less"}, {2, 4, kConsumableItem, 1, 0, 0, "After"}});
    const std::string told = tips();
    for (const char* const gain : {"<Ore&Co x3", "Hat x1"}) EXPECT_NE(told.find(gain), std::string::npos) << told;
    for (const char* const none : {"Less", "After"}) EXPECT_EQ(told.find(none), std::string::npos) << told;
}

TEST_F(PackMessagesTest, ACutNoticeChangesNothing) {
    // Nine things are announced, but one whole record and the start of a second follow. Even the
    // whole one must not reach the bag.
    tell(0x2504, "1=0 1=0 2=9 " + record({3, 1}) + "2=4 4");
    EXPECT_EQ(bag().getUsedSize(), 0);
}

TEST_F(PackMessagesTest, TheBestPieceOfAPartWaitsForItsOfferBeforeTheChests) {
    // Items 11 and 12 share part 3, and 11 wins with 900 against 800. Item 13 is alone in part 1,
    // and the material is no candidate. The queue is thus 13, 11 and then the chest, though the
    // chest came first.
    change(kItemAdded, {{0, 900, kChestItem},
                        {1, 11, kEquipmentItem, 1, 900, 3},
                        {2, 12, kEquipmentItem, 1, 800, 3},
                        {3, 13, kEquipmentItem, 1, 5, 1},
                        {4, 14, kMaterialItem}});
    std::vector<u64> queued;
    for (const auto& [key, candidate] : store().fastEquipMap) queued.push_back(candidate.unitId);
    EXPECT_EQ(queued, (std::vector<u64>{13, 11, 900}));
}

TEST_F(PackMessagesTest, AQuestionAboutAnItemIsNoChest) {
    openBag();
    constexpr u8 kAsksBack = 2;
    tell(0x2A01, "4 2 s 8=29 8=1 s=Really?", kAsksBack);  // where a chest would have its kind, an id begins
    EXPECT_EQ(store().chestTipCount, 0u);
    tell(0x2A01, "4 2 s 1=29 2=1 s=Ore 2=3 4=9 4=0 4=0");
    EXPECT_EQ(store().chestTipCount, 2u);
}

TEST_F(PackMessagesTest, AnOpenGridFollowsANewListOfTheBag) {
    // The grid is fetched before the new list comes, so it must follow the bag by itself: slot 2
    // comes from the list, slot 5 from the change after it.
    const Packsack& grid = *openBag()->getPacksack();
    bring(0x2501, wholeBag({{2, 1}}));
    change(kItemAdded, {{5, 2}});
    EXPECT_FALSE(grid.getItemShow(2)->itemEmpty());
    EXPECT_FALSE(grid.getItemShow(5)->itemEmpty());
}

TEST_F(PackMessagesTest, CellsOpenOnceWhoeverHearsOfIt) {
    // Two cells open while no panel is there, then three with one listening, then one more: 20
    // becomes 22, 25 and 26. If world and panel both added the cells, the second step would
    // already end at 28.
    bring(0x250E, "1=2 1=0");
    RoleBag* const panel = openBag();
    run(1);
    panel->onTouchInUE("shizhuangqiehuan", nullptr);
    bring(0x250E, "1=3 1=0");
    EXPECT_EQ(bag().getPackSize(), 25);
    // Cells count from zero, so with 25 open the last open one is 24 and the first locked one 25.
    EXPECT_FALSE(panel->getPacksack()->getItemShow(24)->getIsLock());
    EXPECT_TRUE(panel->getPacksack()->getItemShow(25)->getIsLock());
    panel->setClosed();  // it still hears until it is taken away
    bring(0x250E, "1=1 1=0");
    EXPECT_EQ(bag().getPackSize(), 26);
}

TEST_F(PackMessagesTest, AfterATidyNoSwordShowsTheValuesOfAnother) {
    change(kItemAdded, {{0, 1, kEquipmentItem}, {1, 2, kEquipmentItem}, {2, 3}});
    std::vector<engine::Ref<YQPropItemDetailInfoReponse>> details;
    for (int slot = 0; slot < 3; ++slot) {
        details.push_back(engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse));
        // Both swords share template 7, so a match by template alone could not tell them apart.
        details.back()->templateId = slot < 2 ? 7 : 8;
        bag().addCache(slot, details.back().get());
    }
    openBag();
    // The tidy moves id 2 to slot 0, and its details must go with it. Id 9 is new and gets none,
    // although slot 1 had some cached before; id 3 stays where it was and keeps its own.
    bring(0x2503, wholeBag({{0, 2, kEquipmentItem}, {1, 9, kEquipmentItem}, {2, 3}}));
    EXPECT_EQ(bag().getItem(0)->getDetailInfo(), details[1].get());
    EXPECT_EQ(bag().getItem(1)->getDetailInfo(), nullptr);
    EXPECT_EQ(bag().getItem(2)->getDetailInfo(), details[2].get());
}

TEST_F(PackMessagesTest, AttributesTellWhetherTheCombatPowerRose) {
    // Each power is compared with the one before it: an equal value, 100 after 100, is no rise,
    // and neither is 60 after 700.
    const struct {
        u16 code;
        u64 power;
        bool rose;
    } kReplies[] = {{0x3501, 100, true}, {0x3509, 100, false}, {0x3509, 700, true}, {0x3501, 60, false}};
    const auto wire = [](u64 power) {
        return "s 4 8 8 4 4 2 " + word(4, power) + "2 2 2 2 4 4 4 4 4 4 2 2 4 4 4 4 4 4 2 4 4";
    };
    for (const auto& reply : kReplies) {
        tell(reply.code, wire(reply.power));
        EXPECT_EQ(store().fightPower, reply.power);
        EXPECT_EQ(store().fightPowerUp, reply.rose) << reply.power;
    }
    // A refusal and a packet that ends early. Had either been stored as a power of zero, the 60
    // that follows would look like a rise.
    tell(0x3501, "s=Not_now.", /*result=*/1);
    tell(0x3501, "s=Lotus 4");
    EXPECT_EQ(store().personalAttribute->fightPower, 60u);
    tell(0x3509, wire(60));
    EXPECT_FALSE(store().fightPowerUp) << "neither was a reading";
}

TEST_F(PackMessagesTest, NumbersThatAreNoSlotChangeNothing) {
    // The packets must count as handled, hence the true result, while fast slot 23 stays null and
    // the weapon type stays 2.
    for (const auto& [code, wire] : {std::pair<u16, const char*>{0x3400, "1=1 1=200"},
                                     {0x3401, "1=24"},
                                     {0x3404, "1=99 1=0 4"},
                                     {0x3407, "1=24 1 4"},
                                     {0x280E, "1=8 1"},
                                     {0x330C, "1=2 1=1 1=10 1=2 1=77 1=2"}})
        EXPECT_TRUE(tell(code, wire)) << code;
    EXPECT_TRUE(hero().getFast(23)->isNull());
    EXPECT_EQ(store().weaponType, 2);
}

TEST_F(PackMessagesTest, BalancesChangeWithATipUnlessTheyAreCoupons) {
    // 4294967266 is -30 in 32 bits, which the tip words as paying 30. The new balance of 70 is
    // sent along.
    tell(0x350C, "1=4 4=4294967266 4=70 s");
    tell(0x350C, "1=5 4=9 4=19 s");
    // This one ends before the new balance, so the diamonds stay at 0 and no gain is told.
    tell(0x350C, "1=2 4=5");
    EXPECT_EQ((std::array{store().money, store().coupon, store().diamond}), (std::array<u32, 3>{70, 19, 0}));
    const std::string told = tips();
    EXPECT_NE(told.find("You pay 30 coins"), std::string::npos) << told;
    EXPECT_EQ(told.find("receive"), std::string::npos) << told;
}

TEST(ItemRecords, AnItemSlotCountsWholeSeconds) {
    ItemFast slot;
    slot.readFast(receivedPackage(0, 0, WireText("1=2 4=7 8 2 4=25 4=9 4=3").bytes).get());
    // 25 is read as 2 and 9 as 0, as tenths cut down to whole seconds, while the channel time of 3
    // is taken as it is.
    EXPECT_EQ((std::array{slot.getTotalCD(), slot.getCdNow(), slot.channelTime}), (std::array<float, 3>{2, 0, 3}));
    slot.upDateCd(8);
    // A shorter time after a longer one must not lower the total, which stays at 8.
    slot.upDateCd(3);
    EXPECT_EQ(slot.getTotalCD(), 8);
}

TEST(ItemRecords, SourcesComeInBlocksAndThoseOfAnUnknownKindAreEmpty) {
    sItemDropSrc sources;
    sources.read(receivedPackage(0, 0,
                                 WireText("1=6 1=3 1=1 4 s=Lair 4 2 2 4=30 1=2 1=2 1=0 1=1 1=0 4=6 1=1 1=1 "
                                          "s=Meadow 2=102 4 4=8 1=9 1=0 4=7")
                                     .bytes)
                     .get());
    EXPECT_EQ(sources.dungeonSrc.at(0).requiredLevel, 30u);
    EXPECT_EQ(sources.shopSrc, (std::vector<u8>{0, 1}));
    // This number stands at the very end of the text, so it comes out as 7 only if every block
    // before it was read at its exact length.
    EXPECT_EQ(sources.dailyMissionTab, 7u);
    EXPECT_EQ(sources.fieldSrc.at(0).tileY, 8u);
}

}  // namespace
