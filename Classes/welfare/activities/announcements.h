#pragma once

#include <optional>
#include <vector>

#include "Classes/net/records/server_text.h"
#include "kxtek/base/int_types.h"

class NetDataPackage;

struct stAnnoucement {
    void read(NetDataPackage* package);

    u32 announceId = 0;
    ServerText title;
    ServerText content;  // markup
    // The pictures of its tab on the board, by number.
    u32 tabImage = 0;
    u32 tabDownImage = 0;
    u8 buttonCount = 0;  // of columns; there is one button at most, in the first
    u16 buttonFuncId = 0;
    std::optional<int> titleColour;  // 0xRRGGBB; none when the server's is no colour
};

/// The reply to KXSenderHandler::getAnnouncement. Everyone who shows announcements hears it, whoever has asked.
inline constexpr u16 kAnnouncementsReply = 0x3529;
[[nodiscard]] std::vector<stAnnoucement> readAnnouncements(NetDataPackage* package);
