#pragma once

#include <optional>

#include "Classes/items/detail/detail_hooks.h"
#include "Classes/net/records/shop/published_order_response.h"

/// What an ItemDetail's factory has left for its actions, and these for one another.
struct DetailErrand {
    u64 targetId = 0;  // an NPC, a depot or a market
    u64 auctionId = 0;
    u32 tempId = 0;
    u32 shopGoodsId = 0;
    u8 npcShopKind = 0;
    u8 partIndex = 1;  // with the id, of a rune
    u32 partItemId = 0;
    // Of gems: where the equipment is, which it is, and the gem or its hole.
    u8 gemPlace = 0;
    u64 gemEquipId = 0;
    u64 gemId = 0;
    u8 gemHole = 0;
    // Of an item that has just been obtained.
    u64 obtainUid = 0;
    u16 obtainSlot = 0;
    bool obtainEquip = false;
    std::optional<AuctionOffer> auctionInfo{};
    std::optional<OrderFormItem> orderItem{};
    u32 marketReply = 0;
    u32 supplyLimit = 0;  // nobody tells it one yet
    u32 supplyCount = 0;
    engine::Ref<PropItemDisplay> saleDisplay{};
};
