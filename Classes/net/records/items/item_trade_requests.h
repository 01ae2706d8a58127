#pragma once

#include "Classes/net/message.h"

/// Throws away part of a stack of the bag.
class PacksackPropDiscardRequest : public Request {
  public:
    PacksackPropDiscardRequest() : Request(0x2505) {}
    void setDiscardInfo(u16 slot, u64 uid, u16 count);
    void write(NetDataPackage* package) override;

  private:
    u16 slot_ = 0;
    u64 uid_ = 0;
    u16 count_ = 0;
};

class NpcSaleRequest : public Request {
  public:
    NpcSaleRequest(u64 npc, u64 item, u16 howMany) : Request(0x2604), npcId(npc), uid(item), count(howMany) {}
    void write(NetDataPackage* package) override;

    u64 npcId;
    u64 uid;
    u16 count;
};

class NpcBuyRequest : public Request {
  public:
    NpcBuyRequest(u64 npc, u64 goods, u16 howMany) : Request(0x2602), npcId(npc), goodsId(goods), count(howMany) {}
    void write(NetDataPackage* package) override;

    u64 npcId;
    u64 goodsId;  // of an item or of a template, as the NPC's shop counts
    u16 count;
};
