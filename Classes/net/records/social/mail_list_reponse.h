#pragma once

#include <memory>
#include <vector>

#include "Classes/net/message.h"
#include "Classes/net/records/player_name.h"

/// One row of the mail box.
struct YQ_MAIL_ITEM {
    u64 mailId = 0;
    u8 attachmentState = 0;  // 2: attachments wait to be taken
    u8 readFlag = 0;
    u32 number = 0;
    PlayerWords title;
    s32 daysLeft = 0;
    u8 sendType = 0;
    PlayerWords caption;
};

/// Some pages of the mail box. The panel that shows them moves the entries out and keeps them.
class MailListReponse : public Response {
  public:
    MailListReponse() : Response(0x4805) {}
    /// After an empty list the package still has the server's text for it.
    void read(NetDataPackage* package) override;

    s16 pageCount = 0;
    s16 pageIndex = 0;  // of the first page here, from 0
    std::vector<std::unique_ptr<YQ_MAIL_ITEM>> items;
};
