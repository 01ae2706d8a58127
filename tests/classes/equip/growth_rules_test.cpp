/*
 * Tests the rules behind equipment growth without their panels: judging a piece against the worn
 * one, choosing runes and materials, warning of valuable ones, predicting strength and reading
 * replies. The rules take much of their input from the shared store, so the fixture fills it with
 * a new bag and worn pack. Items are put in with ids equal to their slots, and results are
 * compared as lists of ids, which checks choice and order together.
 */
#include <gtest/gtest.h>

#include "Classes/equip/growth_parts.h"
#include "Classes/equip/growth_replies.h"
#include "Classes/equip/inlay/runes.h"
#include "Classes/equip/strengthen/prediction.h"
#include "Classes/equip/strengthen/valuables.h"
#include "Classes/items/item_kinds.h"
#include "Classes/net/records/items/packsack_response.h"
#include "Classes/store/pack.h"
#include "tests/classes/world/world_test.h"

namespace {

using Ids = std::vector<u64>;
using Extras = std::vector<std::pair<u32, u32>>;  // id and value

// Makes a detail with one base attribute and the given extras. An extra's name is its id as text,
// so 7 can be looked up as "7".
engine::Ref<EquipDetail> pieceWith(u32 base, const Extras& extras, u16 type = 1) {
    const auto piece = engine::Ref<EquipDetail>::adopt(new EquipDetail);
    piece->atrributes.emplace_back().value = base;
    piece->equip = std::make_unique<EQUIP_DETAIL>();
    piece->equip->equipType = type;
    for (const auto& [id, value] : extras)
        piece->equip->extraAtrributes.push_back(
            {.atrributeId = id, .atrributeName = std::to_string(id), .value = value});
    return piece;
}

// Keeps the order of the list; none of the pointers may be null.
Ids idsOf(const std::vector<const PropItemDisplay*>& items) {
    Ids ids;
    for (const PropItemDisplay* const item : items) ids.push_back(item->unitId);
    return ids;
}

class GrowthRules : public WorldTest {
  protected:
    GrowthRules() {
        const auto bag = engine::Ref<PacksackResponse>::adopt(new PacksackResponse(true));
        bag->pack = engine::Ref<Pack>::adopt(new Pack(60, kBagPack));
        store().setPacksack(bag.get());
        store().setEquipPack(engine::Ref<Pack>::adopt(new Pack(20, kWornPack)).get());
    }

    /// Its id is its slot.
    static PropItemDisplay& put(s16 slot, u8 type, u8 subType = 0, Pack* pack = store().getPacksack()) {
        const auto item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
        item->slot = slot;
        item->unitId = static_cast<u64>(slot);
        item->itemType = type;
        item->subType = subType;
        // Equipment gets part 1 and everything else part 0, which is why the tests ask for
        // candidates of part 1.
        item->part = type == kEquipmentItem;
        item->count = 1;
        pack->updateItem(kItemAdded, item.get());
        // Tests change count, quality or score through this reference afterwards, so it has to be
        // the very item that the pack holds.
        return *item;
    }
};

// Measured against base 10 and extra 7 with value 5. A higher base is enough to offer something,
// even with a weaker extra. A new extra is Better when the allowance of 2 leaves room, and NoRoom
// when an allowance of 1 is used up, though it still counts as an offer. A piece of another type
// offers nothing, however good its values.
TEST(EquipJudging, FollowsBaseExtrasRoomAndType) {
    using enum BetterState;
    const auto trained = pieceWith(10, {{7, 5}});
    const struct {
        engine::Ref<EquipDetail> candidate;
        int allowance;
        bool offers;
        std::vector<BetterState> extras;
    } kCases[] = {
        {pieceWith(10, {{7, 5}}), 2, false, {NotBetter}},
        {pieceWith(11, {{7, 4}}), 2, true, {NotBetter}},
        {pieceWith(1, {{7, 6}, {9, 1}}), 2, true, {Better, Better}},
        {pieceWith(1, {{9, 1}}), 1, true, {NoRoom}},
        {pieceWith(99, {{7, 99}}, /*type=*/2), 2, false, {Better}},
    };
    const checkAttr wanted[] = {{9, ""}};
    for (const auto& c : kCases) {
        const EquipVerdict verdict = judgeEquip(*c.candidate, *trained, c.allowance);
        EXPECT_EQ(verdict.offersSomething, c.offers) << &c - kCases;
        EXPECT_EQ(verdict.extras, c.extras) << &c - kCases;
        // Attribute 9 is wanted. The third case has room for it; the fourth has it too, but
        // without room it must not be reported.
        EXPECT_EQ(wantedAttribute(*c.candidate, *trained, c.allowance, wanted) != nullptr, &c == &kCases[2]);
    }
}

TEST(EquipJudging, BearsListsOfAnotherForm) {
    for (const char* const text : {"", "[1]", R"({"arrtList": 3})"})
        EXPECT_TRUE(parseCheckAttrList(text).empty()) << text;
    const auto list = parseCheckAttrList(R"({"arrtList": [{"attrId": 4, "attrName": "Mana"}, {"attrId": "x"}, 5]})");
    // Broken elements keep their place in the list, with -1 where the id can't be read, instead of
    // spoiling the whole list.
    ASSERT_EQ(list.size(), 3u);
    EXPECT_EQ(list[0].attrId, 4);
    EXPECT_EQ(list[1].attrId, -1);
}

TEST_F(GrowthRules, WithoutAPieceTheWornOneIsLookedAt) {
    store().itemDetailCache[3] = pieceWith(1, {{7, 5}, {7, 6}});
    // Of two extras with the same name the first counts. A piece that is passed in is taken as it
    // is, so a missing attribute gives 0 and not the worn value.
    EXPECT_EQ(getEquipAttrVaueByName(3, "7", nullptr), 5u);
    EXPECT_EQ(getEquipAttrVaueByName(3, "7", pieceWith(1, {}).get()), 0u);
    EXPECT_TRUE(isExistSameRandomAttrByPartEquip(3, {.atrributeName = "7"}, nullptr));
    EXPECT_FALSE(isExistSameRandomAttrByPartEquip(4, {.atrributeName = "7"}, nullptr));
    // Asking for part 4, which has no entry, must not create one.
    EXPECT_EQ(store().itemDetailCache.size(), 1u);
}

TEST_F(GrowthRules, ACandidateWithoutDetailDoesNotStopTheJudging) {
    put(1, kEquipmentItem).quality = 5;
    put(2, kEquipmentItem).setDetailInfo(pieceWith(11, {}).get());
    put(3, kEquipmentItem).locked = 1;
    const auto candidates = filterEquipByPart(1, *pieceWith(10, {}));
    // The locked item is left out. The one without detail stays in the list behind the better one,
    // but offers nothing.
    ASSERT_EQ(candidates.size(), 2u);
    EXPECT_EQ(candidates[0].item->unitId, 2u);
    EXPECT_FALSE(candidates[1].verdict.offersSomething);
}

TEST_F(GrowthRules, CandidatesAreOrderedByTheQualityOfTheirDetails) {
    for (const s16 slot : std::initializer_list<s16>{1, 2}) {
        put(slot, kEquipmentItem).setDetailInfo(pieceWith(11, {}).get());
        inBag(static_cast<u64>(slot))->getDetailInfo()->quality = static_cast<s8>(slot);
    }
    // The item's own quality now contradicts its detail: item 1 says 5 and its detail 1. Item 2
    // has detail quality 2 and must come first.
    inBag(1)->quality = 5;
    EXPECT_EQ(filterEquipByPart(1, *pieceWith(10, {})).at(0).item->unitId, 2u);
}

// Three of four holes are open and the first holds kind 101, so two runes are wanted. Kind 101 is
// listed last and not picked. Of the two runes of kind 104 the one with the higher tempId, 5, is
// taken. The last argument changes the other pick: 1 gives rune 3, and 3 gives rune 2.
TEST_F(GrowthRules, OneKeyTakesTheHighestRuneOfEachKindThatThePartLacks) {
    for (s16 slot = 1; const u8 kind : std::initializer_list<u8>{101, 103, 102, 104, 104}) {
        put(slot, kRuneItem, kind).tempId = static_cast<u32>(slot);
        ++slot;
    }
    sPartSetData part{.part = 1, .holes = std::vector<sPartSetDetailData>(4)};
    part.holes[0].isOpen = part.holes[1].isOpen = part.holes[2].isOpen = 1;
    part.holes[0].runeId = part.holes[0].runeKind = 101;
    const RuneList runes = filterItems(bagItems(), part);
    EXPECT_EQ(idsOf(runes), (Ids{2, 3, 4, 5, 1}));
    EXPECT_EQ(pickRunes(runes, part, 1), (Ids{3, 5}));
    EXPECT_EQ(pickRunes(runes, part, 3), (Ids{2, 5}));
}

TEST_F(GrowthRules, MaterialsAreOfferedCheapestFirstAndNeverBeyondTheirCount) {
    put(1, kSmithingMaterial, 211).count = 2;
    put(2, kEquipmentItem).extra2 = 300;
    put(3, kSmithingMaterial, 5);
    put(4, kEquipmentItem).extra2 = 100;
    MaterialSelection selection(1);
    // Item 1 is listed twice because its count is 2. Item 3 is a smithing material too, but its
    // sub type is not accepted.
    EXPECT_EQ(idsOf(selection.filterItems(40)), (Ids{4, 2, 1, 1}));
    // The second 2 and the third 1 go beyond what the bag has, and 3 is no valid choice, so 1, 2,
    // 1 remains.
    for (const u64 id : Ids{1, 2, 2, 3, 1, 1}) selection.setVecSelectedUID(id);
    EXPECT_EQ(selection.ids(), (Ids{1, 2, 1}));

    inBag(1)->count = 1;
    EXPECT_TRUE(selection.dropMissing());
    // One piece of item 1 is gone, so one of its two places is emptied. The gap stays, and the
    // other choices keep their positions.
    EXPECT_EQ(selection.items()[0], nullptr);
    selection.takeFromBag();
    EXPECT_EQ(idsOf(bagItems()), (Ids{3, 4}));
}

TEST_F(GrowthRules, WarningsGoOnBehindAGap) {
    put(1, kEquipmentItem, 0, store().getEquipPack()).score = 10;
    const MaterialSelection::Items items{nullptr, nullptr, nullptr, &put(2, kEquipmentItem), &put(3, kEquipmentItem)};
    inBag(2)->score = inBag(3)->score = 11;
    inBag(2)->quality = 1;
    std::vector<std::pair<Worth, int>> warnings;
    // Each search goes on from the stage and index of the last finding. Without the + 1 the same
    // warning would be found again and the loop would not end. Once the scores are through, the
    // next stage starts from the front, which is how index 3 comes up a second time.
    for (auto found = findValuable(items, Worth::Score, 0, {}); found;
         found = findValuable(items, found->checkStage, found->checkMatIndex + 1, {}))
        warnings.emplace_back(found->checkStage, found->checkMatIndex);
    EXPECT_EQ(warnings, (decltype(warnings){{Worth::Score, 3}, {Worth::Score, 4}, {Worth::Quality, 3}}));
}

TEST_F(GrowthRules, ThePredictionStopsAtTheRolesLevelAndAtTheTop) {
    // An empty text stands for no prediction.
    const auto after = [](u8 level, u32 exp, u64 fed, int roleLevel) -> std::string {
        const auto part = predictStrength({.part = 1, .text = "", .level = level, .exp = exp}, fed, roleLevel);
        return part ? kxStringFormat("{0%d} {1%d}/{2%d} +{3%d}", part->level, part->exp, part->maxExp, part->attrValue)
                    : "";
    };
    EXPECT_EQ(after(0, 40, 59, 30), "0 99/100 +0");
    // 40 and 250 make 290. Level 0 takes 100 and level 1 takes 120, which leaves 70 of 140 at
    // level 2, with 3 points of attribute for each level.
    EXPECT_EQ(after(0, 40, 250, 30), "2 70/140 +6");
    // At role level 1 the climb ends at level 1, and the surplus stays as 190 of 120. From that
    // state more feeding predicts nothing.
    EXPECT_EQ(after(0, 40, 250, 1), "1 190/120 +3");
    EXPECT_EQ(after(1, 190, 10, 1), "");
    // The step from 99 to 100 takes 2080 of the 2100. At the top there is no further maximum,
    // hence 20/0.
    EXPECT_EQ(after(99, 0, 2100, 200), "100 20/0 +300");
    EXPECT_EQ(after(100, 0, 10, 200), "");
}

TEST_F(GrowthRules, ACutReplyLeavesTheStoreAlone) {
    store().partStrengthMap[3].level = 9;
    // The reply ends after the name. It has to be read completely before anything is stored, or
    // level 9 would be lost to half a record.
    EXPECT_FALSE(storeStrengthenData(receivedPackage(0x7901, 0, WireText("1=1 1=1 s=Weapon").bytes).get()));
    EXPECT_EQ(store().partStrengthMap.at(3).level, 9);
}

}  // namespace
