#pragma once

#include "Classes/net/message.h"

/// Asks for the detail of an item that has no instance: goods, or the item of a chat link.
class KXVIPGoodsDetailRequest : public Request {
  public:
    explicit KXVIPGoodsDetailRequest(u32 itemTemplateId = 0) : Request(0x2B50), templateId(itemTemplateId) {}
    void write(NetDataPackage* package) override;

    u32 templateId;
};
