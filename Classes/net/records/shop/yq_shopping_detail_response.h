#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/server_text.h"

struct SHOPDETAIL_ITEM {
    void read(NetDataPackage* package);

    u32 itemId = 0;
    ServerText name;
    u16 count = 0;
};

/// A piece of a costume.
struct SHOPDETAIL_EQUIP {
    void read(NetDataPackage* package);

    u8 part = 0;
    u16 templateId = 0;
    u8 canTryOn = 0;
};

/// One line of goods in the mall.
struct SHOPDETAIL {
    void read(NetDataPackage* package);

    u16 goodsId = 0;
    ServerText name;
    u8 quality = 0;
    ServerText text4;
    u8 value5 = 0;
    u32 price2 = 0;
    u32 price = 0;
    u8 value8 = 0;
    u8 discount = 0;
    u16 iconId = 0;
    bool flag11 = false;
    u16 value12 = 0;
    std::vector<SHOPDETAIL_ITEM> items;
    u8 goodsKind = 0;  // 1 a single costume piece, 2 a mount, 3 a costume set
    std::vector<SHOPDETAIL_EQUIP> equips;
    u8 buyWithDialog = 0;
    u32 count = 0;
    u16 mountOffset = 0;  // height of a mount in the preview
    u8 canBuy = 0;
    u8 canGift = 0;
    u16 levelLimit = 0;
    u32 soldCount = 0;
    u32 timeLimit = 0;
    u8 canExchange = 0;
    u8 gender = 0;
    u16 buyLimit = 0;  // 0: none
    u16 boughtCount = 0;
    u32 discountMark = 0;
    u32 hotMark = 0;
};

/// The goods of one area of the mall.
class YQShoppingDetailResponse : public Response {
  public:
    YQShoppingDetailResponse() : Response(0x4E03) {}
    void read(NetDataPackage* package) override;

    std::vector<SHOPDETAIL> goods;

    // Only kept: nothing in the game calls these.
    /// Not in this record's wire form: it stands before it in the reply.
    [[nodiscard]] u16 getAreaId() const { return areaId_; }
    void setAreaId(u16 id) { areaId_ = id; }
    [[nodiscard]] const std::string& getAreaName() const { return areaName_; }
    void setAreaName(const std::string& name) { areaName_ = name; }
    [[nodiscard]] int getItemSize() const { return static_cast<int>(goods.size()); }

  private:
    u16 areaId_ = 0;
    ServerText areaName_;
};
