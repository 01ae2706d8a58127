/*
 * Decides what an item's detail may offer: which menu actions are available, which buttons appear
 * and where, how good a piece is and how many extra slots are open. The functions draw nothing and
 * send nothing; they work from the record, the Subject or the Situation handed to them, with the
 * store and the text table as the outside sources. Menus go from menuOf, which lists a context's
 * actions, to availability, which judges one action, and getMenuNamePic, which finds its caption.
 * Buttons come from itemButtons or equipButtons, and the latter splits worn gear from fashion.
 */
#include "Classes/items/detail/detail_rules.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "Classes/items/item_kinds.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/game.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace itemDetail {
namespace {

using Buttons = std::vector<Button>;
using enum Button::Slot;

constexpr TextId kExtraSlotLevels{1, 250};
constexpr int kWeaponPart = 1;  // which can't be taken off
constexpr int kTaskItem = 5;
constexpr int kQuickItem = 17;
constexpr int kLapsingItem = 99;

// Zero time left means expiry only for a time-limited item; others may carry a zero there as well.
bool isExpired(const YQPropItemDetailInfoReponse& record) { return record.timeLimited && record.timeLeft == 0; }

// Sellable gear is known to be in the bag, since equipButtons demands that, so its first button
// can be fixed at 1. Otherwise the number is 1 in the bag and 2 when worn.
Buttons gearButtons(int part, bool sellable, const Situation& situation) {
    if (situation.strengthening || situation.context == kFromOffer) return {};
    const bool grows = situation.growthUnlocked;
    if (sellable) {
        if (!grows) return {{1, kWearOrTakeOff, kLeft}, {5, kSell, kRight}};
        return {{1, kWearOrTakeOff, kLeft}, {7, kImprove, kMiddle}, {5, kSell, kRight}};
    }
    // A worn weapon gets no button to take it off; improving it is all that may remain.
    if (!situation.inBag && part == kWeaponPart) return grows ? Buttons{{7, kImprove, kMiddle}} : Buttons{};
    const int wear = situation.inBag ? 1 : 2;
    if (!grows) return {{wear, kWearOrTakeOff, kMiddle}};
    return {{wear, kWearOrTakeOff, kLeft}, {7, kImprove, kRight}};
}

// Expired pieces swap wearing for renewal, except that a worn one can still be taken off. For
// those, the price decides the sides: renewal is on the left when priced and on the right when
// not.
Buttons fashionButtons(bool expired, bool priced, bool sellable, bool inBag) {
    if (!expired && sellable) return {{1, kWearOrTakeOff, kLeft}, {5, kSell, kRight}};
    if (!expired) return {{inBag ? 1 : 2, kWearOrTakeOff, kMiddle}};
    if (sellable) return {{3, kRenewFashion, kLeft}, {5, kSell, kRight}};
    if (inBag) return {{3, kRenewFashion, kMiddle}};
    if (priced) return {{3, kRenewFashion, kLeft}, {2, kWearOrTakeOff, kRight}};
    return {{2, kWearOrTakeOff, kLeft}, {3, kRenewFashion, kRight}};
}

float percentOfRange(const ITEM_ATRRIBUTE& line) {
    // Widened before the multiplication, since a value of 50,000,000 times 100 no longer fits 32
    // bits. The division truncates, so 1 of 3 gives 33, and a maximum of zero gives 0 instead of a
    // division by zero.
    const u64 percent = line.rangeValueMax ? u64{line.value} * 100 / line.rangeValueMax : 0;
    return static_cast<float>(percent);
}

}  // namespace

// ---- Actions ----

Availability availability(int action, const Subject& subject) {
    const PropItemDisplay* const item = subject.item;
    const u32 flags = item ? item->operationFlags : 0;
    const u32 recordFlags = subject.record ? subject.record->useFlags : 0;
    const int type = item ? item->itemType : 0;
    const auto offeredIf = [](bool condition) { return condition ? kAvailable : kNotOffered; };
    // clang-format off
    switch (action) {
        case kPutOn:          return offeredIf(item ? type == kEquipmentItem : subject.obtainEquip);
        case kShowPanelBelow:
        case kNeverOffered:   return kNotOffered;
        case kDiscard:        return offeredIf(!item || item->discardable);
        case kUse:            return offeredIf(KXUtilExt::canUse(flags));
        case kChooseMode1:    return offeredIf(subject.mode == 1);
        case kChooseMode2:    return offeredIf(subject.mode == 2);
        case kChooseMode3:    return offeredIf(subject.mode == 3);
        case kBackToShopMode: return offeredIf(subject.mode == kModeChosen);
        case kSendByMail:     return KXUtilExt::canMail(flags) ? kAvailable : kRefused;
        case kSell:           return offeredIf(KXUtilExt::canSell(flags));
        case kDeposit:        return type == kTaskItem ? kRefused : kAvailable;
        case kToQuickSlot:    return offeredIf(type == kConsumableItem || type == kQuickItem);
        case kCompose:        return offeredIf(KXUtilExt::canComposeEquip(flags));
        case kDecompose:      return offeredIf(KXUtilExt::canDepose(flags));
        // This and the renewal below test the flags of the detailed record, not those of the
        // displayed item, so both depend on the record being present.
        case kComposeFashion: return offeredIf(KXUtilExt::canFashionComp(recordFlags));
        case kRenewFashion:   return offeredIf(KXUtilExt::canFashionRenew(recordFlags));
        case kEngrave:        return offeredIf(type == kEquipmentItem && KXUtilExt::canLettering(flags));
        case kChangeGems:     return offeredIf(!item || KXUtilExt::canGemChange(flags));
        // A new action is available everywhere unless it gets a case above.
        default:              return kAvailable;
    }
    // clang-format on
}

// Different actions may share a frame, as 9, 13 and 17 share frame 1. An action that isn't listed,
// such as 3, gets the plain caption 53.
int getMenuNamePic(int action) {
    constexpr int kPlainCaption = 53;
    constexpr std::pair<int, int> kCaptions[] = {{0, 42},  {1, 6},    {2, 7},   {4, 43},   {9, 1},   {10, 92}, {11, 54},
                                                 {12, 55}, {13, 1},   {14, 40}, {15, 0},   {16, 56}, {17, 1},  {18, 46},
                                                 {20, 57}, {21, 59},  {22, 51}, {23, 60},  {24, 61}, {25, 62}, {26, 44},
                                                 {27, 45}, {28, 41},  {29, 47}, {30, 48},  {31, 49}, {32, 8},  {33, 91},
                                                 {37, 95}, {38, 102}, {39, 8},  {40, 106}, {42, 131}};
    for (const auto& [id, frame] : kCaptions)
        if (id == action) return frame;
    return kPlainCaption;
}

// The span points into a static map, so it stays valid after the return. Actions keep the order
// written here: context 10 gives 3, then 13. An unknown context gives an empty span.
std::span<const int> menuOf(int context) {
    // clang-format off
    static const std::map<int, std::vector<int>> kMenus{
        {1, {0, 2, 39, 40, 41}}, {2, {1, 2, 4, 28, 32, 3, 35, 39, 40, 41, 42, 5}}, {3, {6, 7, 9, 10, 8, 11}},
        {4, {12}}, {5, {17}}, {6, {14}}, {7, {15}}, {8, {16}}, {9, {26}}, {10, {3, 13}}, {11, {18}}, {12, {19, 20}},
        {13, {19}}, {14, {21, 22}}, {15, {23}}, {16, {24}}, {17, {25, 24}}, {18, {27, 3}}, {19, {29, 30}}, {20, {31}},
        {21, {33, 38}}, {22, {34, 36}}, {23, {1}}, {24, {37}}, {25, {43, 0}}};
    // clang-format on
    const auto found = kMenus.find(context);
    return found == kMenus.end() ? std::span<const int>() : found->second;
}

// ---- Buttons ----

Buttons itemButtons(const YQPropItemDetailInfoReponse& record, const Situation& situation) {
    if (situation.context == kFromPicker) return {{5, kInsertIntoChat, kMiddle}};
    if (situation.context == kFromOffer || !situation.inBag || record.kind == kTaskItem) return {};
    const bool sellable = situation.hasItem && record.price != 0 && !situation.locked;
    // Once expired, such an item can at most be sold; before that it goes through the general
    // rules below.
    if (record.kind == kLapsingItem && isExpired(record)) return sellable ? Buttons{{8, kSell, kAsLaidOut}} : Buttons{};
    if (record.kind == kRuneItem && !sellable) return {};

    const bool usable = situation.hasItem && record.kind != kRuneItem && KXUtilExt::canUse(record.useFlags);
    const bool crafts = record.productionId != 0 && situation.craftingUnlocked;
    Buttons buttons;
    if (usable && sellable) {
        buttons = {{1, kUse, kLeft}, {2, kSell, kRight}};
        // Inserted at index 1 so that the buttons stay in order from left to right: use, craft,
        // sell.
        if (crafts) buttons.insert(buttons.begin() + 1, {7, kCraft, kMiddle});
        return buttons;
    }
    // At most one of usable and sellable holds from here on. A craftable item that can only be
    // sold gets craft on the left and sell on the right; a single button goes to the middle.
    if (crafts) buttons.push_back({7, kCraft, usable || sellable ? kLeft : kMiddle});
    if (usable || sellable) buttons.push_back({usable ? 1 : 2, usable ? kUse : kSell, crafts ? kRight : kMiddle});
    return buttons;
}

Buttons equipButtons(const YQPropItemDetailInfoReponse& record, const Situation& situation) {
    if (situation.context == kFromPicker) return {{4, kInsertIntoChat, kMiddle}};
    if (!record.equip) return {};
    // With no item behind the record there is nothing to sell or take off, so wearing is the one
    // possible button.
    if (!situation.hasItem) return situation.obtainEquip ? Buttons{{1, kWearOrTakeOff, kMiddle}} : Buttons{};
    // Read as a signed number, so a price with the top bit set counts as no price.
    const bool priced = static_cast<s32>(record.price) > 0;
    const bool sellable = priced && situation.inBag && !situation.locked;
    if (record.equip->part <= kLastWornPart) return gearButtons(record.equip->part, sellable, situation);
    return fashionButtons(isExpired(record), priced, sellable, situation.inBag);
}

// Looks through the head functions and the functions directly below each of them, so an id counts
// as unlocked on either level.
bool isExistUnlockFuncWithHeadFunc(int funcId) {
    const auto isIt = [funcId](const auto& function) { return function.id == funcId; };
    const auto& heads = store().funcUnlockCache.headFuncs;
    return std::any_of(heads.begin(), heads.end(), [&](const sHeadFuncInfo& head) {
        return isIt(head) || std::any_of(head.subFuncs.begin(), head.subFuncs.end(), isIt);
    });
}

// ---- Equipment ----

int gradeOf(const YQPropItemDetailInfoReponse& record) {
    const EQUIP_DETAIL* const piece = record.equip.get();
    if (!piece || isLookOnly(piece->part) || record.atrributes.empty()) return 0;
    float sum = percentOfRange(record.atrributes.front());
    for (const ITEM_ATRRIBUTE& extra : piece->extraAtrributes) sum += percentOfRange(extra);
    return static_cast<int>(std::min(sum / static_cast<float>(1 + piece->extraAtrributes.size()), 100.0f));
}

// With levels "10,20,30" and a hero at 25, two slots are open and the next level is 30. At least
// one slot counts as open, even for a hero at level 5.
ExtraSlots::ExtraSlots(std::string_view levels, int heroLevel) : heroLevel_(heroLevel) {
    for (const std::string& piece : split(levels, ","))
        std::from_chars(piece.data(), piece.data() + piece.size(), levels_.emplace_back());
    const auto reached = std::count_if(levels_.begin(), levels_.end(), [=](int level) { return level <= heroLevel; });
    open_ = std::max(1, static_cast<int>(reached));
}

// Takes the first level above the hero's, so the list has to be in ascending order. When all are
// reached, it answers with the last one.
int ExtraSlots::nextLevel() const {
    const auto next = std::find_if(levels_.begin(), levels_.end(), [this](int level) { return level > heroLevel_; });
    return next == levels_.end() ? levels_.back() : *next;
}

// Slots beyond the list share its last level.
int ExtraSlots::levelOf(std::size_t slot) const { return levels_[std::min(slot, levels_.size() - 1)]; }

ExtraSlots extraSlotsAt(int heroLevel) { return {kExtraSlotLevels.str(), heroLevel}; }

// Keeps empty pieces: "a,,b" gives "a", "" and "b", and an empty text gives one empty piece. An
// empty separator would be found at once without any progress, so the loop is skipped and the text
// comes back whole.
std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (std::size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

}  // namespace itemDetail
