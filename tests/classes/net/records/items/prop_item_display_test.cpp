/*
 * Checks what an item record makes of its flag bytes, what copy() carries over and how the record
 * holds its shared detail. The first two tests build wire text around the two flags, while the
 * last one works on reference counts alone.
 */
#include "Classes/net/records/items/prop_item_display.h"

#include <gtest/gtest.h>

#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "tests/classes/net/records/wire_text.h"
#include "tests/support/received_package.h"

namespace {

// Words of a WireText.
const std::string kBeforeDiscardable = "4 8 2 s 1 1 1 1 2 2 2 4 4 2 4 2 ";
const std::string kAfterTradable = " 1 4 s 1 1 2 1 1 4 1 1";

// The same byte 2 gives false for discardable and true for tradable, so the two can't share one
// conversion.
TEST(PropItemDisplay, ReadsItsTwoFlagsDifferently) {
    PropItemDisplay item;
    const auto package = receivedPackage(0, 0, WireText(kBeforeDiscardable + "1=2 4 1=2" + kAfterTradable).bytes);
    item.read(package.get());
    EXPECT_FALSE(item.discardable);
    EXPECT_TRUE(item.tradable);
}

TEST(PropItemDisplay, CopiesWhatACopyIsAskedFor) {
    // An item built with true expects a 2-byte slot ahead of the usual fields, here 3.
    PropItemDisplay item(true);
    const auto package =
        receivedPackage(0, 0, WireText("2=3 " + kBeforeDiscardable + "1=1 4 1=1" + kAfterTradable).bytes);
    item.read(package.get());
    PropItemDisplay copy(true);
    copy.copy(&item);
    EXPECT_EQ(copy.tempId, item.tempId);
    EXPECT_TRUE(copy.discardable);
    EXPECT_EQ(copy.slot, 3);
    EXPECT_EQ(copy.name, item.name);
    EXPECT_EQ(copy.subType, 0);
    EXPECT_EQ(copy.marketPrice, 0u);
}

// adopt() takes over the first reference, so a count of 1 means the test alone holds the detail.
// Setting the same detail twice must add one reference, not two, and replacing it or destroying
// the item gives that one back.
TEST(PropItemDisplay, SharesItsDetail) {
    const auto first = engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse);
    const auto second = engine::Ref<YQPropItemDetailInfoReponse>::adopt(new YQPropItemDetailInfoReponse);
    {
        PropItemDisplay item;
        item.setDetailInfo(first.get());
        item.setDetailInfo(first.get());
        EXPECT_EQ(first->retainCount(), 2u);
        item.setDetailInfo(second.get());
        EXPECT_EQ(first->retainCount(), 1u);
        EXPECT_EQ(item.getDetailInfo(), second.get());
    }
    EXPECT_EQ(second->retainCount(), 1u);
}

}  // namespace
