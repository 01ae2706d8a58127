/*
 * Puts the item slots of a test panel through their states and checks the outcome as a picture,
 * child counts, bounds, cell states, sent requests or the target of a drop. One test fills the
 * whole panel and compares it with a stored image. The others work on one to three slots, where
 * the order of calls matters: a slot is filled or marked first, then time or a finger acts on it,
 * and only then is it read.
 */
#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/ui/kit/count_chooser.h"
#include "Classes/ui/kit/rows.h"
#include "VarskMobileCom/Ui/ui_edit/surface.h"
#include "tests/classes/ui/kit/kit_test.h"
#include "tests/support/picture.h"

namespace {

class ItemShowTest : public KitTest {
  protected:
    ItemShow* slot(int number) const { return slotIn(ui.at("slot", number)); }
};

TEST_F(ItemShowTest, ShowsAllQualitiesAndMarks) {
    for (s8 quality = 1; quality <= 6; ++quality) {
        // Counts run 1, 10, 25, 46, 73, 106, so labels of one, two and three digits are all in the
        // picture.
        slot(quality)->updateItem(quality, quality * quality * 3 - 2, quality, static_cast<s16>(quality * 2 - 2), 0);
        slot(quality + 6)->updateItem(static_cast<s16>(quality + 11), 1, 2, 0, quality == 1);
    }
    // Slots 8 to 12 were filled by the loop above, so these marks must come after it to lie on top
    // of an item.
    slot(8)->setNewIcon(true);
    slot(9)->setBatchSaleState(true);
    slot(10)->setEquipLockState(true);
    slot(11)->setItemLackState(true);
    slot(11)->setUse(false);
    slot(12)->setMaskLayer(true);
    slot(13)->updateItem(-1, 1, 0, 0, 0);
    slot(14)->setText("Cap", kParchment);
    slot(15)->setLock(true);
    slot(16)->updateUnLockTime(7200, 3725);
    slot(17)->setCellState(CELL_OPENABLE);

    // Qualities follow from the icons: 2, 5, 9 and 18 give 3, 1, 5 and 4.
    fillRows(ui["goods"], ui["line"], std::vector{2, 5, 9, 18},
             [](Widget row, int icon) {
                 showReward(row["icon"], {.iconId = icon, .quality = icon % 5 + 1});
                 showItemName(row["name"], "A fine thing", icon % 5 + 1);
             },
             {.gap = {0, 4}});
    ui.makeTabs({"tab1", "tab2", "tab3"});
    ui["agree"].check();
    ui["powerValue"].setText(12550);
    ui["left"].countDown(CoolDown(125));
    ui["growth"].setProgress(3, 10);
    ui["story"].setRichText(Text("Smiths ask for ") + itemName("Iron Ore", 3) +
                            ", and pay well for every lump that is brought to them.");
    CountChooser count;
    count.attach(ui);
    count.setRange(0, 10, 4);
    frames(1);
    EXPECT_TRUE(looksLike(*picture(), "classes/items/slots.png"));
}

TEST_F(ItemShowTest, TheNextItemWearsNoMarksOfTheLast) {
    PropItemDisplay item;
    item.iconId = 2;
    item.marketMark = 1;
    slot(1)->updateItem(&item);
    // The only child of the sprite is the mark, so the count of zero further down proves that the
    // second update took it away.
    EXPECT_EQ(slot(1)->getSprite()->getChildrenCount(), 1u);
    item.marketMark = 0;
    slot(1)->updateItem(&item);
    EXPECT_EQ(slot(1)->getSprite()->getChildrenCount(), 0u);

    slot(1)->setBatchSaleState(true);
    slot(1)->setMaskLayer(true);
    slot(1)->setEmpty();
    EXPECT_EQ(slot(1)->getChildrenCount(), 0u);
    EXPECT_FALSE(slot(1)->getBatchSaleState());
}

TEST_F(ItemShowTest, ALongCountStaysInItsSlot) {
    // 65535 is the largest 16-bit number, five digits wide.
    slot(1)->updateItem(2, 65535, 1, 0, 0);
    const engine::Rect count = slot(1)->getNumLabel()->boundingBox();
    const engine::Size& room = slot(1)->getContentSize();
    EXPECT_GE(count.origin.x, 0);
    EXPECT_LE(count.origin.x + count.size.width, room.width);
    EXPECT_LE(count.origin.y + count.size.height, room.height);
}

TEST_F(ItemShowTest, ALockedCellCountsDownAndAsksForTheNext) {
    slot(1)->setLock(true);
    slot(1)->updateUnLockTime(60, 30);
    slot(2)->updateUnLockTime(0, 0);
    // Between 60 and 30 lie 30 seconds, so 31 pass the end. The frames run afterwards let the slot
    // notice it; slot 2, given zeros, neither opens nor sends a request.
    engine::clock::advance(31);
    run(1.5f);
    EXPECT_EQ(slot(1)->getCellState(), CELL_OPENABLE);
    EXPECT_EQ(slot(2)->getCellState(), CELL_NONE);
    EXPECT_EQ(takeRequests(), "2517 ");
}

TEST_F(ItemShowTest, APressLeavesTheSlotInItsPlaceAndAFingerThatLeavesIsNoTap) {
    slot(1)->setPosition(4, 2);
    slot(1)->setOnTap([this] { story += "tap"; });
    press(slot(1));
    // The finger goes down on slot 1 but lifts over slot 3, so the story must still hold the
    // single tap of the press.
    drag(onScreen(slot(1)), onScreen(ui["slot3"]));
    run(0.3f);
    EXPECT_EQ(story, "tap");
    // The bounding box includes the scale, so a slot left shrunk or shifted by the press would
    // fail here.
    EXPECT_EQ(slot(1)->boundingBox(), (engine::Rect{{4, 2}, {66, 66}}));
}

TEST_F(ItemShowTest, AnItemCanBeCarriedToAnotherSlot) {
    struct Receiver : UIEditTouchListener {
        void onStopDragDropInUE(UIBaseComponent* at, UIBaseComponent*) override { target = at; }
        UIBaseComponent* target = nullptr;
    } receiver;
    panel->getSurface()->setTouchListener(&receiver);
    // Both slots can send and accept, so the target recorded by the receiver tells which end of
    // the drag was reported.
    for (const int number : {1, 3}) {
        slot(number)->setOnTap([] {});
        slot(number)->setEnableDragDrop(true, 0);
        slot(number)->setEnableAcceptDragDrop(true, 0);
    }
    slot(1)->updateItem(2, 1, 1, 0, 0);
    drag(onScreen(slot(1)), onScreen(slot(3)));
    EXPECT_EQ(receiver.target, slot(3));
}

}  // namespace
