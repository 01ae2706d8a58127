/*
 * Writes a recipe's details into the caller's LineStack from the top down: the product's slot, the
 * sale row, the level needed, the materials and the composing cost. createMarketInfo appends the
 * market's block to the same kind of stack, so the order of the calls is the order on the screen.
 * Nothing is kept here between calls; taps on the slots leave through the caller's callback.
 */
#include "Classes/items/detail/recipe_view.h"

#include "Classes/items/detail/detail_card.h"
#include "Classes/items/detail/detail_errand.h"
#include "Classes/items/item_slots.h"
#include "Classes/items/item_texts.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/settings/colours.h"
#include "Classes/ui/text/kx_text_show.h"
#include "Classes/ui/util/kx_util_ext.h"

namespace itemDetail {
namespace {

constexpr TextId kFirstLacking{0, 217}, kSecondLacking{0, 218};
constexpr TextId kNeedsLevel{1, 53}, kRecipeTitle{6, 95}, kMaterialsTitle{1, 158}, kOrMore{1, 159}, kRecipeCost{1, 160};
constexpr TextId kSeller{1, 156}, kAuctionPrice{1, 157}, kSupplyQuote{1, 162}, kSupplyNote{1, 163};
constexpr TextId kBuyer{1, 164}, kOrderPrice{1, 166}, kOrdered{1, 168};

constexpr LineStack::Style kLabelStyle{.size = 16, .rgb = kSand};
constexpr LineStack::Style kLackingStyle{.size = 16, .rgb = kWarningRed};
constexpr LineStack::Style kCaptionStyle{.size = 14, .rgb = kSand};
// Set above the blocks of an order and of a supply quote; the auction's block goes without it.
constexpr float kMarketGap = 16;

// The whole pair turns red, not just the owned count: 2/3 is red, while 3/3 and 4/3 are plain.
Text ownedOfNeeded(int owned, int needed) {
    const Text counts = markup("{0%d}/{1%d}", owned, needed);
    return owned < needed ? coloured(counts, kWarningRed) : counts;
}

/// The server sends neither of the two permissions that stand beside the price, so both are lacking.
void addSaleRow(LineStack& lines, const YQPropItemDetailInfoReponse& recipe) {
    // The red block takes the right half, centred between the present height and `bottom`, and the
    // price or its substitute goes to the left. With a height of 100 and a block of 40, `bottom`
    // is 140 and the centre 120.
    const float column = lines.width() / 2;
    KXTextShow* const lacking = textBlock(Text(kFirstLacking) + "\n" + kSecondLacking, column, 14, kWarningRed);
    const float bottom = static_cast<float>(lines.height()) + lacking->getContentSize().height;
    lines.place(lacking, column, (static_cast<float>(lines.height()) + bottom) / 2);
    if (KXUtilExt::canSell(recipe.useFlags))
        lines.coins({}, recipe.price, kLabelStyle);
    else
        lines.text(kUnsellable, kLabelStyle);
    // Brings the stack below the taller of the two columns. If the left one ends at 118 and
    // `bottom` is 140, 22 are skipped; if it ends lower than the block, nothing is, since a
    // negative skip would move back up.
    lines.skip(std::max(0.0f, bottom - static_cast<float>(lines.height())));
}

void addAuctionInfo(LineStack& lines, const AuctionOffer& offer) {
    lines.createLine();
    lines.text(Text(kSeller) + offer.note, kLabelStyle);
    lines.coins(kAuctionPrice, offer.price, kCaptionStyle);
}

void addOrderInfo(LineStack& lines, const OrderFormItem& order) {
    lines.createLine();
    lines.skip(kMarketGap);
    lines.text(Text(kBuyer) + order.text, kLabelStyle);
    lines.text(Text(kOrdered) + std::to_string(order.value), kLabelStyle);
    lines.coins(kOrderPrice, order.price, kCaptionStyle);
}

void addSupplyInfo(LineStack& lines, u32 quote) {
    lines.createLine();
    lines.skip(kMarketGap);
    lines.text(Text(kSupplyQuote) + std::to_string(quote), kLabelStyle);
    lines.text(kSupplyNote, kLabelStyle);
}

}  // namespace

void createMaterialContent(LineStack& lines, const YQPropItemDetailInfoReponse& recipe,
                           const std::function<void(const char*, int)>& onSlot) {
    const COMPOSE_MATERIAL& parts = *recipe.compose;
    // The tap handler outlives this call, so the inner lambda copies the callback, the name's
    // pointer and the index. The names must therefore be string literals or live as long as the
    // slot.
    const auto report = [&onSlot](ItemShow* slot, const char* action, int index = 0) {
        slot->setOnTap([=] { onSlot(action, index); }, action);
    };
    report(lines.slotRow(parts.productIcon, parts.productQuality,
                         itemName(parts.productName, recipe.quality) + "\n" + kRecipeWord),
           "cmtarget");
    addSaleRow(lines, recipe);
    // A negative level gives no line at all, but 0 does give one.
    if (recipe.needLevel >= 0)
        lines.text(markup("{0%s}:{1%d}", kNeedsLevel, recipe.needLevel),
                   heroLevel() < recipe.needLevel ? kLackingStyle : kLabelStyle);
    lines.createLine();
    lines.text(kRecipeTitle, {.size = 16, .rgb = 0xE8B01A});
    lines.createLine();
    lines.text(kMaterialsTitle, kLabelStyle);
    // The flag decides, not the contents of `piece`. One piece is enough, so two owned ones read
    // 2/1, and a plus level of 0 leaves the suffix out.
    if (const CM_ITEM& piece = parts.needEquip; parts.hasNeedEquip) {
        const std::string plus =
            piece.plusLevel ? kxStringFormat("\n(+{0%d}{1%s})", piece.plusLevel, kOrMore.str()) : "";
        report(lines.slotRow(piece.icon, piece.quality, itemName(piece.name + plus, piece.quality),
                             ownedOfNeeded(static_cast<int>(parts.ownedEquips.size()), 1)),
               "cmneed");
    }
    // The index follows the order of `materials`, so the callback can find the one that was
    // tapped; the product and the piece of equipment report 0.
    for (int index = 0; const CM_ITEM& material : parts.materials)
        report(lines.slotRow(material.icon, material.quality, itemName(material.name, material.quality),
                             ownedOfNeeded(material.ownedCount, material.neededCount)),
               "cmneedm", index++);
    lines.coins(kRecipeCost, parts.composeCost, kCaptionStyle);
}

void createMarketInfo(LineStack& lines, int context, const DetailErrand& errand) {
    // The auction lines need both a fitting context and an errand that holds an offer; std::get_if
    // gives null for another errand.
    const bool isAuction = context == kFromAuction || context == kFromOwnAuction;
    const auto* const offer = std::get_if<AuctionOffer>(&errand);
    const auto& order = errand.as<MarketOrder>();
    if (isAuction && offer) addAuctionInfo(lines, *offer);
    if (context == kFromOrder && order.form) addOrderInfo(lines, *order.form);
    if (context == kFromSupplyQuote) addSupplyInfo(lines, order.quote);
}

}  // namespace itemDetail
