/*
 * Checks the rules behind the item detail window without opening one. Which buttons appear, and
 * where, follows from an item record together with a Situation; availability then says whether an
 * action can be used, is refused or is not offered. The rest are small calculations: the grade of
 * an item, its extra slots and the limit for a low price. Most are tables of cases that include
 * the limits of each rule.
 */
#include "Classes/items/detail/detail_rules.h"

#include <gtest/gtest.h>

#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"

namespace itemDetail {
namespace {

/// The buttons for an item that is told in words, each as "number:action@slot".
std::string buttonsFor(int kind, int part, const std::string& words, int context = kFromBag) {
    // A plain search for part of the text, so no word may be contained in another.
    const auto has = [&words](const char* word) { return words.find(word) != std::string::npos; };
    YQPropItemDetailInfoReponse record;
    record.kind = static_cast<s8>(kind);
    record.price = has("priced") ? 10 : 0;
    record.useFlags = has("usable") ? 0x4 : 0;
    record.timeLimited = has("expired");
    record.productionId = has("crafts");
    // Other kinds keep a null equip, which the item rules have to bear.
    if (kind == 1) record.equip.reset(new EQUIP_DETAIL{.part = static_cast<u8>(part)});
    // Filled by position, so the order has to match the struct. The negated words make the plain
    // case the default: without any word the item is not worn, and neither novice nor preview
    // holds.
    const Situation situation{context,      !has("worn"), has("locked"),   !has("novice"),
                              has("grows"), has("hub"),   !has("preview"), has("obtained")};
    std::string told;
    for (const Button& button : kind == 1 ? equipButtons(record, situation) : itemButtons(record, situation))
        told += (told.empty() ? "" : " ") + std::to_string(button.number) + ":" + std::to_string(button.action) + "@" +
                std::to_string(button.slot);
    return told;
}

TEST(DetailButtons, FollowTheItemAndWhereItIs) {
    // The slot depends on how many buttons there are: a single one stands at 1, two at 0 and 2,
    // three at 0, 1 and 2. So "usable crafts" gives 0 and 2, and adding "priced" fills the middle.
    // The button of an expired item of kind 99 has no slot, hence -1.
    const struct {
        int kind, part;
        const char *words, *buttons;
        int context = kFromBag;
    } kCases[] = {
        {2, 0, "usable priced crafts", "1:4@0 7:50@1 2:14@2"},
        {2, 0, "usable priced crafts novice", "1:4@0 2:14@2"},
        {2, 0, "usable crafts", "7:50@0 1:4@2"},
        {2, 0, "usable", "1:4@1"},
        {4, 0, "priced crafts", "7:50@0 2:14@2"},
        {4, 0, "priced", "2:14@1"},
        {4, 0, "crafts", "7:50@1"},
        {3, 0, "usable priced crafts", "7:50@0 2:14@2"},
        {3, 0, "crafts", ""},
        {5, 0, "usable priced", ""},
        {99, 0, "usable priced expired", "8:14@-1"},
        {2, 0, "usable priced worn", ""},
        {2, 0, "usable priced", "5:16@1", kFromPicker},
        {2, 0, "usable priced", "", kFromOffer},
        {1, 3, "priced grows", "1:0@0 7:45@1 5:14@2"},
        {1, 3, "priced", "1:0@0 5:14@2"},
        {1, 3, "priced grows locked", "1:0@0 7:45@2"},
        {1, 3, "", "1:0@1"},
        {1, 3, "priced grows hub", ""},
        {1, 2, "priced worn grows", "2:0@0 7:45@2"},
        {1, 2, "worn", "2:0@1"},
        {1, 1, "worn grows", "7:45@1"},
        {1, 1, "worn", ""},
        {1, 3, "priced", "4:16@1", kFromPicker},
        {1, 3, "priced", "", kFromOffer},
        {1, 15, "priced grows", "1:0@0 5:14@2", kFromOffer},
        {1, 15, "priced locked", "1:0@1"},
        {1, 15, "worn priced", "2:0@1"},
        {1, 15, "expired priced", "3:40@0 5:14@2"},
        {1, 15, "expired", "3:40@1"},
        {1, 15, "expired worn priced", "3:40@0 2:0@2"},
        {1, 15, "expired worn", "2:0@0 3:40@2"},
        {1, 15, "priced preview", ""},
        {1, 3, "priced grows preview obtained", "1:0@1"},
        {2, 0, "usable priced crafts preview", "7:50@1"},
    };
    for (const auto& c : kCases)
        EXPECT_EQ(buttonsFor(c.kind, c.part, c.words, c.context), c.buttons)
            << c.kind << '/' << c.part << ' ' << c.words;
}

TEST(DetailActions, AreRefusedOrNotOffered) {
    PropItemDisplay taskItem;
    taskItem.itemType = 5;
    taskItem.operationFlags = 0x10000 | 0x1000;
    EXPECT_EQ(availability(kSendByMail, {&taskItem}), kRefused);
    EXPECT_EQ(availability(kDeposit, {&taskItem}), kRefused);
    // These are not offered for the task item at all, while the two above are offered and then
    // refused.
    for (const int action : {kDiscard, kEngrave, kComposeFashion, kPutOn, kUse, kChooseMode1})
        EXPECT_EQ(availability(action, {&taskItem}), kNotOffered) << action;
    // No item is given here, so the answer has to come without one.
    for (const int action : {kDiscard, kChangeGems, kPutOn, kBackToShopMode})
        EXPECT_EQ(availability(action, {.mode = kModeChosen, .obtainEquip = true}), kAvailable) << action;
}

TEST(Grade, IsTheMeanOfWholePercentages) {
    const struct {
        // Each line is cut to a whole percentage of at most 100, and so is their mean: 100 and 51
        // give 75.5, shown as 75. A range of 0 counts as 0 percent. In the case of 50'000'000 the
        // value times 100 no longer fits into 32 bits.
        std::vector<std::pair<u32, u32>> lines;  // value and range, the main one first
        int grade;
    } kCases[] = {{{{80, 100}}, 80},
                  {{{100, 100}, {51, 100}}, 75},
                  {{{150, 100}, {100, 100}}, 100},
                  {{{2, 3}}, 66},
                  {{{5, 0}, {100, 100}}, 50},
                  {{{50'000'000, 100'000'000}}, 50},
                  {{}, 0}};
    for (const auto& c : kCases) {
        YQPropItemDetailInfoReponse record;
        record.equip = std::make_unique<EQUIP_DETAIL>();
        // The first line goes to the item's main attributes; once these are filled, the others go
        // to the extra ones.
        for (const auto& [value, range] : c.lines)
            (record.atrributes.empty() ? record.atrributes : record.equip->extraAtrributes)
                .push_back({.value = value, .rangeValueMax = range});
        EXPECT_EQ(gradeOf(record), c.grade);
    }
}

TEST(ExtraSlots, OpenWithTheLevel) {
    // The first slot is open even below its level: level 5 has one open and waits for 10. With
    // everything open the next level stays at the last one, 50.
    const struct {
        int level, open, next;
        bool all;
    } kCases[] = {{5, 1, 10, false}, {10, 1, 30, false}, {35, 2, 50, false}, {50, 3, 50, true}};
    for (const auto& c : kCases) {
        const ExtraSlots slots("10,30,50", c.level);
        EXPECT_EQ(std::tuple(slots.open(), slots.nextLevel(), slots.allOpen()), std::tuple(c.open, c.next, c.all));
        // An index beyond the list gives the last level.
        EXPECT_EQ(slots.levelOf(7), 50);
    }
    EXPECT_EQ(ExtraSlots("", 1).open(), 1);
    // Empty parts are kept, also the one behind the last separator.
    EXPECT_EQ(split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
}

TEST(LowPrice, IsBelowHalfAlsoForGreatSums) {
    // Three at 100 make 300, and half of that is 150: 149 is low, 150 is not. A price of 0 is not
    // called low.
    EXPECT_TRUE(isLowPrice(149, 100, 3));
    EXPECT_FALSE(isLowPrice(150, 100, 3));
    EXPECT_FALSE(isLowPrice(0, 100, 3));
    // Half of 86'000'000 is 43'000'000, so 40'000'000 is still low.
    EXPECT_TRUE(isLowPrice(40'000'000, 1'000'000, 86));
}

}  // namespace
}  // namespace itemDetail
