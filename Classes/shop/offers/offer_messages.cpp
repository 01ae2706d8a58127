// What the server says about gift cards and the potions on offer.
#include "Classes/items/detail/item_detail.h"
#include "Classes/items/item_codes.h"
#include "Classes/items/item_slots.h"
#include "Classes/net/records/items/item_use_request.h"
#include "Classes/net/records/items/yq_prop_item_detail_info_reponse.h"
#include "Classes/net/records/wire_fields.h"
#include "Classes/shop/offer_hooks.h"
#include "Classes/store/user_data.h"
#include "Classes/ui/helper/running.h"
#include "Classes/world/world_messages.h"

namespace {

constexpr u16 kHpPotionKind = 19;
constexpr u16 kMpPotionKind = 20;

void onGiftCardUsed(GameWorld&, NetDataPackage& package) {
    std::vector<Reward> rewards;
    readList<u8>(&package, rewards, [&package](Reward& reward) {
        reward.id = package.popU32();
        reward.count = static_cast<int>(package.popU32());
        reward.iconId = static_cast<int>(package.popU32());
        reward.quality = package.popAnByte();
        reward.detail = Reward::kByTemplate;
    });
    const ItemDetail* const detail = ItemDetail::nearestOf(running::panels());
    const YQPropItemDetailInfoReponse* const card = detail ? detail->getPropItemDetailInfo() : nullptr;
    showGiftCardRewards(card ? card->uid : ItemUseRequest::lastItemId(), rewards);
}

void onPotionOffers(GameWorld&, NetDataPackage& package) {
    std::vector<FastItemData> hpPotions, mpPotions;
    for (u32 left = package.popU32(); left > 0; --left) {
        u16 kind = 0;
        FastItemData offer;
        readFields(&package, kind, offer.buyId, offer.iconId, offer.quality, offer.price, offer.count,
                   offer.currencyFlag, offer.stockThreshold, offer.name);
        if (package.failed()) return;
        if (kind == kHpPotionKind) hpPotions.push_back(offer);
        if (kind == kMpPotionKind) mpPotions.push_back(offer);
    }
    if (package.failed()) return;
    store().hpBuyItems = std::move(hpPotions);
    store().mpBuyItems = std::move(mpPotions);
}

const WorldMessages kOfferMessages{
    {0x2815},
    {kGiftCardReply, onGiftCardUsed},
    {0x34C8, onPotionOffers},
};

}  // namespace
