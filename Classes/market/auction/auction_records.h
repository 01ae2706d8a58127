#pragma once

#include <optional>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/server_text.h"

/// Goods at the auction house: the player's own, or a result of a search.
class AuctionItemInfoReponse : public Response {
  public:
    AuctionItemInfoReponse() : Response(0x4009) {}
    void read(NetDataPackage* package) override;

    u64 unitId = 0;  // of the entry, not of its item
    const engine::Ref<PropItemDisplay> item = engine::Ref<PropItemDisplay>::adopt(new PropItemDisplay);
    u8 waitDone = 0;
    u32 timeLeft = 0;  // seconds: own goods are still on sale, others' still wait
    ServerText note;
    u32 price = 0;  // of the whole stack
    u8 listValue = 0;
    u8 bargain = 0;
};

/// A page of such entries.
struct AuctionPage {
    [[nodiscard]] static std::optional<AuctionPage> read(NetDataPackage* package);  // none when it is cut short

    int number = 1;  // from 1
    int count = 0;   // of pages
    std::vector<engine::Ref<AuctionItemInfoReponse>> entries;
};

enum MarketOrderReply : u16 {
    kOrdersReply = 0x4042,
    kOrderPublishedReply = 0x4044,
    kOrderCancelledReply = 0x4046,
    kOrderCollectedReply = 0x4048,
    kOrderHistoryReply = 0x404A,
};

/// An offer to buy so many pieces of a kind.
struct OrderInfo {
    enum State : u8 { kLive = 0, kEnded = 1, kSucceeded = 2 };
    void read(NetDataPackage* package);
    void readFromHistory(NetDataPackage* package);

    u64 orderId = 0;
    u32 itemId = 0;
    u32 iconId = 0;
    u8 quality = 0;
    ServerText itemName;
    u32 count = 0;
    u32 doneCount = 0;
    u32 collectCount = 0;  // bought, and not yet fetched
    u32 totalPrice = 0;
    u32 timeLeft = 0;  // seconds
    u8 state = kLive;
};

/// The player's slots for goods on sale.
struct SaleSlots {
    [[nodiscard]] int leftToBuy() const { return maxExtraSlots - boughtExtraSlots; }

    u8 shelfSlots = 0;
    u8 freeShelfSlots = 0;
    u8 maxExtraSlots = 0;
    u8 boughtExtraSlots = 0;
};

/// The terms of the auction house, and what its drop-down lists offer.
struct MarketSettings {
    struct Choice {
        void read(NetDataPackage* package);

        u8 id = 0;
        ServerText name;
    };
    struct Type : Choice {
        void read(NetDataPackage* package);

        std::vector<ServerText> levelNames;  // the first stands for any
        std::vector<Choice> subTypes;
    };
    void read(NetDataPackage* package);

    u16 tax = 0;
    SaleSlots slots;
    u16 cheapPercent = 0;  // of the reference price
    s16 sellNoteNumber = 0;
    std::vector<Choice> qualities;
    std::vector<Type> mainTypes;  // their ids are the categories of a search, plus 1
};
