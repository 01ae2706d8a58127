#pragma once

#include <optional>
#include <variant>

#include "Classes/items/detail/detail_hooks.h"
#include "Classes/net/records/shop/published_order_response.h"

/// Goods of the game's own shop.
struct ShopGoods {
    u16 id = 0;
};

/// Where an item is bought, sold or stored.
struct NpcCounter {
    u64 id = 0;       // of the NPC or the depot
    u8 shopKind = 0;  // 0 sells by template, others single items
};

/// A purchase order of the market, the player's own or one that he supplies.
struct MarketOrder {
    u64 marketId = 0;
    u64 id = 0;
    std::optional<OrderFormItem> form{};
    u32 supplyLimit = 0;  // nobody tells it one yet
    u32 quote = 0;        // for what the player would supply
};

/// What the player has just got, and may put on at once.
struct ObtainedItem {
    u64 id = 0;
    u16 slot = 0;
    bool isEquipment = false;
};

/// Where a rune is set or taken out.
struct RunePlace {
    u8 part = 1;
    u32 runeId = 0;
};

/// The equipment into which a gem is inlaid, or out of which one is taken.
struct GemPlace {
    u8 source = 0;  // worn, or in the bag
    u64 equipId = 0;
    u64 gemId = 0;  // of the one to inlay
    u8 hole = 0;    // of the one to take out
};

/// What an ItemDetail was opened for, when its actions need more than the item.
struct DetailErrand : std::variant<std::monostate, ShopGoods, NpcCounter, AuctionOffer, MarketOrder, ObtainedItem,
                                   RunePlace, GemPlace> {
    using variant::variant;

    /// An empty record when it was opened for something else.
    template <class Record>
    [[nodiscard]] const Record& as() const {
        static const Record none;
        const Record* const own = std::get_if<Record>(this);
        return own ? *own : none;
    }
};
