#pragma once

#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/items/prop_item_display.h"
#include "Classes/net/records/player_name.h"

/// One mail with everything in it.
class MailInfoReponse : public Response {
  public:
    MailInfoReponse() : Response(0x4807) {}
    void read(NetDataPackage* package) override;

    u64 mailId = 0;
    u8 flag1 = 0;
    bool flag2 = false;
    PacketText firstText;
    u32 value = 0;
    PlayerName senderName;
    PacketText bodyText;  // with link markup
    std::vector<engine::Ref<PropItemDisplay>> attachments;
    s32 amount1 = 0;
    s32 amount2 = 0;
    u8 detailState = 0;  // 1: nothing to take, the mail offers reply and delete
    bool taken = false;  // the attachments have been taken
    s32 amount3 = 0;
};
