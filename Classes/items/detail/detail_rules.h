#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "kxtek/base/int_types.h"

class PropItemDisplay;
class YQPropItemDetailInfoReponse;

/// What the item detail decides, apart from how it looks.
namespace itemDetail {

/// What its buttons and its callers run. The numbers between them have no name because they do nothing.
enum Action {
    kWearOrTakeOff = 0,
    kPutOn = 1,
    kShowPanelBelow = 2,
    kDiscard = 3,
    kUse = 4,
    kChooseMode3 = 5,
    kChooseMode1 = 6,
    kChooseMode2 = 7,
    kBackToShopMode = 8,
    kBuyFromShop = 9,
    kNeverOffered = 10,
    kSendByMail = 11,
    kSell = 14,
    kClose = 15,
    kInsertIntoChat = 16,
    kBuyFromNpc = 17,
    kChooseForMarket = 18,
    kTellMarket = 19,
    kCancelAuction = 20,
    kCancelOrder = 21,
    kCountForOrder = 22,
    kCountForSupply = 23,
    kFindOrders = 24,
    kSupply = 25,
    kDeposit = 27,
    kToQuickSlot = 28,
    kInlayGem = 29,
    kBreakGemOut = 30,
    kAskGemFee = 31,
    kCompose = 32,
    kBack = 34,
    kDecompose = 35,
    kBackToo = 36,
    kGoToBag = 37,
    kComposeFashion = 39,
    kRenewFashion = 40,
    kEngrave = 41,
    kChangeGems = 42,
    kSetOrUnsetRune = 44,
    kImprove = 45,
    kCraft = 50,
};

/// Who has opened it.
enum Context {
    kFromList = 0,
    kFromWorn = 1,
    kFromBag = 2,
    kFromMail = 4,
    kFromNpcShop = 6,
    kFromNpcSale = 7,
    kFromPicker = 9,
    kFromDepot = 10,
    kFromAuction = 11,
    kFromAuctionBag = 12,
    kFromOwnAuction = 13,
    kFromOrderBag = 14,
    kFromOrder = 16,
    kFromSupply = 17,
    kFromSupplyQuote = 18,
    kFromDepotBag = 19,
    kFromComposition = 24,
    kFromObtained = 25,
    kFromOffer = 27,
};

enum Availability { kAvailable, kRefused, kNotOffered };
inline constexpr u8 kModeChosen = 99;

/// Either record may be missing; then what needs it isn't offered.
struct Subject {
    const PropItemDisplay* item = nullptr;
    const YQPropItemDetailInfoReponse* record = nullptr;
    u8 mode = 0;
    bool obtainEquip = false;
};
[[nodiscard]] Availability availability(int action, const Subject& subject);
/// The action's caption: a frame of the game's atlas.
[[nodiscard]] int getMenuNamePic(int action);
/// What the paged form offers in a context.
[[nodiscard]] std::span<const int> menuOf(int context);

/// One of "btn1" to "btn8" that is shown.
struct Button {
    enum Slot { kAsLaidOut = -1, kLeft, kMiddle, kRight };
    int number;
    Action action;
    Slot slot;
    bool operator==(const Button&) const = default;
};
struct Situation {
    int context = kFromBag;
    bool inBag = true;
    bool locked = false;
    bool craftingUnlocked = false;
    bool growthUnlocked = false;
    bool strengthening = false;  // the growth hub is open on that tab
    bool hasItem = true;         // false for a template or a preview, which can't be worn, used or sold
    bool obtainEquip = false;    // but this one can be put on without its record
};
[[nodiscard]] std::vector<Button> itemButtons(const YQPropItemDetailInfoReponse& record, const Situation& situation);
[[nodiscard]] std::vector<Button> equipButtons(const YQPropItemDetailInfoReponse& record, const Situation& situation);
/// Among the player's head functions or their sub-functions.
[[nodiscard]] bool isExistUnlockFuncWithHeadFunc(int funcId);

/// How well a piece has come out, from 0 to 100; 0 for what gets no grade.
[[nodiscard]] int gradeOf(const YQPropItemDetailInfoReponse& record);

/// The slots of a piece's extra attributes, which open with the hero's level.
class ExtraSlots {
  public:
    /// The levels rise and are parted by commas.
    ExtraSlots(std::string_view levels, int heroLevel);

    [[nodiscard]] int open() const { return open_; }  // at least one
    [[nodiscard]] bool allOpen() const { return heroLevel_ >= levels_.back(); }
    [[nodiscard]] int nextLevel() const;                // the last one when all are open
    [[nodiscard]] int levelOf(std::size_t slot) const;  // the last one beyond the list

  private:
    std::vector<int> levels_;  // never empty
    int heroLevel_;
    int open_;
};
/// With the levels of the text table.
[[nodiscard]] ExtraSlots extraSlotsAt(int heroLevel);

/// Empty pieces are kept. Without a separator the text is the only piece.
[[nodiscard]] std::vector<std::string> split(std::string_view text, std::string_view separator);

/// Whether a stall's price for so many is below half of what they usually fetch.
[[nodiscard]] constexpr bool isLowPrice(u32 total, u32 referencePrice, u16 count) {
    constexpr u64 kFairPercent = 50;
    return total > 0 && u64{total} * 100 < u64{referencePrice} * count * kFairPercent;
}

}  // namespace itemDetail
