#pragma once

#include <memory>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/compose_material.h"
#include "Classes/net/records/items/equip_detail.h"
#include "Classes/net/records/server_text.h"

/// Three values of an item that is neither equipment, rune nor recipe.
struct PLAIN_ITEM_INFO {
    u8 valueA = 0;
    u32 valueB = 0;
    u32 valueC = 0;
};

/// Everything about one item. A dozen replies have this form; item records and panels share it by reference.
class YQPropItemDetailInfoReponse : public Response {
  public:
    YQPropItemDetailInfoReponse() : Response(0x250A) {}
    void read(NetDataPackage* package) override;

    u64 uid = 0;
    u32 templateId = 0;
    u16 icon = 0;
    ServerText name;
    ServerText desc;  // rich text
    u16 count = 0;
    s8 quality = 0;
    ServerText subName;
    u32 score = 0;
    u32 compareScore = 0;
    s8 bindState = 0;
    u32 price = 0;
    u32 useFlags = 0;
    u8 extraValue0 = 0;
    u32 extraValue1 = 0;
    u32 extraValue2 = 0;
    s16 needLevel = 0;
    ServerText extraText;
    u8 timeLimited = 0;
    u32 timeLeft = 0;                            // seconds
    u32 timeTotal = 0;                           // seconds
    s8 kind = 0;                                 // 1 equipment, 3 rune, 7 composition recipe
    std::vector<ITEM_ATRRIBUTE> atrributes;      // of equipment and runes
    std::unique_ptr<EQUIP_DETAIL> equip;         // with kind 1 only
    std::unique_ptr<COMPOSE_MATERIAL> compose;   // with kind 7 only
    std::unique_ptr<PLAIN_ITEM_INFO> plainInfo;  // with the other kinds but 3
    u16 subKind = 0;
    bool hasSource = false;
    // With kind 4 and sub-kind 19 only.
    u8 usedTimes = 0;
    u32 expValue = 0;
    u16 expTimes = 0;
    u16 minLevel = 0;
    u16 maxLevel = 0;
    u16 extraLevel = 0;
    u32 productionId = 0;

    u32 referencePrice = 0;  // not on the wire: follows the record in one reply
};
