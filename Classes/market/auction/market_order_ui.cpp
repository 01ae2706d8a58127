/*
 * Lets the player fill in a purchase order: an item name, a number of pieces and a total price.
 * The name comes first, as checkName() looks it up and resets the other two; the keypads and the
 * step buttons then change count_ or total_ and pass through checkAllInput(), which corrects and
 * draws them. confirm() hands the result to MarketOrderTip, which sends it, and the reply to the
 * published order closes this form.
 */
#include "Classes/market/auction/market_order_ui.h"

#include "Classes/market/auction/market_order_tip.h"
#include "Classes/market/market_rules.h"
#include "Classes/net/kx_sender_handler.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/kit/count_chooser.h"
#include "kxtek/base/strings.h"

namespace {

const PanelLayout kOrderFormLayout{"pelk_paimai/ui_sgkuang_4.gui.xml",
                                   {"name_sr", "shuliang_sr1", "zongjia_sr1", "queren"}};

constexpr TextId kOnlyOnePiece{1, 41001};
constexpr TextId kNameItemFirst{1, 41002};
constexpr TextId kOrderPriceRaised{1, 41003};
constexpr TextId kNameTotalFirst{1, 41004};
constexpr u16 kMostItemNameCharacters = 10;
constexpr int kMostOrderedPieces = 9999;
constexpr int kLeastOrderTotal = 2;
constexpr int kMostOrderTotal = 999'999;

}  // namespace

bool MarketOrderUI::init() {
    if (!open(kOrderFormLayout)) return false;
    onTap({{"quxiao", [this] { leave(); }},
           {"queren", &MarketOrderUI::confirm},
           {"shuliang_sr", &MarketOrderUI::askForCount},
           {"zongjia_sr", &MarketOrderUI::askForTotal},
           {"z1", [this] { step(-1); }},
           {"y1", [this] { step(1); }}});
    onReply({{kOrderPublishedReply, [this] { leave(); }}});
    name_.emplace(ui["name_sr"], kMostItemNameCharacters, [this] { checkName(); });
    // Run once by hand, this puts the form into its empty state before anything is typed.
    checkName();
    return true;
}

void MarketOrderUI::checkName() {
    // The table is searched with the name in lower case, so the player's capitals don't matter.
    const std::string name = toLowerCase(name_->text());
    const auto found = store().marketOrderChecks.find(name);
    const bool known = found != store().marketOrderChecks.end();
    item_ = known && found->second.isSellable ? std::optional(found->second) : std::nullopt;
    count_ = 1;
    total_ = 0;
    ui.showAll({"right", "zongjia_ts"}, item_.has_value());
    // A known item that can't be sold gets the first message, an unknown name the second. An empty
    // field that matches nothing gets neither.
    ui["error1"].show(known && !item_);
    ui["error2"].show(!known && !name.empty());
    ui["shuliang_sr1"].setText(item_ ? "1" : "");
    for (const char* const label : {"danjia_sr", "zongjia_sr1", "shouxufei_sr"}) ui[label].setText("");
}

bool MarketOrderUI::hasItem() const {
    // item_ dates from the last checkName(), so it counts only while the field still reads the
    // same name.
    const bool good = item_ && toLowerCase(item_->itemName) == toLowerCase(name_->text());
    if (!good) warn(kNameItemFirst);
    return good;
}

void MarketOrderUI::askForCount() {
    if (!hasItem()) return;
    if (!item_->isMultiable) return warn(kOnlyOnePiece);
    openKeypad(ui, 0, kMostOrderedPieces, [this](int typed) {
        // A typed 0 keeps the count as it was.
        if (typed > 0) count_ = typed;
        checkAllInput();
    });
}

void MarketOrderUI::askForTotal() {
    if (!hasItem()) return;
    openKeypad(ui, 0, kMostOrderTotal, [this](int typed) {
        if (typed > 0) total_ = typed;
        checkAllInput();
    });
}

void MarketOrderUI::step(int change) {
    if (!hasItem()) return;
    // Stepping down from 1 gives max(0, 1), so the count stays at 1.
    count_ = std::max(count_ + change, 1);
    checkAllInput();
}

void MarketOrderUI::checkAllInput() {
    if (!item_) return;
    // For an item sold singly, a step up to 2 warns and falls back to 1.
    if (!item_->isMultiable) {
        if (count_ > 1) warn(kOnlyOnePiece);
        count_ = 1;
    }
    ui["shuliang_sr1"].setText(count_);
    ui["zongjia_ts"].show(total_ == 0);
    // Without a total there is no unit price or fee to work out, so those fields stay as they are.
    if (total_ == 0) return;
    if (total_ < kLeastOrderTotal) warn(kOrderPriceRaised);
    // A typed total of 1 warns and becomes 2. From here on total_ is either 0 or at least 2, which
    // confirm() relies on.
    total_ = std::max(total_, kLeastOrderTotal);
    ui["zongjia_sr1"].setText(total_);
    ui["danjia_sr"].setText(unitPriceText(static_cast<u32>(total_), static_cast<u32>(count_), /*roundLarge=*/true));
    ui["shouxufei_sr"].setText(GetAuctionPickupCostMoney(count_, total_, total_));
}

void MarketOrderUI::confirm() {
    if (!hasItem()) return;
    if (total_ == 0) return warn(kNameTotalFirst);
    showAbove(MarketOrderTip::createWithType(MarketOrderTip::kPublish, {.itemId = item_->itemId,
                                                                        .itemName = item_->itemName,
                                                                        .count = static_cast<u32>(count_),
                                                                        .totalPrice = static_cast<u32>(total_)}));
}
