#pragma once

#include "Classes/net/records/server_text.h"
#include "engine/base/object.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;
class YQPropItemDetailInfoReponse;

/// One item as the server describes it: the record that most replies carry.
class PropItemDisplay : public engine::Object {
  public:
    /// With `hasSlot` the wire form starts with the item's place in its pack, as in the pack lists and their notices.
    explicit PropItemDisplay(bool hasSlot = false);
    ~PropItemDisplay() override;

    void read(NetDataPackage* package);
    /// Takes over what a copy in a filter or stall needs. Sub-type, market price and marks stay, and so does the
    /// attached detail: who wants it on the copy attaches it there.
    void copy(const PropItemDisplay* other);
    using engine::Object::copy;

    /// The full detail once the server has sent it, so that the pop-up needn't ask; null detaches.
    void setDetailInfo(YQPropItemDetailInfoReponse* detail);
    [[nodiscard]] YQPropItemDetailInfoReponse* getDetailInfo() const { return detailInfo_.get(); }

    s16 slot = 0;
    u32 tempId = 0;  // the kind of item: all instances of one kind share it
    u64 unitId = 0;
    u16 count = 0;
    ServerText name;
    u8 itemType = 0;
    u8 subType = 0;
    u8 part = 0;  // where equipment is worn: 1 to 12, above that fashion
    s8 quality = 0;
    s16 iconId = 0;  // 0: none; negative: the placeholder
    u16 extra1 = 0;
    u16 appearanceId = 0;  // how the avatar shows it when worn
    u32 extra2 = 0;
    u32 operationFlags = 0;
    u16 stackLimit = 0;
    u32 sellPrice = 0;  // for one; 0: not for sale in a batch
    s16 refineLevel = 0;
    bool discardable = false;
    u32 extra3 = 0;
    bool tradable = true;
    u8 extra4 = 0;
    u32 score = 0;
    ServerText nameSuffix;
    u8 advanceTag = 0;
    u8 batchUse = 0;
    u16 extra5 = 0;
    u8 locked = 0;
    u8 extra6 = 1;
    u32 marketPrice = 0;      // for one
    u8 progressivePrice = 0;  // not 0: more of them are dearer each
    u8 marketMark = 0;

    // Not on the wire.
    bool newFlag = false;  // new in the bag
    u8 pickMark = 0;       // 1: the equipment-set panel has picked it

  private:
    bool hasSlot_;
    engine::Ref<YQPropItemDetailInfoReponse> detailInfo_;
};
