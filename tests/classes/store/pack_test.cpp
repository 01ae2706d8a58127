/*
 * Fills a bag through updateItem() and checks its searches and what it tells its listeners. The
 * operation is 0 to add, 1 to remove and 2 to replace, and the slot of the entry says where.
 * Searches go by slot, not by the order in which items arrived.
 */
#include "Classes/store/pack.h"

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/store/pack_listener.h"
#include "tests/classes/world/player_store.h"

namespace {

engine::Ref<PropItemDisplay> item(int slot, u32 tempId, int count = 1, const std::string& name = "") {
    auto made = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay(true));
    made->slot = static_cast<s16>(slot);
    made->tempId = tempId;
    // Gives each item its own id: template 6 in slot 4 becomes 64.
    made->unitId = tempId * 10 + static_cast<u64>(slot);
    made->count = static_cast<u16>(count);
    made->name = name;
    return made;
}

struct PackTest : PlayerStore {
    void update(int op, const engine::Ref<PropItemDisplay>& entry) {
        bag->updateItem(static_cast<char>(op), entry.get());
    }
    engine::Ref<Pack> bag = engine::Ref<Pack>::adopt(new Pack(20, 1));
};

TEST_F(PackTest, FindsTheFirstItemThatFits) {
    // Slot 7 is filled before slot 2, so the searches below show which order counts.
    for (const auto& entry : {item(7, 5, 30, "salt"), item(2, 5, 10, "salt"), item(4, 6, 99)}) update(0, entry);
    EXPECT_EQ(bag->getItemByTempId(5)->slot, 2);
    EXPECT_EQ(bag->getItemByTempId(5, 30)->slot, 7);
    // getItemByTempId() wants the exact count, and no slot has 20. getItemByTempId2() takes the 30
    // in slot 7 as enough.
    EXPECT_EQ(bag->getItemByTempId(5, 20), nullptr);
    EXPECT_EQ(bag->getItemByTempId2(5, 20)->slot, 7);
    EXPECT_TRUE(bag->getItemByTempId3(5, 2));
    EXPECT_FALSE(bag->getItemByTempId3(6, 2)) << "slots count, not pieces";
    EXPECT_EQ(bag->countTempIdItems(5), 40);
    EXPECT_EQ(bag->getItemByUnitId(64)->slot, 4);
    EXPECT_EQ(bag->getItemByItemName("salt")->slot, 2);
    EXPECT_EQ(bag->getLastItem()->slot, 7);
    EXPECT_EQ(bag->getItem(3), nullptr);

    const auto detail = engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse);
    bag->addCache(4, detail.get());
    // Slot 3 is empty, and the detail for it must do no harm.
    bag->addCache(3, detail.get());
    EXPECT_EQ(bag->getItem(4)->getDetailInfo(), detail.get());
}

TEST_F(PackTest, TellsItsListenersOfEachChange) {
    struct Panel final : PackListener {
        void updateItem(char op, PropItemDisplay* entry, char) override {
            heard += std::to_string(op) + ":" + std::to_string(entry->slot) + " ";
        }
        std::string heard;
    } panel;
    bag->setListener(&panel);
    // A listener that is set twice still hears each change once.
    bag->setListener(&panel);
    update(0, item(1, 5));
    update(2, item(1, 6));
    EXPECT_EQ(bag->getItem(1)->tempId, 6u);
    update(1, item(1, 5));  // whatever lies there goes
    // Slot 9 is empty, yet the listener is told.
    update(1, item(9, 5));
    EXPECT_EQ(bag->getUsedSize(), 0);
    update(0, item(3, 5));
    update(0, item(2, 5));
    // Tells of each item as a removal, in slot order: 2 before 3, although 3 was added first.
    bag->removeAllItemDisplay();
    // The bag belongs to the fixture and outlives the panel.
    bag->removeListener(&panel);
    update(0, item(1, 5));
    EXPECT_EQ(panel.heard, "0:1 2:1 1:1 1:9 0:3 0:2 1:2 1:3 ");
}

}  // namespace
