/*
 * Packs a mail: receiver, kind, texts, the counted attachments and then the money.
 */
#include "Classes/net/records/social/send_mail_request.h"

#include <algorithm>

#include "Classes/net/records/wire_fields.h"

void SendMailRequest::write(NetDataPackage* package) {
    const auto count = static_cast<u16>(std::min<std::size_t>(attachments.size(), 2));
    // Kind 2 is a mail with attachments or money, kind 1 has text alone.
    const u8 mailKind = count != 0 || money != 0 ? 2 : 1;
    writeFields(package, receiverId, receiver, mailKind, title, text, count);
    for (u16 i = 0; i < count; ++i) writeFields(package, attachments[i].unitId, attachments[i].count);
    writeFields(package, money, u32{0});
}
