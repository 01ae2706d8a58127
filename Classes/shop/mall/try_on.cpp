/*
 * Keeps what is being tried on, as goods ids and prices by place and as looks by part. Place 0 is
 * the mount's, and places 1 to 5 belong to the parts 13 to 17. Trying on a piece or a mount takes
 * off a set, and putting on a set clears everything else, so the two don't mix.
 */
#include "Classes/shop/mall/try_on.h"

#include <algorithm>
#include <numeric>

#include "Classes/net/records/shop/yq_shopping_detail_response.h"

namespace {

bool isCostumePart(const SHOPDETAIL_EQUIP& piece) {
    return piece.part >= TryOn::kFirstPart - 1 && piece.part <= TryOn::kLastPart;
}

}  // namespace

void TryOn::tryPutOn(const SHOPDETAIL& goods) {
    if (goods.equips.empty()) return;
    if (goods.goodsKind == kPiece) togglePiece(goods);
    if (goods.goodsKind == kMount) toggleMount(goods);
    if (goods.goodsKind == kSet) toggleSet(goods);
}

void TryOn::togglePiece(const SHOPDETAIL& goods) {
    const SHOPDETAIL_EQUIP& piece = goods.equips.front();
    if (!isCostumePart(piece) || piece.canTryOn != 1) return;
    takeOffSet();
    // Parts 12 and 18 pass isCostumePart() but have no place: 12 would land on the mount's place
    // 0, and 18 on place 6, past the end of the arrays.
    if (piece.part < kFirstPart || piece.part == kLastPart) return;
    if (toggleEntry(static_cast<std::size_t>(piece.part - kFirstPart + 1), goods))
        looks_[piece.part] = piece.templateId;
    else
        looks_.erase(piece.part);
}

void TryOn::toggleMount(const SHOPDETAIL& goods) {
    takeOffSet();
    mount_.reset();
    if (toggleEntry(0, goods)) mount_ = {goods.equips.front().templateId, static_cast<s16>(goods.mountOffset)};
}

void TryOn::toggleSet(const SHOPDETAIL& goods) {
    // A single piece outside the parts 12 to 18 rejects the whole set, before anything is taken
    // off.
    if (!std::ranges::all_of(goods.equips, isCostumePart)) return;
    // Must be read before the reset clears suitGoodsId_.
    const bool wasOn = suitGoodsId_ == goods.goodsId;
    resetItemTemId();
    if (wasOn) return;
    suitGoodsId_ = goods.goodsId;
    suitPrice_ = goods.price;
    for (const SHOPDETAIL_EQUIP& piece : goods.equips)
        if (piece.canTryOn && piece.part >= kFirstPart) looks_[piece.part] = piece.templateId;
}

void TryOn::takeOffSet() {
    if (suitGoodsId_ != 0) resetItemTemId();
}

bool TryOn::toggleEntry(std::size_t place, const SHOPDETAIL& goods) {
    // The same goods again strike themselves out; different ones replace the entry and its price.
    const bool on = itemTemIds_[place] != goods.goodsId;
    itemTemIds_[place] = on ? goods.goodsId : u16{0};
    itemPrices_[place] = on ? goods.price : 0;
    return on;
}

u16 TryOn::getItemTemIdNum() const {
    return static_cast<u16>(std::ranges::count_if(itemTemIds_, [](u16 id) { return id != 0; }));
}

// Either the set's price or the entries are 0, so a mount at 300 and a piece at 200 give 500.
s64 TryOn::calculatePrice() const { return std::accumulate(itemPrices_.begin(), itemPrices_.end(), s64{suitPrice_}); }

std::optional<u16> TryOn::lookOf(int part) const {
    const auto found = looks_.find(part);
    return found == looks_.end() ? std::nullopt : std::optional(found->second);
}
