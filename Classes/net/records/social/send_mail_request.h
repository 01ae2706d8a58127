/*
 * Holds what goes into a mail until write() packs it. The fields have to be filled before that;
 * without attachments and money it goes out as plain text.
 */
#pragma once

#include <string>
#include <vector>

#include "Classes/net/message.h"

class SendMailRequest : public Request {
  public:
    struct Attachment {
        u64 unitId = 0;
        u16 count = 0;
    };

    SendMailRequest() : Request(0x4802) {}
    void write(NetDataPackage* package) override;

    u32 receiverId = 0;
    std::string receiver;
    std::string title;
    std::string text;
    std::vector<Attachment> attachments;  // a mail takes two; more aren't sent
    u32 money = 0;
};
