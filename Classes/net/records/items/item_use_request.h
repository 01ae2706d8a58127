#pragma once

#include "Classes/net/message.h"

/// Uses items of one stack of the bag on a unit; the world hears the answer, 0x2A01, or 0x2A09 for a gift card.
class ItemUseRequest : public Request {
  public:
    ItemUseRequest() : Request(0x2A00) {}
    void setUseInfo(u64 itemId, u64 targetId, u8 flag, u16 count);
    void write(NetDataPackage* package) override;

    static void send(u64 itemId, u64 targetId, u16 count);
    /// Of the newest request since the login; 0 if there was none.
    [[nodiscard]] static u64 lastItemId();

  private:
    u64 itemId_ = 0;
    u64 targetId_ = 0;
    u8 flag_ = 0;
    u16 count_ = 0;
};
